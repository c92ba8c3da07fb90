/*
 * Two notifications drive this code: a login ends in handlelogin, a logout in hasloginOut. Both
 * forget the stored red points and start a quiet minute through rest, then bring the menu, the
 * user and the open screens up to date. The state they share is AppContext's isNewLogin, which
 * delayed calls set back to AlertsAllowed.
 */
#include "SessionEvents.h"

#include "AppDelegate.h"

#include <algorithm>
#include <core/database/DatabaseOperation.h>
#include <core/doors/ProfileDoors.h>
#include <core/doors/SquareDoors.h>
#include <core/state/AccountMarks.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/UserControl.h>
#include <core/web/rules/OwnPages.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/NotificationCenter.h>
#include <kit/device/LocalNotifications.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <session/MessageCenterStart.h>

namespace {

constexpr int restTime = 60'000; // milliseconds

// The end of the start's rest also ends one that began meanwhile.
void removeTimerAction() { AppContext::shared().isNewLogin = AppContext::AlertsAllowed; }

void forgetRedPoints()
{
    if (UserControl::getAddRedNoti()) UserControl::saveUserInfoToFile({});
}

} // namespace

SessionEvents::SessionEvents(AppDelegate &app) : QObject(&app), m_app(app)
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::loginIn, this, [this](const Notification &login) { handlelogin(login); });
    center.observe(Notifications::loginOut, this, [this](const Notification &) { hasloginOut(); });
    Clock::after(restTime, this, removeTimerAction);
}

void SessionEvents::rest(AppContext::AlertGate gate)
{
    AppContext::shared().isNewLogin = gate;
    Clock::after(restTime, this, [gate] {
        // Only the rest that is still in force may be ended. After a login at 0 s and a logout at
        // 40 s, the login's call at 60 s finds QuietAfterLogout and leaves it; the logout's own
        // call ends it at 100 s.
        if (AppContext::shared().isNewLogin == gate)
            AppContext::shared().isNewLogin = AppContext::AlertsAllowed;
    });
}

void SessionEvents::handlelogin(const Notification &login)
{
    LocalNotifications::instance().cancelAll();
    if (UserDefaults::standard().has(DefaultsKeys::loginFromAdvertisement)) {
        UserDefaults::standard().remove(DefaultsKeys::loginFromAdvertisement);
        m_app.backToHome();
    }
    forgetRedPoints();
    rest(AppContext::QuietAfterLogin);
    // An anonymous login gets the clean-up and the quiet minute above, but no online message, no
    // request for the user and no look at the mark.
    if (Values::flag(login.userInfo.value(u"AccountType"_s))) return; // anonymous
    MessageCenterStart::ZVLoginUserOnLineWith(u"我"_s);
    m_app.askForUser();
    followMoreMark();
}

void SessionEvents::followMoreMark()
{
    const QVariant mark = AccountMarks::mark(UserControl::userId());
    const bool isNew = Values::integer(mark) == 1;
    // A mark of 1 shows the point and any other valid mark hides it. Without a mark the point
    // stays as it is.
    if (!mark.isValid() || isNew)
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(!isNew);
}

void SessionEvents::hasloginOut()
{
    OwnPages::forgetCookies();
    forgetRedPoints();
    rest(AppContext::QuietAfterLogout);
    m_app.forgetGames();
    m_app.forgetUser();
    DatabaseOperation::ClearV3SqliteLibrary();
    closeComments();
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(true);
}

// The former user's comments must not stay open over 我的.
void SessionEvents::closeComments()
{
    MorePage *more = m_app.morePage();
    if (!more) return;
    NavigationController *navigation = more->navigationController();
    const auto isComments = [](const ViewController *screen) {
        return dynamic_cast<const OwnCommentsScreen *>(screen) != nullptr;
    };
    const bool topMayGo = !dynamic_cast<const MindsTheLogoutItself *>(navigation->top());
    // The comments may lie anywhere in the stack, yet one pop is made, without animation. A top
    // screen that handles the logout itself is left alone.
    if (topMayGo && std::ranges::any_of(navigation->screens(), isComments)) navigation->pop(false);
    more->CombinedData(0);
}
