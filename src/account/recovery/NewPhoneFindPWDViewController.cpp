#include "NewPhoneFindPWDViewController.h"

#include <account/forms/AccountRules.h>
#include <kit/text/JsonText.h>

NewPhoneFindPWDViewController::NewPhoneFindPWDViewController(QObject *keeper)
    : PhoneCodeScreen({.viewFile = u"PhoneFindPasswordView.qml"_s,
                       .title = u"手机找回密码"_s,
                       .service = u"login"_s,
                       .offlineNoticeTime = 2'000},
                      {.pictureKey = u"RPWDGetValidateCodeURL"_s,
                       .codeType = u"1"_s,
                       .passwordPlaceholder = u"新密码，6-16位字母或数字"_s,
                       .cause = SilentLogin::Cause::PasswordReset,
                       .success = u"密码重置成功"_s,
                       .failure = u"密码重设失败"_s},
                      keeper)
{
}

void NewPhoneFindPWDViewController::submitBtnClicked()
{
    using namespace AccountRules;
    const QString account = phone()->textWithoutBlanks(), code = autoCode()->textWithoutBlanks();
    if (saysFault({phoneFault(account), messageCodeFault(code), passwordFault(passWord()->text())})) return;
    if (!isConnectionAvailable()) return;
    submit(u"ResetPwdWithAuthCodePhoneURL"_s,
           JsonText::filled(uR"({"account":"%@","authCode":"%@","pwd":"%@"})"_s,
                            {account, code, passWord()->text()}));
}
