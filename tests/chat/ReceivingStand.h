/*
 * Runs the receiving side of the chat without screens and feeds it messages, so that a test can
 * look at the rows, unread counts, notifications and group calls that result. The free functions
 * build attributes, push posts them as a notification, and a listener may refuse the
 * acknowledgement through the PushChannel side of the stand. Calls to the platform get the bodies
 * that answer or offer has set beforehand. Clock, session, defaults and notification center are
 * shared by the whole process, so only one stand should live at a time.
 */
#pragma once

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/Clock.h>
#include <kit/device/LocalNotifications.h>
#include <kit/device/SystemSounds.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Database.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>
#include <session/SessionNames.h>

using Attributes = QMap<QString, QString>;

inline QString compact(const QJsonObject &object)
{
    return QJsonDocument(object).toJson(QJsonDocument::Compact);
}

// On a key that both have, the value of more wins: {"type": 1} joined with {"type": 2} gives
// {"type": 2}. The first object is a copy, so the caller's own stays as it was.
inline QJsonObject joined(QJsonObject object, const QJsonObject &more)
{
    for (const QString &key : more.keys()) object[key] = more[key];
    return object;
}

// A text within two lists.
inline QString listed(const QString &text)
{
    QJsonArray body;
    // The inner list is appended because an array built in braces from a single array may be taken
    // as a copy of it. The text x has to become [["x"]], not ["x"].
    body.append(QJsonArray{text});
    return QJsonDocument(body).toJson(QJsonDocument::Compact);
}

// The chat of the guest "reader" on a new phone at noon, without screens: beside a platform for its calls,
// and with itself for a push channel.
class ReceivingStand : public QObject, public PushChannel
{
    // Declared before platform and therefore destroyed after it, so the folder outlasts the
    // server.
    QTemporaryDir m_home;

public:
    ReceivingStand()
    {
        // The home has to be set before the reload, or the defaults would be read from the former
        // place.
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        UserDefaults::standard().reload();
        if (!platform.listen()) qFatal("nothing to stand on");
        // The port is asked for only after listen has succeeded.
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
        FileUtil::changeUserInfo({{"ANONYMOUSUSERNAME", "reader"}, {"ANONYMOUSLOGINSTATUS", "YES"}});
        Clock::stopAt(QDateTime::fromSecsSinceEpoch(noon.toLongLong()));
        session()->setPushChannel(this);
        using namespace Notifications;
        for (const NotificationName &name :
             {newMessageForConversation, newMessageForLists, newAdForConversation, newAdForRecentList,
              newAdForAdList, openGroupMessage, groupJoined, chatMessageTaken})
            NotificationCenter::instance().observe(name, this, [this](const Notification &posted) {
                // The message id follows the name without a gap; a notification that carries none
                // leaves the bare name.
                m_told << posted.name.text + posted.userInfo["messageId"].toString();
            });
        ZVCommunicationApi::makeChatStore();
    }

    ~ReceivingStand() override
    {
        ZVCommunicationApi::makeChatStore(); // drops the answers that are under way
        session()->setPushChannel(nullptr);
        LocalNotifications::instance().cancelAll();
        SystemSounds::forget();
        // Called for its side effect: it dismisses alerts that are still open, so the next stand
        // does not find them.
        alerts();
    }

    static void logIn(const QString &userId)
    {
        // The new user is in place before the post, so that listeners to loginIn already find it.
        FileUtil::changeUserInfo({{"USERNAME", "ashu"}, {"LOGINSTATUS", "YES"}, {"LOGINUSERID", userId}});
        NotificationCenter::instance().post(Notifications::loginIn);
    }

    // Hands a message out, by default with an id of its own. Answers whether it would be acknowledged.
    bool push(const Attributes &attributes, const Attributes &more = {})
    {
        // The receiver is whoever is logged in at this moment. The counter moves on even if the
        // caller brings a msgid of its own, so default ids are never used twice within a stand.
        Attributes all{
            {"cmd", "PUSH_MSG"}, {"touid", ChatOwner::userId()}, {"msgid", QString::number(++m_last)}};
        // Inserting replaces what is there, so attributes override the defaults and more overrides
        // both: chat({}, {{"msgid", "7"}}) goes out with the id 7.
        all.insert(attributes);
        all.insert(more);
        ZVMessageEntity message =
            ZVMessageEntity::InitWithXns([&](const char *name) { return all.value(name); });
        // Only the presence of the key counts; its value is not looked at.
        message.hasUnreadableSender = all.contains("unreadable");
        // Cleared before each post, since a refusal of the message before would otherwise still
        // stand. Reading it right after the post relies on listeners having run by then.
        m_isWithheld = false;
        NotificationCenter::instance().post(Notifications::pushMessage, {},
                                            {{"message", QVariant::fromValue(message)}});
        return !m_isWithheld;
    }
    // A text of "ann", unless the document says otherwise.
    static QString document(const QJsonObject &more)
    {
        return compact(joined(
            {{"type", 1}, {"fromid", "ann"}, {"userName", "安"}, {"iconPath", "face"}, {"message", "你好"}},
            more));
    }
    bool chat(const QJsonObject &more = {}, const Attributes &attributes = {})
    {
        return push({{"xns", "XNS_CHAT_MSG"}, {"msg", listed(document(more))}}, attributes);
    }
    bool group(const QJsonObject &more = {}, const Attributes &attributes = {})
    {
        // Unlike in chat, the document goes out bare, not within two lists.
        return push(
            {{"xns", "XNS_SQUARE_MSG"}, {"squareid", "club"}, {"appid", "app"}, {"msg", document(more)}},
            attributes);
    }
    bool registers() { return push({{"cmd", "REGISTER_CLIENT"}}); }

