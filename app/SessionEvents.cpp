#include "SessionEvents.h"

#include "AppDelegate.h"

#include <core/AccountMarks.h>
#include <core/AppContext.h>
#include <core/DatabaseOperation.h>
#include <core/NetEngine.h>
#include <core/UserControl.h>
#include <frame/ZVMenuConfiguration.h>
#include <kit/LocalNotifications.h>
#include <kit/NavigationController.h>
#include <kit/NotificationCenter.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <session/LoginAndRegister.h>
#include <session/MessageCenterStart.h>
#include <session/PushChannel.h>

namespace {

constexpr int restTime = 60'000;

void forgetRedPoints()
{
    if (UserControl::getAddRedNoti()) UserControl::saveUserInfoToFile({});
}

// The device's notifications go to the new user.
void registerToken()
{
    const QString token = UserDefaults::standard().text(QStringLiteral("ZVPNDEVICETOKEN"));
    PushChannel *channel = LoginAndRegister::sharedLoginAndRegister()->pushChannel();
    if (channel && !token.isEmpty()) channel->registerToken(NetEngine::appId(), UserControl::userId(), token);
}

} // namespace

SessionEvents::SessionEvents(AppDelegate &app) : QObject(&app), m_app(app)
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(QStringLiteral("ZVLoginIn"), this,
                   [this](const Notification &login) { handlelogin(login); });
    center.observe(QStringLiteral("ZVLoginOut"), this, [this](const Notification &) { hasloginOut(); });
    // The end of the start's rest also ends one that began meanwhile.
    Clock::after(restTime, this, [] { AppContext::shared().isNewLogin = Open; });
}

void SessionEvents::rest(AlertGate gate)
{
    AppContext::shared().isNewLogin = gate;
    Clock::after(restTime, this, [gate] {
        if (AppContext::shared().isNewLogin == gate) AppContext::shared().isNewLogin = Open;
    });
}

void SessionEvents::handlelogin(const Notification &login)
{
    LocalNotifications::instance().cancelAll();
    const QString fromAdvertisement = QStringLiteral("loingFromAdSDK");
    if (UserDefaults::standard().has(fromAdvertisement)) {
        UserDefaults::standard().remove(fromAdvertisement);
        m_app.backToHome();
    }
    forgetRedPoints();
    rest(AfterLogin);
    if (Values::flag(login.userInfo.value(QStringLiteral("AccountType")))) return; // anonymous
    registerToken();
    MessageCenterStart::ZVLoginUserOnLineWith(QStringLiteral("我"));
    m_app.askForUser();
    followMoreMark();
}

void SessionEvents::followMoreMark()
{
    const QVariant mark = AccountMarks::mark(UserControl::userId());
    const bool isNew = Values::integer(mark) == 1;
    if (!mark.isValid() || isNew)
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(!isNew);
}

void SessionEvents::hasloginOut()
{
    forgetRedPoints();
    rest(AfterLogout);
    m_app.forgetGames();
    m_app.forgetUser();
    DatabaseOperation::ClearV3SqliteLibrary();
    closeComments();
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(true);
}

// The former user's comments must not stay open over the "more" page.
void SessionEvents::closeComments()
{
    MorePage *more = m_app.morePage();
    if (!more) return;
    NavigationController *navigation = more->navigationController();
    const auto screens = navigation->screens();
    for (const ViewController *screen : screens)
        if (screen->inherits("MyCommentViewController")) {
            navigation->pop(false);
            break;
        }
    more->CombinedData(0);
}
