#include "MaskedName.h"

#include <QRegularExpression>
#include <kit/text/Pattern.h>
#include <kit/text/RegularExpressions.h>
#include <kit/text/TextCut.h>

namespace {

// In one line, and without the marks that would turn round what stands beside the name.
QString readable(QString name)
{
    static const QRegularExpression turningMarks(u"[\\x{202A}-\\x{202E}\\x{2066}-\\x{2069}]"_s);
    return name.remove(turningMarks).simplified();
}

} // namespace

namespace MaskedName {

QString cleck(const QString &userName)
{
    constexpr int longest = 200; // nobody has a longer address
    const QString name = readable(TextCut::left(userName, longest));
    if (name.isEmpty()) return u"匿名"_s;
    if (TextCut::characters(name, 1) == name) return name;
    const bool isAddress = RegularExpressionsUtil::validateEmail(name) || validateMobile(name);
    return TextCut::characters(name, isAddress ? 7 : 2) + u"**"_s;
}

bool validateMobile(const QString &text)
{
    return Pattern::matchesWhole(u"^((13[0-9])|(15[^4,\\D])|(18[0,0-9]))\\d{8}$"_s, text);
}

} // namespace MaskedName
