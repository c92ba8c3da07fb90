#include "LoginViewController.h"

#include "ForgetPasswordViewController.h"
#include "NewRegisterViewController.h"
#include "OtherServices.h"
#include "ViewAnimationUtil.h"
#include "ZVMAPPProtocolViewController.h"

#include <kit/Keyboard.h>
#include <kit/UserDefaults.h>
#include <session/FileUtil.h>
#include <session/LARDelegate.h>
#include <session/LoginAndRegister.h>
#include <session/PushUserSwitch.h>

namespace {

LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }

const QString rememberKey = QStringLiteral("IsRememberPassWord");

} // namespace

LoginViewController::LoginViewController(QObject *keeper)
    : AccountScreen(QStringLiteral("LoginView.qml"), QStringLiteral("登录"), keeper,
                    {[this] { toRegisterView(); }, QStringLiteral("注册")}),
      m_userName(new AccountField(
          {.name = QStringLiteral("account"),
           .glyph = QStringLiteral("person_outline"),
           .placeholder = FileUtil::getPlaceHolderTextByKey(QStringLiteral("LoginAccountTextFieldPH"))},
          this)),
      m_passWord(new AccountField(
          {.name = QStringLiteral("password"),
           .glyph = QStringLiteral("lock"),
           .placeholder = FileUtil::getPlaceHolderTextByKey(QStringLiteral("LoginPasswordTextFieldPH")),
           .secure = true},
          this))
{
    connect(m_userName, &AccountField::edited, m_passWord, &AccountField::clear);
}

void LoginViewController::fill()
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    if (record.isEmpty()) FileUtil::changeUserInfo({{rememberKey, QStringLiteral("YES")}});
    if (!record.isEmpty()) m_userName->setText(record.value(QStringLiteral("USERNAME")).toString());
    remember(!record.contains(rememberKey) || record.value(rememberKey).toString() == u"YES");
    if (!record.isEmpty())
        m_passWord->setText(m_isRememberPassWord ? record.value(QStringLiteral("PASSWORD")).toString()
                                                 : QString());
}

void LoginViewController::remember(bool remembers)
{
    if (std::exchange(m_isRememberPassWord, remembers) != remembers) Q_EMIT rememberChanged();
}

void LoginViewController::toggleRememberPassWord()
{
    FileUtil::changeUserInfo(
        {{rememberKey, m_isRememberPassWord ? QStringLiteral("NO") : QStringLiteral("YES")}});
    remember(!m_isRememberPassWord);
}

void LoginViewController::login()
{
    if (m_userName->text().isEmpty()) return say(QStringLiteral("帐号不能为空"));
    if (m_passWord->text().isEmpty()) return say(QStringLiteral("密码不能为空"));
    if (!isConnectionAvailable(QStringLiteral("login"), 2'500)) return;
    Keyboard::instance().dismiss();
    logIn(m_userName->text(), m_passWord->text(), false);
}

void LoginViewController::logIn(const QString &account, const QString &password, bool throughOtherService)
{
    const auto answered = [=, this](const LoginLibraryReply &reply) {
        const bool succeeded = reply.status == 200 && reply.isSuccess();
        if (succeeded && loggedIn(account, password, throughOtherService, reply)) return back();
        const QString message = reply.status == 200 && !succeeded ? reply.message() : QString();
        say(message.isEmpty() ? QStringLiteral("登录失败") : message);
    };
    ask({QStringLiteral("LOGINURL"), LoginAndRegister::loginBody(account, password, false)}, answered,
        QStringLiteral("请稍候，正在登录....."));
}

// False when the login could not be stored: then nobody is logged in.
bool LoginViewController::loggedIn(const QString &account, const QString &password, bool throughOtherService,
                                   const LoginLibraryReply &reply)
{
    if (throughOtherService) UserDefaults::standard().set(OtherServices::loginMark(account), true);
    if (!session()->keepOfficialLogin(account, password, reply)) return false;
    LoginAndRegister::announceLogin(this, reply, account, false);
    if (session()->delegate() && !throughOtherService) session()->delegate()->ZVLoginCallBack();
    PushUserSwitch::switchTo(reply.loginUserId(), PushUserSwitch::Caller::LoginScreen);
    return true;
}

void LoginViewController::longinAction(int service)
{
    const OtherServices::Service *other = OtherServices::find(service);
    if (!other || !isConnectionAvailable(QStringLiteral("login"), 2'500)) return;
    if (m_patyViewC) m_patyViewC->leaveCarrier();
    m_patyViewC = new ThirdPartyViewController(
        {.titleText = other->loginTitle, .rbType = ThirdPartyViewController::Login, .wbType = service}, this,
        [this](const ThirdPartyViewController::Result &result) {
            loginWithName(result.name, result.password);
        });
    ViewAnimationUtil::superViewAddSubview(this, m_patyViewC);
}

void LoginViewController::loginWithName(const QString &name, const QString &password)
{
    if (name.isEmpty() || password.isEmpty()) return say(QStringLiteral("登陆失败"));
    logIn(name, password, true);
}

void LoginViewController::toRegisterView()
{
    Keyboard::instance().dismiss();
    if (m_register)
        m_register->empty();
    else
        m_register = new NewRegisterViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_register);
    m_register->refreshGraphCodeBtnClicked();
}

void LoginViewController::forgetPassword()
{
    if (!m_forgetPassword) m_forgetPassword = new ForgetPasswordViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_forgetPassword);
}

void LoginViewController::zvxyAction() { ZVMAPPProtocolViewController::present(); }

void LoginViewController::back()
{
    if (m_patyViewC) ViewAnimationUtil::removeAfterSlide(m_patyViewC);
    AccountScreen::back();
    if (!m_isRememberPassWord) m_passWord->clear();
    if (session()->delegate()) session()->delegate()->ZVLoginViewBackToSuperView();
}
