#pragma once

#include "PaintedStrips.h"
#include "RichTextLayout.h"

#include <QPointer>
#include <kit/Clock.h>

// Draws a measured rich text, as large as it was measured; what it holds follows what is in sight. The link
// under the finger is highlighted, and a tap on it is told to the owner. Everything else reaches what lies
// below: other taps, drags, and a long press also on a link.
class RichTextView : public PaintedStrips
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RichText content READ content WRITE setContent NOTIFY contentChanged REQUIRED)
    Q_PROPERTY(QString text READ text NOTIFY contentChanged)
    // A tapped web link opens in the app's browser, unless the owner wants to decide.
    Q_PROPERTY(bool opensPages MEMBER m_opensPages)
    // After so many milliseconds a press is no tap any more; that of the item below, if it knows a long
    // press.
    Q_PROPERTY(int pressAndHoldInterval MEMBER m_pressAndHoldInterval)
public:
    explicit RichTextView(QQuickItem *parent = nullptr);

    RichText content() const { return m_content; }
    void setContent(const RichText &content);
    QString text() const { return m_content.spoken(); }
    // The link under the finger.
    std::optional<RichLink> activeLink() const { return m_activeLink; }

    std::optional<RichLink> linkAtPoint(const QPointF &point);

    bool contains(const QPointF &point) const override;

Q_SIGNALS:
    void contentChanged();
    void linkTapped(const RichLink &link);

protected:
    // Changes the content in its place. The item keeps its size.
    void edit(const std::function<void(RichText &)> &change);
    const RichTextLayout &layout();
    // Where the first line begins.
    virtual double textTop() const { return 0; }
    virtual void follow(const RichLink &link);

    // Behind the link under the finger, counted from the first line.
    void drawHighlight(QPainter &painter);

    void paint(QPainter &painter, double top, double bottom) override;
    void leftSight() override { m_layout.reset(); }
    void mousePressEvent(QMouseEvent *event) override;
    bool eventFilter(QObject *window, QEvent *event) override;

    bool m_opensPages = true;

private:
    void setActiveLink(const std::optional<RichLink> &link);
    void fingerMoved(const QPointerEvent &event);
    void fingerLifted(QPointerEvent &event);

    RichText m_content;
    std::optional<RichTextLayout> m_layout;
    int m_pressAndHoldInterval = 500;
    std::optional<RichLink> m_activeLink;
    QPointF m_pressedAt;
    bool m_isSecondClick = false; // of a double click, which follows a link once
    QPointer<QWindow> m_watched;
    ClockTimer m_hold;
};
