#pragma once

#include <QColor>
#include <QObject>
#include <QQmlEngine>
#include <optional>

struct BannerLook
{
    QString text;
    QString detail;
    QString glyph; // of the icon font
    QColor color = Qt::black;
};

// A message at the top of the window, which leaves by itself. The next one waits for that, unless a newer one
// takes its place: after a night the missed ones would cover the bar for minutes.
class Banner : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(bool shown READ isShown NOTIFY changed)
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(QString detail READ detail NOTIFY changed)
    Q_PROPERTY(QString glyph READ glyph NOTIFY changed)
    Q_PROPERTY(QColor color READ color NOTIFY changed)
public:
    static Banner &instance();
    static Banner *create(QQmlEngine *, QJSEngine *) { return &instance(); }

    void show(const BannerLook &look, int milliseconds = 2'000);
    void clear();

    bool isShown() const { return m_shown; }
    // Of the one that is shown, or was shown last.
    QString text() const { return m_look.text; }
    QString detail() const { return m_look.detail; }
    QString glyph() const { return m_look.glyph; }
    QColor color() const { return m_look.color; }

Q_SIGNALS:
    void changed();

private:
    Banner();
    void next();

    BannerLook m_look;
    bool m_shown = false;
    quint64 m_number = 0;
    std::optional<std::pair<BannerLook, int>> m_waiting;
};
