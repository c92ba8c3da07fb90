#pragma once

#include <QQuickItem>
#include <QQuickView>
#include <kit/PhoneWindow.h>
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

    // Each waits until it has come true, at most a few seconds.
    bool sees(const QString &name);
    bool losesSight(const QString &name);
    bool tap(const QString &name);
    bool holds(const QString &name);
    bool type(const QString &name, const QString &text);
    // Moves a finger over the middle of the window, in points.
    void swipe(int dx, int dy);
    void swipe(const QPoint &from, const QPoint &to);
    // Saves what the window shows as pictures/<name>.png in the build folder.
    QImage picture(const QString &name = {});

    // The topmost visible thing of that name.
    QQuickItem *item(const QString &name) const;
    PhoneWindow *window() const { return m_window; }
    QQuickView *view() const { return m_view.get(); }

private:
    void open();

    std::unique_ptr<PhoneWindow> m_own;
    PhoneWindow *m_window;
    std::unique_ptr<QQuickView> m_view;
};
