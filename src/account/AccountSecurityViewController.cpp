#include "AccountSecurityViewController.h"

#include "AccountScreens.h"
#include "ChangeLoginPWDViewController.h"
#include "EmailRequestScreens.h"
#include "PhoneAccountBindViewController.h"
#include "ViewAnimationUtil.h"
#include "ZVRealNameAuthViewController.h"

#include <QJsonDocument>
#include <core/Doors.h>
#include <kit/Bundle.h>
#include <kit/JsonText.h>
#include <kit/NotificationCenter.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>
#include <session/PushUserSwitch.h>

namespace {

LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }

QString recorded(const char *key) { return FileUtil::getUserInfoDic().value(QLatin1String(key)).toString(); }

AccountRow nameRow(const AccountNames::Entry &entry)
{
    return {.title = entry.cellText, .detail = entry.detail, .opens = entry.detail.isEmpty()};
}

} // namespace

AccountSecurityViewController::AccountSecurityViewController(QObject *keeper)
    : AccountScreen(QStringLiteral("AccountSecurityView.qml"), QStringLiteral("我的账号"), keeper),
      m_bindings(this)
{
    QJSEngine::setObjectOwnership(&m_rows, QJSEngine::CppOwnership);
    connect(&m_bindings, &OtherServiceBindings::changed, this, &AccountSecurityViewController::reloadRows);
    connect(&m_bindings, &OtherServiceBindings::loginUnbound, this,
            &AccountSecurityViewController::logoutBtnClicked);
    NotificationCenter::instance().observe(QStringLiteral("BindPhoneSuccess"), this,
                                           [this](const Notification &) {
                                               if (hasAppeared()) customInit();
                                           });
}

void AccountSecurityViewController::customInit()
{
    m_userName = recorded("USERNAME");
    m_names = AccountNames(m_userName);
    reloadRows();
    askForAccounts();
}

void AccountSecurityViewController::reloadRows()
{
    QList<AccountRow> rows{nameRow(m_names.phone()), nameRow(m_names.email())};
    rows.last().endsSection = true;
    rows.append({.title = QStringLiteral("实名认证"), .endsSection = true});
    for (const OtherServices::Service &service : OtherServices::all())
        rows.append({.title = service.title,
                     .picture = service.picture,
                     .service = service.type,
                     .bound = OtherServiceBindings::isBound(service),
                     .opens = false});
    rows.last().endsSection = true;
    for (const char *title : {"修改登录密码", "修改交易密码", "找回交易密码"})
        rows.append({.title = QString::fromUtf8(title)});
    m_rows.replace(rows);
}

void AccountSecurityViewController::askForAccounts()
{
    const QString body = JsonText().add(QStringLiteral("userId"), recorded("LOGINUSERID")).text();
    ask(
        {.key = QStringLiteral("GetUserAccountNewURL"), .body = body, .withCredential = true},
        [this](const LoginLibraryReply &reply) {
            if (reply.status == 200) m_names.apply(QJsonDocument::fromJson(reply.text.toUtf8()).array());
            reloadRows();
            m_bindings.refresh();
        },
        QStringLiteral("请稍候，数据载入中....."));
}

void AccountSecurityViewController::didSelectRow(int row)
{
    using Action = void (AccountSecurityViewController::*)();
    static const QHash<int, Action> actions{{0, &AccountSecurityViewController::bindPhone},
                                            {1, &AccountSecurityViewController::bindEmail},
                                            {2, &AccountSecurityViewController::certify},
                                            {6, &AccountSecurityViewController::changeLoginPassword},
                                            {7, &AccountSecurityViewController::changeTradePassword},
                                            {8, &AccountSecurityViewController::recoverTradePassword}};
    if (const Action action = actions.value(row)) (this->*action)();
}

void AccountSecurityViewController::bindPhone()
{
    if (!AccountNames::canBind(m_names.phone())) return;
    if (!m_phoneBind) m_phoneBind = new PhoneAccountBindViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_phoneBind);
}

