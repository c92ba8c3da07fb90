#pragma once

#include <QTemporaryDir>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/Clock.h>
#include <kit/storage/UserDefaults.h>
#include <session/FileUtil.h>

// Home folders in which the guest "reader" has 500 conversations, a day apart.
namespace StoredTalk {

constexpr int conversationCount = 500;

// The longest conversation is that with person 0.
inline QString person(int number) { return QString::number(number).rightJustified(36, u'0'); }

// As at a start of the app: the store's file is closed, and nothing of it is in memory.
inline void enter(const QTemporaryDir &home)
{
    chatStore().applicationWillTerminate();
    UserDefaults::standard().synchronize();
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    UserDefaults::standard().reload();
}

inline void fill(const QTemporaryDir &home, int messages, int ofTheLongest)
{
    enter(home);
    FileUtil::changeUserInfo({{"ANONYMOUSUSERNAME", "reader"}, {"ANONYMOUSLOGINSTATUS", "YES"}});
    QList<qint64> conversations;
    for (int number = 0; number < conversationCount; ++number) {
        const SMEncUser peer = Conversations::peer({person(number)}, [&](SMEncUser &user, bool) {
            user.userName = u"第%1位朋友"_s.arg(number);
            user.lastChatContent = u"晚上去江边吗，听说望潮大桥的灯亮了[大笑]"_s;
            user.chatTime = QString::number(Clock::now().toSecsSinceEpoch() - number * 86'400LL);
        });
        if (number % 3 == 0) UnreadCounters::conversations().set(peer.unreadKey(), number + 1);
        conversations << peer.id;
    }
    for (int number = 0; number < messages; ++number)
        chatStore().insert(
            SMEncChat{.user = conversations[number < ofTheLongest ? 0 : 1 + number % (conversationCount - 1)],
                      .chatTime = QString::number(1'600'000'000 + number),
                      .msgType = MessageMarks::received,
                      .msgContent = u"小时候就在那附近住，变化真大"_s,
                      .msgGuid = QString::number(number)});
    if (!chatStore().saveContext()) qFatal("the store does not save");
}

} // namespace StoredTalk
