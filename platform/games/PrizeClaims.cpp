/*
 * Lets the winner of a lottery say where the prize should go. personInfo decides what the reader
 * sees: a refusal, a receipt, the wish for a phone number, or the form. The form posts to
 * claimPrize, which checks the ticket again, stores the claim and redirects back to the page. What
 * was stored under the ticket's id then turns the form into the receipt; after a failure the typed
 * values travel back in the address.
 */
#include "platform/accounts/Accounts.h"
#include "platform/games/GamePages.h"
#include "platform/games/Lotteries.h"
#include "platform/shop/Orders.h"

#include <QRegularExpression>
#include <QUrl>

namespace platform {

namespace {

// Keyed by the ticket's id, with Person, Phone and Place in each entry; personInfo takes an object
// found here as proof that the claim has arrived.
const char claimsTable[] = "prizes";

// The app tells the page when the phone number is bound.
QString phoneWish()
{
    return askingLink("bind", "bindphone", "先绑定手机号") +
           "<script>function BindPhoneCompleted() { location.reload() }</script>";
}

QString field(const QString &label, const QString &name, int length, const QString &value)
{
    // The arguments go in together, in one pass, so a "%1" typed by the reader is not taken for a
    // placeholder. Escaping keeps a quote in the value from ending the attribute.
    return u"%1<input id=\"%2\" name=\"%2\" maxlength=\"%3\" value=\"%4\">"_s.arg(
        label, name, QString::number(length), value.toHtmlEscaped());
}

// The app loads the page again whenever the reader comes back to it.
QString keepsDrafts(const ShopOrder &ticket)
{
    return u"<script>for (const field of document.querySelectorAll('input')) {"
           "const draft = field.id + ' %1';"
           "field.value = sessionStorage[draft] ?? field.value;"
           "field.oninput = () => sessionStorage[draft] = field.value }</script>"_s.arg(ticket.id);
}

// With what was typed before something was found missing.
QString form(const Call &call, const Lottery &lottery, const QString &phone)
{
    // A phone that came back with the request wins even when it is blank; the account's number
    // only fills the first showing.
    return "<form method=\"post\" action=\"/LottInfo/ClaimPrize?lotteryId=" + lottery.id + "\">" +
           field("收货人", "person", 20, call.text("person")) +
           field("手机号", "phone", 11, call.has("phone") ? call.text("phone") : phone) +
           field("收货地址", "place", 80, call.text("place")) +
           "<button id=\"send\" class=\"button main\">提交</button></form>";
}

bool isComplete(const Call &call)
{
    // Eleven digits, the first a 1. The phone is matched untrimmed, so a leading space fails.
    static const QRegularExpression phoneNumber("^1\\d{10}$");
    return !call.text("person").trimmed().isEmpty() && !call.text("place").trimmed().isEmpty() &&
           phoneNumber.match(call.text("phone")).hasMatch();
}

// What is complete has come with a session that had expired.
QString fault(const Call &call)
{
    if (call.text("IsError") != "true") return {};
    const QString words =
        isComplete(call) ? "刚才没有收到，请再提交一次。" : "三项都要填，手机号是十一位数字。";
    return "<p class=\"price\">" + words + "</p>";
}

QString personInfo(const Call &call, const Player &player)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    const auto ticket = Tickets::latest(call, player.userId, lottery);
    if (!ticket || !Tickets::isPaid(call, *ticket) || !Tickets::hasWon(*ticket))
        return "<p>这张奖券没有中奖。</p>";
    // Asked before the phone, so a stored claim shows its receipt whatever the account says now.
    if (call.world.store.value(claimsTable, ticket->id).isObject())
        return "<p class=\"big\">收到了</p><p>" + lottery.prize + "三天内寄出。</p>";
    const QString phone = call.the<Accounts>().account(player.userId)["Phone"].toString();
    if (phone.isEmpty()) return "<p>寄东西之前，我们要能找到你。</p>" + phoneWish();
    return fault(call) + form(call, lottery, phone) + keepsDrafts(*ticket);
}

Reply claimPrize(const Call &call)
{
    const Lottery &lottery = Lottery::withId(call.text("lotteryId"));
    const auto ticket = Tickets::latest(call, playerOf(call).userId, lottery);
    // The post may arrive without the page having been shown, so the ticket's conditions are
    // tested here too. The test for a ticket must come before the two that dereference it.
    const bool isRight = call.request.method == "POST" && isComplete(call) && ticket &&
                         Tickets::isPaid(call, *ticket) && Tickets::hasWon(*ticket);
    if (isRight)
        call.world.store.put(claimsTable, ticket->id,
                             QJsonObject{{"Person", call.text("person")},
                                         {"Phone", call.text("phone")},
                                         {"Place", call.text("place")}});
    QString next = "/LottInfo/PersonInfo?lotteryId=" + lottery.id;
    if (isRight) return Reply::redirect(next + "&ErrorCount=0&IsError=false");
    // Encoding keeps each value one parameter: "A&B" travels as "A%26B".
    for (const char *field : {"person", "phone", "place"})
        next += u"&%1=%2"_s.arg(field, QString::fromLatin1(QUrl::toPercentEncoding(call.text(field))));
    return Reply::redirect(next + "&ErrorCount=1&IsError=true");
}

const Registration prizeClaims("games", [](Theme &theme) {
    onGamePage(theme, "/LottInfo/PersonInfo", "收货信息", OldSession::Renews, personInfo);
    theme.onOpen("game:/LottInfo/ClaimPrize", claimPrize);
});

} // namespace

} // namespace platform
