#pragma once

#include "../GMInitParameters.h"

#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <core/web/screen/WebScreen.h>

// Where coins are bought: the platform's page of amounts, and the cashier behind it. Another user closes it.
class RechargeScreen : public WebScreen
{
    Q_OBJECT
protected:
    explicit RechargeScreen(const QString &title = {});

    const QString &userId() const { return m_user.id(); }
    // Nobody in particular buys nothing.
    void viewDidLoad() override;

private:
    void askToLogIn();

    PresentUser m_user;
    PaymentUnderWay m_isAtMoney{this};
};

// The coin module's, in its colour.
class CashViewController : public RechargeScreen
{
    Q_OBJECT
public:
    explicit CashViewController(const GMInitParameters &parameters);
};

// The news screens', in the app's own dress.
class CashMViewController : public RechargeScreen
{
    Q_OBJECT
public:
    CashMViewController();
};
