#include "EmailRegisterViewController.h"

#include <account/forms/AccountRules.h>
#include <account/forms/ViewAnimationUtil.h>
#include <kit/device/Keyboard.h>
#include <kit/text/JsonText.h>
#include <session/FileUtil.h>

EmailRegisterViewController::EmailRegisterViewController(QObject *keeper)
    : AccountScreen(
          {.viewFile = u"EmailRegisterView.qml"_s, .title = u"邮箱注册"_s, .offlineNoticeTime = 3'000},
          keeper),
      m_emailAddress(addField(FormField::Email, "EmailRegisterAccountTextFieldPH")),
      m_passWord(addField(FormField::Password, "EmailRegisterPasswordTextFieldPH")),
      m_agreement(new UsageAgreement(this))
{
}

void EmailRegisterViewController::openOver(ViewController *opener)
{
    m_agreement->setReadProtocol(true);
    ViewAnimationUtil::superViewAddSubview(opener, this);
}

void EmailRegisterViewController::registerBtnClicked()
{
    if (saysFault({AccountRules::emailFault(m_emailAddress->text()),
                   AccountRules::passwordFault(m_passWord->text())}))
        return;
    Keyboard::instance().dismiss();
    if (isConnectionAvailable()) send();
}

// The device's own account is looked up at every attempt: it may have come into being in the meantime.
void EmailRegisterViewController::send()
{
    const QString anonymousId = FileUtil::getUserInfo("ANONYMOUSUSERNAME");
    if (anonymousId.isEmpty() || FileUtil::getUserInfo("ANONYMOUSPASSWORD").isEmpty())
        return say(u"注册失败"_s);
    const JsonText registration = JsonText()
                                      .add(u"Account"_s, m_emailAddress->text())
                                      .add(u"AnonyUserId"_s, anonymousId)
                                      .add(u"Password"_s, m_passWord->text());
    ask({u"EMAILREGISTERRUL"_s, JsonText().add(u"emailRegDTO"_s, registration).text()},
        [this](const LoginLibraryReply &reply) { answered(reply); });
}

void EmailRegisterViewController::answered(const LoginLibraryReply &reply)
{
    if (!succeeded(reply)) return say(newsOf(reply, u"注册失败"_s));
    m_agreement->enableRegister(false);
    say(u"请到您的邮箱进行注册验证"_s, this, [this] { returnToStart(); });
}

// Past the registration by phone, back to where the registration began.
void EmailRegisterViewController::returnToStart()
{
    if (ViewController *phoneScreen = parentController()) phoneScreen->leaveCarrier();
    leaveCarrier();
    empty();
}

void EmailRegisterViewController::empty()
{
    m_emailAddress->clear();
    m_passWord->clear();
}

void EmailRegisterViewController::back()
{
    AccountScreen::back();
    empty();
}
