#include "NewPhoneFindPWDViewController.h"

#include "AccountRules.h"

#include <kit/JsonText.h>

NewPhoneFindPWDViewController::NewPhoneFindPWDViewController(QObject *keeper)
    : PhoneCodeScreen(QStringLiteral("PhoneFindPasswordView.qml"), QStringLiteral("手机找回密码"), keeper,
                      {.pictureKey = QStringLiteral("RPWDGetValidateCodeURL"),
                       .codeType = QStringLiteral("1"),
                       .service = QStringLiteral("login"),
                       .noticeTime = 2'000,
                       .cause = SilentLogin::Cause::PasswordReset,
                       .success = QStringLiteral("密码重置成功"),
                       .failure = QStringLiteral("密码重设失败")})
{
}

void NewPhoneFindPWDViewController::submitBtnClicked()
{
    const QString account = phone()->textWithoutBlanks(), code = autoCode()->textWithoutBlanks();
    for (const QString &fault : {AccountRules::phoneFault(account), AccountRules::messageCodeFault(code),
                                 AccountRules::passwordFault(passWord()->text())})
        if (!fault.isNull()) return say(fault);
    if (!isConnectionAvailable()) return;
    submit(QStringLiteral("ResetPwdWithAuthCodePhoneURL"),
           JsonText::filled(QStringLiteral(R"({"account":"%@","authCode":"%@","pwd":"%@"})"),
                            {account, code, passWord()->text()}));
}
