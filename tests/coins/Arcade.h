/*
 * Sets up signed-in tests around games shown in a web view. The constructor puts its own handlers
 * at the payment and sharing doors and then logs in; opensLottery shows the lottery, and
 * isAskedFor puts a navigation to its page. What the handlers receive stays in fields shared with
 * the test, and the callbacks are kept so that the test decides how a payment or a share ends.
 */
#pragma once

#include "../core/web/PlatformPageStand.h"

#include <coins/GoldModule.h>
#include <coins/games/LotteryViewController.h>
#include <core/doors/PaymentDoors.h>
#include <platform/games/Lotteries.h>
#include <platform/pay/Settlements.h>

// The games beside a platform that has them, with a pay desk and a share sheet that note what they are given.
struct Arcade : PlatformPageStand
{
    Arcade()
    {
        // Both ways to pay share this handler, so payments keeps their order but not which door
        // was used. tellPaid is overwritten each time: only the latest payment can be answered.
        const auto desk = [this](const QVariantMap &dictionary, auto *, const QColor &, const auto &paid) {
            payments += dictionary;
            tellPaid = paid;
        };
        PaymentDoors::open().payWithCoins = PaymentDoors::open().payOnline = desk;
        SharingDoors::open().shareSheet = [this](const auto &chosen, const auto &cancelled) {
            choose = chosen;
            cancel = cancelled;
            return new ViewController;
        };
        SharingDoors::open().shareTo = [this](ShareType type, const AppShareObject &record, auto *) {
            shares += {type, record};
        };
        if (!logIn()) qFatal("no account");
    }

    bool opensLottery(LotteryHost host = LotteryHost::CoinHome)
    {
        show(GoldModule::appearPresentLotteryViewWithLogin(host, "#3978b3", [this] { ++exits; }));
        return arrivesAt("/lottInfo/list?appId=");
    }
    // Past the web view, so that the test knows when the bridge has had it.
    bool isAskedFor(const QString &address, PageNavigation::Asker asker = PageNavigation::Asker::Page,
                    PageNavigation::Kind kind = PageNavigation::Kind::Link)
    {
        return screen->page()->allows({.address = address,
                                       .kind = kind,
                                       .mainFrame = asker == PageNavigation::Asker::Page,
                                       .asker = asker,
                                       .origin = on("game", {})});
    }
    // The count must match exactly; a surplus that is already there fails after the wait.
    bool hasPayments(int count)
    {
        return Phone::waitFor([&] { return payments.size() == count; });
    }

    QList<QVariantMap> payments;
    std::function<void(bool)> tellPaid;
    std::function<void()> cancel;
    QList<std::pair<ShareType, AppShareObject>> shares;
    int exits = 0;
};
