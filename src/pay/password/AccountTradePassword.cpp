#include "AccountTradePassword.h"

#include "ChangeTradePWDViewController.h"
#include "GetBackPasswordWithUsViewController.h"
#include "GetBackPayPasswordViewController.h"

#include <kit/screens/NavigationController.h>

namespace {

ViewController *screenFor(TradePassword purpose)
{
    switch (purpose) {
    case TradePassword::Set:
        return new ZVLRSetTradePWDViewController;
    case TradePassword::Change:
        return new ChangeTradePWDViewController;
    case TradePassword::Questions:
        return new NavigationController(new LoginGetBackPayPass);
    case TradePassword::CustomerService:
        return new NavigationController(new LoginGetBackPassword);
    }
    Q_UNREACHABLE();
}

} // namespace

void AccountTradePassword::showOver(ViewController *account, TradePassword purpose)
{
    account->addChild(screenFor(purpose), ScreenList::Slide::FromRight);
}
