#pragma once

#include <QRectF>
#include <core/reading/AudioPlayerView.h>
#include <memory>

// What all screens share: the audio bar with its player, the place of the loading overlay, and the app's
// delegate. Once it is deleted the next use makes a new one, as after a start.
class CGlodalManager : public QObject, public AudioPlayerViewDelegate
{
    Q_OBJECT
public:
    static CGlodalManager *SharedObj();

    // Computes the overlay's place: in the middle of the screen.
    void Build();
    QRectF overlayFrame() const { return m_overlayFrame; }
    void InitDlg() { createAudioPlayerView(); }
    void setAppDelegate(QObject *delegate) { m_appDelegate = delegate; }
    QObject *appDelegate() const { return m_appDelegate; }

    AudioPlayerView *createAudioPlayerView();
    // A bar that only stands there, without a player.
    AudioPlayerView *createFalseAudioPlayerView();
    // Stops the sound and gives the bar up.
    void releaseAudioPlayerView();

    // Posts "AudioPlayerViewPlayFromHTTPSelected": the screen that plays audio starts or pauses it.
    void audioPlayerViewPlayFromHTTPSelected(AudioPlayerView *bar) override;

private:
    CGlodalManager() = default;

    QRectF m_overlayFrame;
    QPointer<QObject> m_appDelegate;
    std::unique_ptr<AudioPlayer> m_player;
    std::unique_ptr<AudioPlayerView> m_bar;
    std::unique_ptr<AudioPlayerView> m_falseBar;
};
