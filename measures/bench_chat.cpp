// Whether years of talk slow down the next message, in the list and in an open group, and how long the end of
// a long conversation takes.
#include "Measure.h"
#include "StoredTalk.h"

#include <QQuickView>
#include <QTest>
#include <chat/conversation/ChatViewController.h>
#include <chat/lists/recent/ZVlastContactsViewController.h>
#include <chat/services/ZVCommunicationApi.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/ObjectStore.h>
#include <platform/Platform.h>
#include <platform/chat/ChatDocuments.h>
#include <push/ZVMessageCenterApi.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

namespace {

// Five rounds of 21 messages give 105 times for each home.
constexpr int rounds = 5, messagesOfRound = 21;
constexpr int rowsOfGroup = 10'000;
constexpr double frame = 16.7; // milliseconds

SMEncUser club() { return Conversations::group(u"club"_s, u"江边夜话"_s, GroupStates::sameApp); }

// Asks for the group anew at each call, so that it can serve as a condition to wait for.
bool isJoined() { return club().tradeImage == GroupStates::joined; }

// The list of conversations in a window, and the push channel behind it.
class ListeningPhone
{
public:
    // Sets up what all homes share: the platform, the push channel and the window. The list itself
    // comes with start, which must be called before any message is taken.
    ListeningPhone() : m_view(m_window.makeView())
    {
        if (!m_platform.listen()) qFatal("the platform does not start");
        Endpoints::setLocalPorts(m_platform.port());
        ZVMessageCenterApi &channel = ZVMessageCenterApi::shareInstance();
        session()->setPushChannel(&channel);
        QObject waiting;
        bool isRegistered = false; // before the chat listens, which would put its groups on top
        // The first push notification tells that the channel is registered. Packets sent to the
        // reader before that could miss the phone.
        NotificationCenter::instance().observe(Notifications::pushMessage, &waiting,
                                               [&](const Notification &) { isRegistered = true; });
        channel.StartwithServer(u"127.0.0.1"_s, QString::number(m_platform.push().port()), u"reader"_s,
                                u"app"_s);
        if (!QTest::qWaitFor([&] { return isRegistered; })) qFatal("no push channel");
        m_view->show();
        m_window.makeKeyAndVisible();
    }

    // Can be called again with another home. The old store is closed first, then the chat's store
    // is made and a new list is built on it.
    void start(const QTemporaryDir &home)
    {
        StoredTalk::enter(home);
        ZVCommunicationApi::makeChatStore();
        m_window.setRoot(m_list = new ZVlastContactsViewController);
        m_view->grabWindow();
        // The first message after a start is taken without noting its time, so that one-time work
        // stays out of the measure.
        takeMessage();
    }

