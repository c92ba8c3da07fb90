#pragma once

#include <QColor>
#include <QObject>
#include <QPointer>
#include <functional>

class WebScreen;

// Pushes the service desk of a shop's owner over a screen, once however often the page asks, and never for a
// page that was left meanwhile. The screen keeps it as a member.
class OwnerChat : public QObject
{
public:
    // `say` tells the reader that there is nobody to talk to.
    OwnerChat(WebScreen *screen, std::function<void(const QString &)> say);

    void open(const QString &appId, const QColor &color);

private:
    WebScreen *m_screen;
    std::function<void(const QString &)> m_say;
    QPointer<QObject> m_search; // under way; ends when the reader goes elsewhere
};
