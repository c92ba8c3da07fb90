/*
 * Places the row under a post's body: time, source app, delete button and reply bubble. Its top
 * comes from the text, the photos or the link box, so those must be set before it. The time is
 * placed first, as the other labels line up from its right edge, in an order that differs between
 * a timeline and the other pages.
 */
#include "PostTexts.h"
#include "PostTypesetter.h"

#include <kit/text/TextCut.h>
#include <square/data/HDCommonCore.h>
#include <square/text/SquareText.h>

double PostTypesetter::actionRowTop() const
{
    if (isLink() || inTimeline() || !m_layout.photos.isEmpty()) return m_media.bottom() + 5;
    // Under bare text, long content leaves 5 plus the height of the 全文 button: 25 with the button,
    // 5 on the detail page, which has none. Shorter content leaves no gap.
    const double gap =
        m_post.content.size() > SquareText::longestShown ? 5 + m_layout.allContent.frame.height() : 0;
    return m_layout.text.piece.frame.bottom() + gap;
}

void PostTypesetter::setActionRow()
{
    m_actionTop = actionRowTop();
    const QString time = inTimeline()
                             ? HDCommonCore::showTimeString(m_post.sendtime)
                             : HDCommonCore::dateDescriptionFromDotNetDateFormatString(m_post.sendtime);
    m_layout.time = {{left, m_actionTop, PostTexts::width(time, 12, columnWidth), 30}, time};
    m_layout.bubble = {{left + 228, m_actionTop + 5, 35, 20}};
    m_layout.praised = m_row.readersPraise() != nullptr;
    inTimeline() ? setDeleteThenSource() : setSourceThenDelete();
}

// On the detail page, a link that names its app cannot be deleted.
void PostTypesetter::setSourceThenDelete()
{
    const QString app = PostTexts::oneLine(m_post.appName);
    QPointF deleteCorner(m_layout.time.frame.right(), m_actionTop + 2);
    if (!app.isEmpty()) {
        const QRectF label(m_layout.time.frame.right() + 10, m_actionTop, 40, 30);
        // With a time 60 wide, the label ends 110 after left, and 73 remain for the app's name.
        const double room = 320 - (label.right() - left) - 45 - 35 - 57;
        m_layout.sourcesLabel = {label, u"来自于"_s};
        m_layout.source = {
            {label.right(), m_actionTop + 1, PostTexts::width(app, 12, room), 30}, app, Tap::SourceApp};
        deleteCorner = {m_layout.source.frame.right() + 10, m_actionTop + 1};
    }
    if (m_isOwn && (app.isEmpty() || !isLink() || inFeed()))
        m_layout.deleteButton = {{deleteCorner, QSizeF(35, 30)}, u"删除"_s, Tap::Delete};
}

void PostTypesetter::setDeleteThenSource()
{
    // Worked out for others' posts too, since the source label then takes the button's place.
    const QRectF deleteFrame(m_layout.time.frame.right() + 5, m_actionTop + 1, 30, 30);
    if (m_isOwn) m_layout.deleteButton = {deleteFrame, u"删除"_s, Tap::Delete};
    QString app = PostTexts::oneLine(m_post.appName);
    if (app.isEmpty()) return;
    const auto widthOf = [this](const QString &name) {
        return PostTexts::width(name, 12, m_isOwn ? 65 : 105, true);
    };
    // widthOf is called again below, so the width fits the shortened name.
    if (isLink() && m_isOwn && widthOf(app) > 50) app = TextCut::left(app, 4) + u"..."_s;
    // A name measuring 60 gets 70 on a post with photos and 65 on a link; above 90 the first 5 are
    // dropped.
    const double needed = widthOf(app), width = needed + (needed > 90 ? 0 : 5) + (isLink() ? 0 : 5);
    const QRectF label(m_isOwn ? deleteFrame.right() : deleteFrame.x(), m_actionTop, 40, 30);
    const double beforeBubble = m_layout.bubble.frame.x() - label.right();
    m_layout.sourcesLabel = {label, u"来自于"_s};
    // Held to the space before the bubble, so the name does not run beneath it.
    m_layout.source = {{label.right(), m_actionTop + 1, qMin(width, beforeBubble), 30}, app, Tap::SourceApp};
}
