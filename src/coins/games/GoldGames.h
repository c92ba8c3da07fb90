#pragma once

#include "LotteryViewController.h"

class NavigationController;

// The facade's ways into the games.
namespace GoldGames {

// The lottery with a new session at its pages. `leave` is the way out of a host that does not pop it.
LotteryViewController *appearPresentLotteryViewWithLogin(LotteryHost level, const QColor &themeColor,
                                                         std::function<void()> leave);
// The same, pushed.
void showLotteryViewWithLogin(NavigationController *navigation, LotteryHost level, const QColor &themeColor,
                              std::function<void()> leave);
// Once at the start of the app: invites the reader to a lottery that he has not turned down. Whatever fails
// ends it silently.
void getLuckyViewWithNavigationController(const QColor &colorStyle);

} // namespace GoldGames
