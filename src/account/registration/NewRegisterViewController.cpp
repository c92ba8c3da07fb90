#include "NewRegisterViewController.h"

#include "EmailRegisterViewController.h"

#include <account/forms/AccountRules.h>
#include <kit/text/JsonText.h>
#include <session/FileUtil.h>

NewRegisterViewController::NewRegisterViewController(QObject *keeper)
    : PhoneCodeScreen(
          {.viewFile = u"PhoneRegisterView.qml"_s, .title = u"手机注册"_s, .offlineNoticeTime = 3'000},
          {.pictureKey = u"GetValidateCodeURL"_s,
           .codeType = u"0"_s,
           .passwordPlaceholder = u"密码，6-16位字母或数字"_s,
           .cause = SilentLogin::Cause::Registration,
           .failure = u"注册失败"_s},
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
                              .add(u"Name"_s, name)
                              .add(u"AccountType"_s, "0")
                              .add(u"Password"_s, passWord()->text())
                              .add(u"Id"_s, FileUtil::getUserInfo("ANONYMOUSUSERNAME"));
    submit(u"RegisterWithAuthCodeURL"_s,
           JsonText().add(u"userInfoDTO"_s, user).add(u"authCode"_s, code).text());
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
