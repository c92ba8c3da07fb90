#pragma once

#include <QObject>
#include <QQmlEngine>
#include <QRectF>
#include <functional>

// One control of the comment bar: its place in the bar's strip, whether it is seen, and what a tap does.
// Owners of a bar may dress it as they need.
class InputBarPart : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the comment bar")
    Q_PROPERTY(QRectF frame READ frame WRITE setFrame NOTIFY changed)
    Q_PROPERTY(bool hidden READ isHidden WRITE setHidden NOTIFY changed)
    Q_PROPERTY(QString title READ title WRITE setTitle NOTIFY changed)
public:
    std::function<void()> action;

    QRectF frame() const { return m_frame; }
    void setFrame(const QRectF &frame) { change(m_frame, frame); }
    bool isHidden() const { return m_hidden; }
    void setHidden(bool hidden) { change(m_hidden, hidden); }
    QString title() const { return m_title; }
    void setTitle(const QString &title) { change(m_title, title); }

    Q_INVOKABLE void press()
    {
        if (action) action();
    }

Q_SIGNALS:
    void changed();

private:
    template <typename T>
    void change(T &member, const T &value)
    {
        if (std::exchange(member, value) != value) Q_EMIT changed();
    }

    QRectF m_frame;
    QString m_title;
    bool m_hidden = true;
};
