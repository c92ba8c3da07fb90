/*
 * On a refused login the session's signal starts a timer, whose firings run tell() until it can
 * show the alert or finds the refusal gone.
 */
#include "RefusedLogin.h"

#include <account/AccountScreens.h>
#include <account/login/LoginViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/state/PaymentUnderWay.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/PhoneWindow.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int timeBetweenLooks = 500; // milliseconds

bool isLoggingInByHand()
{
    const LoginViewController *form = AccountScreens::instance().loginScreen();
    return form && form->carrier();
}

} // namespace

RefusedLogin::RefusedLogin(QObject *parent) : QObject(parent)
{
    connect(&m_looks, &ClockTimer::fired, this, &RefusedLogin::tell);
    connect(session(), &LoginAndRegister::loginRefused, this, [this] {
        // A refusal during the looks does not restart the timer, as a stream of them would put off
        // the next look.
        if (!m_isTold && !m_looks.isActive()) m_looks.start(timeBetweenLooks, true);
    });
}

void RefusedLogin::tell()
{
    // Stopping here leaves m_isTold unset, so a later refusal in the same run can still be told.
    if (!session()->isRefused()) return m_looks.stop();
    if (!PhoneWindow::key() || Alert::current() || isLoggingInByHand() || PaymentUnderWay::isAny()) return;
    m_looks.stop();
    m_isTold = true;
    Alert::show(u"温馨提示"_s, session()->expiredWords(), {u"取消"_s, u"登录"_s}, this, [](int button) {
        if (button == 1) AccountDoors::open().login(nullptr);
    });
}
