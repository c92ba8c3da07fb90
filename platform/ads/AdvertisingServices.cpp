/*
 * Hands out advertisements to the app and pays coins for reports that they were seen or tapped.
 * GetBiddingAD takes the next offers of a place from Offers; the ids it sends come back in
 * ActivateAD, where each known one is rewarded through the ledger and noted for the console. The
 * console commands show those notes and switch the offers on or off for everybody.
 */
#include "platform/accounts/Accounts.h"
#include "platform/ads/Offers.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Theme.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

namespace {

constexpr qint64 coinsForSeeing = 1, coinsForTapping = 10;
constexpr int keptReports = 20;

// An offer that leads to the shop or the envelope goes there even if it has a page of its own;
// otherwise the address is that page's, or empty. The app id is percent-encoded so that characters
// such as "&" cannot break the query.
QString landingAddress(const Call &call, const Offer &offer)
{
    const QString app = QString::fromLatin1(QUrl::toPercentEncoding(call.text("AppId")));
    if (offer.leads == "shop") return call.world.address("wrc", "/SetMobile/Index?appId=" + app);
    if (offer.leads == "envelope") return call.world.address("wqv", "/RedPaper/Index");
    return offer.pageAddress(call.world);
}

Reply biddingAdvertisements(const Call &call)
{
    QJsonArray chosen;
    for (const Offer &offer :
         call.the<Offers>().next(int(call.number("ProductType", -1)), call.number("ADNum")))
        chosen.append(QJsonObject{{"ADId", offer.id()},
                                  {"ImageUrl", offer.pictureAddress(call.world)},
                                  {"URL", landingAddress(call, offer)},
                                  {"Content", offer.content},
                                  {"Name", offer.name},
                                  {"IsPublicAd", offer.isPublic}});
    return chosen;
}

// The session's user is paid, whomever the report names.
qint64 reward(const Call &call, const Offer &offer, bool tapped)
{
    // Public advertisements earn nothing, and without a logged-in user there is nobody to pay.
    if (offer.isPublic || call.userId.isEmpty()) return 0;
    // Repeated reports of one kind by one user for one offer on one day share a key, which marks
    // them as the same payment for the ledger. Seeing and tapping have different keys, so an offer
    // can earn 1 + 10 = 11 coins a day.
    const QString key = QStringList{tapped ? "click" : "impression", call.userId, offer.id(),
                                    QDate::currentDate().toString(Qt::ISODate)}
                            .join(' ');
    const qint64 coins = tapped ? coinsForTapping : coinsForSeeing;
    const auto outcome = call.the<Ledger>().transfer({key, Ledger::house, call.userId, coins, "广告奖励"});
    // Whatever was not booked counts as 0, so the app is told only of coins that were really
    // transferred.
    return outcome == Ledger::Outcome::Booked ? coins : 0;
}

void noteReport(const Call &call, const Offer &offer, bool tapped, qint64 coins)
{
    const QString reader = call.userId.isEmpty() ? "nobody" : call.the<Accounts>().nameOf(call.userId);
    QStringList &reports = call.the<Offers>().lastReports;
    reports.prepend(u"%1 %2 %3 %4 (place %5): %6 coins"_s.arg(
        QTime::currentTime().toString("HH:mm:ss"), reader, tapped ? "tapped" : "saw", offer.name,
        QString::number(offer.place), QString::number(coins)));
    // The newest report stands first, so cutting at 20 drops the oldest.
    reports = reports.mid(0, keptReports);
}

Reply activate(const Call &call)
{
    qint64 sum = 0;
    // A body that is not JSON, or has no "dtos", gives an empty array and so a sum of 0.
    for (const QJsonValue &report : QJsonDocument::fromJson(call.request.body)["dtos"].toArray()) {
        const Offer *offer = call.the<Offers>().withId(report["ADId"].toString());
        // An unknown id is passed over without a note, and the other reports of the upload still
        // count.
        if (!offer) continue;
        // Every type other than 1 counts as seen.
        const bool tapped = report["ActivateType"].toInt() == 1;
        const qint64 coins = reward(call, *offer, tapped);
        noteReport(call, *offer, tapped, coins);
        sum += coins;
    }
    return QJsonObject{{"GoldNum", sum}};
}

// Makes the handler for both commands; the value of on is copied into it and decides the switch as
// well as the answer.
Console::Function turnOffers(bool on)
{
    return [on](const Order &order) {
        order.the<Offers>().areOn = on;
        return on ? u"advertisements are offered"_s : u"no advertisements are offered"_s;
    };
}

const Registration advertisingServices("ads", [](Theme &theme) {
    theme.on("GetBiddingAD", biddingAdvertisements);
    theme.on("ActivateAD", activate);
    theme.command("ads", "the last reports of advertisements that were seen or tapped",
                  [](const Order &order) {
                      const QStringList &reports = order.the<Offers>().lastReports;
                      return reports.isEmpty() ? u"no reports yet"_s : reports.join('\n');
                  });
    theme.command("ads on", "advertisements are offered", turnOffers(true));
    theme.command("ads off", "none are offered", turnOffers(false));
});

} // namespace

} // namespace platform
