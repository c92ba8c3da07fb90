#include "platform/accounts/Accounts.h"
#include "platform/server/Theme.h"
#include "platform/square/SharedPosts.h"

#include <QRegularExpression>
#include <QUrl>

namespace platform {

namespace {

constexpr int shownShares = 10;
const char shareLinksTable[] = "shareLinks";
const char shortLinksTable[] = "links";

bool isWebAddress(const QString &text)
{
    const QUrl address(text);
    return (address.scheme() == "http" || address.scheme() == "https") && !address.host().isEmpty();
}

Reply redirectTo(const QString &target)
{
    if (!isWebAddress(target)) {
        Reply missing = plainPage("链接无效", "<p>这个链接不存在，或者不完整。</p>");
        missing.status = 404;
        return missing;
    }
    return Reply::redirect(target);
}

// A text message has "&source=share" behind the link.
QString linkName(const Call &call) { return call.request.path.section('/', -1).section('&', 0, 0); }

Reply shareUrl(const Call &call)
{
    if (!isWebAddress(call.text("Url"))) return QJsonObject{{"Code", 1}, {"Message", "链接无效"}};
    Store &store = call.world.store;
    const QString name = newId().remove('-').left(10);
    store.put(shareLinksTable, name,
              QJsonObject{{"Number", store.all(shareLinksTable).size()},
                          {"ShareTo", call.text("ShareTo")},
                          {"UserId", call.user()},
                          {"Url", call.text("Url")}});
    return QJsonObject{{"Code", 0}, {"Content", call.world.address("share", "/l/" + name)}};
}

Reply followShareLink(const Call &call)
{
    return redirectTo(call.world.store.object(shareLinksTable, linkName(call))["Url"].toString());
}

// The reply is the link itself, as a JSON text.
Reply shortLink(const Call &call)
{
    const QString longLink = call.text("longUrl"), name = idOf("link " + longLink).left(6);
    if (!isWebAddress(longLink)) return refused("链接无效");
    call.world.store.put(shortLinksTable, name, longLink);
    return Reply::text(call.world.address("short", "/s/" + name));
}

Reply followShortLink(const Call &call)
{
    return redirectTo(call.world.store.value(shortLinksTable, linkName(call)).toString());
}

// From the raw query: a "+" of Base64 is no blank.
Reply followEncodedLink(const Call &call)
{
    const QByteArray key = "link=";
    for (const QByteArray &item : call.request.query.split('&'))
        if (item.startsWith(key))
            return redirectTo(QString::fromUtf8(
                QByteArray::fromBase64(QByteArray::fromPercentEncoding(item.sliced(key.size())))));
    return redirectTo({});
}

Reply recommendation(const Call &call)
{
    return QJsonObject{{"IsSuccess", 1},
                       {"Message", ""},
                       {"ShareTopic", "澜湾新闻"},
                       {"ShareContent", "我在用澜湾新闻看身边的事，推荐给你。"},
                       {"ShareGotoUrl", call.world.address("download", "/ZenvorNews")},
                       {"Icon", call.world.address("file", "/picture/icon-lanwan/200x200.png")}};
}

Reply appDownloadPage(const Call &) { return plainPage("下载 ZenvorNews", pageTemplate("sharing/download")); }

Reply rewardRules(const Call &) { return plainPage("分享有分成", pageTemplate("sharing/rules")); }

QStringList lastOf(const QString &heading, const QStringList &lines)
{
    return QStringList{u"%1: %2"_s.arg(heading).arg(lines.size())} +
           lines.mid(qMax(0, lines.size() - shownShares));
}

Console::Answer listShares(const Order &order)
{
    const auto line = [&](const QJsonObject &entry, const char *what, const char *address) {
        return u"  %1  %2  %3"_s
            .arg(entry[what].toString(), order.the<Accounts>().nameOf(entry["UserId"].toString()),
                 entry[address].toString())
            .replace(QRegularExpression("\\p{Cc}+"), " ");
    };
    QMap<int, QString> links;
    for (const QJsonValue link : order.world.store.all(shareLinksTable))
        links.insert(link["Number"].toInt(), line(link.toObject(), "ShareTo", "Url"));
    QStringList posts;
    for (const QJsonObject &post : order.the<SharedPosts>().all()) posts << line(post, "Title", "ShareUrl");
    return (lastOf("links", links.values()) + lastOf("posts to the square", posts)).join('\n');
}

const Registration shareServices("sharing", [](Theme &theme) {
    theme.on("ShareURL", shareUrl);
    theme.onOpen("share:l/*", followShareLink);
    theme.onOpen("share:/s", followEncodedLink);
    theme.on("GenShortUrl", shortLink);
    theme.onOpen("s/*", followShortLink);
    theme.on("GetAppShareContentInfos", recommendation);
    theme.on("GetAppShareContent", recommendation);
    theme.onOpen("download:/ZenvorNews", appDownloadPage);
    theme.onOpen("wrc:/ShareRedEnvelope/ShowRuleDescription", rewardRules);
    theme.command("shares", "the last links that were shared, and the last posts to the square", listShares);
});

} // namespace

} // namespace platform
