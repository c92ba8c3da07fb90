#include "platform/files/Uploads.h"
#include "platform/painters/Pictures.h"
#include "platform/painters/Sounds.h"
#include "platform/server/Theme.h"

#include <QMimeDatabase>
#include <QRegularExpression>

namespace platform {

namespace {

QSize sizeIn(const QString &text, const QSize &otherwise)
{
    static const QRegularExpression pattern("(\\d+)x(\\d+)");
    const auto match = pattern.match(text);
    const QSize asked =
        match.hasMatch() ? QSize(match.captured(1).toInt(), match.captured(2).toInt()) : otherwise;
    return asked.expandedTo({1, 1}).boundedTo({2000, 2000});
}

Reply painted(const Call &call, const QString &id, const QSize &size, const QByteArray &format)
{
    Reply picture(200, call.the<Pictures>().file(id, size, format),
                  format == "png" ? "image/png" : "image/jpeg");
    picture.headers = {{"Cache-Control", "max-age=2592000"}}; // stored articles keep their pictures
    return picture;
}

// Anybody can send a page here, so it is served only where the app trusts none.
Reply uploaded(const Call &call, const QString &path)
{
    const QString host = call.request.hostName();
    const auto bytes = host == "file" || host == "upload" ? call.the<Uploads>().bytes(path) : std::nullopt;
    if (!bytes) return Reply::error(404, "没有这个文件");
    return {200, *bytes, QMimeDatabase().mimeTypeForData(*bytes).name().toLatin1()};
}

Reply voice(const QString &name)
{
    const QByteArray file = voiceFile(name);
    return file.isEmpty() ? Reply::error(404, "没有这个文件") : Reply(200, file, "audio/amr");
}

// "fileURL" is the path of an upload, or the name of a picture or a voice: sea-12_640x480.jpg, chime.amr.
Reply getFile(const Call &call)
{
    const QString name = call.text("fileURL");
    if (name.isEmpty() || name.contains('/')) return uploaded(call, name);
    if (name.endsWith(".amr")) return voice(name.section('.', 0, 0));
    return painted(call, name.section('_', 0, 0), sizeIn(name, {640, 480}), "jpg");
}

// One block of a file; all but the first name the path that the first was answered with.
Reply uploadFile(const Call &call)
{
    Uploads &uploads = call.the<Uploads>();
    const QString path = call.has("fileUrl") ? call.text("fileUrl") : Uploads::newPath();
    const auto written = call.has("fileUrl") ? uploads.size(path) : 0;
    const qint64 position = call.number("StartPosition", -1), size = call.number("FileSize", -1);
    const auto block = QByteArray::fromBase64Encoding(call.text("FileDataFromPhone").toUtf8(),
                                                      QByteArray::AbortOnBase64DecodingErrors);
    if (!written) return Reply::error(400, "没有这个文件");
    if (!block || !call.has("FileDataFromPhone")) return Reply::error(400, "文件内容无法读取");
    if (position < 0 || position > *written) return Reply::error(400, "文件内容不连续");
    if (size > Uploads::mostBytes) return Reply::error(400, "文件不能超过20MB");
    if (position + block.decoded.size() > size) return Reply::error(400, "文件大小不符");
    return uploads.write(path, position, block.decoded) ? Reply::text(path)
                                                        : Reply::error(500, "文件无法保存");
}

// "imgURL" is the name of a picture, as GetFile takes it, or its whole address.
Reply thumbnail(const Call &call)
{
    const QString source = call.text("imgURL");
    const QString id = source.contains("/picture/") ? source.section('/', -2, -2)
                                                    : source.section('=', -1).section('_', 0, 0);
    const QSize size(int(call.number("width", 250)), int(call.number("height", 250)));
    return painted(call, id, size.expandedTo({1, 1}).boundedTo({2000, 2000}), "jpg");
}

const Registration fileServices("files", [](Theme &theme) {
    // /picture/sea-12/320x240.jpg
    theme.onOpen("picture/*", [](const Call &call) {
        const QString name = call.request.path.section('/', -1);
        return painted(call, call.request.path.section('/', -2, -2), sizeIn(name, {320, 240}),
                       name.endsWith(".png") ? "png" : "jpg");
    });
    theme.onOpen("UploadFile", uploadFile);
    theme.onOpen("GetFile", getFile);
    theme.onOpen("GetImageThumbnail", thumbnail);
});

} // namespace

} // namespace platform
