#include "EmailRegisterViewController.h"

#include "AccountRules.h"

#include <kit/Alert.h>
#include <kit/JsonText.h>
#include <kit/Keyboard.h>
#include <session/FileUtil.h>

EmailRegisterViewController::EmailRegisterViewController(QObject *keeper)
    : AccountScreen(QStringLiteral("EmailRegisterView.qml"), QStringLiteral("邮箱注册"), keeper),
      m_emailAddress(new AccountField({.name = QStringLiteral("email"),
                                       .glyph = QStringLiteral("mail_outline"),
                                       .placeholder = FileUtil::getPlaceHolderTextByKey(
                                           QStringLiteral("EmailRegisterAccountTextFieldPH"))},
                                      this)),
      m_passWord(new AccountField({.name = QStringLiteral("password"),
                                   .glyph = QStringLiteral("lock"),
                                   .placeholder = FileUtil::getPlaceHolderTextByKey(
                                       QStringLiteral("EmailRegisterPasswordTextFieldPH")),
                                   .secure = true},
                                  this)),
      m_agreement(new UsageAgreement(this))
{
}

void EmailRegisterViewController::registerBtnClicked()
{
    for (const QString &fault :
         {AccountRules::emailFault(m_emailAddress->text()), AccountRules::passwordFault(m_passWord->text())})
        if (!fault.isNull()) return say(fault);
    Keyboard::instance().dismiss();
    if (!isConnectionAvailable(QStringLiteral("user"), 3'000)) return;

    // Looked up at every attempt: the device's own account may have come into being in the meantime.
    const QVariantMap record = FileUtil::getUserInfoDic();
    const QString anonymousId = record.value(QStringLiteral("ANONYMOUSUSERNAME")).toString();
    const bool isComplete =
        !anonymousId.isEmpty() && !record.value(QStringLiteral("ANONYMOUSPASSWORD")).toString().isEmpty();
    if (!isComplete) return say(QStringLiteral("注册失败"));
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
    Alert::show(QStringLiteral("温馨提示"), QStringLiteral("请到您的邮箱进行注册验证"),
                {QStringLiteral("知道了")}, this, [this](int) { returnToStart(); });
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
    m_agreement->accept();
}
