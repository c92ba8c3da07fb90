#include "NewRegisterViewController.h"

#include "AccountRules.h"
#include "EmailRegisterViewController.h"
#include "ViewAnimationUtil.h"

#include <kit/JsonText.h>
#include <session/FileUtil.h>

NewRegisterViewController::NewRegisterViewController(QObject *keeper)
    : PhoneCodeScreen(QStringLiteral("PhoneRegisterView.qml"), QStringLiteral("手机注册"), keeper,
                      {.pictureKey = QStringLiteral("GetValidateCodeURL"),
                       .codeType = QStringLiteral("0"),
                       .service = QStringLiteral("user"),
                       .noticeTime = 3'000,
                       .cause = SilentLogin::Cause::Registration,
                       .failure = QStringLiteral("注册失败")}),
      m_agreement(new UsageAgreement(this))
{
}

void NewRegisterViewController::registerBtnClicked()
{
    const QString name = phone()->textWithoutBlanks(), code = autoCode()->textWithoutBlanks();
    for (const QString &fault :
         {AccountRules::phoneFault(name), AccountRules::pictureCodeFault(graphCode()->textWithoutBlanks()),
          AccountRules::messageCodeFault(code), AccountRules::passwordFault(passWord()->text())})
        if (!fault.isNull()) return say(fault);
    if (!isConnectionAvailable()) return;
    const QString anonymousId =
        FileUtil::getUserInfoDic().value(QStringLiteral("ANONYMOUSUSERNAME")).toString();
    submit(
        QStringLiteral("RegisterWithAuthCodeURL"),
        JsonText::filled(
            QStringLiteral(
                R"({"userInfoDTO":{"Name":"%@","AccountType":"0","Password":"%@","Id":"%@"},"authCode":"%@"})"),
            {name, passWord()->text(), anonymousId, code}));
}

void NewRegisterViewController::toEmailRegisterView()
{
    if (!m_emailRegister) m_emailRegister = new EmailRegisterViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_emailRegister);
    m_emailRegister->agreement()->enableRegister(true);
}

void NewRegisterViewController::back()
{
    PhoneCodeScreen::back();
    m_agreement->accept();
}
