// What the pages of shops and games leave behind when they are closed.
#include "Elsewhere.h"
#include "Measure.h"
#include "Story.h"

#include <QTest>
#include <coins/games/ActivityViewController.h>
#include <coins/games/ECWebViewController.h>
#include <coins/games/JoinLotteryViewController.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/web/screen/WebScreen.h>
#include <kit/screens/NavigationController.h>
#include <session/Endpoints.h>

namespace {

// The ten warming visits cover all nine kinds of screen, so what a kind loads only once is there
// before memory is first read. The 30 measured visits go through the list three times and then
// take its first three again.
constexpr int opened = 30, warmingUp = 10;

// Each in its turn.
QList<std::function<ViewController *()>> screens()
{
    // Returns makers, not screens, so each visit gets a new one. They copy the addresses and
    // titles they need, since they are called after this function has returned.
    const QString shop = Endpoints::base("api_host_wrc"), game = Endpoints::base("game");
    const auto task = [=](const QString &title, const QString &page) {
        return [=] { return new ECWebViewController({{}, title, {}, game + page}); };
    };
    return {
        [=] {
            return ShopDoors::open().shop(shop + "/Mobile/CommodityList?appid=1", "商城", MenuLevel::List);
        },
        [=] { return ShopDoors::open().shopPage(shop + "/Mobile/CommodityView?commodityIds=1007"); },
        [] { return ShopDoors::open().promotionWall("厂家直营", MenuLevel::List); },
        [] { return ShopDoors::open().myOrders(); },
        [] { return CoinDoors::open().lottery(LotteryLevel::BehindMore, {}); },
        [=] {
            return new ActivityViewController([=] { return game + "/LottInfo/Activity?ADId=activity-5202"; });
        },
        [=] { return new JoinLotteryViewController(Endpoints::base("download") + "/phone/app-finish.html"); },
        task("刮刮乐", "/Ggl/Card?Title=刮刮乐"),
        task("幸运大转盘", "/lottery/WholePage"),
    };
}

bool visit(NavigationController *navigation, ViewController *made)
{
    // The pointer turns null when the screen is destroyed, which the last wait relies on. A screen
    // that isn't a WebScreen fails the visit, as there is no page to watch.
    const QPointer screen = qobject_cast<WebScreen *>(made);
    if (!screen) return false;
    bool arrived = false;
    // Connected before the push, so that a load which ends quickly isn't missed. One success is
    // enough, and a later failure doesn't take it back.
    QObject::connect(screen->page(), &WebPage::loadFinished, [&](bool succeeded) { arrived |= succeeded; });
    navigation->push(screen, false);
    if (!Phone::waitFor([&] { return arrived && !screen->page()->isLoading(); })) return false;
    // The pop alone proves nothing: the visit succeeds only once the screen has really been
    // destroyed, so one that something keeps alive fails here and not in the memory figure.
    navigation->pop(false);
    return Phone::waitFor([&] { return !screen; });
}

bool visitMany(NavigationController *navigation, int count)
{
    // Each call starts again with the first kind, whatever the call before ended with. The first
    // failed visit ends the round.
    const auto kinds = screens();
    for (int number = 0; number < count; ++number)
        if (!visit(navigation, kinds[number % kinds.size()]())) return false;
    QTest::qWait(1'000); // the web engine tidies up
    return true;
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    phone.start();
    if (!phone->sees("menu:首页") || !phone->losesSight("launch image")) return 1;
    auto *navigation = new NavigationController(elsewhere("商城"));
    phone->window()->lay(navigation);
    if (!visitMany(navigation, warmingUp)) return 1;
    // Read after the warming up and its second of rest. The 10 MB allowed from here on are about a
    // third of a megabyte for each of the 30 screens.
    const double before = Measure::memoryWithoutFreeRoom();
    if (!visitMany(navigation, opened)) return 1;
    return Measure::keeps("memory left behind by 30 screens of shops and games", Measure::memory() - before,
                          10, "MB")
               ? 0
               : 1;
}
