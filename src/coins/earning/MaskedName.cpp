#include "MaskedName.h"

#include <kit/text/Pattern.h>
#include <kit/text/RegularExpressions.h>
#include <kit/text/TextCut.h>

namespace MaskedName {

QString cleck(const QString &name)
{
    if (name.isEmpty()) return u"匿名"_s;
    if (name.size() == 1) return name;
    const bool isAddress = RegularExpressionsUtil::validateEmail(name) || validateMobile(name);
    return TextCut::left(name, isAddress ? 7 : 2) + u"**"_s;
}

bool validateMobile(const QString &text)
{
    return Pattern::matchesWhole(u"^((13[0-9])|(15[^4,\\D])|(18[0,0-9]))\\d{8}$"_s, text);
}

} // namespace MaskedName
