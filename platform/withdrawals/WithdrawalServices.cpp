/*
 * Answers the app's requests to list, bind and remove bank accounts, and to cash out coins to one
 * of them. The handlers check the request and leave the storing to BankAccounts and Ledger. A
 * withdrawal needs an account bound earlier, and ends here with the coins moved to the user's
 * waiting account in the ledger.
 */
#include "platform/accounts/Accounts.h"
#include "platform/certification/Certification.h"
#include "platform/coins/CoinReply.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Theme.h"
#include "platform/withdrawals/BankAccounts.h"

namespace platform {

namespace {

constexpr qint64 fewestCoins = 100'000;
// The app stays on its form after a refusal with the first, and gives up after one with the second.
constexpr int tryAgain = 1, refusedForGood = 2;

// "type" is the kind of the user, and changes nothing here.
Reply bankAccounts(const Call &call)
{
    QJsonArray told;
    for (const BankAccount &account : call.the<BankAccounts>().of(call.userId)) told << account.told();
    return coinReply(told);
}

Reply bindAccount(const Call &call)
{
    // Built once and reused by later calls. The number is not trimmed as bank and holder are, so a
    // space before or after its digits makes the match fail.
    static const QRegularExpression number("^[0-9]{12,19}$");
    const BankAccount account{.bank = call.text("bank").trimmed(),
                              .holder = call.text("acntName").trimmed(),
                              .number = call.text("acntNumber"),
                              .kind = int(call.number("type"))};
    if (account.bank.isEmpty() || account.holder.isEmpty() || !number.match(account.number).hasMatch())
        return coinRefusal(tryAgain, "账户信息有误，请核对");
    // Refuses a number bound by any user, the caller included. It has to come before bind(), which
    // would add the number a second time.
    if (call.the<BankAccounts>().isBound(account.number)) return coinRefusal(tryAgain, "该账号已被绑定");
    call.the<BankAccounts>().bind(call.userId, account);
    return coinReply({});
}

Reply removeAccount(const Call &call)
{
    return call.the<BankAccounts>().remove(call.userId, call.text("id"))
               ? coinReply({})
               : Reply(coinRefusal(tryAgain, "没有这个账户"));
}

Reply withdraw(const Call &call)
{
    Ledger &ledger = call.the<Ledger>();
    const qint64 coins = call.number("gold");
    // The password is the only check here that lets the user try again on the form; the refusals
    // after it end the attempt.
    if (!call.the<Accounts>().isPassword(call.userId, call.text("password"), "TradePassword"))
        return coinRefusal(tryAgain, "交易密码错误");
    if (!isCertified(call.world, call.userId)) return coinRefusal(refusedForGood, "请先进行实名认证");
    if (!call.the<BankAccounts>().has(call.userId, call.text("acntId")))
        return coinRefusal(refusedForGood, "没有这个提现账户");
    // Exactly 100000 coins pass and 99999 do not. This also keeps zero and negative amounts away
    // from the transfer.
    if (coins < fewestCoins) return coinRefusal(refusedForGood, u"至少%1金币起提"_s.arg(fewestCoins));
    if (ledger.isFrozen(call.userId)) return coinRefusal(refusedForGood, "账户已冻结，暂时不能提现");
    // The balance is not looked up beforehand: the outcome of the transfer tells whether the coins
    // were there. A new id for each request makes two withdrawals of the same amount two separate
    // bookings.
    const auto outcome =
        ledger.transfer({"withdrawal " + newId(), call.userId, Ledger::waiting(call.userId), coins, "提现"});
    return outcome == Ledger::Outcome::Booked ? coinReply({})
                                              : Reply(coinRefusal(refusedForGood, "金币余额不足"));
}

const Registration withdrawalServices("withdrawals", [](Theme &theme) {
    theme.on("GetWithdrawAccounts", forOwnCoins("ownerId", bankAccounts));
    theme.on("BindChargeAccount", forOwnCoins("ownerId", bindAccount));
    theme.on("DeleteWithdrawAccount", removeAccount);
    theme.on("ApplyWithdraw", forOwnCoins("userId", withdraw));
});

} // namespace

} // namespace platform
