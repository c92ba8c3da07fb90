/*
 * Builds a comment's text twice in step: plain, by which the height is measured, and markup, which
 * carries links and coloured names. Every piece must go into both, or the measured height no
 * longer fits what is shown. measure() comes last in a chain, because it sees only what was added
 * before it.
 */
#include "RichText.h"

#include "Emoticons.h"
#include "InAppBrowser.h"

#include <QRegularExpression>
#include <kit/TextMeasurer.h>

namespace {

constexpr double widestName = 75, anyWidth = 10'000;

// Blanks count like letters, also at the end of a line: text and markup break at the same places.
QString solid(QString text) { return text.replace(u'\t', u' ').replace(u' ', QChar::Nbsp).remove(u'\r'); }

// Escaping comes first; otherwise the line breaks put in here would be escaped too.
QString escaped(const QString &text) { return text.toHtmlEscaped().replace(u'\n', QStringLiteral("<br/>")); }

double nameWidth(const QString &name)
{
    return TextMeasurer::size(name, {.pixelSize = 15}, anyWidth).width();
}

} // namespace

void RichText::addLiterally(const QString &text)
{
    // Codes are replaced before the blanks change, since they are looked up as written.
    const QString shown = solid(Emoticons::withPictures(text));
    plain += shown;
    markup += escaped(shown);
}

RichText &RichText::add(const QString &written)
{
    // The last character must come from a narrower set without full stop, comma or bracket, so
    // punctuation that ends a sentence stays outside the link. \w covers ASCII only here, so
    // Chinese text right after an address ends it.
    static const QRegularExpression address(
        QStringLiteral("https?://[\\w\\-.~:/?#@!$&'()*+,;=%]*[\\w\\-/#=&%]"),
        QRegularExpression::CaseInsensitiveOption);
    qsizetype done = 0;
    for (auto found = address.globalMatch(written); found.hasNext();) {
        const QRegularExpressionMatch link = found.next();
        addLiterally(written.mid(done, link.capturedStart() - done));
        plain += link.captured();
        // A single arg() fills both places, and a "%20" within the address is not taken for a
        // place to fill.
        markup += QStringLiteral("<a href=\"%1\">%1</a>").arg(link.captured().toHtmlEscaped());
        done = link.capturedEnd();
    }
    addLiterally(written.mid(done));
    return *this;
}

RichText &RichText::addName(const QString &name)
{
    plain += solid(name);
    markup += QStringLiteral("<font color=\"#428ad1\">%1</font>").arg(escaped(solid(name)));
    return *this;
}

RichText &RichText::measure(double within, double size)
{
    width = within;
    pixelSize = size;
    height = TextMeasurer::size(plain, {.pixelSize = size}, within).height();
    return *this;
}

void RichText::open(const QString &link) const { ZVCommonLinkViewController::present(link); }

namespace CommentText {

// Shortens a name to at most 75 wide, ellipsis included. If each character and the ellipsis took
// 15, a name of six would keep four: 60 and 15 make 75. Surrogate pairs are removed whole.
QString shownName(const QString &name)
{
    if (name.isEmpty() || name == u"<null>") return QStringLiteral("匿名");
    if (nameWidth(name) <= widestName) return name;
    QString cut = name;
    do cut.chop(cut.size() > 1 && cut.back().isLowSurrogate() ? 2 : 1);
    while (!cut.isEmpty() && nameWidth(cut + u'…') > widestName);
    return cut + u'…';
}

RichText comment(const QString &name, const QString &content, double width)
{
    // The colon is added after shortening, so it is never cut off but comes on top of the 75.
    return RichText().addName(shownName(name) + u':').add(QStringLiteral("  ") + content).measure(width);
}

RichText reply(const QString &name, const QString &to, const QString &content, double width)
{
    return RichText()
        .addName(shownName(name))
        .add(QStringLiteral(" 回复 "))
        .addName(shownName(to) + QStringLiteral(" :"))
        .add(u' ' + content)
        .measure(width);
}

} // namespace CommentText