void AccountSecurityViewController::bindEmail()
{
    if (!AccountNames::canBind(m_names.email())) return;
    if (!m_emailBind) m_emailBind = new EmailAccountBindViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_emailBind);
    m_emailBind->enableSend(true);
}

void AccountSecurityViewController::certify()
{
    const QString address = ZVRealNameAuthViewController::addressFor(session()->getUserID());
    ViewAnimationUtil::superViewAddSubview(this, new ZVRealNameAuthViewController(address));
}

void AccountSecurityViewController::changeLoginPassword()
{
    if (!m_changeLoginPWD) m_changeLoginPWD = new ChangeLoginPWDViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_changeLoginPWD);
}

// A check that fails counts as "no trade password yet".
void AccountSecurityViewController::changeTradePassword()
{
    const auto answered = [this](const LoginLibraryReply &reply) {
        const bool isSet = reply.status == 200 && !reply.json.isEmpty() &&
                           Values::integer(reply.json.value(QStringLiteral("Code"))) != 1;
        Doors::knock(Doors::open().tradePassword, isSet ? TradePassword::Change : TradePassword::Set, this);
    };
    if (recorded("ApplicationContext").isEmpty()) return answered({});
    const QString body = JsonText().add(QStringLiteral("ownerId"), recorded("LOGINUSERID")).text();
    ask({.key = QStringLiteral("HasPasswordURL"), .body = body, .withCredential = true}, answered,
        QStringLiteral("请稍后....."));
}

void AccountSecurityViewController::recoverTradePassword()
{
    const LoginLibraryCall call{
        .key = Endpoints::base(QStringLiteral("password")) +
               QStringLiteral("/Zenvor.BZQ.WYR.SV.PasswordProtectionSV.svc/HasPasswordQuestions"),
        .body = JsonText().add(QStringLiteral("ownerId"), session()->getUserID()).text(),
        .timeout = 10'000,
        .withCredential = true};
    const auto answered = [this](const LoginLibraryReply &reply) {
        if (!reply.json.isEmpty())
            m_passwordQuestionSet = Values::text(reply.json.value(QStringLiteral("Code")));
        Doors::knock(
            Doors::open().tradePassword,
            m_passwordQuestionSet == u"0" ? TradePassword::Questions : TradePassword::CustomerService, this);
    };
    ask(call, answered, QStringLiteral("请稍后....."));
}

void AccountSecurityViewController::clientAction(int type)
{
    const OtherServices::Service *service = OtherServices::find(type);
    if (!service || m_bindings.unbind(*service)) return;
    auto *page = new ThirdPartyViewController(
        {service->title, ThirdPartyViewController::Binding, type, session()->getUserID()}, this,
        [this](const ThirdPartyViewController::Result &result) { m_bindings.bound(result); });
    ViewAnimationUtil::superViewAddSubview(this, page);
}

void AccountSecurityViewController::logoutBtnClicked()
{
    if (!isConnectionAvailable(QStringLiteral("user"), 2'000)) return;
    const QString anonymousId = recorded("ANONYMOUSUSERNAME");
    if (PushChannel *channel = session()->pushChannel())
        channel->removeToken(Bundle::infoText(QStringLiteral("APPID")), recorded("LOGINUSERID"));
    const bool throughOtherService = UserDefaults::standard().flag(OtherServices::loginMark(m_userName));
    if (!session()->endOfficialLogin(throughOtherService)) return say(QStringLiteral("注销失败，请稍后再试"));

    Hud::show({QStringLiteral("注销成功！")})->hideAfter(1'000);
    AccountScreens::instance().showLoginView(parentController());
    ViewAnimationUtil::removeAfterSlide(this);
    NotificationCenter::instance().post(QStringLiteral("ZVLoginOut"));
    PushUserSwitch::switchTo(anonymousId, PushUserSwitch::Caller::AccountSecurity);
}
