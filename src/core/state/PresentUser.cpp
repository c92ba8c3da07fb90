#include "PresentUser.h"

#include "Notifications.h"
#include "UserControl.h"

PresentUser::PresentUser(std::function<void()> left) : m_id(UserControl::userId()), m_left(std::move(left))
{
    for (const NotificationName change : {Notifications::loginIn, Notifications::loginOut})
        NotificationCenter::instance().observe(change, this, [this](const Notification &) {
            if (!isStillThere() && m_left) std::exchange(m_left, nullptr)();
        });
}

bool PresentUser::isStillThere() const { return UserControl::userId() == m_id; }
