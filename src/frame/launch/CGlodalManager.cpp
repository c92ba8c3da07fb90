/*
 * Keeps one shared object that makes the audio bar and its player when first asked for, and gives
 * both up together. A second bar without a player is kept apart, so releasing the real one leaves
 * it standing.
 */
#include "CGlodalManager.h"

#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>

namespace {

constexpr double overlaySide = 150;

QPointer<CGlodalManager> shared;

} // namespace

CGlodalManager *CGlodalManager::SharedObj()
{
    if (!shared) shared = new CGlodalManager;
    return shared;
}

void CGlodalManager::Build()
{
    // Half of what the overlay leaves free goes to each side: a screen of 400 by 800 gives x =
    // (400 - 150) / 2 = 125 and y = 325.
    const QSizeF screen = Device::values().screen;
    m_overlayFrame = {(screen.width() - overlaySide) / 2, (screen.height() - overlaySide) / 2, overlaySide,
                      overlaySide};
}

AudioPlayerView *CGlodalManager::createAudioPlayerView()
{
    if (m_bar) return m_bar.get();
    m_player = std::make_unique<AudioPlayer>();
    m_bar = std::make_unique<AudioPlayerView>(this);
    m_bar->setDelegate(this);
    m_bar->setAudioPlayer(m_player.get());
    return m_bar.get();
}

AudioPlayerView *CGlodalManager::createFalseAudioPlayerView()
{
    if (!m_falseBar) {
        m_falseBar = std::make_unique<AudioPlayerView>(this);
        m_falseBar->setDelegate(this);
    }
    return m_falseBar.get();
}

void CGlodalManager::releaseAudioPlayerView()
{
    if (!m_bar) return;
    // The bar lets go of the player first, because the reset below deletes it while the bar still
    // exists.
    m_bar->setAudioPlayer(nullptr);
    m_player->stop();
    m_player.reset();
    m_bar->stopTimer();
    m_bar.reset();
}

void CGlodalManager::audioPlayerViewPlayFromHTTPSelected(AudioPlayerView *bar)
{
    NotificationCenter::instance().post(Notifications::audioTrackChosen, QVariant::fromValue(bar));
}
