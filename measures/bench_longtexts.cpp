// Whether a stranger's enormous texts hold the phone when they come and when their conversation opens, what
// they cost in memory, and whether the reader can paste one himself.
#include "Holds.h"
#include "Measure.h"
#include "StoredTalk.h"

#include <QClipboard>
#include <QQuickView>
#include <QTest>
#include <chat/conversation/ChatViewController.h>
#include <chat/lists/recent/ZVlastContactsViewController.h>
#include <chat/services/ZVCommunicationApi.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/chat/ChatDocuments.h>
#include <push/ZVMessageCenterApi.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

namespace {

// Lets five long texts arrive over a push channel, opens their conversation and pastes a long text
// into its field, each step timed by holdsBriefly against 15 frames. The steps of ListeningPhone
// build on one another: the conversation opens on the texts that takesTexts brought, and
// takesAPaste needs the screen that opensTheirConversation left in m_talk. Between the first two,
// main notes the memory, so that only what opening the conversation adds is judged.
constexpr int texts = 5;
constexpr double quarterOfASecond = 15; // frames
// Five texts of 1'804'000 characters at two bytes each in a QString make about 18 MB.
constexpr double megabytesOfTexts = 18;

// 11 characters, 164'000 times: 1'804'000.
QString longText() { return u"[express_1]"_s.repeated(164'000); }

// Searches depth first through the visual children, the item itself before them, and returns null
// if none has the name.
QQuickItem *itemNamed(const QString &name, QQuickItem *within)
{
    if (within->objectName() == name) return within;
    for (QQuickItem *child : within->childItems())
        if (QQuickItem *found = itemNamed(name, child)) return found;
    return nullptr;
}

// A touch whose end never comes stops the whole program, so no figure is judged for it.
bool holdsBriefly(const char *what, const std::function<void()> &touch, const std::function<bool()> &hasEnded)
{
    const std::optional<Holds> holds = Holds::during(touch, hasEnded);
    if (!holds) qFatal("%s: it does not end", what);
    return Measure::keeps(what, holds->longest, quarterOfASecond, "frames");
}

// The list of conversations in a window, and a push channel to a platform of its own.
class ListeningPhone
{
public:
    ListeningPhone() : m_apart([this](platform::Platform &made) { m_platform = &made; })
    {
        ZVMessageCenterApi &channel = ZVMessageCenterApi::shareInstance();
        session()->setPushChannel(&channel);
        ZVCommunicationApi::makeChatStore();
        QObject waiting;
        bool isRegistered = false;
        // Observed before the channel starts; otherwise the registration could come before anyone
        // listens for it.
        NotificationCenter::instance().observe(Notifications::pushMessage, &waiting,
                                               [&](const Notification &) { isRegistered = true; });
        channel.StartwithServer(u"127.0.0.1"_s, QString::number(m_platform->push().port()), u"reader"_s,
                                u"app"_s);
        if (!QTest::qWaitFor([&] { return isRegistered; })) qFatal("no push channel");
        m_view->show();
        m_window.makeKeyAndVisible();
        show(new ZVlastContactsViewController);
    }

    bool takesTexts()
    {
        QObject waiting;
        int taken = 0;
        NotificationCenter::instance().observe(Notifications::newMessageForLists, &waiting,
                                               [&](const Notification &) { ++taken; });
        // Run through invokeMethod in the thread that the platform lives in, so that with the
        // platform in another thread, building the texts does not count as a hold of the window.
        const auto send = [this] {
            for (int number = 0; number < texts; ++number)
                m_platform->push().send(platform::chatMessage(platform::textDocument(
                                            m_platform->world(), {StoredTalk::person(0)}, longText())),
                                        "reader");
        };
        return holdsBriefly(
            "long texts: the longest hold while five of 1.8 million characters arrive",
            [&] { QMetaObject::invokeMethod(m_platform, send); }, [&] { return taken == texts; });
    }

    bool opensTheirConversation()
    {
        const SMEncUser peer = *Conversations::findPeer({StoredTalk::person(0)});
        // m_talk is set inside the touch, so isWhole may be asked only after open has run.
        const auto open = [&] { show(m_talk = new ChatViewController(ConversationSettings::of(peer))); };
        // The last message must have its full text; a shortened one does not end the measurement.
        const auto isWhole = [this] { return m_talk->dataArry().last().messageContent == longText(); };
        return holdsBriefly("long texts: their conversation opens", open, isWhole);
    }

    bool takesAPaste()
    {
        // The key sequence goes to whichever item has the focus, so the field of the open
        // conversation takes it first.
        itemNamed(u"message field"_s, m_view->contentItem())->forceActiveFocus();
        QGuiApplication::clipboard()->setText(u"字"_s.repeated(1'000'000));
        // The drawing belongs to the touch, so laying out the million characters counts as well.
        const auto paste = [this] {
            QTest::keySequence(m_view.get(), QKeySequence::Paste);
            m_view->grabWindow();
        };
        return holdsBriefly("long texts: a million characters pasted", paste,
                            [this] { return !m_talk->keyboard()->textView()->text().isEmpty(); });
    }

private:
    // Draws at once, so that a screen shown within a measured touch is measured with its first
    // frame.
    void show(ViewController *screen)
    {
        m_window.setRoot(screen);
        m_view->grabWindow();
    }

    // Has to stay declared before m_apart: members are initialised in this order, and a later
    // nullptr would wipe out the pointer that the callback has stored.
    platform::Platform *m_platform = nullptr;
    PlatformApart m_apart;
    PhoneWindow m_window;
    std::unique_ptr<QQuickView> m_view{m_window.makeView()};
    ChatViewController *m_talk = nullptr;
};

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    StoredTalk::fill(home, 20, 20);
    ListeningPhone phone;
    bool keeps = phone.takesTexts();
    const double memory = Measure::memoryWithoutFreeRoom();
    keeps &= phone.opensTheirConversation();
    // The limit is 2.5 times 18, so 45 MB.
    keeps &= Measure::keeps("long texts: memory that their conversation takes", Measure::memory() - memory,
                            2.5 * megabytesOfTexts, "MB");
    keeps &= phone.takesAPaste();
    return keeps ? 0 : 1;
}
