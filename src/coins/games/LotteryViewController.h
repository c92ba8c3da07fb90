#pragma once

#include <core/doors/CoinDoors.h>
#include <core/web/screen/WebScreen.h>

// How the lottery sits in its host: those of the menu, or pushed by the coins' home.
enum class LotteryHost { MenuBar = 1, BehindMore = 2, CoinHome = 3 };

// The platform's lottery.
class LotteryViewController : public WebScreen
{
    Q_OBJECT
public:
    // `leave` is the way out of a host that does not pop it.
    LotteryViewController(LotteryHost host, const QColor &color, std::function<void()> leave = {});
};
