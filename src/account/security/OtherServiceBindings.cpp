#include "OtherServiceBindings.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <account/forms/AccountScreen.h>
#include <kit/Clock.h>
#include <kit/Log.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>

namespace {

constexpr int queryTimeout = 20'000, unbindTimeout = 30'000;
constexpr int guardTime = 3'000;
constexpr int boundElsewhere = 4; // the portal's code for an account that belongs to somebody else

const QString tryLater = u"请稍后再试"_s;

bool isPresent(const QString &userId) { return userId == AccountScreen::currentUser(); }

void tellFailure(const QString &reason) { AccountScreen::toast(u"解绑失败,"_s + reason); }

void setFlag(const OtherService &service, const QString &userId, bool isBound)
{
    UserDefaults::standard().set(service.flagKey + userId, isBound);
    UserDefaults::standard().synchronize();
}

bool belongsTo(const QJsonValue &binding, const OtherService &service)
{
    return Values::integer(binding[u"AccountType"_s]) == service.accountType;
}

LoginLibraryCall userService(const char *function, const JsonText &body, int timeout)
{
    return {.key = Endpoints::base(u"user"_s) + u"/Zenvor.BZQ.WUX.SV.UserSV.svc/"_s + QLatin1String(function),
            .body = body.text(),
            .timeout = timeout,
            .withCredential = true};
}

} // namespace

bool OtherServiceBindings::isBound(const OtherService &service)
{
    return UserDefaults::standard().flag(service.flagKey + AccountScreen::currentUser());
}

void OtherServiceBindings::refresh()
{
    extMoth(
        [this, userId = AccountScreen::currentUser()](const QJsonArray &bindings) { keep(bindings, userId); },
        [] { qCInfo(moduleLog, "the bindings of other services could not be fetched"); });
}

void OtherServiceBindings::extMoth(std::function<void(const QJsonArray &)> answered,
                                   std::function<void()> failed)
{
    userService("GetThirdBind", JsonText().add(u"userId"_s, AccountScreen::currentUser()), queryTimeout)
        .send(this,
              [answered = std::move(answered), failed = std::move(failed)](const LoginLibraryReply &reply) {
                  const QJsonDocument document = QJsonDocument::fromJson(reply.text.toUtf8());
                  reply.status == 200 && document.isArray() ? answered(document.array()) : failed();
              });
}

void OtherServiceBindings::keep(const QJsonArray &bindings, const QString &userId)
{
    for (const OtherService &service : OtherServices::all()) {
        const auto isOfService = [&service](const QJsonValue &binding) {
            return belongsTo(binding, service);
        };
        setFlag(service, userId, std::any_of(bindings.begin(), bindings.end(), isOfService));
    }
    Q_EMIT changed();
}

void OtherServiceBindings::unbind(const OtherService &service)
{
    if (std::exchange(m_isJBing, service.type) == service.type) return;
    const Unbinding unbinding{service, AccountScreen::currentUser(), ++m_tap};
    const auto failed = [this, unbinding] {
        release(unbinding.tap);
        if (isPresent(unbinding.userId)) tellFailure(tryLater);
    };
    extMoth([this, unbinding](const QJsonArray &bindings) { unbindAmong(bindings, unbinding); }, failed);
    Clock::after(guardTime, this, [this, tap = unbinding.tap] { release(tap); });
}

// What belongs to an earlier tap does not lift the guard of a later one.
void OtherServiceBindings::release(int tap)
{
    if (tap == m_tap) m_isJBing = 0;
}

void OtherServiceBindings::unbindAmong(const QJsonArray &bindings, const Unbinding &unbinding)
{
    if (bindings.isEmpty()) return keep(bindings, unbinding.userId);
    if (!isPresent(unbinding.userId)) return; // logged out in the meantime
    for (const QJsonValue &binding : bindings)
        if (belongsTo(binding, unbinding.service)) ext_moth(binding, unbinding);
}

void OtherServiceBindings::ext_moth(const QJsonValue &binding, const Unbinding &unbinding)
{
    const JsonText body =
        JsonText().add(u"userID"_s, unbinding.userId).add(u"bindKey"_s, Values::text(binding[u"ThirdKey"_s]));
    const QString account = Values::text(binding[u"Account"_s]);
    userService("ThirdUnBind", body, unbindTimeout).send(this, [=, this](const LoginLibraryReply &reply) {
        release(unbinding.tap);
        unbound(reply, account, unbinding);
    });
}

void OtherServiceBindings::unbound(const LoginLibraryReply &reply, const QString &account,
                                   const Unbinding &unbinding)
{
    const bool isUnbound = AccountScreen::succeeded(reply);
    if (isUnbound) setFlag(unbinding.service, unbinding.userId, false);
    if (!isPresent(unbinding.userId)) return;
    if (!isUnbound) return tellFailure(AccountScreen::newsOf(reply, tryLater));
    Q_EMIT changed();
    AccountScreen::toast(u"取消绑定成功"_s);
    if (account == FileUtil::getUserInfo("USERNAME")) Q_EMIT loginUnbound();
}

void OtherServiceBindings::loginWithName(const ThirdPartyViewController::Result &result)
{
    const OtherService *service = OtherServices::find(result.wbType);
    if (result.name.isEmpty() || result.password.isEmpty() || !service)
        return AccountScreen::toast(result.code == boundElsewhere ? u"账号已绑定其他账号"_s : u"绑定失败"_s);
    setFlag(*service, AccountScreen::currentUser(), true);
    Q_EMIT changed();
    AccountScreen::toast(u"绑定成功"_s);
}
