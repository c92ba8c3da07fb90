#include "EmailRegisterViewController.h"

#include "AccountRules.h"
#include "ViewAnimationUtil.h"

#include <kit/JsonText.h>
#include <kit/Keyboard.h>
#include <session/FileUtil.h>

EmailRegisterViewController::EmailRegisterViewController(QObject *keeper)
    : AccountScreen({.viewFile = QStringLiteral("EmailRegisterView.qml"),
                     .title = QStringLiteral("邮箱注册"),
                     .offlineNoticeTime = 3'000},
                    keeper),
      m_emailAddress(addField(AccountField::Email, "EmailRegisterAccountTextFieldPH")),
      m_passWord(addField(AccountField::Password, "EmailRegisterPasswordTextFieldPH")),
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
        return say(QStringLiteral("注册失败"));
    const JsonText registration = JsonText()
                                      .add(QStringLiteral("Account"), m_emailAddress->text())
                                      .add(QStringLiteral("AnonyUserId"), anonymousId)
                                      .add(QStringLiteral("Password"), m_passWord->text());
    ask({QStringLiteral("EMAILREGISTERRUL"),
         JsonText().add(QStringLiteral("emailRegDTO"), registration).text()},
        [this](const LoginLibraryReply &reply) { answered(reply); });
}

void EmailRegisterViewController::answered(const LoginLibraryReply &reply)
{
    if (!reply.isSuccess()) return say(reply.message());
    m_agreement->enableRegister(false);
    say(QStringLiteral("请到您的邮箱进行注册验证"), this, [this] { returnToStart(); });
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
