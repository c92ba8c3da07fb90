#include "RichTextView.h"

#include <QPainter>
#include <core/web/InAppBrowser.h>

namespace {

constexpr QRgb textColor = 0x636363;

} // namespace

RichTextView::RichTextView(QQuickItem *parent) : QQuickPaintedItem(parent)
{
    setAcceptedMouseButtons(Qt::LeftButton);
}

void RichTextView::setContent(const RichText &content)
{
    if (std::exchange(m_content, content) == content) return;
    setSize(content.size());
    update();
    Q_EMIT contentChanged();
}

void RichTextView::paint(QPainter *painter)
{
    painter->setPen(QColor(textColor));
    m_content.lines()->draw(painter, {});
}

QString RichTextView::linkAt(const QPointF &point) const
{
    const auto lines = m_content.lines();
    for (int number = 0; number < lines->lineCount(); ++number) {
        const QTextLine line = lines->lineAt(number);
        if (line.naturalTextRect().contains(point))
            return m_content.linkAt(line.xToCursor(point.x(), QTextLine::CursorOnCharacter));
    }
    return {};
}

void RichTextView::mousePressEvent(QMouseEvent *event)
{
    m_pressedLink = linkAt(event->position());
    event->setAccepted(!m_pressedLink.isEmpty());
}

void RichTextView::mouseReleaseEvent(QMouseEvent *event)
{
    if (linkAt(event->position()) == m_pressedLink) ZVCommonLinkViewController::present(m_pressedLink);
}
