/*
 * Passes data to FileServer in steps, with up to three attempts, and turns the result into
 * success, error and download address.
 */
#include "HDUploadCenter.h"

#include <QObject>
#include <core/uploads/FileServer.h>

namespace HDUploadCenter {

void uploadWithFileData(const std::optional<QByteArray> &data, const QString &fileName, double stepSize,
                        QObject *context, const ResultBlock &resultBock)
{
    constexpr double megabyte = 1'048'576;
    if (!data) {
        // Queued, so that even without data the answer comes after this function has returned.
        QMetaObject::invokeMethod(
            context, [resultBock] { resultBock(false, {}, {}); }, Qt::QueuedConnection);
        return;
    }
    // Steps from 1 to below 1'048'576 are taken without their fraction, 1.5 as 1; others, such as
    // 0, give way to the default.
    const auto step = qint64(stepSize >= 1 && stepSize < megabyte ? stepSize : kUploadDefaultStep);
    FileServer::upload(*data, fileName.isNull() ? u"undefine"_s : fileName, {.step = step, .attempts = 3},
                       context, [resultBock](const UploadResult &result) {
                           resultBock(result.isAccepted(), result.error,
                                      FileServer::downloadAddress(result.path));
                       });
}

QString getUrlFromIpFileByKey(const QString &key) { return FileServer::address(key); }

} // namespace HDUploadCenter
