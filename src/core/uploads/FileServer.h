#pragma once

#include <QByteArray>
#include <QString>
#include <functional>
#include <optional>

class QObject;

// How a file travels to the file server. As it stands: in blocks, each tried once.
struct UploadForm
{
    enum class Body { Compact, Spaced };
    static constexpr qint64 defaultStep = 51'200;

    Body body = Body::Compact;
    // Bytes a request; none: the whole file in one, even an empty one.
    std::optional<qint64> step = defaultStep;
    int attempts = 1; // for each request
    int timeout = 10'000;
    QString service = u"zenvor.vdq.baseapp.fileserver.sv.filesv.svc/UploadFile"_s;

    // The form of the chat's pictures and voices.
    static UploadForm whole();
};

// One request's part of a file.
struct UploadBlock
{
    QString address;
    QString name;
    QByteArray bytes;
    qint64 position = 0;
    qint64 fileSize = 0;
};

struct UploadResult
{
    QString path;  // the file's on the server; after a failure, that of the blocks before it, if any
    QString error; // in words for a reader; empty when all went well

    bool isAccepted() const { return error.isEmpty(); }
};

// The one client of the file server. Nothing here carries the credential, and only a status of 2xx with a
// path as a JSON string counts as accepted. An answer comes once, later, and never to a context that is gone.
namespace FileServer {

using Answer = std::function<void(const UploadResult &)>;

// Sends all the bytes, block after block, until one fails or the context is gone. No bytes in blocks are no
// request, and accepted without a path.
void upload(const QByteArray &bytes, const QString &name, const UploadForm &form, QObject *context,
            const Answer &answer);
void send(const UploadBlock &block, const UploadForm &form, QObject *context, const Answer &answer);

// Of a service of the file server.
QString address(const QString &service);
// Where the further blocks of a file go.
QString continuationAddress(const QString &uploadAddress, const QString &path);
// Where files are served, and where this one is; without a path, the bare service.
QString downloadService();
QString downloadAddress(const QString &path, const QString &service = downloadService());

} // namespace FileServer
