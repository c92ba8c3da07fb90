#pragma once

#include <QAbstractListModel>
#include <QPointer>
#include <QQmlEngine>

class ViewController;

// Screens that lie over each other, the topmost last. A screen that slides out leaves the list at once for
// everybody who asks, and its row a moment later, when it is out of sight.
class ScreenList : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
public:
    enum class Slide { None, FromRight, Fade };
    Q_ENUM(Slide)
    static constexpr int slideTime = 500; // milliseconds

    explicit ScreenList(QObject *parent = nullptr) : QAbstractListModel(parent) {}

    void append(ViewController *screen, Slide slide = Slide::None);
    void remove(ViewController *screen, Slide slide = Slide::None);
    void raise(ViewController *screen);
    bool contains(const ViewController *screen) const { return screens().contains(screen); }
    QList<ViewController *> screens() const;

    int rowCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : int(m_rows.size());
    }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    enum Role { Screen = Qt::UserRole + 1, Entering, Leaving };
    struct Row
    {
        QPointer<ViewController> screen;
        Slide entering;
        Slide leaving;
        bool left;
    };
    int rowOf(const ViewController *screen) const;
    void drop(const ViewController *screen, bool onlyIfLeft);

    QList<Row> m_rows;
};
