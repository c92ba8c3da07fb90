#include "LoginViewController.h"

#include <account/forms/ViewAnimationUtil.h>
#include <account/recovery/ForgetPasswordViewController.h>
#include <account/registration/NewRegisterViewController.h>
#include <account/registration/ZVMAPPProtocolViewController.h>
#include <kit/device/Keyboard.h>
#include <session/FileUtil.h>
#include <session/LARDelegate.h>
#include <session/LoginAndRegister.h>
#include <session/PushUserSwitch.h>
#include <session/SilentLogin.h>

namespace {

const QString rememberKey = u"IsRememberPassWord"_s;

void storeRemember(bool remembers)
{
    FileUtil::changeUserInfo({{rememberKey, remembers ? u"YES"_s : u"NO"_s}});
}

} // namespace

LoginViewController::LoginViewController(QObject *keeper)
    : AccountScreen({.viewFile = u"LoginView.qml"_s,
                     .title = u"登录"_s,
                     .service = u"login"_s,
                     .right = {[this] { toRegisterView(); }, u"注册"_s}},
                    keeper),
      m_userName(addField(FormField::Account, "LoginAccountTextFieldPH")),
      m_passWord(addField(FormField::Password, "LoginPasswordTextFieldPH"))
{
    QJSEngine::setObjectOwnership(&m_otherServices, QJSEngine::CppOwnership);
    m_otherServices.replace(OtherServices::all());
    connect(m_userName, &FormField::edited, m_passWord, &FormField::clear);
    SilentLogin::setLoginScreen(this);
}

void LoginViewController::fill()
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    remember(!record.contains(rememberKey) || record.value(rememberKey).toString() == u"YES");
    if (record.isEmpty()) return storeRemember(true);
    m_userName->setText(FileUtil::getUserInfo("USERNAME"));
    const bool isOffered = m_isRememberPassWord && !session()->isRefused();
    m_passWord->setText(isOffered ? FileUtil::getUserInfo("PASSWORD") : QString());
}

void LoginViewController::remember(bool remembers)
{
    if (std::exchange(m_isRememberPassWord, remembers) != remembers) Q_EMIT rememberChanged();
}

void LoginViewController::setIsRememberPassWord()
{
    storeRemember(!m_isRememberPassWord);
    remember(!m_isRememberPassWord);
}

void LoginViewController::login()
{
    if (m_userName->text().isEmpty()) return say(u"帐号不能为空"_s);
    if (m_passWord->text().isEmpty()) return say(u"密码不能为空"_s);
    if (!isConnectionAvailable()) return;
    Keyboard::instance().dismiss();
    send({m_userName->text(), m_passWord->text()});
}

void LoginViewController::longinAction(int type)
{
    const OtherService *service = OtherServices::find(type);
    if (!service || !isConnectionAvailable()) return;
    if (m_patyViewC) m_patyViewC->leaveCarrier();
    m_patyViewC = new ThirdPartyViewController({.titleText = service->loginTitle, .wbType = type});
    connect(m_patyViewC, &ThirdPartyViewController::loginWithName, this, &LoginViewController::loginWithName);
    ViewAnimationUtil::superViewAddSubview(this, m_patyViewC);
}

void LoginViewController::loginWithName(const ThirdPartyViewController::Result &result)
{
    if (!carrier()) return; // the portal's page still lives while the form slides out
    if (result.name.isEmpty() || result.password.isEmpty()) return say(u"登陆失败"_s);
    if (isConnectionAvailable())
        send({.account = result.name, .password = result.password, .throughOtherService = true});
}

// The waiting sign keeps people from a second login, but not the portal's page.
void LoginViewController::send(const Attempt &attempt)
{
    if (std::exchange(m_isLoggingIn, true)) return;
    ask(
        {u"LOGINURL"_s, LoginAndRegister::loginBody(attempt.account, attempt.password, false)},
        [this, attempt](const LoginLibraryReply &reply) { answered(attempt, reply); },
        dimmedSign(u"请稍候，正在登录....."_s));
}

void LoginViewController::answered(const Attempt &attempt, const LoginLibraryReply &reply)
{
    m_isLoggingIn = false;
    const QString failure = u"登录失败"_s;
    if (!succeeded(reply)) return say(newsOf(reply, failure));
    complete(attempt, reply) ? back() : say(failure);
}

// False when the login could not be stored: then nobody is logged in.
bool LoginViewController::complete(const Attempt &attempt, const LoginLibraryReply &reply)
{
    if (attempt.throughOtherService) OtherServices::markLogin(attempt.account);
    if (!session()->keepOfficialLogin(attempt.account, attempt.password, reply)) return false;
    LoginAndRegister::announceLogin(this, reply, attempt.account, false);
    if (session()->delegate() && !attempt.throughOtherService) session()->delegate()->ZVLoginCallBack();
    PushUserSwitch::reSetSocketUserID(reply.loginUserId(), PushUserSwitch::Caller::LoginScreen);
    return true;
}

void LoginViewController::toRegisterView()
{
    Keyboard::instance().dismiss();
    if (!m_register) m_register = new NewRegisterViewController(this);
    m_register->openOver(this);
}

void LoginViewController::forgetPassword()
{
    if (!m_forgetPassword) m_forgetPassword = new ForgetPasswordViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_forgetPassword);
}

void LoginViewController::zvxyAction() { present(new ZVMAPPProtocolViewController); }

void LoginViewController::back()
{
    if (m_patyViewC) ViewAnimationUtil::removeAfterSlide(m_patyViewC);
    AccountScreen::back();
    if (!m_isRememberPassWord) m_passWord->clear();
    if (session()->delegate()) session()->delegate()->ZVLoginViewBackToSuperView();
}
