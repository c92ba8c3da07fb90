/*
 * Greets each user id once with the red envelope alert and remembers the ids in the user defaults.
 * The static function decides, lays the alert and records the id; the two invokable methods then
 * close it, the first by way of the account screen for a visitor.
 */
#include "ZVAdvRedBonusAlert.h"

#include <core/doors/AccountDoors.h>
#include <kit/Clock.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/UserDefaults.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr auto greetedUsersKey = "RedBounsArray"_L1;
constexpr int closingTime = 400; // milliseconds

} // namespace

ZVAdvRedBonusAlert::ZVAdvRedBonusAlert(const QColor &skinColor)
    : ViewController(u"News/Ads/RedBonusAlertView.qml"_s), m_skinColor(skinColor)
{
}

// Not for a reader who has no id yet: he would see it again once he has one.
bool ZVAdvRedBonusAlert::showWithSkinColor(const QColor &color)
{
    const QString userId = session()->getUserID();
    const QStringList greeted = UserDefaults::standard().value(greetedUsersKey).toStringList();
    if (userId.isEmpty() || greeted.contains(userId) || !PhoneWindow::key()) return false;
    PhoneWindow::key()->lay(new ZVAdvRedBonusAlert(color));
    // Recorded only after the alert was laid, so a reader turned away for want of a key window
    // gets it another time.
    UserDefaults::standard().set(greetedUsersKey, greeted + QStringList{userId});
    return true;
}

void ZVAdvRedBonusAlert::commitAction()
{
    // A second tap during the closing time must not open the account screen again.
    if (m_isClosing) return;
    if (!session()->isUserOfficialLogin()) AccountDoors::open().accountManage(nullptr);
    close();
}

void ZVAdvRedBonusAlert::close()
{
    // The exchange lets only the first call start the clock; the alert stays on the window for
    // another 400 milliseconds.
    if (!std::exchange(m_isClosing, true)) Clock::after(closingTime, this, [this] { leaveCarrier(); });
}
