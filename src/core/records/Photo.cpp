/*
 * Reads a picture from a reply, taking its address and size out of one text joined by "&".
 */
#include "Photo.h"

#include <QRegularExpression>
#include <kit/text/Values.h>

using Values::text;

namespace {

// Gives the number a text begins with: "320px" gives 320, while "auto" has none and gives 0.
float leadingNumber(const QString &text)
{
    static const QRegularExpression number(u"^\\s*([+-]?(\\d+\\.?\\d*|\\.\\d+)([eE][+-]?\\d+)?)"_s);
    return number.match(text).captured(1).toFloat();
}

} // namespace

Photo::Photo(const QJsonObject &reply)
{
    photoName = text(reply[u"PhotoName"]);
    photpDesc = text(reply[u"Desc"]);
    const QStringList parts = text(reply[u"PhotoAdress"]).split(u'&'); // address, width, height
    // Any other count of parts drops the address and falls back to 200 by 200.
    const bool complete = parts.size() == 3;
    PhotoUrl = complete ? parts[0] : u""_s;
    windth = complete ? leadingNumber(parts[1]) : 200;
    height = complete ? leadingNumber(parts[2]) : 200;
}