    // Milliseconds from the packet's leaving until the list has its text on top, with all that the turns of
    // the event loop do until then.
    double takeMessage()
    {
        // The number grows through the phone's whole life, so no text comes twice and the wait
        // below cannot end at an earlier message.
        const QString text = u"第%1句"_s.arg(++m_sent);
        const platform::Packet packet =
            platform::chatMessage(platform::textDocument(m_platform.world(), {StoredTalk::person(0)}, text));
        // Text and packet are ready before the clock starts; what is timed begins with the
        // sending.
        const QDeadlineTimer deadline(10'000);
        const double time = Measure::median(1, [&] {
            m_platform.push().send(packet, "reader");
            // Turns the event loop without sleeping, so that no pause is added to the time.
            while (m_list->rows()->at(0).lastMessage != text && !deadline.hasExpired())
                QCoreApplication::processEvents();
        });
        // Unsaved changes would mean that the list was renewed before the message was saved, and
        // the time would lack the saving.
        if (deadline.hasExpired() || chatStore().managedObjectContext().hasChanges())
            qFatal("a message is missing");
        // Drawn after the clock has stopped, so that the work of this frame does not fall into the
        // next message's time.
        m_view->grabWindow();
        QCoreApplication::processEvents();
        return time;
    }

    // Until the store has reported it, and the list is without it.
    double deleteTopConversation()
    {
        // The identifier is read beforehand, as the row is gone afterwards. After takeMessage the
        // conversation with person 0 is on top.
        const qint64 conversation = m_list->rows()->at(0).recordId;
        const double time = Measure::median(1, [&] {
            m_list->deleteContactsWith(conversation);
            QCoreApplication::processEvents();
        });
        // The list could drop its row while the messages remain, so the store itself is asked.
        if (!chatStore().newestMessages<SMEncChat>(conversation, 1).isEmpty()) qFatal("the messages stay");
        return time;
    }

    // A group whose reader has all of its rows in the table.
    void openGroup()
    {
        // The group's messages are put into the store before its screen is made, a second apart in
        // time.
        const SMEncUser group = club();
        for (int number = 0; number < rowsOfGroup; ++number)
            chatStore().insert(SMEncChat{.user = group.id,
                                         .chatTime = QString::number(1'600'000'000 + number),
                                         .msgType = MessageMarks::received,
                                         .msgContent = u"小时候就在那附近住，变化真大"_s,
                                         .msgGuid = QString::number(number),
                                         .senderid = StoredTalk::person(0),
                                         .isText = true});
        const ConversationSettings settings = ConversationSettings::of(group);
        m_window.setRoot(m_group = new ChatViewController(settings));
        m_view->grabWindow();
        const auto partner = ChatPartner::of(settings);
        m_group->myTableViwe()->setRows({}); // thousands that come among others are slow
        // The table gets the welcome row and all the stored rows at once, instead of the few that
        // a reader would have after opening.
        m_group->myTableViwe()->setRows(QList{*partner->groupChatWel()} + partner->rowsToShow(rowsOfGroup));
        m_view->grabWindow();
        // Messages are sent to the group only after this, when the reader has joined it.
        if (!QTest::qWaitFor(isJoined)) qFatal("the group cannot be joined");
    }

    // Milliseconds from the packet's leaving until its row is drawn.
    double takeGroupMessage()
    {
        // Read before the sending, since the wait ends as soon as the number of rows differs from
        // this one.
        const int rows = m_group->myTableViwe()->numberOfRows();
        const QString text = u"第%1句"_s.arg(++m_sent);
        const platform::Packet packet =
            platform::groupMessage(platform::textDocument(m_platform.world(), {StoredTalk::person(0)}, text));
        const QDeadlineTimer deadline(10'000);
        const double time = Measure::median(1, [&] {
            m_platform.push().sendToGroup("club", packet);
            while (m_group->myTableViwe()->numberOfRows() == rows && !deadline.hasExpired())
                QCoreApplication::processEvents();
            // Here the drawing belongs to the time, unlike in takeMessage, because the measure
            // reaches to the drawn row.
            m_view->grabWindow();
        });
        // Also catches a wait that ran out, for the last row then still has an earlier text.
        if (m_group->dataArry().last().messageContent != text) qFatal("a group's message is missing");
        QTest::qWait(300); // until the table has glided to its end
        return time;
    }

private:
    // The order matters: members go in reverse, so the view goes before its window, and the
    // platform that serves both goes last.
    platform::Platform m_platform{QString()};
    PhoneWindow m_window;
    std::unique_ptr<QQuickView> m_view;
    ZVlastContactsViewController *m_list = nullptr;
    ChatViewController *m_group = nullptr;
    int m_sent = 0;
};

// Sorts a copy, so the caller's times keep their order. Of 21 times it gives the eleventh, of 105
// the fifty-third; there must be at least one.
double middleOf(std::vector<double> times)
{
    std::ranges::sort(times);
    return times[times.size() / 2];
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir young, old;
    // A home is set before the application is made, so that its setup already finds one.
    qputenv("ZENVORNEWS_HOME", young.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    // Of the 500 messages, number 0 goes to person 0 and the others go round the remaining 499, so
    // each conversation has exactly one.
    StoredTalk::fill(young, StoredTalk::conversationCount, 1);
    // Person 0 gets 20,000 messages, and the other 80,000 spread over 499 conversations, about 160
    // each.
    StoredTalk::fill(old, 100'000, 20'000);

    ListeningPhone phone;
    std::vector<double> few, many;
    // Young and old take turns, so that a change in the machine's load meets both.
    for (int round = 0; round < rounds; ++round)
        for (const auto &[home, times] : {std::pair{&young, &few}, {&old, &many}}) {
            phone.start(*home);
            for (int message = 0; message < messagesOfRound; ++message) times->push_back(phone.takeMessage());
        }

    // Has to stand here: the last home started is the old one, with its longest conversation on
    // top, and openGroup will put another screen in the list's place.
    const double deletion = phone.deleteTopConversation();
    std::vector<double> inGroup;
    phone.openGroup();
    for (int message = 0; message < messagesOfRound; ++message) inGroup.push_back(phone.takeGroupMessage());

    // Filling an array runs all four measures and prints their lines, whereas a chain of && would
    // stop at the first that fails.
    const bool kept[] = {
        Measure::keeps("chat: a message taken with 100,000 stored, against 500",
                       middleOf(many) / middleOf(few), 1.5),
        Measure::keeps("chat: from its packet to the saved row and the renewed list", middleOf(many) / frame,
                       1, "frames"),
        Measure::keeps("chat: a conversation of 20,000 messages deleted", deletion / frame, 15, "frames"),
        Measure::keeps("chat: a message arriving in an open group of 10,000 rows", middleOf(inGroup) / frame,
                       1, "frames")};
    return std::ranges::count(kept, false) == 0 ? 0 : 1;
}
