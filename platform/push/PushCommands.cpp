/*
 * Console commands that make up push messages and send them to the whole audience. Most build a
 * JSON document, which pushBusiness or platformMessage puts into a packet and pushToAll sends; the
 * answer names the number of users. The account commands change the accounts first and send
 * afterwards, so that the phone is told what already holds. Arguments that do not fit give a
 * refusal in words or an empty answer, and then nothing is sent.
 */
#include "platform/accounts/People.h"
#include "platform/news/Records.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"
#include "platform/server/Theme.h"

#include <QJsonDocument>
#include <QRegularExpression>

#include <climits>

namespace platform {

namespace {

// The notice in quietMinute speaks of "a minute", so its words have to change with this number.
constexpr int quietSeconds = 60;

// What is in the document goes into the message's body; what is in "more" stands beside the body
// as fields of the packet itself.
QString pushBusiness(const Order &order, const QJsonObject &document, const Packet &more = {})
{
    return pushToAll(order.world, platformMessage("BUSI_MSG", wrappedObject(document), more));
}

// The first item whose title begins with the given text and which has no "sound" fact. An empty
// text fits every title, so "push news" without one takes the first such item. Null if there is
// none.
const Item *itemOf(const Content &content, const QString &title)
{
    for (const Item *item : content.items())
        if (item->title().startsWith(title) && item->facts["sound"].isUndefined()) return item;
    return nullptr;
}

// The app's start, a login and a logout each open a session.
QString quietMinute(const Accounts &accounts)
{
    const QDateTime login = accounts.lastLogin();
    // A login 15 seconds ago leaves 45. Without a valid login, or after the full time, nothing is
    // left and the empty result adds nothing to the caller's answer.
    const qint64 left = login.isValid() ? quietSeconds - login.secsTo(QDateTime::currentDateTime()) : 0;
    if (left <= 0) return {};
    return u"\nthe app may hold the alert back: it is quiet for a minute after its start, a login and a logout "
           "(%1 s more)"_s.arg(left);
}

QString pushNews(const Order &order)
{
    const Item *item = itemOf(order.the<Content>(), order.text());
    if (!item) return "there is no such title";
    const Column *column = order.the<Content>().column(item->columnId);
    QJsonObject body = newsRecord(order.world, *item);
    // These are written over the article's record, so they win where the record has a field of the
    // same name.
    for (const auto &[name, value] : {std::pair<const char *, QJsonValue>{"appType", 1},
                                      {"PartId", column->id},
                                      {"FirstPartId", column->parentId},
                                      {"PartName", column->name()},
                                      {"IsShow", 1},
                                      {"Free", item->isFree() ? 0 : 1}, // 1: it is not
                                      {"BizId", item->id},
                                      {"Title", item->title()},
                                      {"NewsType", item->isPhotoSet() ? 1 : 0}})
        body[QLatin1String(name)] = value;
    const QString closed = u"\nthe app shows no alert: this item has a price, or is for some readers only"_s;
    // The message is sent in either case; only the remark after the number of users differs.
    return pushBusiness(order, body) + (item->isFree() ? quietMinute(order.the<Accounts>()) : closed);
}

QString pushMine(const Order &order)
{
    return pushBusiness(order, {{"appType", 5}, {"summary", order.text()}, {"content", "点击“更多”查看"}});
}

Console::Answer pushComments(const Order &order)
{
    const auto count = order.number(0, 0, INT_MAX);
    // This asks whether there is a number at all, so 0 is sent like any other.
    if (!count) return std::nullopt;
    // Unlike the other bodies this one is a bare JSON object, not a text within two lists. It
    // holds only ASCII, so it needs no conversion to GB 18030.
    return pushToAll(order.world,
                     platformMessage("BUSI_MSG", QJsonDocument(QJsonObject{{"num", *count}}).toJson()));
}

// Takes the name and the password from the order's first two arguments, so it serves only commands
// that have them in that order.
QString pushAccountEvent(const Order &order, const QString &code)
{
    const QJsonObject event{
        {"Code", code}, {"IsRegistered", "0"}, {"Account", order.text(0)}, {"Pwd", order.text(1)}};
    return pushToAll(order.world, platformMessage("USER_MSG", wrappedObject(event)));
}

// Which field of a new account the name goes into. The "@" is looked for first; then exactly
// eleven digits make a phone number, so 13800000001 is a "Phone" and 1380000000, with ten digits,
// a "Name".
QString memberFor(const QString &loginName)
{
    static const QRegularExpression phone("^\\d{11}$");
    return loginName.contains('@') ? "Email" : phone.match(loginName).hasMatch() ? "Phone" : "Name";
}

// The phone logs in with what it is told, so it has to be true.
QString pushAccount(const Order &order)
{
    Accounts &accounts = order.the<Accounts>();
    const QString name = order.text(0), password = order.text(1), userId = accounts.userOf(name);
    // An unknown name gets a new account. A known one passes only if it is official and the
    // password fits, and then just loses its "Pending" mark. Anything else is refused before a
    // message goes out.
    if (userId.isEmpty())
        accounts.create({{memberFor(name), name}}, password);
    else if (accounts.isOfficial(userId) && accounts.isPassword(userId, password))
        accounts.change(userId, "Pending", false);
    else
        return "refused: the name " + name + " is taken, with another password";
    return pushAccountEvent(order, "User_Reg");
}

QString pushPassword(const Order &order)
{
    Accounts &accounts = order.the<Accounts>();
    const QString userId = accounts.userOf(order.text(0));
    if (!accounts.isOfficial(userId)) return "refused: there is no account " + order.text(0);
    // Set before the message leaves, so that a phone which logs in at once with the new password
    // finds it in force.
    accounts.setPassword(userId, order.text(1));
    return pushAccountEvent(order, "User_UpPwd");
}

Console::Answer pushUpgrade(const Order &order)
{
    if (!isVersion(order.text())) return std::nullopt;
    const QJsonObject notice{{"VersionCode", order.text()},
                             {"Message", "阅读更流畅，还修复了一些小问题。"},
                             {"Url", order.world.address("portal", "/install.plist")}};
    return pushToAll(order.world, platformMessage("UP_MSG", wrappedObject(notice)));
}

QString pushRedPacket(const Order &order)
{
    // The packet's details travel as JSON text inside the "Content" string, so they are encoded
    // once here and once more with the document around them.
    const QJsonObject inner{{"msgId", newId()},
                            {"iconPath", order.world.picture("icon-lanwan", 96, 96)},
                            {"userName", "澜湾商圈"},
                            {"message", order.text()}};
    // ProductType has to be a field of the packet, not of the document: PushService looks for it
    // there to decide that a message waiting for its acknowledgement is kept for the next run.
    return pushBusiness(order,
                        {{"Code", "AdDividend"}, {"fromid", publisherId()}, {"Content", jsonText(inner)}},
                        {{"ProductType", "4"}, {"ProductSecondType", "3"}});
}

// Here, and only here, a guest's whole id can be read.
QString phones(const Order &order)
{
    const Accounts &accounts = order.the<Accounts>();
    QStringList lines;
    // Only users registered on a connected phone are listed. Official ones appear by name alone,
    // the others with their id behind it.
    for (const QString user : order.world.push.users())
        lines << (accounts.isOfficial(user) ? accounts.nameOf(user)
                                            : accounts.nameOf(user) + " (" + user + ')');
    return (lines << u"%1 messages wait"_s.arg(order.world.push.waiting())).join('\n');
}

const Registration pushCommands("push", [](Theme &theme) {
    theme.command("phones", "the users who are registered, and the messages not acknowledged yet", phones);
    theme.command("push news [TITLE]", "the article alert", pushNews);
    theme.command("push column", "the first-level columns have changed", [](const Order &order) {
        return pushBusiness(order, {{"appType", 2}});
    });
    theme.command("push mine TEXT", "something new on the reader's own page", pushMine);
    theme.command("push comments NUMBER", "so many new comments", pushComments);
    theme.command("push account NAME PASSWORD", "registers that account; a guest's phone logs in",
                  pushAccount);
    theme.command("push password NAME PASSWORD", "resets that password; a guest's phone logs in",
                  pushPassword);
    theme.command("push upgrade VERSION", "a new version of the app, such as 9.9", pushUpgrade);
    theme.command("push packet [TEXT]", "a red packet", pushRedPacket);
    // Without a ProductType, news of an order is not kept for the next run, unlike a red packet.
    theme.command("push order TEXT", "news of an order", [](const Order &order) {
        return pushBusiness(order, {{"Code", "WRC003"}, {"Content", order.text()}});
    });
});

} // namespace

} // namespace platform
