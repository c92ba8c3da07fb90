#include "NewPhoneFindPWDViewController.h"

#include "AccountRules.h"

#include <kit/JsonText.h>

NewPhoneFindPWDViewController::NewPhoneFindPWDViewController(QObject *keeper)
    : PhoneCodeScreen({.viewFile = QStringLiteral("PhoneFindPasswordView.qml"),
                       .title = QStringLiteral("手机找回密码"),
                       .service = QStringLiteral("login"),
                       .offlineNoticeTime = 2'000},
                      {.pictureKey = QStringLiteral("RPWDGetValidateCodeURL"),
                       .codeType = QStringLiteral("1"),
                       .passwordPlaceholder = QStringLiteral("新密码，6-16位字母或数字"),
                       .cause = SilentLogin::Cause::PasswordReset,
                       .success = QStringLiteral("密码重置成功"),
                       .failure = QStringLiteral("密码重设失败")},
                      keeper)
{
}

void NewPhoneFindPWDViewController::submitBtnClicked()
{
    using namespace AccountRules;
    const QString account = phone()->textWithoutBlanks(), code = autoCode()->textWithoutBlanks();
    if (saysFault({phoneFault(account), messageCodeFault(code), passwordFault(passWord()->text())})) return;
    if (!isConnectionAvailable()) return;
    submit(QStringLiteral("ResetPwdWithAuthCodePhoneURL"),
           JsonText::filled(QStringLiteral(R"({"account":"%@","authCode":"%@","pwd":"%@"})"),
                            {account, code, passWord()->text()}));
}
