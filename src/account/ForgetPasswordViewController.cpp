#include "ForgetPasswordViewController.h"

#include "EmailRequestScreens.h"
#include "NewPhoneFindPWDViewController.h"
#include "ViewAnimationUtil.h"

ForgetPasswordViewController::ForgetPasswordViewController(QObject *keeper)
    : AccountScreen(QStringLiteral("ForgetPasswordView.qml"), QStringLiteral("找回密码"), keeper)
{
}

void ForgetPasswordViewController::toPhoneFindPasswordView()
{
    if (m_phoneFind)
        m_phoneFind->empty();
    else
        m_phoneFind = new NewPhoneFindPWDViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_phoneFind);
    m_phoneFind->refreshGraphCodeBtnClicked();
}

void ForgetPasswordViewController::toEmailFindPasswordView()
{
    if (!m_emailFind) m_emailFind = new EmailFindPasswordViewController(this);
    ViewAnimationUtil::superViewAddSubview(this, m_emailFind);
    m_emailFind->enableSend(true);
}
