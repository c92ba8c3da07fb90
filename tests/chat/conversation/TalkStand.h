/*
 * Gives conversation tests a simulated phone with a navigation stack and a push channel that
 * records outgoing letters. A test opens a conversation from a record or from settings, types or
 * pulls on it, and compares the rows on screen with the recorded letters and the store. The
 * overridden channel methods all answer with `writes`, so a test can make the channel refuse
 * packets. Helpers that read rows or typed text go through top(), so a conversation has to be open
 * before they are called.
 */
#pragma once

#include "../ReceivingStand.h"
#include "Phone.h"

#include <chat/conversation/ChatViewController.h>
#include <chat/services/ZVContactsUtil.h>
#include <core/doors/AdvertisingDoors.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/ObjectStore.h>

// A phone for conversations, whose push channel keeps what is sent.
class TalkStand : public ReceivingStand
{
public:
    struct Sent
    {
        QJsonValue document() const { return PushJson::parsed(letter.content); }
        // "chat reader>ann@app": the route, the sender, the receiver and the receiver's app.
        QString way() const
        {
            return route + ' ' + letter.userId + '>' + letter.receiverId + '@' + letter.appId;
        }

        QString route;
        Letter letter;
        // Counted in take() before the channel answers, so a test can tell whether a message was
        // already stored when its letter went out.
        qint64 savedMessages; // when it left
    };

    TalkStand()
    {
        ZVContactsUtil::shareInstance().color = QColor("#3978b3");
        // The plain controller at the bottom is the root that the destructor pops back to.
        phone.window()->setRoot(navigation = new NavigationController(new ViewController));
        // The handler captures this stand, so it must not be called once the stand is gone.
        AdvertisingDoors::open().landingPage = [this](const QString &address, const QString &,
                                                      const QColor &) { pages << address; };
    }
    ~TalkStand() override
    {
        // The screens leave the stack while the phone and the channel still exist; members are
        // destroyed only after this body.
        navigation->popToRoot(false);
        Doors::closeAll();
    }

    ChatViewController *open(const ConversationSettings &settings)
    {
        // Lets the screen now on top finish appearing before another one is pushed over it.
        Phone::waitFor([this] { return navigation->top()->hasAppeared(); });
        auto *screen = new ChatViewController(settings);
        navigation->push(screen, false);
        return screen;
    }
    ChatViewController *open(const SMEncUser &record) { return open(ConversationSettings::of(record)); }
    // Null when the top screen is not a conversation, for instance when only the root is left.
    ChatViewController *top() const { return qobject_cast<ChatViewController *>(navigation->top()); }

    static SMEncUser person(const QString &userId = "ann", const QString &scene = ChatScenes::standard)
    {
        return Conversations::peer({userId, ChatOwner::appId(), scene},
                                   [](SMEncUser &user, bool) { user.userName = "安"; });
    }
    // Received texts "1", "2" …, a minute apart and the last an hour ago.
    static void fill(const SMEncUser &record, int count)
    {
        // Inserts the oldest first: with a count of 3, text "1" gets noon minus 3720 seconds, "2"
        // minus 3660 and "3" minus 3600.
        for (int number = 1; number <= count; ++number)
            chatStore().insert(
                SMEncChat{.user = record.id,
                          .chatTime = QString::number(noon.toLongLong() - 3'600 - 60 * (count - number)),
                          .msgType = "1",
                          .msgContent = QString::number(number),
                          .msgGuid = "m" + QString::number(number),
                          .senderid = "ann",
                          .resultTag = true});
        chatStore().saveContext();
    }

    // Types it into the conversation on top and presses Return.
    bool say(const QString &text)
    {
        if (!phone.type("message field", text)) return false;
        phone.press(Qt::Key_Return);
        return true;
    }
    QString typed() const { return top()->keyboard()->textView()->text(); }
    QStringList shown() const
    {
        QStringList texts;
        for (const MessageModel &row : top()->dataArry()) texts << row.messageContent;
        return texts;
    }
    bool shows(const QStringList &texts) const
    {
        // Rows may arrive later, so this waits for a match. On a timeout the actual rows are
        // logged, since a check around this call would report only "false".
        if (Phone::waitFor([&] { return shown() == texts; })) return true;
        qWarning() << "shown:" << shown();
        return false;
    }
    bool pull() const
    {
        // Starts the reload on the refresh control itself, without a gesture.
        top()->myTableViwe()->refresh()->startReloading();
        return Phone::waitFor([this] { return !top()->myTableViwe()->isReloading(); });
    }
    bool goOffline()
    {
        platform.close();
        // Reachability is renewed by hand after the server closes, and the wait ends when the
        // app's own network flag has changed.
        Reachability::instance().renew(ZVContactsUtil::chatHost(), this, [](bool) {});
        return Phone::waitFor([] { return !ZVCommunicationApi::isNetworkEnabled(); });
    }
    bool comeBack()
    {
        // Asks for the port used before, so that addresses the app already holds still lead to the
        // server.
        if (!platform.listen(platform.port())) return false;
        Reachability::instance().renew(ZVContactsUtil::chatHost(), this, [](bool) {});
        return Phone::waitFor([] { return ZVCommunicationApi::isNetworkEnabled(); });
    }
    // The push service has taken a text.
    void acknowledge(const QString &messageId)
    {
        push({{"cmd", "SEND_MSG"}, {"xns", "XNS_CHAT_MSG"}, {"msgid", messageId}});
    }
    static bool isSaved() { return !chatStore().managedObjectContext().hasChanges(); }

    Phone phone;
    NavigationController *navigation = nullptr;
    QList<Sent> sent;
    QStringList pages;
    bool writes = true; // whether the channel takes packets

private:
    int take(const QString &route, const Letter &letter)
    {
        // Recorded before the answer is given, so a letter refused because `writes` is false still
        // counts in `sent`.
        sent << Sent{route, letter, savedMessages()};
        return writes;
    }
    int SendMessageToUserid(const Letter &letter) override { return take("chat", letter); }
    int SendAdMessageToUserid(const Letter &letter) override { return take("ad", letter); }
    int SendGroupChatWithUserid(const Letter &letter) override { return take("group", letter); }
    int GetGroupChatWithUserId(const QString &userId, const QString &groupId) override
    {
        // Joining and quitting go to lists of their own, so the size of `sent` counts messages
        // alone.
        joins << userId + '>' + groupId;
        return writes;
    }
    int QuitGroupChatWithUserId(const QString &userId, const QString &groupId) override
    {
        quits << userId + '>' + groupId;
        return writes;
    }
};

// Both ends are included: numbers(2, 4) gives "2", "3", "4", the same texts that fill() stores. A
// first number above the last gives an empty list.
inline QStringList numbers(int first, int last)
{
    QStringList texts;
    for (int number = first; number <= last; ++number) texts << QString::number(number);
    return texts;
}
