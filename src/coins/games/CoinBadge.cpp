/*
 * Sets up a small badge of fixed place and size.
 */
#include "CoinBadge.h"

CoinBadge::CoinBadge(const QString &coins) : ViewController(u"News/Coins/CoinBadgeView.qml"_s)
{
    setTitle(u'+' + coins);
    setFrame({123, 414, 74, 30});
}
