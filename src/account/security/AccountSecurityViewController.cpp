#include "AccountSecurityViewController.h"

#include "ChangeLoginPWDViewController.h"
#include "PhoneAccountBindViewController.h"
#include "ZVRealNameAuthViewController.h"

#include <account/AccountScreens.h>
#include <account/forms/ViewAnimationUtil.h>
#include <account/recovery/EmailRequestScreens.h>
#include <core/doors/PaymentDoors.h>
#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <kit/NotificationCenter.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>
#include <session/PushUserSwitch.h>
#include <session/SessionNames.h>

namespace {

constexpr int noTradePassword = 1;
constexpr int questionsTimeout = 10'000;
constexpr int belowToasts = 64; // an unbinding can say its own words at the moment of the logout

// Nothing is done meanwhile, so the reader need not wait for it.
HudLook lookingUp(const QString &text, bool dimmed = false)
{
    return {.text = text, .waiting = true, .dimmed = dimmed, .canBeLeft = true};
}

AccountRow nameRow(AccountRow::Subject subject, const AccountNames::Entry &entry)
{
    return {
        .subject = subject, .title = entry.cellText, .detail = entry.value, .opens = entry.value.isEmpty()};
}

QList<AccountRow> serviceRows()
{
    QList<AccountRow> rows;
    for (const OtherService &service : OtherServices::all())
        rows.append({.subject = AccountRow::Service,
                     .title = service.title,
                     .picture = service.picture,
                     .service = service.type,
                     .bound = OtherServiceBindings::isBound(service),
                     .opens = false});
    return rows;
}

QList<AccountRow> section(QList<AccountRow> rows)
{
    rows.first().beginsSection = true;
    rows.last().endsSection = true;
    return rows;
}

} // namespace

AccountSecurityViewController::AccountSecurityViewController(QObject *keeper)
    : AccountScreen(
          {.viewFile = u"AccountSecurityView.qml"_s, .title = u"我的账号"_s, .offlineNoticeTime = 2'000},
          keeper)
{
    QJSEngine::setObjectOwnership(&m_rows, QJSEngine::CppOwnership);
    connect(&m_bindings, &OtherServiceBindings::changed, this, &AccountSecurityViewController::reloadRows);
    connect(&m_bindings, &OtherServiceBindings::loginUnbound, this,
            &AccountSecurityViewController::logoutBtnClicked);
    for (const NotificationName change : {Notifications::bindPhoneSuccess, Notifications::loginIn})
        NotificationCenter::instance().observe(change, this, [this](const Notification &) {
            if (carrier() && session()->isUserOfficialLogin()) customInit();
        });
    PresentUser::follow(this, [this] { closeForms(); });
}

void AccountSecurityViewController::customInit()
{
    m_names = AccountNames(FileUtil::getUserInfo("USERNAME"));
    reloadRows();
    askForAccounts();
}

void AccountSecurityViewController::reloadRows()
{
    m_rows.replace(
        section({nameRow(AccountRow::Phone, m_names.phone()), nameRow(AccountRow::Email, m_names.email())}) +
        section({{AccountRow::RealName, u"实名认证"_s}}) + section(serviceRows()) +
        section({{AccountRow::LoginPassword, u"修改登录密码"_s},
                 {AccountRow::TradePassword, u"修改交易密码"_s},
                 {AccountRow::ForgottenTradePassword, u"找回交易密码"_s}}));
}

void AccountSecurityViewController::askForAccounts()
{
    const auto answered = [this](const LoginLibraryReply &reply) {
        m_names.apply(reply);
        reloadRows();
        m_bindings.refresh();
    };
    ask(AccountNames::call(), answered, lookingUp(u"请稍候，数据载入中....."_s, true));
    if (isCovered()) Hud::hideAll(this); // who has logged in again goes on in his form
}

void AccountSecurityViewController::didSelectRow(const AccountRow &row)
{
    switch (row.subject) {
    case AccountRow::Phone:
        return bindPhone();
    case AccountRow::Email:
        return bindEmail();
    case AccountRow::RealName:
        return certify();
    case AccountRow::Service:
        return; // has a button of its own
    case AccountRow::LoginPassword:
        return changeLoginPassword();
    case AccountRow::TradePassword:
        return changeTradePassword();
    case AccountRow::ForgottenTradePassword:
        return queryPasswordQuestionState();
    }
}

void AccountSecurityViewController::bindPhone()
{
    if (!m_names.phone().value.isEmpty()) return;
    if (!m_phoneBind)
        m_phoneBind = new PhoneAccountBindViewController(this, PhoneAccountBindViewController::ForAccount);
    ViewAnimationUtil::superViewAddSubview(this, m_phoneBind);
}

void AccountSecurityViewController::bindEmail()
{
    if (!m_names.email().value.isEmpty()) return;
    if (!m_emailBind) m_emailBind = new EmailAccountBindViewController(this);
    m_emailBind->openOver(this);
}

void AccountSecurityViewController::certify()
{
    const QString address = ZVRealNameAuthViewController::addressFor(currentUser());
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
                           Values::integer(reply.json.value(u"Code"_s)) != noTradePassword;
        openTradePassword(isSet ? TradePassword::Change : TradePassword::Set);
    };
    if (FileUtil::getUserInfo("ApplicationContext").isEmpty()) return answered({});
    const QString body = JsonText().add(u"ownerId"_s, FileUtil::getUserInfo("LOGINUSERID")).text();
    ask({.key = u"HasPasswordURL"_s, .body = body, .withCredential = true}, answered,
        lookingUp(u"请稍后....."_s));
}

