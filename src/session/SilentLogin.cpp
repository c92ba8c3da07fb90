#include "SilentLogin.h"

#include "LoginAndRegister.h"
#include "PushUserSwitch.h"

namespace {

struct Manner
{
    int timeout;
    bool anyStatus; // any answer with a body counts, else only one with status 200
    bool namesSender;
    bool switchesPushUser;
};

Manner mannerOf(SilentLogin::Cause cause)
{
    switch (cause) {
    case SilentLogin::Cause::AccountPush:
        return {15'000, true, false, false};
    case SilentLogin::Cause::AccountPushAtLoginScreen:
        return {15'000, true, true, false};
    default:
        return {10'000, false, false, true};
    }
}

LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }

// Who is logged in officially; null when nobody is.
QString officialAccount()
{
    return session()->isUserOfficialLogin() ? session()->getUserAccount() : QString();
}

} // namespace

void SilentLogin::start(Cause cause, const QString &account, const QString &password, QObject *sender)
{
    const Manner manner = mannerOf(cause);
    const LoginLibraryCall call{QStringLiteral("LOGINURL"),
                                LoginAndRegister::loginBody(account, password, false), manner.timeout};
    call.send(session(),
              [=, before = officialAccount(),
               sender = QPointer(manner.namesSender ? sender : nullptr)](const LoginLibraryReply &reply) {
                  const bool counts = manner.anyStatus || reply.status == 200;
                  if (!counts || !reply.isSuccess())
                      return qInfo("a silent login did not succeed (status %d)", reply.status);
                  if (officialAccount() != before)
                      return; // somebody logged in or out by hand in the meantime
                  if (!session()->keepOfficialLogin(account, password, reply)) return;
                  LoginAndRegister::announceLogin(sender, reply, account, false);
                  if (manner.switchesPushUser)
                      PushUserSwitch::switchTo(reply.loginUserId(), PushUserSwitch::Caller::SilentLogin);
              });
}
