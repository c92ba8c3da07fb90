/*
 * Shows users their red envelopes, as a list in the app, as an opened envelope, and as two lists
 * on customer pages. All of them read through envelopesOf(), which fills a user's list on first
 * use, and the three lists share envelopeRows(), which picks one kind. Opening an envelope writes
 * it back as seen, which changes its row in the list from then on; no coins are booked here.
 */
#include "platform/accounts/People.h"
#include "platform/ads/EnvelopePage.h"
#include "platform/shop/ShopLook.h"

namespace platform {

namespace {

const char envelopesTable[] = "envelopes";

// A user gets those of the content file at the first look.
QJsonArray envelopesOf(const Call &call, const QString &userId)
{
    QJsonArray envelopes = call.world.store.list(envelopesTable, userId);
    if (!envelopes.isEmpty()) return envelopes;
    for (const QJsonValue ready : contentFile("wallet/envelopes").toArray()) {
        QJsonObject envelope = ready.toObject();
        // The distance in days becomes a fixed date when the list is first made: 3 days ago, first
        // looked at on May 5, is stored as 5月2日 and stays so. The right side of an assignment is
        // evaluated first, so take() has removed "daysAgo" before "day" is added.
        envelope["day"] = QDate::currentDate().addDays(-envelope.take("daysAgo").toInt()).toString(u"M月d日");
        envelopes << envelope;
    }
    call.world.store.put(envelopesTable, userId, envelopes);
    return envelopes;
}

QString envelopeRows(const Call &call, const QString &userId, const QString &kind)
{
    QString rows = pageTemplate("wallet/list");
    for (const QJsonValue envelope : envelopesOf(call, userId)) {
        if (envelope["kind"] != kind) continue;
        const QString id = envelope["id"].toString();
        // Promotion envelopes alone can be opened from their row; for the other kinds the row gets
        // no link at all.
        const QString link = kind == "promotion" ? u" href=\"/Wallet/Envelope?id=%1\""_s.arg(id) : QString();
        // All seven values go into one arg() call, which fills the places in a single pass. With
        // chained calls, a "%5" inside a sender's name would be taken for a place to fill.
        rows +=
            uR"(<a class="row %1" id="envelope%2"%3><i>福</i><span>%4<small>%5</small><small>%6</small></span><b class="price">%7 金币</b></a>)"_s
                .arg(envelope["seen"].toBool() ? "seen" : "", id, link, envelope["from"].toString(),
                     envelope["words"].toString(), envelope["day"].toString(),
                     QString::number(envelope["coins"].toInt()));
    }
    return rows;
}

Reply walletList(const Call &call)
{
    const QString title = "推广红包";
    if (call.userId.isEmpty()) return onlyInTheApp(title);
    const bool isOfficial = call.the<Accounts>().isOfficial(call.userId);
    const QString name = personOf(call.world, call.userId).name();
    // A guest is called 游客, an official user goes by the personal name, and one without such a
    // name by the name of the account.
    const QString whose = !isOfficial      ? "游客"
                          : name.isEmpty() ? call.the<Accounts>().nameOf(call.userId)
                                           : name;
    QString body = u"<p class=\"quiet\">%1的红包</p>"_s.arg(whose.toHtmlEscaped()) +
                   envelopeRows(call, call.userId, "promotion");
    if (!isOfficial) body += pageLink("login", "zenvor://redbonusrequestlogin", "登录领红包");
    return plainPage(title,
                     body + pageLink("coins", "zenvor://redbonuscheckgoldcoin", "查看我的金币") +
                         pageLink("rules", call.world.address("wrc", "/ShareRedEnvelope/ShowRuleDescription"),
                                  "分享规则", {}));
}

Reply openedEnvelope(const Call &call)
{
    if (call.userId.isEmpty()) return onlyInTheApp("红包");
    QJsonArray envelopes = envelopesOf(call, call.userId);
    for (qsizetype place = 0; place < envelopes.size(); ++place) {
        QJsonObject envelope = envelopes[place].toObject();
        if (envelope["id"] != call.text("id")) continue;
        // The object is a copy, so the change has to be put back into the array and the whole
        // array into the store. Opening the envelope again does the same and shows the same page.
        envelope["seen"] = true;
        envelopes[place] = envelope;
        call.world.store.put(envelopesTable, call.userId, envelopes);
        const QString words = envelope["words"].toString();
        return envelopePage(
            call, {.title = envelope["from"].toString() + "的红包",
                   .body = u"<p>%1</p><p><b>%2</b> 金币</p>"_s.arg(words).arg(envelope["coins"].toInt()),
                   .offersLogin = !call.the<Accounts>().isOfficial(call.userId),
                   .sharedWords = words,
                   .sharedScene = envelope["picture"].toString(),
                   .sharedAddress = call.world.address("download", "/ZenvorNews"),
                   .scheme = "zenvor"});
    }
    return Reply::error(404, "没有这个红包");
}

const Registration walletPages("wallet", [](Theme &theme) {
    theme.onOpen("wqv:/Wallet/WalletList", walletList);
    theme.onOpen("wqv:/Wallet/Envelope", openedEnvelope);
    // This helper runs only during registration and may capture by reference. The inner function
    // is kept for later requests, so it must hold its own copy of the kind.
    const auto list = [&](const QString &path, const QString &title, const QString &kind) {
        onCustomerPage(
            theme, "/ShareRedEnvelope/" + path, title,
            [kind](const Call &call, const QString &customer) { return envelopeRows(call, customer, kind); });
    };
    list("ShareRedEnvelopesList", "众销红包", "sale");
    list("CrowdRedEnvelopesList", "众筹红包", "crowd");
});

} // namespace

} // namespace platform
