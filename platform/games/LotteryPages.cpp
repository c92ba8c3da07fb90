/*
 * Leads a reader through a lottery: from the list or an invitation to its page, on to buying a
 * ticket, out to the payment page, and to the result. The lottery's id travels in the addresses,
 * while the ticket itself is found again among the orders. Most pages run inside the game host's
 * frame, which has already identified the player; taking a ticket, the logo and the shared page
 * are registered directly and do without it.
 */
#include "platform/accounts/Accounts.h"
#include "platform/coins/Tasks.h"
#include "platform/games/GamePages.h"
#include "platform/games/Lotteries.h"
#include "platform/painters/Pictures.h"
#include "platform/shop/Orders.h"

namespace platform {

namespace {

QString pictureOf(const Call &call, const Lottery &lottery)
{
    return call.world.picture(lottery.picture, 640, 420);
}

// The price is held in fen and shown in coins, so it is multiplied by the coins that one fen is
// worth.
QString ticketPrice(const Lottery &lottery)
{
    return u"%1 金币一张奖券"_s.arg(lottery.fen * ShopOrder::coinsAFen);
}

// For the id "7" and the page "Details" this gives "/LottInfo/Details?lotteryId=7". The pages that
// it leads to read the lottery back from that parameter.
QString inLottery(const QString &page, const Lottery &lottery)
{
    return "/LottInfo/" + page + "?lotteryId=" + lottery.id;
}

QString list(const Call &call, const Player &)
{
    QString body = "<p class=\"quiet\">买一张奖券，中了就能用 1 元换购。</p>";
    for (const Lottery &lottery : Lottery::all())
        body += pageLink("lottery" + lottery.id, inLottery("Details", lottery),
                         u"<img src=\"%1\"><span>%2<span class=\"price\">%3</span></span>"_s.arg(
                             call.world.picture(lottery.picture, 192, 128).toHtmlEscaped(), lottery.prize,
                             ticketPrice(lottery)),
                         "row");
    return body;
}

QString about(const Call &call, const Lottery &lottery)
{
    return u"<img class=\"picture\" src=\"%1\"><p><b>%2</b><br>%3<span class=\"price\">%4</span></p>"_s.arg(
        pictureOf(call, lottery).toHtmlEscaped(), lottery.prize, lottery.about, ticketPrice(lottery));
}

QString groupLink(const Lottery &lottery)
{
    // The first value is derived from the lottery's id alone, so everybody who opens the same
    // lottery asks for the same one.
    return askingLink("chat", wishList("zediruvuz", {idOf("lottery " + lottery.id), lottery.title()}),
                      "和大家聊聊");
}

QString shareLink(const Call &call, const Lottery &lottery, bool hasWon)
{
    return askingLink(
        "share",
        wishList("share", {lottery.id, hasWon ? "true" : "false", lottery.prize, pictureOf(call, lottery)}),
        hasWon ? "告诉朋友我中奖了" : "叫朋友也来试试");
}

QString details(const Call &call, const Player &)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    // The address ends in "appid=", so the app's id has to follow directly.
    const QString page = call.world.address("download", "/phone/app-finish.html?appid=") + lotteriesId();
    return about(call, lottery) +
           pageLink("join", inLottery("joinLottery", lottery), "买一张奖券", "button main") +
           groupLink(lottery) + askingLink("download", "type=downloadAPP@" + page, "下载幸运抽奖");
}

// The invitation at the start of the app leads here.
QString activity(const Call &call, const Player &)
{
    // "activity-7" gives "7", undoing the prefix that the invitation put in front. An id that
    // matches no lottery shows the first one instead of failing.
    const Lottery &lottery = Lottery::withId(call.text("ADId").section('-', -1));
    return "<p>今天为你挑了这一个，祝你好运！</p>" + about(call, lottery) +
           pageLink("join", inLottery("joinLottery", lottery), "买一张奖券", "button main");
}

QString joining(const Call &call, const Player &player)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    // A known session is not enough to buy: without an account the reader gets this hint and no
    // button.
    if (!player.isOfficial) return "<p>登录以后才能买奖券。</p>";
    return about(call, lottery) + "<p class=\"quiet\">付款以后马上开奖。</p>" +
           u"<form method=\"post\" action=\"%1\"><button id=\"pay\" class=\"button main\">去支付</button></form>"_s
               .arg(inLottery("TakeTicket", lottery));
}

