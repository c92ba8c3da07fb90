#pragma once

#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <core/web/screen/WebScreen.h>

// The page on which people prove who they are before they cash out.
class AuthenticationViewController : public WebScreen
{
    Q_OBJECT
public:
    AuthenticationViewController();

private:
    PresentUser m_user;
    PaymentUnderWay m_isAtMoney{this};
};
