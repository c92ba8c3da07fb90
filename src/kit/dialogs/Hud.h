#pragma once

#include <QAbstractListModel>
#include <QPointer>
#include <QQmlEngine>
#include <QSize>

class ViewController;

struct HudLook
{
    QString text;
    bool waiting = false; // shows a turning wheel and keeps taps and keys away until it is hidden
    int fontSize = 14;
    int offsetY = 0; // from the middle of the host
    QSize minimumSize;
    bool dimmed = false; // darkens what lies under it
    // A waiting sign that lets taps through to the way back in its screen's bar, and to what lies on that
    // screen or beside it: tabs, a menu.
    bool canBeLeft = false;
    bool holdsNothing = false; // a waiting sign under which all goes on
    int lifetime = 0;          // in milliseconds; 0: until it is hidden
    // A look of its own: a QML file ("News/Core/GoldToast.qml") with a required property `hud`, which takes
    // its place in the window itself.
    QString view = {};
};

// A short message or a waiting sign over the window or over one screen. A message takes the place of the one
// before it.
class Hud : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(bool waiting READ isWaiting CONSTANT)
    Q_PROPERTY(bool dimmed READ isDimmed CONSTANT)
    Q_PROPERTY(bool holding READ isHolding CONSTANT)
    Q_PROPERTY(int fontSize READ fontSize CONSTANT)
    Q_PROPERTY(int offsetY READ offsetY CONSTANT)
    Q_PROPERTY(QSize minimumSize READ minimumSize CONSTANT)
    Q_PROPERTY(int lifetime READ lifetime CONSTANT)
    Q_PROPERTY(QString view READ view CONSTANT)
    Q_PROPERTY(bool inSight READ isInSight NOTIFY inSightChanged)
public:
    // Over the key window when no host is given. Without a key window nobody sees it.
    static Hud *show(const HudLook &look, ViewController *host = nullptr);
    // Hides all that lie directly over the host, or over the key window; tells whether there were any. Those
    // with a look of their own stay.
    static bool hideAll(ViewController *host = nullptr);
    // What is shown now, for tests: the texts over the window and its screens, oldest first.
    static QStringList texts();

    void hide();
    void hideAfter(int milliseconds);

    QString text() const { return m_look.text; }
    void setText(const QString &text);
    bool isWaiting() const { return m_look.waiting; }
    bool isDimmed() const { return m_look.dimmed; }
    // Keeps taps and keys away.
    bool isHolding() const { return m_look.waiting && !m_look.holdsNothing; }
    // In the window.
    Q_INVOKABLE bool holdsTapAt(const QPointF &place) const;
    int fontSize() const { return m_look.fontSize; }
    int offsetY() const { return m_look.offsetY; }
    QSize minimumSize() const { return m_look.minimumSize; }
    int lifetime() const { return m_look.lifetime; }
    QString view() const { return m_look.view; }
    ViewController *host() const;
    // Its screen is before the reader.
    bool isInSight() const;

Q_SIGNALS:
    void textChanged();
    void inSightChanged();
    void hidden();
    // A finger has gone for something that the sign leaves free: the way back, a tab, a menu.
    void left();

private:
    friend class HudList;
    Hud(const HudLook &look, ViewController *host);
    void follow(const ViewController *host);

    HudLook m_look;
    QPointer<ViewController> m_host;
    bool m_hasHost;
};

// The messages of one window, the newest last.
class HudList : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
public:
    void append(Hud *hud);
    void remove(Hud *hud);
    const QList<Hud *> &huds() const { return m_huds; }

    int rowCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : int(m_huds.size());
    }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "hud"}}; }

private:
    QList<Hud *> m_huds;
};