// Only a press takes a ticket: the reader comes by its page again after the payment.
Reply takeTicket(const Call &call)
{
    // This handler runs outside onGamePage, so it has to find the player itself.
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    const Player player = playerOf(call);
    // The account is checked again because a request can arrive without the joining page. Anything
    // but a POST from an account goes back to that page and creates no order.
    if (call.request.method != "POST" || !player.isOfficial)
        return Reply::redirect(inLottery("joinLottery", lottery));
    // Gives the open ticket again if there is one, so a second press leads to the payment of the
    // same order.
    const ShopOrder ticket = Tickets::take(call, player.userId, lottery);
    // The session goes along in the address, since the cookie set by onGamePage names no domain
    // and is sent to the game host only.
    return Reply::redirect(call.world.address(
        "wrc", u"/Mobile/Payment/Ticket?orderId=%1&sessionId=%2"_s.arg(ticket.id, player.session)));
}

// Whatever word the address says about the payment.
QString result(const Call &call, const Player &player)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    // Looks up the latest ticket for this player and lottery; an earlier one is not shown once a
    // newer exists.
    const auto ticket = Tickets::latest(call, player.userId, lottery);
    if (!ticket) return "<p>没有找到这张奖券。</p>";
    const QString number = "<p class=\"quiet\">奖券号 " + ticket->id + "</p>";
    // The link leads back to joining, where a press finds this same unpaid ticket and does not add
    // another.
    if (!Tickets::isPaid(call, *ticket))
        return "<p class=\"big\">还没有收到付款</p>" + number +
               pageLink("join", inLottery("joinLottery", lottery), "再付一次", "button main");
    // Reached only with a paid ticket, whether it wins or loses. It runs each time the page is
    // opened, not just the first time.
    Tasks::markPlayed(call.world, player.userId, "LotteryInfo");
    // Follows from the ticket's number, so reloading the page cannot change the outcome.
    const bool hasWon = Tickets::hasWon(*ticket);
    const QString won = "<p class=\"big\">恭喜，中奖了！</p><p>可以用 1 元换购" + lottery.prize + "。</p>" +
                        number +
                        pageLink("claim", inLottery("PersonInfo", lottery), "填写收货信息", "button main");
    const QString lost = "<p class=\"big\">这次没有中</p><p>奖券已经付款，下次也许就是你。</p>" + number;
    return (hasWon ? won : lost) + shareLink(call, lottery, hasWon) + groupLink(lottery);
}

// Opens without a session, because whoever receives a shared link may have no account. It shows
// the first lottery, and the app id from the request is passed on to the download page.
Reply shared(const Call &call)
{
    const Lottery &lottery = Lottery::all().first();
    return plainPage(
        "幸运抽奖",
        about(call, lottery) +
            pageLink("download",
                     call.world.address("download", "/phone/app-finish.html?appid=") + call.text("appId"),
                     "下载应用，一起来抽奖", "button main"));
}

// Painted anew for each request; the picture depends on nothing in it.
Reply logo(const Call &)
{
    return {200, Pictures::encoded(Pictures::paint("pattern-luck", {256, 256}), "png"), "image/png"};
}

const Registration lotteryPages("games", [](Theme &theme) {
    // onGamePage puts "game:" in front of the path itself, whereas the direct onOpen calls below
    // must spell out the host.
    onGamePage(theme, "/lottInfo/list", "幸运抽奖", OldSession::Closes, list);
    onGamePage(theme, "/LottInfo/Details", "奖品", OldSession::Tells, details);
    onGamePage(theme, "/LottInfo/Activity", "为你而来的抽奖", OldSession::Tells, activity);
    onGamePage(theme, "/LottInfo/joinLottery", "买奖券", OldSession::Tells, joining);
    // The result renews an expired session because the reader returns to it after paying, when the
    // ticket can only be found by knowing the player.
    onGamePage(theme, "/LottInfo/PayResult", "开奖结果", OldSession::Renews, result);
    theme.onOpen("game:/LottInfo/TakeTicket", takeTicket);
    theme.onOpen("game:/LottInfo/logo.png", logo);
    theme.onOpen("pay:/LottInfo/MobileShare", shared);
});

} // namespace

} // namespace platform
