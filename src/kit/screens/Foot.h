#pragma once

#include <QQmlEngine>
#include <QQuickItem>
#include <functional>

// What an item has to do with a bar that floats at the foot of the window (FloatingBar):
//
//     Rectangle { Foot.bar: true }            the floating bar sits on this one
//     Rectangle { Foot.keptFree: true }       it stays out of this view
//     Flickable { bottomMargin: Foot.room }   the end can be scrolled clear of it
//
// Only what the reader sees counts, so no screen has to tell when it comes or goes.
class Foot : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to an item")
    QML_ATTACHED(Foot)
    Q_PROPERTY(bool bar MEMBER m_bar NOTIFY changed)
    Q_PROPERTY(bool keptFree MEMBER m_keptFree NOTIFY changed)
    // The room is left for everything in this item: there it is 0.
    Q_PROPERTY(bool cleared MEMBER m_cleared NOTIFY changed)
    // In points; 0 while no bar floats over this item.
    Q_PROPERTY(double room READ room NOTIFY roomChanged)
public:
    explicit Foot(QObject *item);
    ~Foot() override;
    static Foot *qmlAttachedProperties(QObject *item) { return new Foot(item); }

    // None for an item that has never named Foot.
    static const Foot *of(const QQuickItem *item);
    static void leaveRoom(const std::function<double(const QQuickItem *)> &roomFor);

    bool isBar() const { return m_bar; }
    bool isKeptFree() const { return m_keptFree; }
    bool isCleared() const { return m_cleared; }
    double room() const { return m_room; }

Q_SIGNALS:
    void changed();
    void roomChanged();

private:
    double m_room = 0;
    bool m_bar = false, m_keptFree = false, m_cleared = false;
};
