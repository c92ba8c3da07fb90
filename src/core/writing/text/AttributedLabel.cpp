/*
 * Keeps a rich text with its links, fits it to a width and paints it with shadow, highlight and
 * links. Setters that can affect line breaks or link looks go through rewrite, which applies the
 * change, dresses the links by the delegate and measures again in the width remembered from
 * sizeToFit; those that touch only the painting just repaint. Painting, link highlight and
 * emoticon places all start from drawingRect, so they shift together when the text is centred.
 */
#include "AttributedLabel.h"

#include <QMouseEvent>
#include <QPainter>
#include <cmath>
#include <core/web/InAppBrowser.h>
#include <kit/device/OutsideApps.h>
#include <kit/network/WebAddress.h>

AttributedLabel::AttributedLabel(const RichTextStyle &style, QQuickItem *parent) : RichTextView(parent)
{
    setContent(RichText(style));
}

QString AttributedLabel::cleaned(const QString &text)
{
    return QString(text).replace(u"\r\n"_s, u"\n"_s).trimmed();
}

RichText AttributedLabel::attributedText() const
{
    RichTextStyle style = content().style();
    // removeAddedLinks takes away only the added links; those the label finds by itself go because
    // the style no longer looks for them.
    style.findsLinks = {};
    return content().removeAddedLinks().setStyle(style);
}

void AttributedLabel::setText(const QString &text)
{
    m_text = cleaned(text);
    resetAttributedText();
}

void AttributedLabel::resetAttributedText()
{
    // Built from m_text, which only setText writes, so a text given through setAttributedText in
    // the meantime is lost.
    RichText plain(content().style());
    plain.append(m_text);
    setAttributedText(plain.findLinksIn({0, plain.plain().size()}));
}

void AttributedLabel::setAttributedText(const RichText &text)
{
    // The label's own style wins over that of the given text, except for the font size.
    RichTextStyle style = content().style();
    style.pixelSize = text.style().pixelSize;
    rewrite([&](RichText &own) { own = RichText(text).removeAddedLinks().setStyle(style); });
}

void AttributedLabel::setFont(double pixelSize)
{
    rewrite([=](RichText &text) { text.setFont(pixelSize); });
}

void AttributedLabel::setTextColor(const QColor &color)
{
    // A colour moves no line, so a plain edit will do, without dressing or measuring again.
    edit([&](RichText &text) { text.setColor(color); });
}

void AttributedLabel::setTextAlignment(Qt::Alignment alignment)
{
    // The comparison is exact: Qt::AlignCenter carries a vertical flag as well and so becomes
    // left, as does Qt::AlignJustify.
    const bool isKnown = alignment == Qt::AlignHCenter || alignment == Qt::AlignRight;
    restyle([=](RichTextStyle &style) { style.alignment = isKnown ? alignment : Qt::AlignLeft; });
}

void AttributedLabel::setLineBreakMode(TextMeasurer::Wrap wrap, RichTextStyle::Overflow overflow)
{
    restyle([=](RichTextStyle &style) {
        style.wrap = wrap;
        style.overflow = overflow;
    });
}

void AttributedLabel::setShadow(const QColor &color, const QPointF &offset)
{
    m_shadowColor = color;
    m_shadowOffset = offset;
    repaint();
}

void AttributedLabel::setHighlighted(bool highlighted)
{
    m_highlighted = highlighted;
    repaint();
}

void AttributedLabel::setHighlightedTextColor(const QColor &color)
{
    m_highlightedTextColor = color;
    repaint();
}

void AttributedLabel::setCenterVertically(bool centers)
{
    m_centersVertically = centers;
    repaint();
}

void AttributedLabel::setExtendBottomToFit(bool extends)
{
    m_extendsBottom = extends;
    repaint();
}

void AttributedLabel::setDelegate(const Delegate &delegate)
{
    m_delegate = delegate;
    // The text stays as it is, but rewrite lets the links already in it ask the new delegate for
    // their looks.
    rewrite([](RichText &) {});
}

void AttributedLabel::setLinkColor(const QColor &color)
{
    restyle([&](RichTextStyle &style) { style.linkColor = color; });
}

void AttributedLabel::setHighlightedLinkColor(const QColor &color)
{
    restyle([&](RichTextStyle &style) { style.highlight = color; });
}

void AttributedLabel::setUnderlineLinks(bool underlines)
{
    restyle([=](RichTextStyle &style) { style.underlinesLinks = underlines; });
}

void AttributedLabel::setAutomaticallyAddLinksForType(RichLink::Kinds kinds)
{
    restyle([=](RichTextStyle &style) { style.findsLinks = kinds; });
}

void AttributedLabel::addCustomLink(RichLink link)
{
    // A plain edit does not dress links, so this one must be dressed before it goes in.
    dress(link);
    edit([&](RichText &text) { text.addLink(link); });
}

void AttributedLabel::addCustomLinks(QStringList matches)
{
    const QString plain = content().plain();
    matches.removeDuplicates();
    for (const QString &match : std::as_const(matches)) {
        const RichLink::Kind kind = WebAddress::isWeb(QUrl(match)) ? RichLink::Web : RichLink::Custom;
        // For a match that does not occur, indexOf gives -1, a start outside the text, and the
        // link is left out.
        addCustomLink({kind, plain.indexOf(match), match.size(), match});
    }
}

