#include "ForgetPasswordViewController.h"

#include "EmailRequestScreens.h"
#include "NewPhoneFindPWDViewController.h"

ForgetPasswordViewController::ForgetPasswordViewController(QObject *keeper)
    : AccountScreen({.viewFile = u"ForgetPasswordView.qml"_s, .title = u"找回密码"_s}, keeper)
{
}

void ForgetPasswordViewController::toPhoneFindPasswordView()
{
    if (!m_phoneFind) m_phoneFind = new NewPhoneFindPWDViewController(this);
    m_phoneFind->openOver(this);
}

void ForgetPasswordViewController::toEmailFindPasswordView()
{
    if (!m_emailFind) m_emailFind = new EmailFindPasswordViewController(this);
    m_emailFind->openOver(this);
}
