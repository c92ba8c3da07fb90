/*
 * Keeps one bar with a player for audio items, and lets a second press on an item pause or resume
 * it. The bar's button does not touch the player itself: it posts a notification, which AudioNews
 * observes and answers in pauseOrResume(). The bar is made when first needed, by the maker if one
 * is set, and leaves its carrier when the audio ends or fails.
 */
#include "AudioNews.h"

#include "News.h"
#include "Toasts.h"

#include <QUrl>
#include <kit/NotificationCenter.h>
#include <kit/PhoneWindow.h>

namespace {

const QString pressed = QStringLiteral("AudioPlayerViewPlayFromHTTPSelected");

// Announces the button of a bar that nobody else keeps.
class OwnBar : public AudioPlayerView, public AudioPlayerViewDelegate
{
public:
    explicit OwnBar(QObject *parent) : AudioPlayerView(parent)
    {
        setDelegate(this);
        setAudioPlayer(new AudioPlayer(this));
    }
    void audioPlayerViewPlayFromHTTPSelected(AudioPlayerView *) override
    {
        NotificationCenter::instance().post(pressed);
    }
};

std::function<AudioPlayerView *()> &barMaker()
{
    static std::function<AudioPlayerView *()> maker;
    return maker;
}

} // namespace

AudioNews::AudioNews(QObject *parent) : QObject(parent)
{
    NotificationCenter::instance().observe(pressed, this, [this](const Notification &) { pauseOrResume(); });
}

AudioNews &AudioNews::shared()
{
    // The object belongs to the key window and goes with it; the cleared pointer then lets the
    // next call make a new one.
    static QPointer<AudioNews> audio;
    if (!audio) audio = new AudioNews(PhoneWindow::key());
    return *audio;
}

void AudioNews::setBarMaker(std::function<AudioPlayerView *()> maker) { barMaker() = std::move(maker); }

AudioPlayerView *AudioNews::bar()
{
    if (m_bar) return m_bar;
    m_bar = barMaker() ? barMaker()() : new OwnBar(this);
    m_bar->setFrame({10, 459, 300, 54});
    const auto leave = [bar = m_bar] { bar->leaveCarrier(); };
    connect(m_bar->audioPlayer(), &AudioPlayer::finishedPlaying, m_bar, leave);
    connect(m_bar->audioPlayer(), &AudioPlayer::encounteredError, m_bar, leave);
    return m_bar;
}

void AudioNews::play(const News &news)
{
    const QString scheme = QUrl(news.newsUrl).scheme();
    if (scheme != u"http" && scheme != u"https")
        return Toasts::displayHudError(QStringLiteral("网络连接失败啦！请连接网络"));
    const AudioPlayer::State state = bar()->audioPlayer()->state();
    // The exchange stores the new address and yields the old one for the comparison.
    const bool same = std::exchange(m_address, news.newsUrl) == news.newsUrl;
    PhoneWindow *window = PhoneWindow::key();
    if (window && !bar()->carrier()) window->lay(bar(), ScreenList::Slide::Fade);
    // In other states the same item is played anew from its address.
    if (same && (state == AudioPlayer::State::Playing || state == AudioPlayer::State::Paused))
        return pauseOrResume();
    bar()->audioPlayer()->play(news.newsUrl);
}

bool AudioNews::isPlaying(const QString &address) const
{
    // Tests m_bar and not bar(), which would create one just to answer.
    return m_bar && m_bar->isPlaying() && m_address == address;
}

void AudioNews::pauseOrResume()
{
    if (!m_bar) return;
    AudioPlayer *player = m_bar->audioPlayer();
    m_bar->isPlaying() ? player->pause() : player->resume();
}
