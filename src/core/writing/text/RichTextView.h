#pragma once

#include "RichText.h"

#include <QQuickPaintedItem>

// Draws a measured rich text, as large as it was measured. A tap on a link opens it in the app's browser; any
// other tap goes to what lies below.
class RichTextView : public QQuickPaintedItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RichText content READ content WRITE setContent NOTIFY contentChanged REQUIRED)
    Q_PROPERTY(QString text READ text NOTIFY contentChanged)
public:
    explicit RichTextView(QQuickItem *parent = nullptr);

    RichText content() const { return m_content; }
    void setContent(const RichText &content);
    QString text() const { return m_content.plain(); }

    void paint(QPainter *painter) override;

Q_SIGNALS:
    void contentChanged();

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    QString linkAt(const QPointF &point) const;

    RichText m_content;
    QString m_pressedLink;
};
