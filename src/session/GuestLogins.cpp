// The logins of the device's own account, under which a guest reads.
#include "FileUtil.h"
#include "LoginAndRegister.h"
#include "PushUserSwitch.h"

#include <kit/Clock.h>
#include <kit/device/Device.h>

namespace {

using FileUtil::getUserInfo;

constexpr int anonymousPasswordLength = 6;
// A service that has refused a new phone is not asked by every call that follows.
constexpr int timeBetweenRegistrations = 30'000; // milliseconds

} // namespace

bool LoginAndRegister::hasAnonymousAccount()
{
    return !getUserInfo("ANONYMOUSUSERACCOUNT").isEmpty() && !getUserInfo("ANONYMOUSPASSWORD").isEmpty();
}

bool LoginAndRegister::mayRegister() const
{
    return qAbs(Clock::milliseconds() - m_registeredAt) > timeBetweenRegistrations;
}

// After a logout on a device whose first registration failed. The device's account may only be closed still.
void LoginAndRegister::registerWhenAlone()
{
    if (hasAnonymousAccount()) return;
    inTurn(
        [this](Done done) { hasAnonymousAccount() ? done(true) : anonymousRegister(true, std::move(done)); },
        [this](bool registered) {
            if (registered) followInPushChannel();
        });
}

void LoginAndRegister::followInPushChannel()
{
    if (socketUID() != getUserID())
        PushUserSwitch::reSetSocketUserID(getUserID(), PushUserSwitch::Caller::SilentLogin);
}

// Whoever has an account keeps it, with his coins and conversations: the device's identifiers may change.
void LoginAndRegister::anonymousRegister(bool announce, Done done)
{
    const QString known = getUserInfo("ANONYMOUSUSERACCOUNT"), former = getUserInfo("ANONYMOUSUSERNAME");
    const QString account = known.isEmpty() ? GeneralUtil::anonymousAccount() : known;
    const QString password = account.left(anonymousPasswordLength);
    const Login registration{.key = u"ANONYMOUSREGISTERURL"_s, .account = account, .password = password};
    send(registration, [=, this](const LoginLibraryReply &reply, bool succeeded) {
        m_registeredAt = Clock::milliseconds();
        const QVariantMap keys{{u"ANONYMOUSUSERNAME"_s, reply.loginUserId()},
                               {u"ANONYMOUSPASSWORD"_s, password},
                               {u"ANONYMOUSLOGINSTATUS"_s, u"YES"_s},
                               {u"ANONYMOUSUSERACCOUNT"_s, account},
                               {u"AnonApplicationContext"_s, reply.text}};
        if (!succeeded || !changeUser(keys)) return done(false);
        const bool isAnother = !former.isEmpty() && former != reply.loginUserId();
        if ((announce || isAnother) && !isUserOfficialLogin()) { // unless somebody has logged in meanwhile
            announceLogin(this, reply, account, true);
            startMessageCenter(reply.loginUserId());
            followInPushChannel();
        }
        done(true);
    });
}

void LoginAndRegister::anonymousLogin(bool announce, bool anyStatus, Done done)
{
    const QString account = getUserInfo("ANONYMOUSUSERACCOUNT");
    const Login login{
        .account = account, .password = getUserInfo("ANONYMOUSPASSWORD"), .anyStatus = anyStatus};
    send(login, [=, this](const LoginLibraryReply &reply, bool succeeded) {
        if (reply.isRefusal() && mayRegister())
            return anonymousRegister(announce, done); // it has forgotten him
        if (!succeeded || !keep({{u"AnonApplicationContext"_s, reply.text}})) return done(false);
        if (announce && !isUserOfficialLogin()) announceLogin(this, reply, account, true);
        done(true);
    });
}

void LoginAndRegister::startMessageCenter(const QString &userId)
{
    if (m_startResult != 0) Q_EMIT messageCenterWanted(userId);
}

namespace GeneralUtil {

QString getIdentifierForVendor() { return Device::identifierForVendor(); }

QString getMacAddress() { return Device::values().macAddress; }

QString anonymousAccount() { return getIdentifierForVendor() + u'@' + getMacAddress(); }

} // namespace GeneralUtil
