/*
 * Pushes a shop owner's chat that the chat door delivers; m_search stands for the request under
 * way, and its deletion, also when the page starts another load, lets the next open() through.
 */
#include "OwnerChat.h"

#include <core/doors/ChatDoors.h>
#include <core/web/screen/WebScreen.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>

OwnerChat::OwnerChat(WebScreen *screen, std::function<void(const QString &)> say)
    : m_screen(screen), m_say(std::move(say))
{
}

void OwnerChat::open(const QString &appId, const QColor &color)
{
    if (!m_screen->isInFront() || m_search) return;
    m_search = new QObject(this);
    connect(m_screen->page(), &WebPage::loadStarted, m_search, &QObject::deleteLater);
    ChatDoors::open().ownerChat(appId, color, m_search, [this](ViewController *chat) {
        if (QObject *search = std::exchange(m_search, nullptr)) search->deleteLater();
        if (!chat) return m_say(u"系统繁忙,请稍后再试"_s);
        if (isAwaited(m_screen)) return m_screen->navigationController()->push(chat);
        // A chat that came too late and has no parent would otherwise be left with nobody to
        // delete it.
        if (!chat->parent()) chat->deleteLater();
    });
}
