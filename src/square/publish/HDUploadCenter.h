#pragma once

#include <QByteArray>
#include <QString>
#include <functional>
#include <optional>

class QObject;

inline constexpr double kUploadDefaultStep = 51'200;

// Sends one file to the file server in blocks, each tried three times. Nothing is kept between uploads.
namespace HDUploadCenter {

// The address is where the file is served; after a failure, that of the blocks before it.
using ResultBlock = std::function<void(bool ok, const QString &error, const QString &address)>;

// Answers once and later, unless the context is gone. No bytes at all are a failure, an empty file is none. A
// null name is "undefine"; a step below a byte, or of a megabyte and more, is the default one.
void uploadWithFileData(const std::optional<QByteArray> &data, const QString &fileName, double stepSize,
                        QObject *context, const ResultBlock &resultBock);
QString getUrlFromIpFileByKey(const QString &key);

} // namespace HDUploadCenter
