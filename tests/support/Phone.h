#pragma once

#include <QQuickItem>
#include <QQuickView>
#include <kit/screens/PhoneWindow.h>
#include <memory>

// Uses the app as a person does: looks at the window, taps, types, swipes. Things are named by their object
// name, their accessible name or the text that they show.
class Phone
{
public:
    // Shows a window, with one screen as its root when the test brings one.
    explicit Phone(PhoneWindow *window = nullptr);
    explicit Phone(ViewController *root);
    ~Phone();

    // Each waits until it has come true, and gives up after some seconds.
    static bool waitFor(const std::function<bool()> &condition);
    bool sees(const QString &name);
    bool losesSight(const QString &name);
    bool tap(const QString &name);
    bool tapInVain(const QString &name); // also when it takes no taps now
    bool holds(const QString &name);
    bool type(const QString &name, const QString &text);
    // Moves a finger over the middle of the window, in points.
    void swipe(int dx, int dy);
    void swipe(const QPoint &from, const QPoint &to);
    // The same, but the finger stays down until it is released.
    void drag(const QPoint &from, const QPoint &to);
    void release(const QPoint &at);
    // Positive notches scroll towards the end.
    void turnWheel(int notches, const QPoint &at = {160, 284});
    void press(Qt::Key key);
    // What the window shows now. With a name: when it has come to rest, saved as pictures/<name>.png in the
    // build folder.
    QImage picture(const QString &name = {});

    // The topmost thing of that name that can be seen.
    QQuickItem *item(const QString &name) const;
    PhoneWindow *window() const { return m_window; }
    QQuickView *view() const { return m_view.get(); }

private:
    void open();
    QImage stillImage();

    std::unique_ptr<PhoneWindow> m_own;
    PhoneWindow *m_window;
    std::unique_ptr<QQuickView> m_view;
};
