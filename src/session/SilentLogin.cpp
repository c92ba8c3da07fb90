#include "SilentLogin.h"

#include "LoginAndRegister.h"
#include "PushUserSwitch.h"

#include <kit/Log.h>

namespace {

struct Manner
{
    int timeout;
    bool anyStatus = false; // any answer with a body counts, else only one with status 200
    bool namesLoginScreen = false;
};

// In the order of the causes.
constexpr Manner manners[] = {
    {.timeout = 10'000},
    {.timeout = 10'000},
    {.timeout = 15'000, .anyStatus = true},
    {.timeout = 15'000, .anyStatus = true, .namesLoginScreen = true},
};

QPointer<QObject> loginScreen;

// Who is logged in officially; null when nobody is.
QString officialAccount()
{
    return session()->isUserOfficialLogin() ? session()->getUserAccount() : QString();
}

void complete(const Manner &manner, const QString &account, const QString &password,
              const LoginLibraryReply &reply)
{
    if (!session()->keepOfficialLogin(account, password, reply)) return;
    LoginAndRegister::announceLogin(manner.namesLoginScreen ? loginScreen.data() : nullptr, reply, account,
                                    false);
    PushUserSwitch::reSetSocketUserID(reply.loginUserId(), PushUserSwitch::Caller::SilentLogin);
}

} // namespace

void SilentLogin::autoLogin(Cause cause, const QString &account, const QString &password)
{
    const Manner manner = manners[int(cause)];
    const LoginLibraryCall call{u"LOGINURL"_s, LoginAndRegister::loginBody(account, password, false),
                                manner.timeout};
    call.send(session(), [=, before = officialAccount()](const LoginLibraryReply &reply) {
        const bool succeeded = (manner.anyStatus || reply.status == 200) && reply.isSuccess();
        if (!succeeded) {
            qCInfo(moduleLog, "a silent login did not succeed (status %d)", reply.status);
            return;
        }
        if (officialAccount() != before) {
            qCInfo(moduleLog, "a silent login came after another login or a logout");
            return;
        }
        complete(manner, account, password, reply);
    });
}

void SilentLogin::setLoginScreen(QObject *screen) { loginScreen = screen; }
