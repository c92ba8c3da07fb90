#pragma once

#include "../GMInitParameters.h"

#include <core/state/PresentUser.h>
#include <core/web/screen/WebScreen.h>

// Where coins are bought: the platform's page of amounts, and the cashier behind it. Another user closes it.
class CashViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit CashViewController(const GMInitParameters &parameters);

private:
    PresentUser m_user;
};

// The same for the news screens, in the app's own dress.
class CashMViewController : public WebScreen
{
    Q_OBJECT
public:
    CashMViewController();

private:
    PresentUser m_user;
};