    // The next call of the function gets this body.
    void answer(const QString &function, const QByteArray &body)
    {
        platform.fail(function, {platform::Failure::Body, 200, body}, 1);
    }
    void offer(const QString &function, const QJsonValue &content)
    {
        answer(function, compact({{"Content", content}}).toUtf8());
    }

    // The newest conversation with that `userId`, of whichever reader.
    static SMEncUser conversation(const QString &userId)
    {
        const auto all =
            chatStore().all<SMEncUser>([&](const SMEncUser &user) { return user.userId == userId; });
        // An unknown user gives a default entity instead of a failure, so rows and unread then ask
        // for whatever that one's id and key stand for.
        return all.isEmpty() ? SMEncUser() : all.last();
    }
    static QList<SMEncChat> rows(const QString &userId)
    {
        return chatStore().newestMessages<SMEncChat>(conversation(userId).id, 10'000);
    }
    static int unread(const QString &userId)
    {
        return UnreadCounters::conversations().count(conversation(userId).unreadKey());
    }
    // What a second program would find in the file now.
    static qint64 savedMessages()
    {
        // A connection of its own sees only what has been committed, not what the store still
        // holds in memory. A query without a row gives -1, which no count can be.
        Database file(SMCoreDataUtile::persistentStoreCoordinator());
        DatabaseRows rows = file.query("select count(*) as found from objects where owner != 0");
        return rows.next() ? rows.integer("found") : -1;
    }
    // These two forget what they tell.
    QStringList told() { return std::exchange(m_told, {}); }
    static QStringList alerts()
    {
        QStringList messages;
        // Each message is put in front, so the list runs opposite to the order of dismissal.
        for (; Alert::current(); Alert::current()->dismiss()) messages.prepend(Alert::current()->message());
        return messages;
    }

    // The number is 04:00 UTC, which is noon eight hours further east.
    static inline const QString noon = "1772856000"; // of 7 March 2026
    platform::Platform platform{QString()};
    QStringList joins, quits;

private:
    void withholdAcknowledgement() override { m_isWithheld = true; }
    int GetGroupChatWithUserId(const QString &userId, const QString &groupId) override
    {
        // Kept as user>group, for instance reader>club, so that a test can compare both in one
        // string.
        joins << userId + '>' + groupId;
        return 1;
    }
    int QuitGroupChatWithUserId(const QString &userId, const QString &groupId) override
    {
        quits << userId + '>' + groupId;
        return 1;
    }
    int StartwithServer(const QString &, const QString &, const QString &, const QString &) override
    {
        return 0;
    }
    void SetAppVersion(const QString &) override {}
    void RegisterCallBackForKey(const QString &, Handler) override {}
    int AddAppwithUserId(const QString &, const QString &) override { return 0; }
    int RemoveAppwithUserId(const QString &, const QString &) override { return 0; }
    int RegisterTokenAppId(const QString &, const QString &, const QString &) override { return 0; }
    int RemoveTokenAppId(const QString &, const QString &) override { return 0; }

    QStringList m_told;
    int m_last = 0;
    bool m_isWithheld = false;
};

inline Attributes adPush(const QString &code, const QString &secondType, const QString &content)
{
    // The content is a string that itself holds JSON, so a reader has to parse twice: first the
    // body within its two lists, then the value of Content.
    const QJsonObject body{{"Code", code}, {"Id", "tea"}, {"fromid", "shop"}, {"Content", content}};
    return {{"xns", "XNS_CLIENT_MSG"},
            {"ProductType", "4"},
            {"ProductSecondType", secondType},
            {"msg", listed(compact(body))}};
}

// Passing more replaces its default altogether, so a caller who adds a field has to name the msgid
// again if the advertisement needs one.
inline Attributes advertisement(const QJsonObject &offer, const QJsonObject &more = {{"msgid", "first"}})
{
    return adPush("AdJQYX", "2", compact(joined({{"fromid", "shop"}, {"content", QJsonArray{offer}}}, more)));
}

inline Attributes redPacket(const QJsonObject &content)
{
    return adPush("AdDividend", "3", compact(content));
}

inline Attributes adReply(const QJsonObject &more)
{
    // The Id is the one that adPush uses, and the cmd replaces the PUSH_MSG that push would fill
    // in.
    return {{"xns", "XNS_CHAT_MSG"},
            {"cmd", "Business_Push_Msg"},
            {"msg", listed(ReceivingStand::document(joined({{"Id", "tea"}}, more)))}};
}
