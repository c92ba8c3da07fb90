#pragma once

#include <QObject>
#include <memory>

class ViewController;

// The time between the tap on a target and the hand-over, in which icon and link are fetched. The waiting
// sign lies over the screen. When the reader is taken away from that screen, or another user comes, the share
// is given up.
class ShareWait
{
public:
    explicit ShareWait(ViewController *screen) : m_screen(screen) {}

    bool isOn() const { return m_context != nullptr; }
    void begin();
    // For all that is asked meanwhile: it dies with the wait.
    QObject *context() const { return m_context.get(); }
    // Whether the share is still wanted.
    [[nodiscard]] bool end();

private:
    ViewController *m_screen; // outlives the wait
    std::unique_ptr<QObject> m_context;
    bool m_wasCarried = false;
};
