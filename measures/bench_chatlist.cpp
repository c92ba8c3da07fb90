// Whether years of talk slow the list of conversations down, when nothing but the processor draws it.
#include "Measure.h"

#include <QQuickView>
#include <QTemporaryDir>
#include <chat/lists/recent/ZVlastContactsViewController.h>
#include <chat/store/ChatNames.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/UserDefaults.h>
#include <session/FileUtil.h>

namespace {

constexpr int conversationCount = 500, runs = 15;
constexpr double frameBudget = 16.7; // milliseconds

// As at a start of the app: the store's file is closed, and nothing of it is in memory.
void enter(const QTemporaryDir &home)
{
    chatStore().applicationWillTerminate();
    UserDefaults::standard().synchronize();
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    UserDefaults::standard().reload();
}

void fill(const QTemporaryDir &home, int messages, int ofTheLongest)
{
    enter(home);
    FileUtil::changeUserInfo({{"ANONYMOUSUSERNAME", "reader"}, {"ANONYMOUSLOGINSTATUS", "YES"}});
    QList<qint64> conversations;
    for (int number = 0; number < conversationCount; ++number) {
        const QString userId = QString::number(number).rightJustified(36, u'0');
        const SMEncUser person = Conversations::peer({userId}, [&](SMEncUser &user, bool) {
            user.userName = u"第%1位朋友"_s.arg(number);
            user.lastChatContent = u"晚上去江边吗，听说望潮大桥的灯亮了[大笑]"_s;
            user.chatTime = QString::number(Clock::now().toSecsSinceEpoch() - number * 86'400LL);
        });
        if (number % 3 == 0) UnreadCounters::conversations().set(person.unreadKey(), number + 1);
        conversations << person.id;
    }
    for (int number = 0; number < messages; ++number)
        chatStore().insert(
            SMEncChat{.user = conversations[number < ofTheLongest ? 0 : 1 + number % (conversationCount - 1)],
                      .chatTime = QString::number(1'600'000'000 + number),
                      .msgType = MessageMarks::received,
                      .msgContent = u"小时候就在那附近住，变化真大"_s,
                      .msgGuid = QString::number(number)});
    chatStore().saveContext();
}

// Milliseconds from the closed file to the drawn rows.
double showList(const QTemporaryDir &home, PhoneWindow &phone, QQuickView &window)
{
    phone.setRoot(new ViewController);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    enter(home);
    auto *list = new ZVlastContactsViewController;
    const double time = Measure::median(1, [&] {
        phone.setRoot(list);
        window.grabWindow();
    });
    if (list->rows()->count() != conversationCount) qFatal("the list is not complete");
    return time;
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir young, old;
    qputenv("ZENVORNEWS_HOME", young.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    fill(young, conversationCount, 1);
    fill(old, 100'000, 20'000);

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    showList(young, phone, *window); // compiles the QML files
    std::vector<double> ratios;
    for (int run = 0; run < runs; ++run) {
        const double few = showList(young, phone, *window);
        ratios.push_back(showList(old, phone, *window) / few);
    }
    std::ranges::sort(ratios);

    auto *list = static_cast<ZVlastContactsViewController *>(phone.root());
    Measure::tells("500 conversations listed anew, against 16.7 ms",
                   Measure::median(runs, [&] { list->receiveMsgData(); }) / frameBudget);
    const bool keeps =
        Measure::keeps("500 conversations shown: with 100,000 messages, against 500", ratios[runs / 2], 1.5);
    return keeps ? 0 : 1;
}
