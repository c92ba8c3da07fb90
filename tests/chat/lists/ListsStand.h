/*
 * Sets up a phone with an empty home and a local platform for tests of the chat's lists, and gives
 * them steps such as logging in, storing conversations, pulling and reading rows. The constructor
 * leads the app to a logged-in reader with scenes loaded; a test then shows a screen, acts through
 * phone and reads the list on top of navigation. User defaults, endpoints, clock and chat store
 * belong to the process, so two stands must not live at once.
 */
#pragma once

#include "Phone.h"

#include <QAbstractItemModelTester>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <chat/conversation/ChatViewController.h>
#include <chat/lists/host/NobChatHostViewController.h>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <core/doors/Doors.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/ObjectStore.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <platform/chat/Directory.h>
#include <platform/server/World.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/SessionNames.h>

inline const QString reader = "reader-0000-0000-0000";
inline const QColor skin("#3978b3");

// The chat of the official account `reader` on a new phone, on 7 March 2024 at 09:47, beside a platform.
class ListsStand
{
    // Declared first, so the folder is deleted last, after the platform and the phone.
    QTemporaryDir m_home;

public:
    ListsStand()
    {
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        // The defaults are process-wide and must be read anew from the folder just named.
        UserDefaults::standard().reload();
        if (!platform.listen()) qFatal("nothing to stand on");
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
        // From here time moves only when a test advances the clock, which keeps row times fixed
        // and time limits exact.
        Clock::stopAt(QDateTime({2024, 3, 7}, {9, 47}));
        ZVCommunicationApi::makeChatStore();
        logIn(reader);
        if (!Phone::waitFor([] { return !chatModel().sceneListArry().isEmpty(); })) qFatal("no scenes");
    }
    ~ListsStand()
    {
        while (Alert::current()) Alert::current()->dismiss();
        Doors::closeAll();
    }

    static void logIn(const QString &userId)
    {
        // Written before the post, so that whoever hears the notification finds the new user.
        FileUtil::changeUserInfo({{"USERNAME", "somebody"}, {"LOGINSTATUS", "YES"}, {"LOGINUSERID", userId}});
        NotificationCenter::instance().post(Notifications::loginIn);
    }
    bool becomeAgent()
    {
        logIn(platform::serviceAgentId(platform.world()));
        chatModel().getUserIsCustom();
        return Phone::waitFor([] { return chatModel().isCustom(); });
    }

    // The chat's home as the window's root, once it has stopped waiting.
    NobChatHostViewController *showHome(bool waits = true)
    {
        show(ZVCommunicationApi::ZVCommunicationWithChatTitle("聊天", skin, 49, false));
        NobChatHostViewController *host = NobChatHostViewController::sharNobChatHostViewController();
        // The testers belong to the models and check them as they change, failing the running test
        // when signals and rows disagree.
        for (QAbstractItemModel *rows : {host->messages()->rows(), host->contacts()->rows()})
            new QAbstractItemModelTester(rows, rows);
        if (waits) Phone::waitFor([] { return Hud::texts().isEmpty(); });
        return host;
    }
    void show(ViewController *screen)
    {
        phone.window()->setRoot(navigation = new NavigationController(screen));
    }

    static QString minutesAgo(int minutes)
    {
        return QString::number(Clock::now().toSecsSinceEpoch() - 60LL * minutes);
    }

    // A listed conversation of the present user with one message; what the record leaves out is a person's.
    static SMEncUser talk(SMEncUser user, int minutes, int unread = 0)
    {
        // The id is the name filled up with zeros to 36 characters, so two talks with the same
        // name get the same id. Just null fields are filled in; an empty string given on purpose
        // stays.
        if (user.userId.isNull()) user.userId = user.userName.leftJustified(36, '0');
        if (user.chatUserId.isNull()) user.chatUserId = ChatOwner::userId();
        if (user.sceneType.isNull()) user.sceneType = ChatScenes::standard;
        // An assistant has its kind as its id and gets no app id.
        if (user.userAppId.isNull() && user.userId != user.userType) user.userAppId = ChatOwner::appId();
        if (user.lastChatContent.isNull()) user.lastChatContent = user.userName + "说的话";
        user.chatTime = minutesAgo(minutes);
        // The store gives back the record with its id, which the message needs to point to its
        // conversation.
        user = chatStore().insert(user);
        chatStore().insert(SMEncChat{.user = user.id, .chatTime = user.chatTime, .msgGuid = "said"});
        if (unread) UnreadCounters::conversations().set(user.unreadKey(), unread);
        return user;
    }
    static SMEncUser assistant(const QString &kind, const QString &name, int minutes, int unread = 0)
    {
        return talk({.userId = kind, .userType = kind, .userName = name}, minutes, unread);
    }
    static SMEncUser stored(const SMEncUser &user) { return *chatStore().find<SMEncUser>(user.id); }
    // As the next start would find it.
    static SMEncUser saved(const SMEncUser &user)
    {
        // Unsaved changes give a record whose time matches no real one, so the comparison fails
        // and says why.
        return chatStore().managedObjectContext().hasChanges() ? SMEncUser{.chatTime = "unsaved"}
                                                               : stored(user);
    }

    // The next call of the function gets this "Content".
    void answer(const QString &function, const QJsonValue &content)
    {
        const QJsonDocument body(QJsonObject{{"Content", content}});
        // A body with status 200 goes the same way as a failure; the 1 limits it to one call,
        // after which the platform answers for itself again.
        platform.fail(function, {platform::Failure::Body, 200, body.toJson()}, 1);
    }

    // Keeps the finger on a row until the sheet comes.
    bool hold(const QString &name)
    {
        if (!phone.holds("row:" + name)) return false;
        const QPoint place = phone.item("row:" + name)->mapToScene({200, 25}).toPoint();
        QTest::mousePress(phone.view(), Qt::LeftButton, {}, place);
        const bool isAsked = Phone::waitFor([] { return Alert::current() != nullptr; });
        // Released also when no sheet came, so that no finger stays down for the next step.
        phone.release(place);
        return isAsked;
    }
    void pull() { phone.swipe({160, 200}, {160, 460}); }

    // Of the conversation that has been pushed; it is closed again.
    ConversationSettings opened()
    {
        const auto conversation = [this] { return qobject_cast<ChatViewController *>(navigation->top()); };
        const bool isOpen = Phone::waitFor([&] { return conversation() && conversation()->hasAppeared(); });
        // Marks and settings are read before the pop, which ends the conversation. With none open
        // the type none comes back and nothing is popped.
        openId = ChatMarkers::chatUserId.text();
        openAdvertisement = ChatMarkers::chatAdUserId.text();
        if (!isOpen) return {.chatType = "none"};
        const ConversationSettings settings = conversation()->settings();
        navigation->pop(false);
        return settings;
    }
    ChatListScreen *topList() const { return qobject_cast<ChatListScreen *>(navigation->top()); }

    platform::Platform platform{QString()};
    Phone phone;
    NavigationController *navigation = nullptr;
    QString openId, openAdvertisement; // whom the chat model took for open at the last `opened`
};

inline QStringList column(ChatListScreen *list, QString ChatListRow::*member = &ChatListRow::name)
{
    QStringList texts;
    // Rows with a caption are headings and are left out, so an index here can be lower than in
    // rows().
    for (const ChatListRow &row : list->rows()->records())
        if (row.caption.isEmpty()) texts << row.*member;
    return texts;
}

inline bool lists(ChatListScreen *list, const QStringList &names)
{
    if (Phone::waitFor([&] { return column(list) == names; })) return true;
    qWarning() << "listed:" << column(list);
    return false;
}
