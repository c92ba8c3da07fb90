// Whether the window stays alive while a photo of 12 megapixels and a voice of a minute are sent in a chat:
// from the reader's last touch until the document has left, the drawing included.
#include "Holds.h"
#include "LargePhoto.h"
#include "Measure.h"
#include "Story.h"

#include <QTest>
#include <chat/conversation/ChatViewController.h>
#include <chat/store/Conversations.h>
#include <kit/Clock.h>
#include <kit/device/Microphone.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>

namespace {

// Opens a chat in a running Story, sends three photos one after another and then one voice, and
// takes a Holds of each sending. forAPhoto and forAVoice prepare everything up to the last touch
// and hand that touch to whileSending, which watches the conversation for its end. An empty
// optional means that a step on the way was not reached; main then returns 1 and judges nothing.
// Otherwise the worst photo and the voice each have to stay within 3 frames.
constexpr int photosInARow = 3;

// Up to the moment when the conversation has one more message that has left.
std::optional<Holds> whileSending(ChatViewController *talk, const std::function<void()> &touch)
{
    // Counted before the touch: the last message may already have left, so only a longer list
    // whose last entry has left ends the measurement.
    const qsizetype before = talk->dataArry().size();
    return Holds::during(
        touch, [=] { return talk->dataArry().size() > before && talk->dataArry().last().isSendScuess; });
}

std::optional<Holds> forAPhoto(Story &phone, ChatViewController *talk)
{
    if (!phone->tap("照片") || !phone->tap("照片1") || !phone->holds("发送")) return {};
    const QQuickItem *button = phone->item("发送");
    // Worked out before the measurement starts, so that finding the button does not count as part
    // of the hold.
    const QPoint place = button->mapToScene(button->boundingRect().center()).toPoint();
    return whileSending(talk, [&] { QTest::mouseClick(phone->view(), Qt::LeftButton, {}, place); });
}

std::optional<Holds> forAVoice(Story &phone, ChatViewController *talk)
{
    constexpr QPoint onTheBar{150, 543};
    Speech::Samples noise(Speech::rate);
    for (qint16 &sample : noise) sample = qint16(QRandomGenerator::global()->bounded(-4000, 4000));
    const QString file = Files::home() + u"/noise.wav"_s;
    if (!Files::replace(file, Speech::toWave(noise)) || !Microphone::playFile(file)) return {};
    if (!phone->tap("voice") || !phone->losesSight("照片") || !phone->holds("按住说话")) return {};
    // With the clock stopped, the minute passes in one advance between press and release: 60'600
    // ms, a little over the 60 s that the message has to show at the end.
    Clock::stopAt(Clock::now());
    QTest::mousePress(phone->view(), Qt::LeftButton, {}, onTheBar);
    Clock::advance(60'600);
    if (!phone->holds("recorder")) return {};
    const auto holds = whileSending(talk, [&] {
        phone->release(onTheBar);
        Clock::advance(300); // the overlay's exit
    });
    // A voice of any other length is not what the result is named after, so its measurement is
    // dropped and main returns 1.
    return talk->dataArry().last().voiceSoundTime == u"60" ? holds : std::nullopt;
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    const PlatformApart platform([](platform::Platform &started) { started.console(u"answers off"_s); });
    phone.start();
    if (!Files::replace(Files::album() + u"/0.jpg"_s, LargePhoto::jpeg()) || !phone->sees("menu:首页") ||
        !phone->losesSight("launch image"))
        return 1;
    const SMEncUser peer =
        Conversations::peer({u"ann"_s}, [](SMEncUser &user, bool) { user.userName = u"安"_s; });
    auto *talk = new ChatViewController(ConversationSettings::of(peer));
    phone->window()->setRoot(new NavigationController(talk));
    if (!phone->tap("expand")) return 1;

    double photo = 0, withQueueing = 0;
    for (int sent = 0; sent < photosInARow; ++sent) {
        const auto holds = forAPhoto(phone, talk);
        if (!holds) return 1;
        // The two maxima are kept apart and may come from different photos.
        photo = std::max(photo, holds->longest);
        withQueueing = std::max(withQueueing, holds->longestWithQueueing);
    }
    const auto voice = forAVoice(phone, talk);
    phone.stop();
    if (!voice) return 1;

    // Both limits are judged while the array is filled, so a photo that is too slow does not keep
    // the voice from being judged.
    const bool kept[] = {
        Measure::keeps("a photo of 12 megapixels in a chat: longest hold, in frames", photo, 3),
        Measure::keeps("a voice of 60 s in a chat: longest hold, in frames", voice->longest, 3)};
    Measure::tells("photo and voice: the longer hold with the queueing for a processor",
                   std::max(withQueueing, voice->longestWithQueueing));
    return std::ranges::all_of(kept, std::identity()) ? 0 : 1;
}
