#include "platform/accounts/Accounts.h"
#include "platform/games/GamePages.h"
#include "platform/games/Lotteries.h"
#include "platform/shop/Orders.h"

#include <QRegularExpression>

namespace platform {

namespace {

const char claimsTable[] = "prizes";

// The app tells the page when the phone number is bound.
QString phoneWish()
{
    return askingLink("bind", "bindphone", "先绑定手机号") +
           "<script>function BindPhoneCompleted() { location.reload() }</script>";
}

QString form(const Lottery &lottery, const QString &phone)
{
    return u"<form method=\"post\" action=\"/LottInfo/ClaimPrize?lotteryId=%1\">"
           "收货人<input id=\"person\" name=\"person\" maxlength=\"20\">"
           "手机号<input id=\"phone\" name=\"phone\" value=\"%2\" maxlength=\"11\">"
           "收货地址<input id=\"place\" name=\"place\" maxlength=\"80\">"
           "<button id=\"send\" class=\"button main\">提交</button></form>"_s.arg(lottery.id,
                                                                                  phone.toHtmlEscaped());
}

QString personInfo(const Call &call, const Player &player)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    const auto ticket = Tickets::latest(call, player.userId, lottery);
    if (!ticket || !Tickets::isPaid(call, *ticket) || !Tickets::hasWon(*ticket))
        return "<p>这张奖券没有中奖。</p>";
    if (call.world.store.value(claimsTable, ticket->id).isObject())
        return "<p class=\"big\">收到了</p><p>" + lottery.prize + "三天内寄出。</p>";
    const QString phone = call.the<Accounts>().account(player.userId)["Phone"].toString();
    if (phone.isEmpty()) return "<p>寄东西之前，我们要能找到你。</p>" + phoneWish();
    const bool isError = call.text("IsError") == "true";
    return (isError ? "<p class=\"price\">三项都要填，手机号是十一位数字。</p>" : QString()) +
           form(lottery, phone);
}

bool isComplete(const Call &call)
{
    static const QRegularExpression phoneNumber("^1\\d{10}$");
    return !call.text("person").trimmed().isEmpty() && !call.text("place").trimmed().isEmpty() &&
           phoneNumber.match(call.text("phone")).hasMatch();
}

Reply claimPrize(const Call &call)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    const auto ticket = Tickets::latest(call, playerOf(call).userId, lottery);
    const bool isRight = call.request.method == "POST" && isComplete(call) && ticket &&
                         Tickets::isPaid(call, *ticket) && Tickets::hasWon(*ticket);
    if (isRight)
        call.world.store.put(claimsTable, ticket->id,
                             QJsonObject{{"Person", call.text("person")},
                                         {"Phone", call.text("phone")},
                                         {"Place", call.text("place")}});
    return Reply::redirect(u"/LottInfo/PersonInfo?lotteryId=%1&ErrorCount=%2&IsError=%3"_s.arg(
        lottery.id, isRight ? "0" : "1", isRight ? "false" : "true"));
}

const Registration prizeClaims("games", [](Theme &theme) {
    onGamePage(theme, "/LottInfo/PersonInfo", "收货信息", OldSession::Tells, personInfo);
    theme.onOpen("game:/LottInfo/ClaimPrize", claimPrize);
});

} // namespace

} // namespace platform
