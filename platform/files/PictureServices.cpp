/*
 * Serves painted pictures by path, by file name and as thumbnails. Each handler cuts an id and a
 * size out of the request and leaves painting and headers to one shared helper.
 */
#include "platform/server/Services.h"

#include <QRegularExpression>

namespace platform {

namespace {

// The first pair of numbers around an "x" counts, and each side is held between 1 and 2000:
// "0x5000" becomes 1 by 2000. A number too large for an int reads as 0 and so becomes 1.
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
    Reply picture(200, call.world.pictures.file(id, size, format),
                  format == "png" ? "image/png" : "image/jpeg");
    picture.headers = {{"Cache-Control", "max-age=2592000"}}; // stored articles keep their pictures
    return picture;
}

} // namespace

void addPictureServices(Services &services)
{
    // /picture/sea-12/320x240.jpg
    services.onOpen("picture/*", [](const Call &call) {
        const QString name = call.request.path.section('/', -1);
        // The id is the last part but one of the path, "sea-12" in the example above.
        return painted(call, call.request.path.section('/', -2, -2), sizeIn(name, {320, 240}),
                       name.endsWith(".png") ? "png" : "jpg");
    });
    // The file server: …/GetFile?fileURL=sea-12_640x480.jpg
    services.onOpen("GetFile", [](const Call &call) {
        const QString name = call.text("fileURL");
        return painted(call, name.section('_', 0, 0), sizeIn(name, {640, 480}), "jpg");
    });
    services.onOpen("GetImageThumbnail", [](const Call &call) {
        const QSize size(int(call.number("width", 250)), int(call.number("height", 250)));
        // Takes what follows the last "=" up to the first "_", so a whole GetFile address and a
        // bare "sea-12_640x480.jpg" both give "sea-12".
        return painted(call, call.text("imgURL").section('=', -1).section('_', 0, 0),
                       size.expandedTo({1, 1}).boundedTo({2000, 2000}), "jpg");
    });
}

} // namespace platform
