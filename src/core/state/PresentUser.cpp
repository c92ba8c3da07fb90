/*
 * Compares the session's reader, a pair of login state and user id, with the one last seen
 * whenever a login or logout is announced. Both follow functions and the constructor end in
 * followLogins, which does the comparing.
 */
#include "PresentUser.h"

#include "Notifications.h"
#include "UserControl.h"

namespace {

std::pair<bool, QString> presentReader() { return {UserControl::hasCerUserLogin(), UserControl::userId()}; }

} // namespace

PresentUser::PresentUser(std::function<void()> left) : m_id(UserControl::userId()), m_left(std::move(left))
{
    follow(this, [this] {
        // The callback is emptied before it runs, so a change of user during the call cannot start
        // it again. Only the id counts here: a guest who registers under the same id does not set
        // it off.
        if (!isStillThere() && m_left) std::exchange(m_left, nullptr)();
    });
}

void PresentUser::follow(QObject *context, std::function<void()> changed)
{
    followLogins(context, [changed = std::move(changed)](bool isAnother) {
        if (isAnother) changed();
    });
}

void PresentUser::followLogins(QObject *context, std::function<void(bool)> loggedIn)
{
    // Both observers hold copies of this lambda, and the shared pointer makes them compare with
    // the same last reader.
    const auto look = [known = std::make_shared<std::pair<bool, QString>>(presentReader()),
                       loggedIn = std::move(loggedIn)](const Notification &) {
        const auto former = std::exchange(*known, presentReader());
        const bool isAnother = former != *known;
        if (isAnother || UserControl::hasCerUserLogin()) loggedIn(isAnother);
    };
    for (const NotificationName change : {Notifications::loginIn, Notifications::loginOut})
        NotificationCenter::instance().observe(change, context, look);
}

bool PresentUser::isStillThere() const { return UserControl::userId() == m_id; }
