#include "NewRegisterViewController.h"

#include "AccountRules.h"
#include "EmailRegisterViewController.h"

#include <kit/JsonText.h>
#include <session/FileUtil.h>

NewRegisterViewController::NewRegisterViewController(QObject *keeper)
    : PhoneCodeScreen({.viewFile = QStringLiteral("PhoneRegisterView.qml"),
                       .title = QStringLiteral("手机注册"),
                       .offlineNoticeTime = 3'000},
                      {.pictureKey = QStringLiteral("GetValidateCodeURL"),
                       .codeType = QStringLiteral("0"),
                       .passwordPlaceholder = QStringLiteral("密码，6-16位字母或数字"),
                       .cause = SilentLogin::Cause::Registration,
                       .failure = QStringLiteral("注册失败")},
                      keeper),
      m_agreement(new UsageAgreement(this))
{
}

void NewRegisterViewController::registerBtnClicked()
{
    using namespace AccountRules;
    const QString name = phone()->textWithoutBlanks(), code = autoCode()->textWithoutBlanks();
    if (saysFault({phoneFault(name), pictureCodeFault(graphCode()->textWithoutBlanks()),
                   messageCodeFault(code), passwordFault(passWord()->text())}))
        return;
    if (!isConnectionAvailable()) return;
    const JsonText user = JsonText()
                              .add(QStringLiteral("Name"), name)
                              .add(QStringLiteral("AccountType"), "0")
                              .add(QStringLiteral("Password"), passWord()->text())
                              .add(QStringLiteral("Id"), FileUtil::getUserInfo("ANONYMOUSUSERNAME"));
    submit(QStringLiteral("RegisterWithAuthCodeURL"),
           JsonText().add(QStringLiteral("userInfoDTO"), user).add(QStringLiteral("authCode"), code).text());
}

void NewRegisterViewController::toEmailRegisterView()
{
    if (!m_emailRegister) m_emailRegister = new EmailRegisterViewController(this);
    m_emailRegister->openOver(this);
}

void NewRegisterViewController::back()
{
    PhoneCodeScreen::back();
    m_agreement->setReadProtocol(true);
}