// A forgotten trade password is recovered by the questions where there are some, else by the customer
// service.
void AccountSecurityViewController::queryPasswordQuestionState()
{
    const LoginLibraryCall call{.key = Endpoints::base(u"password"_s) +
                                       u"/Zenvor.BZQ.WYR.SV.PasswordProtectionSV.svc/HasPasswordQuestions"_s,
                                .body = JsonText().add(u"ownerId"_s, currentUser()).text(),
                                .timeout = questionsTimeout,
                                .withCredential = true};
    const auto answered = [this](const LoginLibraryReply &reply) {
        QString &code = m_passwordQuestionSet[currentUser()];
        if (reply.status == 200 && !reply.json.isEmpty()) code = Values::text(reply.json.value(u"Code"_s));
        openTradePassword(code == u"0" ? TradePassword::Questions : TradePassword::CustomerService);
    };
    ask(call, answered, lookingUp(u"请稍后....."_s));
}

void AccountSecurityViewController::openTradePassword(TradePassword purpose)
{
    PaymentDoors::open().tradePassword(purpose, this);
}

void AccountSecurityViewController::clientAction(int type)
{
    const OtherService *service = OtherServices::find(type);
    if (!service) return;
    if (m_bindings.isJBing() != 0) toast(u"正在操作中..."_s, briefTime);
    if (OtherServiceBindings::isBound(*service)) return m_bindings.unbind(*service);
    auto *page = new ThirdPartyViewController(
        {service->title, ThirdPartyViewController::Binding, type, currentUser()});
    connect(page, &ThirdPartyViewController::loginWithName, &m_bindings,
            &OtherServiceBindings::loginWithName);
    ViewAnimationUtil::superViewAddSubview(this, page);
}

// Nothing is said or announced before the logout is stored.
void AccountSecurityViewController::logoutBtnClicked()
{
    if (!session()->isUserOfficialLogin() || !isConnectionAvailable()) return;
    const bool throughOtherService = OtherServices::isLoginMarked(FileUtil::getUserInfo("USERNAME"));
    if (!session()->endOfficialLogin(throughOtherService)) return say(u"注销失败，请稍后再试"_s);
    Hud::show({.text = u"注销成功！"_s, .offsetY = belowToasts})->hideAfter(briefTime);
    giveWayToLogin();
    NotificationCenter::instance().post(Notifications::loginOut);
    PushUserSwitch::reSetSocketUserID(FileUtil::getUserInfo("ANONYMOUSUSERNAME"),
                                      PushUserSwitch::Caller::AccountSecurity);
}

// What the reader has begun here is for his account.
void AccountSecurityViewController::closeForms()
{
    for (ViewController *child : childControllers()) {
        auto *form = qobject_cast<AccountScreen *>(child);
        form ? form->back() : child->leaveCarrier();
    }
}

// An unbinding can end the login when the reader has gone on: deeper into this screen, or out of it.
void AccountSecurityViewController::giveWayToLogin()
{
    closeForms();
    if (!carrier()) return;
    AccountScreens::instance().showLoginView(parentController());
    ViewAnimationUtil::removeAfterSlide(this);
}
