#include "AccountScreens.h"

#include <QCoreApplication>
#include <account/forms/ViewAnimationUtil.h>
#include <account/login/LoginViewController.h>
#include <account/security/AccountSecurityViewController.h>
#include <account/security/PhoneAccountBindViewController.h>
#include <kit/screens/PhoneWindow.h>
#include <session/LoginAndRegister.h>

AccountScreens &AccountScreens::instance()
{
    static QPointer<AccountScreens> screens;
    if (screens) return *screens;
    QObject *window = PhoneWindow::key();
    screens = new AccountScreens(window ? window : QCoreApplication::instance());
    return *screens;
}

void AccountScreens::showAccountManageView(ViewController *superView)
{
    if (session()->isUserOfficialLogin())
        showAccountSecurityView(superView);
    else
        showLoginViewUPView(superView);
}

void AccountScreens::showLoginView(ViewController *superView)
{
    session()->isRefused() ? showLoginViewUPView(superView) : showAccountManageView(superView);
}

void AccountScreens::showLoginView(ViewController *superView, std::function<void()> left)
{
    customReturnBtn([this, left = std::move(left)]() mutable {
        const auto tell = std::exchange(left, nullptr); // once, and it may well ask for the form again
        m_login->back();
        if (tell) tell();
    });
    showLoginView(superView);
    customReturnBtn({});
}

void AccountScreens::showLoginViewUPView(ViewController *superView)
{
    if (!m_login) m_login = new LoginViewController(this);
    m_login->setReturnBtn(m_returnBtn);
    ViewAnimationUtil::superViewAddSubview(superView, m_login);
    m_login->fill();
}

void AccountScreens::showAccountSecurityView(ViewController *superView)
{
    if (!m_accountSecurity) m_accountSecurity = new AccountSecurityViewController(this);
    ViewAnimationUtil::superViewAddSubview(superView, m_accountSecurity);
    m_accountSecurity->customInit();
}

void AccountScreens::showPhoneAccountBindView(ViewController *superView, int flag)
{
    if (!m_phoneBind) m_phoneBind = new PhoneAccountBindViewController(this, flag);
    ViewAnimationUtil::superViewAddSubview(superView, m_phoneBind);
}

void AccountScreens::removeLoginView()
{
    if (m_login) m_login->leaveCarrier();
}

void AccountScreens::findAndRegisteRetToView(ViewController *form)
{
    if (m_login) m_login->back();
    for (ViewController *screen = form; screen && screen != m_login; screen = screen->parentController())
        ViewAnimationUtil::removeAfterSlide(screen);
}
