/*
 * Sells articles for coins. One handler tells an article's terms, one whether it is bought, and
 * the third makes the purchase. The ledger holds the only record of a purchase: book() stores the
 * transfer under the key that isBought() and trade() later look up, so the key's form must stay
 * the same.
 */
#include "platform/coins/Ledger.h"
#include "platform/news/Records.h"

namespace platform {

namespace {

// These numbers go out as "Code" in the reply, so changing one changes what the caller receives.
enum TradeCode {
    Paid = 0,
    TooFewCoins = 1,
    NoAccount = 2,
    Refused = 3,
    PayerFrozen = 4,
    PayeeFrozen = 6,
    WrongPassword = 8,
    Deleted = 100
};

// The booked transfer is the receipt: nothing can be paid and not be bought, or the other way round.
QString purchaseKey(const QString &user, const Item &item) { return "article " + user + ' ' + item.id; }

// The values come from newsRecord(), so prices and groups have the same JSON text form as in the
// news lists.
Reply terms(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item) return refused("文章已删除");
    const QJsonObject record = newsRecord(call.world, *item);
    return data(QJsonObject{{"AuthorityGroup", record["AuthorityGroup"]},
                            {"Gold", record["Gold"]},
                            {"ContributorId", record["ContributorId"]}});
}

Reply isBought(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    // The item is tested first because the key needs it. Only a booked transfer counts: an article
    // that is free to the reader still gives 0.
    return data(item && call.the<Ledger>().isBooked(purchaseKey(call.user(), *item)) ? 1 : 0);
}

bool readsFree(const QString &user, const QJsonArray &groups, const Item &item)
{
    // One shared group is enough. Ids are compared as JSON values, so the number 7 does not match
    // the text "7".
    for (const QJsonValue free : item.facts["groups"].toArray())
        if (groups.contains(free["GroupId"])) return true;
    return item.isFree() || user == publisherId() || user == writerOf(item).id;
}

// Someone in several priced groups pays the least: with 30 and 20 for their groups and 10 for
// another, 20. No value means that none of their groups may buy, which is not the same as a price
// of 0.
std::optional<qint64> lowestPrice(const QJsonArray &groups, const Item &item)
{
    std::optional<qint64> lowest;
    for (const QJsonValue price : item.facts["gold"].toArray())
        if (groups.contains(price["GroupId"]) && (!lowest || price["Gold"].toInteger() < *lowest))
            lowest = price["Gold"].toInteger();
    return lowest;
}

Reply tradeResult(TradeCode code, const QString &message = {})
{
    return QJsonObject{{"IsSuccess", code == Paid}, {"Code", code}, {"Message", message}};
}

Reply book(Ledger &ledger, const Ledger::Transfer &transfer)
{
    // Both accounts are checked before the transfer, so a frozen one leaves the ledger untouched.
    if (ledger.isFrozen(transfer.from)) return tradeResult(PayerFrozen, "付款人金币账户被冻结");
    if (ledger.isFrozen(transfer.to)) return tradeResult(PayeeFrozen, "收款人金币账户被冻结");
    const Ledger::Outcome outcome = ledger.transfer(transfer);
    if (outcome == Ledger::Outcome::TooFewCoins) return tradeResult(TooFewCoins, "金币不足");
    return outcome == Ledger::Outcome::Booked ? tradeResult(Paid) : tradeResult(Refused, "交易未能完成");
}

// The price follows from the payer's real groups, whatever the call says of them.
Reply trade(const Call &call)
{
    const Accounts &accounts = call.the<Accounts>();
    const QString payer = call.text("payorId");
    // The empty payer is refused by itself, since it would equal the empty user id of a call that
    // is not signed in.
    if (payer.isEmpty() || payer != call.userId) return tradeResult(Refused, "付款人不是当前用户");
    if (!accounts.isOfficial(payer)) return tradeResult(NoAccount, "请先登录");
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item) return tradeResult(Deleted, "文章已删除");
    const QString key = purchaseKey(payer, *item);
    const QJsonArray groups = accounts.account(payer)["Groups"].toArray();
    // A repeated purchase or free reading counts as paid at once, before the password is asked and
    // without a second transfer.
    if (call.the<Ledger>().isBooked(key) || readsFree(payer, groups, *item)) return tradeResult(Paid);
    const auto price = lowestPrice(groups, *item);
    if (!price) return tradeResult(Refused, "没有查看权限");
    // The named payee is only compared; the transfer below takes its receiver from publisherId().
    if (call.text("payees") != publisherId()) return tradeResult(Refused, "收款人有误");
    if (!accounts.isPassword(payer, call.text("goldPwd"), "TradePassword"))
        return tradeResult(WrongPassword, "交易密码错误");
    return book(call.the<Ledger>(), {key, payer, publisherId(), *price, item->title()});
}

const Registration purchaseServices("news", [](Theme &theme) {
    theme.on("QueryNewsGold", terms);
    theme.on("QueryReadNews", isBought);
    theme.on("MultiPayeeTrade", trade);
});

} // namespace

} // namespace platform
