#include "OwnerChat.h"

#include <core/doors/ChatDoors.h>
#include <kit/screens/NavigationController.h>

OwnerChat::OwnerChat(ViewController *screen, std::function<void(const QString &)> say)
    : m_screen(screen), m_say(std::move(say))
{
}

void OwnerChat::open(const QString &appId, const QColor &color)
{
    if (!m_screen->isInFront() || std::exchange(m_seeks, true)) return;
    ChatDoors::open().ownerChat(appId, color, this, [this](ViewController *chat) {
        m_seeks = false;
        if (!chat) return m_say(u"系统繁忙,请稍后再试"_s);
        if (m_screen->isInFront()) return m_screen->navigationController()->push(chat);
        if (!chat->parent()) chat->deleteLater();
    });
}
