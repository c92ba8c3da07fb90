#include "OtherServiceBindings.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <kit/Clock.h>
#include <kit/JsonText.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

QString userId() { return LoginAndRegister::sharedLoginAndRegister()->getUserID(); }

void setFlag(const QString &key, bool isBound)
{
    UserDefaults::standard().set(key, isBound);
    UserDefaults::standard().synchronize();
}

void toast(const QString &text, int milliseconds = 2'000)
{
    Hud::show({.text = text, .fontSize = 16})->hideAfter(milliseconds);
}

LoginLibraryCall userService(const char *function, const JsonText &body, int timeout)
{
    return {.key = Endpoints::base(QStringLiteral("user")) +
                   QStringLiteral("/Zenvor.BZQ.WUX.SV.UserSV.svc/") + QLatin1String(function),
            .body = body.text(),
            .timeout = timeout,
            .withCredential = true};
}

} // namespace

bool OtherServiceBindings::isBound(const OtherServices::Service &service)
{
    return UserDefaults::standard().flag(service.flagKey + userId());
}

bool OtherServiceBindings::unbind(const OtherServices::Service &service)
{
    if (m_isJBing != 0) toast(QStringLiteral("正在操作中..."), 1'000);
    if (!isBound(service)) return false;
    if (m_isJBing == service.type) return true;
    m_isJBing = service.type;
    const int tap = ++m_tap;
    extMoth(service.type, tap);
    Clock::after(3'000, this, [this, tap] { release(tap); });
    return true;
}

// What belongs to an earlier tap does not lift the guard of a later one.
void OtherServiceBindings::release(int tap)
{
    if (tap == m_tap) m_isJBing = 0;
}

void OtherServiceBindings::extMoth(int service, int tap)
{
    const auto answered = [=, this, user = userId()](const LoginLibraryReply &reply) {
        const QJsonDocument document = QJsonDocument::fromJson(reply.text.toUtf8());
        if (reply.status != 200 || !document.isArray()) return release(tap);
        const QJsonArray bindings = document.array();
        if (service == 0 || bindings.isEmpty()) return keep(bindings, user);
        for (const QJsonValue &binding : bindings)
            if (Values::integer(binding[QStringLiteral("AccountType")]) ==
                OtherServices::find(service)->accountType)
                ext_moth(binding.toObject(), service, tap);
    };
    userService("GetThirdBind", JsonText().add(QStringLiteral("userId"), userId()), 20'000)
        .send(this, answered);
}

void OtherServiceBindings::keep(const QJsonArray &bindings, const QString &userId)
{
    QList<qint64> types;
    for (const QJsonValue &binding : bindings)
        types.append(Values::integer(binding[QStringLiteral("AccountType")]));
    for (const OtherServices::Service &service : OtherServices::all())
        setFlag(service.flagKey + userId, types.contains(service.accountType));
    Q_EMIT changed();
}

void OtherServiceBindings::ext_moth(const QJsonObject &binding, int service, int tap)
{
    const JsonText body =
        JsonText()
            .add(QStringLiteral("userID"), userId())
            .add(QStringLiteral("bindKey"), Values::text(binding.value(QStringLiteral("ThirdKey"))));
    const QString flag = OtherServices::find(service)->flagKey + userId();
    const QString account = Values::text(binding.value(QStringLiteral("Account")));
    userService("ThirdUnBind", body, 30'000).send(this, [=, this](const LoginLibraryReply &reply) {
        release(tap);
        unbound(reply, flag, account);
    });
}

void OtherServiceBindings::unbound(const LoginLibraryReply &reply, const QString &flag,
                                   const QString &account)
{
    if (reply.json.isEmpty()) return;
    if (!reply.isSuccess()) return toast(QStringLiteral("解绑失败,") + reply.message());
    setFlag(flag, false);
    Q_EMIT changed();
    toast(QStringLiteral("取消绑定成功"));
    const QVariantMap record = LoginAndRegister::sharedLoginAndRegister()->loginGetUserInformation();
    if (account == record.value(QStringLiteral("USERNAME")).toString()) Q_EMIT loginUnbound();
}

void OtherServiceBindings::bound(const ThirdPartyViewController::Result &result)
{
    const OtherServices::Service *service = OtherServices::find(result.wbType);
    if (result.name.isEmpty() || result.password.isEmpty() || !service)
        return toast(result.code == 4 ? QStringLiteral("账号已绑定其他账号") : QStringLiteral("绑定失败"));
    setFlag(service->flagKey + userId(), true);
    Q_EMIT changed();
    toast(QStringLiteral("绑定成功"));
}
