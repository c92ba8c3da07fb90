/*
 * Turns the host's loosely typed map into plain fields, checking the kind of each value so that a
 * wrong one falls back to empty or false instead of being converted.
 */
#include "GMInitParameters.h"

#include <kit/text/Values.h>

namespace {

QString onlyText(const QVariant &value)
{
    return value.typeId() == QMetaType::QString ? value.toString() : u""_s;
}

bool isNumberOrText(const QVariant &value) { return value.canConvert<double>() || value.canConvert<bool>(); }

} // namespace

GMInitParameters::GMInitParameters(const QVariant &dictionary)
{
    const QVariantMap values = dictionary.toMap();
    // The defaults of the fields stand when there is nothing to read.
    if (values.isEmpty()) return;
    const QPair<QString &, QLatin1StringView> texts[]{{userID, "UserID"_L1},
                                                      {httpAuthHeader, "HttpAuthHeader"_L1},
                                                      {userName, "UserName"_L1},
                                                      {headImageURL, "HeadImageURL"_L1},
                                                      {faceStyle, "FaceStyle"_L1},
                                                      {btImageName, "ZVGold-BtnImageName"_L1},
                                                      {diceImageName, "ZVGold-SmallBox"_L1},
                                                      {ZVLoginFaceStyle, "ZVLogin-FaceStyle"_L1}};
    // The pairs hold references, so this assignment writes the members themselves. A key that is
    // missing gives an invalid value and thus an empty text.
    for (const auto &[field, key] : texts) field = onlyText(values.value(key));
    const QVariant wish = values.value(u"Animated"_s);
    // The kind is checked first, so a list or a map under this key counts as false.
    animated = isNumberOrText(wish) && Values::flag(wish);
    // A text would convert to a list with itself as the one entry, so it is turned away before the
    // conversion.
    ZVGoldNewItems = values.value(u"ZVGold-NewItems"_s).typeId() == QMetaType::QString
                         ? QStringList()
                         : values.value(u"ZVGold-NewItems"_s).toStringList();
}

QString GMInitParameters::description() const
{
    // All arguments go in with one call, so a user name that contains "%4" is not filled in again.
    return u"{\n\tuserID = %1;\n\tself.userName = %2;\n\tself.headImageURL = %3;\n\tself.faceStyle = %4;\n\t"
           "self.animated = %5;\n\n}"_s.arg(userID, userName, headImageURL, faceStyle,
                                            QString::number(animated));
}
