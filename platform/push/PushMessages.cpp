#include "platform/push/PushMessages.h"

#include "platform/accounts/People.h"
#include "platform/news/Records.h"
#include "platform/push/PushService.h"

#include <QJsonDocument>
#include <QStringEncoder>

#include <optional>

namespace platform {

namespace {

const char kinds[] = R"(push news [TITLE]             the article alert
push column                   the first-level columns have changed
push mine SUMMARY             something new on the reader's own page
push comments NUMBER          so many new comments
push account NAME PASSWORD    an account was registered
push password NAME PASSWORD   a password was reset
push upgrade VERSION          a new version of the app
push advertisement TEXT       a message with a picture
push order TEXT               news of an order)";

QString jsonOf(const QJsonObject &object)
{
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

QByteArray bodyOf(const QJsonObject &document) { return wrapped(jsonOf(document)); }

Packet message(const char *type, const QByteArray &body, const Packet &more = {})
{
    Packet packet{
        {"xns", "XNS_CLIENT_MSG"}, {"cmd", "PUSH_MSG"}, {"fromuid", "0"}, {"msgtype", type}, {"msg", body}};
    packet.insert(more);
    return packet;
}

const Item *itemOf(const World &world, const QString &title)
{
    for (const Item *item : world.content.items())
        if (item->title().startsWith(title) && item->facts["sound"].isUndefined()) return item;
    return nullptr;
}

std::optional<Packet> news(const World &world, const QString &title)
{
    const Item *item = itemOf(world, title);
    if (!item) return std::nullopt;
    const Column *column = world.content.column(item->columnId);
    QJsonObject body = newsRecord(world, *item);
    for (const auto &[name, value] : {std::pair<const char *, QJsonValue>{"appType", 1},
                                      {"PartId", column->id},
                                      {"FirstPartId", column->parentId},
                                      {"PartName", column->name()},
                                      {"IsShow", 1},
                                      {"Free", 0},
                                      {"BizId", item->id},
                                      {"Title", item->title()},
                                      {"NewsType", item->isPhotoSet() ? 1 : 0}})
        body[QLatin1String(name)] = value;
    return message("BUSI_MSG", bodyOf(body));
}

Packet accountEvent(const QString &code, const QString &rest)
{
    return message("USER_MSG", bodyOf({{"Code", code},
                                       {"IsRegistered", "0"},
                                       {"Account", rest.section(' ', 0, 0)},
                                       {"Pwd", rest.section(' ', 1)}}));
}

Packet advertisement(const World &world, const QString &text)
{
    const QJsonObject content{{"img", world.picture("sea-advertisement", 480, 270)},
                              {"text", text},
                              {"url", world.address("portal", "/guide")}};
    const QJsonObject inner{{"iconPath", world.picture("icon-lanwan", 96, 96)},
                            {"userName", "澜湾商圈"},
                            {"fromid", publisherId()},
                            {"msgid", idOf("advertisement " + text)},
                            {"sendTime", dateText(QDateTime::currentDateTime())},
                            {"content", QJsonArray{content}}};
    return message("BUSI_MSG",
                   bodyOf({{"Code", "AdJQYX"},
                           {"Id", idOf("advertisement")},
                           {"fromid", publisherId()},
                           {"Content", jsonOf(inner)}}),
                   {{"ProductType", "4"}, {"ProductSecondType", "2"}});
}

std::optional<Packet> messageOf(const World &world, const QString &kind, const QString &rest)
{
    if (kind == "news") return news(world, rest);
    if (kind == "column") return message("BUSI_MSG", bodyOf({{"appType", 2}}));
    if (kind == "mine")
        return message("BUSI_MSG",
                       bodyOf({{"appType", 5}, {"summary", rest}, {"content", "点击“更多”查看"}}));
    if (kind == "comments")
        return message("BUSI_MSG", QJsonDocument(QJsonObject{{"num", rest.toInt()}}).toJson());
    if (kind == "account") return accountEvent("User_Reg", rest);
    if (kind == "password") return accountEvent("User_UpPwd", rest);
    if (kind == "upgrade")
        return message("UP_MSG", bodyOf({{"VersionCode", rest},
                                         {"Message", "阅读更流畅，还修复了一些小问题。"},
                                         {"Url", world.address("portal", "/install.plist")}}));
    if (kind == "advertisement") return advertisement(world, rest);
    if (kind == "order") return message("BUSI_MSG", bodyOf({{"Code", "WRC003"}, {"Content", rest}}));
    return std::nullopt;
}

} // namespace

QByteArray wrapped(const QString &document)
{
    QJsonArray body;
    body.append(QJsonArray{document});
    QStringEncoder encoder("GB18030");
    return encoder.encode(QString::fromUtf8(QJsonDocument(body).toJson(QJsonDocument::Compact)));
}

QString pushAnswer(PushService &push, const World &world, const QString &line)
{
    const auto message = messageOf(world, line.section(' ', 0, 0), line.section(' ', 1).trimmed());
    if (!message) return QString::fromUtf8(line.startsWith("news") ? "there is no such title" : kinds);
    push.send(*message);
    return u"sent to %1 users"_s.arg(push.audience().size());
}

} // namespace platform
