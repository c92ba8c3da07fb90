/*
 * Sends a file to the file server as one or more JSON requests and reports the path that the
 * server gives it. An UploadChain cuts off a block and passes it to send, which builds the
 * request; attempt repeats it on failure, and resultOf judges each reply. The first block goes to
 * the bare service address. The path in its answer becomes part of the next block's address, so
 * blocks can only go one after another.
 */
#include "FileServer.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUrl>
#include <kit/Log.h>
#include <kit/network/HttpClient.h>
#include <kit/text/JsonText.h>
#include <session/Endpoints.h>

namespace {

// The file's Base64 needs no escaping, and is too long to pass through a text.
QByteArray bodyOf(const UploadBlock &block, UploadForm::Body form)
{
    // The values fill the placeholders in order, and the two forms differ in it: Compact names the
    // size before the position, Spaced the position before the size. Swapping a list's values
    // would still give valid JSON, with wrong numbers.
    const QString position = QString::number(block.position), size = QString::number(block.fileSize);
    const auto around = [&](const QString &before, const QString &after) -> QByteArray {
        return before.toUtf8() + block.bytes.toBase64() + after.toUtf8();
    };
    if (form == UploadForm::Body::Compact)
        return around(uR"({"fileDTO":{"FileDataFromPhone":")"_s,
                      JsonText::filled(
                          uR"(","FileSize":%$,"IsClient":true,"StartPosition":%$,"UploadFileName":"%@"}})"_s,
                          {size, position, block.name}));
    return around(JsonText::filled(uR"({"fileDTO": {"StartPosition" : %$,"FileSize" : %$,"IsClient" : 1 ,)"
                                   uR"("FileDataFromPhone" : ")"_s,
                                   {position, size}),
                  JsonText::filled(uR"(","UploadFileName" : "%@"}})"_s, {block.name}));
}

UploadResult resultOf(const HttpReply &reply)
{
    if (!reply.arrived()) return {{}, reply.error.isEmpty() ? u"网络连接失败"_s : reply.error};
    if (reply.status / 100 != 2) return {{}, u"文件服务器出错（%1）"_s.arg(reply.status)};
    // The brackets make an array of the answer, since a bare string is not accepted as a document
    // by every Qt parser. The body "a/b", with its quotes, becomes a list of one text. An empty
    // body, two values or an object yield no path and are refused.
    const QJsonArray values = QJsonDocument::fromJson('[' + reply.body + ']').array();
    const QString path = values.size() == 1 ? values.first().toString() : QString();
    if (!path.isEmpty()) return {path, {}};
    qCWarning(moduleLog, "UploadFile failed: the answer is no path");
    return {{}, u"文件服务器的应答无效"_s};
}

void attempt(const HttpRequest &request, int attemptsLeft, QObject *context, const FileServer::Answer &answer)
{
    // The request and the answer are captured by value, because the references end before the
    // reply comes.
    HttpClient::instance().send(request, context, [=](const HttpReply &reply) {
        const UploadResult result = resultOf(reply);
        // Every kind of failure is tried again, a refusing status too. The count includes the
        // present attempt, so 1 means no repetition.
        if (result.isAccepted() || attemptsLeft <= 1) return answer(result);
        attempt(request, attemptsLeft - 1, context, answer);
    });
}

// A file on its way, and how far it has come.
struct UploadChain
{
    QByteArray bytes;
    QString name;
    UploadForm form;
    QObject *context;
    FileServer::Answer answer;

    void sendFrom(qint64 position, const QString &path) const
    {
        // With the default step, 120,000 bytes go in blocks that start at 0, 51,200 and 102,400;
        // the last has 17,600 bytes. A step below 1 is raised to 1, so that each block moves the
        // position forward.
        const QString service = FileServer::address(form.service);
        const UploadBlock block{path.isEmpty() ? service : FileServer::continuationAddress(service, path),
                                name, form.step ? bytes.mid(position, qMax(*form.step, 1)) : bytes, position,
                                bytes.size()};
        const qint64 end = position + block.bytes.size();
        // The chain is copied into the callback, since the one made in upload is a temporary and
        // is gone by then.
        FileServer::send(block, form, context, [*this, end, path](const UploadResult &result) {
            // The failed request has no path of its own, so the one from the blocks before it is
            // reported with the error.
            if (!result.isAccepted()) return answer({path, result.error});
            end < bytes.size() ? sendFrom(end, result.path) : answer(result);
        });
    }
};

// Slashes are encoded too: a/b becomes a%2Fb and stays one value of the query.
QString escapedPath(const QString &path) { return QString::fromLatin1(QUrl::toPercentEncoding(path)); }

} // namespace

UploadForm UploadForm::whole()
{
    return {Body::Spaced, std::nullopt, 1, 60'000,
            u"Zenvor.VDQ.BaseApp.FileServer.SV.FileSV.svc/UploadFile"_s};
}

namespace FileServer {

void upload(const QByteArray &bytes, const QString &name, const UploadForm &form, QObject *context,
            const Answer &answer)
{
    // Without this case an empty file would still cost a request. The answer is queued, so that it
    // comes after upload has returned, as with a real request, and is dropped if the context goes
    // first.
    if (bytes.isEmpty() && form.step)
        QMetaObject::invokeMethod(
            context, [answer] { answer({}); }, Qt::QueuedConnection);
    else
        UploadChain{bytes, name, form, context, answer}.sendFrom(0, {});
}

void send(const UploadBlock &block, const UploadForm &form, QObject *context, const Answer &answer)
{
    const HttpRequest request{.address = block.address,
                              .headers = {{"Content-Type", "application/json; charset=utf-8"}},
                              .body = bodyOf(block, form.body),
                              .timeout = form.timeout,
                              .limit = 0};
    attempt(request, form.attempts, context, answer);
}

QString address(const QString &service)
{
    const QString host = Endpoints::propertyList(u"ipFile.plist"_s).value(u"api_host_upload"_s).toString();
    return Endpoints::address(host + u'/' + service);
}

QString continuationAddress(const QString &uploadAddress, const QString &path)
{
    return uploadAddress + u"?fileUrl="_s + escapedPath(path);
}

QString downloadService() { return address(u"Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetFile"_s); }

QString downloadAddress(const QString &path, const QString &service)
{
    return path.isEmpty() ? service : service + u"?fileURL="_s + escapedPath(path);
}

} // namespace FileServer
