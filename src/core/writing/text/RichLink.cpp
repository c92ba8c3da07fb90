#include "RichLink.h"

#include <QRegularExpression>

namespace {

// Punctuation behind an address belongs to the sentence.
constexpr char16_t webPattern[] = uR"((?:https?://|(?<![\w.@-])www\.)[\w\-.~:/?#@!$&'()*+,;=%]*[\w\-/#=&%])";
constexpr char16_t mailPattern[] = uR"((?<![\w.+-])[\w.+-]{1,64}@(?:[a-z\d-]{1,63}\.){1,8}[a-z]{2,24}\b)";
// A mobile, a line with its area, a service number or a local line; never a part of a longer number.
constexpr char16_t telephonePattern[] =
    uR"((?<![\w+-])(?<!\d\.)(?:(?:\+86[ -]?)?1[3-9]\d{9}|0\d{2,3}-?\d{7,8}|[48]00-?\d{3}-?\d{4}|[2-9]\d{6,7})(?!\w|\.\d))";

RichLink linkOf(const QRegularExpressionMatch &match)
{
    const QString text = match.captured();
    const auto link = [&](RichLink::Kind kind, const QString &address) {
        return RichLink{kind, match.capturedStart(), match.capturedLength(), address};
    };
    if (match.hasCaptured(u"mail")) return link(RichLink::Mail, u"mailto:"_s + text);
    if (match.hasCaptured(u"telephone"))
        return link(RichLink::Telephone, u"tel:"_s + QString(text).remove(u' '));
    return link(RichLink::Web, text.startsWith(u'w', Qt::CaseInsensitive) ? u"http://"_s + text : text);
}

} // namespace

QList<RichLink> RichLink::foundIn(const QString &text, Kinds wanted)
{
    static const QRegularExpression any(
        u"%1|(?<mail>%2)|(?<telephone>%3)"_s.arg(webPattern, mailPattern, telephonePattern),
        QRegularExpression::CaseInsensitiveOption);
    QList<RichLink> links;
    if (!wanted) return links;
    for (auto found = any.globalMatch(text); found.hasNext();)
        if (const RichLink link = linkOf(found.next()); wanted.testFlag(link.kind)) links << link;
    return links;
}
