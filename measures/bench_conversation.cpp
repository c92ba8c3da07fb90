// Whether years of talk slow down the opening of a conversation, or the sending of a text in it.
#include "Measure.h"
#include "StoredTalk.h"

#include <QQuickView>
#include <chat/conversation/ChatViewController.h>
#include <kit/screens/PhoneWindow.h>

using namespace StoredTalk;

namespace {

constexpr int runs = 15;

struct Times
{
    double opening, sending; // milliseconds, each until it is drawn
};

// From a store of which only the conversations are in memory, as behind the list.
Times talk(const QTemporaryDir &home, PhoneWindow &phone, QQuickView &window)
{
    enter(home);
    const SMEncUser peer = *Conversations::findPeer({person(0)});
    ChatViewController *screen = nullptr;
    const double opening = Measure::median(1, [&] {
        phone.setRoot(screen = new ChatViewController(ConversationSettings::of(peer)));
        window.grabWindow();
    });
    const double sending = Measure::median(1, [&] {
        screen->sendTextAction(u"周末有什么好去处"_s);
        window.grabWindow();
    });
    if (screen->dataArry().size() != 11) qFatal("the conversation is not complete");

    chatStore().remove(chatStore().message<SMEncChat>(peer.id, screen->dataArry().last().messageGid)->id);
    phone.setRoot(new ViewController);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    return {opening, sending};
}

double middle(std::vector<double> ratios)
{
    std::ranges::sort(ratios);
    return ratios[ratios.size() / 2];
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir young, old;
    qputenv("ZENVORNEWS_HOME", young.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    fill(young, 20, 20);
    fill(old, 100'000, 20'000);

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    talk(young, phone, *window); // compiles the QML files
    std::vector<double> openings, sendings;
    for (int run = 0; run < runs; ++run) {
        const Times few = talk(young, phone, *window), many = talk(old, phone, *window);
        openings.push_back(many.opening / few.opening);
        sendings.push_back(many.sending / few.sending);
    }
    const bool opens =
        Measure::keeps("conversation opened: 20,000 messages of 100,000, against 20", middle(openings), 1.5);
    const bool sends =
        Measure::keeps("text sent: 20,000 messages of 100,000, against 20", middle(sendings), 1.5);
    return opens && sends ? 0 : 1;
}
