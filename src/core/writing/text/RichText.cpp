#include "RichText.h"

#include <QRegularExpression>

namespace {

constexpr QRgb nameColor = 0x428ad1; // of links as well

QTextCharFormat coloured()
{
    QTextCharFormat format;
    format.setForeground(QColor(nameColor));
    return format;
}

QTextCharFormat linkTo(const QString &address)
{
    QTextCharFormat format = coloured();
    format.setAnchorHref(address);
    return format;
}

QTextCharFormat widenedBy(double points)
{
    QTextCharFormat format = coloured();
    format.setFontLetterSpacingType(QFont::AbsoluteSpacing);
    format.setFontLetterSpacing(points);
    return format;
}

// Punctuation behind an address belongs to the sentence.
QRegularExpressionMatchIterator addressesIn(const QString &text)
{
    static const QRegularExpression address(u"https?://[\\w\\-.~:/?#@!$&'()*+,;=%]*[\\w\\-/#=&%]"_s,
                                            QRegularExpression::CaseInsensitiveOption);
    return address.globalMatch(text);
}

} // namespace

void RichText::append(const QString &text, const QTextCharFormat &format)
{
    m_formats.append({int(m_plain.size()), int(text.size()), format});
    m_plain += text;
}

RichText &RichText::add(const QString &written, const QList<EmoticonTable> &emoticons)
{
    const QString text = Emoticons::withPictures(written, emoticons).replace(u'\t', u' ').remove(u'\r');
    qsizetype done = 0;
    for (auto found = addressesIn(text); found.hasNext();) {
        const QRegularExpressionMatch link = found.next();
        m_plain += text.mid(done, link.capturedStart() - done);
        append(link.captured(), linkTo(link.captured()));
        done = link.capturedEnd();
    }
    m_plain += text.mid(done);
    return *this;
}

RichText &RichText::addName(const QString &name, double roomBehind)
{
    if (name.isEmpty()) return *this;
    const qsizetype last = name.size() - (name.size() > 1 && name.back().isLowSurrogate() ? 2 : 1);
    append(name.left(last), coloured());
    append(name.mid(last), widenedBy(roomBehind));
    return *this;
}

RichText &RichText::measure(double width, double pixelSize)
{
    m_pixelSize = pixelSize;
    m_size = {width, TextMeasurer::size(m_plain, style(), width).height()};
    return *this;
}

std::unique_ptr<QTextLayout> RichText::lines() const
{
    return TextMeasurer::layOut(m_plain, style(), m_size.width());
}

QString RichText::linkAt(int position) const
{
    for (const QTextLayout::FormatRange &part : m_formats)
        if (position >= part.start && position < part.start + part.length) return part.format.anchorHref();
    return {};
}