void AttributedLabel::removeAllCustomLinks()
{
    edit([](RichText &text) { text.removeAddedLinks(); });
}

void AttributedLabel::sizeToFit(double width)
{
    // Kept so that later rewrites break the lines in the same width.
    m_room = width;
    edit([=](RichText &text) { text.measure(width); });
    setSize(content().size());
}

QRectF AttributedLabel::drawingRect() const
{
    constexpr double spare = 10;
    const double needed = content().height();
    QRectF room = boundingRect();
    if (m_extendsBottom) room.adjust(0, 0, 0, qMax(0.0, std::ceil(needed - room.height())) + spare);
    // Uses the room as extended above. Without extension, lines higher than the room stick out
    // equally at top and bottom, as the shift is then negative.
    if (m_centersVertically) room.translate(0, (room.height() - needed) / 2);
    return room;
}

QList<AttributedLabel::Placement> AttributedLabel::attachImagesWithFrame(const RichTextLayout &frame,
                                                                         const QList<RichImage> &images) const
{
    QList<Placement> placements;
    for (const RichImage &image : images) {
        const QRectF box = frame.boxOf(image).translated(0, textTop());
        // An emoticon that begins above the room's bottom edge counts, even if it crosses that
        // edge.
        if (frame.shows(image) && box.top() < drawingRect().bottom())
            placements.append({image.fileName, box});
    }
    return placements;
}

void AttributedLabel::paint(QPainter &painter, double top, double bottom)
{
    drawTextInRect(painter, {0, top, width(), bottom - top});
}

void AttributedLabel::drawTextInRect(QPainter &painter, const QRectF &rect)
{
    // The lines are drawn once at the offset, then SourceIn recolours whatever is already on the
    // surface and leaves clear parts clear. So this must come before the highlight and the text,
    // which would otherwise take the shadow's colour.
    if (m_shadowColor.isValid()) {
        drawLines(painter, layout(), rect, m_shadowOffset);
        painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
        // The fill is given in the painter's current coordinates, so the window is mapped back
        // through the transform to cover all of it.
        painter.fillRect(painter.transform().inverted().mapRect(QRectF(painter.window())), m_shadowColor);
        painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    }
    drawActiveLinkHighlightForRect(painter, drawingRect());
    if (!m_highlighted || !m_highlightedTextColor.isValid()) return drawLines(painter, layout(), rect);
    // Works on a copy, so the content keeps its colours for when the highlight ends. Links carry
    // colours of their own and are therefore set separately.
    RichText lit = content();
    lit.setColor(m_highlightedTextColor).dressLinks([&](RichLink &link) {
        link.color = m_highlightedTextColor;
    });
    drawLines(painter, RichTextLayout(lit), rect);
}

void AttributedLabel::drawActiveLinkHighlightForRect(QPainter &painter, const QRectF &drawingRect)
{
    painter.translate(drawingRect.topLeft());
    drawHighlight(painter);
    painter.translate(-drawingRect.topLeft());
}

void AttributedLabel::drawLines(QPainter &painter, const RichTextLayout &lines, const QRectF &rect,
                                const QPointF &offset)
{
    const QPointF corner = offset + QPointF(0, textTop());
    painter.translate(corner);
    // The band is turned into the lines' coordinates: with the text's top at 5 and an offset of
    // -1, a band from 100 starts at 96 there.
    lines.draw(painter, rect.top() - corner.y(), rect.bottom() - corner.y());
    painter.translate(-corner);
}

void AttributedLabel::follow(const RichLink &link)
{
    // A delegate's answer replaces m_opensPages altogether. The signal goes out either way, and is
    // all that happens for a custom link.
    if (m_delegate.shouldFollowLink ? m_delegate.shouldFollowLink(link) : m_opensPages) {
        if (link.kind == RichLink::Web) ZVCommonLinkViewController::present(link.address);
        if (link.kind == RichLink::Mail) OutsideApps::open(link.address);
    }
    Q_EMIT linkTapped(link);
}

void AttributedLabel::mousePressEvent(QMouseEvent *event)
{
    RichTextView::mousePressEvent(event);
    event->setAccepted(!m_onlyCatchTouchesOnLinks);
}

void AttributedLabel::restyle(const std::function<void(RichTextStyle &)> &change)
{
    RichTextStyle style = content().style();
    change(style);
    // An unchanged style costs no new measuring.
    if (style != content().style()) rewrite([&](RichText &text) { text.setStyle(style); });
}

void AttributedLabel::rewrite(const std::function<void(RichText &)> &change)
{
    edit([&](RichText &text) {
        change(text);
        // Comes after the change, which may have brought other links, and before measuring.
        text.dressLinks([&](RichLink &link) { dress(link); });
        if (m_room) text.measure(*m_room);
    });
}

void AttributedLabel::dress(RichLink &link) const
{
    if (!m_delegate.colorForLink) return;
    const bool usual = content().style().underlinesLinks;
    bool underlined = usual;
    const QColor color = m_delegate.colorForLink(link, underlined);
    link.color = color.isValid() ? std::optional(color) : std::nullopt;
    // Stored only where the delegate departs from the style: if the style underlines and the
    // delegate leaves that alone, the link holds nothing and follows the style.
    link.underlined = underlined != usual ? std::optional(underlined) : std::nullopt;
}
