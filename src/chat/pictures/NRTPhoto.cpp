/*
 * Turns pictures into Base64 text of a JPEG and back.
 */
#include "NRTPhoto.h"

#include <QHash>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/Base64.h>

QString NRTPhoto::image2String(const QImage &picture)
{
    const QHash<QString, double> qualities{{u"小"_s, 0.2}, {u"中"_s, 0.5}, {u"大"_s, 0.7}};
    const QVariantMap settings = PropertyList::readDictionary(Files::documents() + u"/systeminfo"_s);
    // "中" gives 0.5; a missing or unknown setting gives 0.1. The settings are read at each call,
    // so a change holds from the next picture on.
    const double quality = qualities.value(settings.value(u"imagesize"_s).toString(), 0.1);
    return BASE64::base64Encode(Photos::jpeg(picture, quality));
}

QImage NRTPhoto::string2Image(const QString &text) { return Photos::decoded(BASE64::base64Decode(text)); }
