#pragma once

#include <QColor>
#include <QObject>
#include <functional>

class ViewController;

// Pushes the service desk of a shop's owner over a screen, once however often the page asks. The screen keeps
// it as a member.
class OwnerChat : public QObject
{
public:
    // `say` tells the reader that there is nobody to talk to.
    OwnerChat(ViewController *screen, std::function<void(const QString &)> say);

    void open(const QString &appId, const QColor &color);

private:
    ViewController *m_screen;
    std::function<void(const QString &)> m_say;
    bool m_seeks = false;
};
