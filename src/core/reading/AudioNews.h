#pragma once

#include "AudioPlayerView.h"

#include <kit/screens/FloatingBar.h>
#include <memory>

struct News;

// Plays the audio items of lists. While one is under way, the shared bar floats at the foot of the window,
// whatever the reader opens meanwhile. A press on the bar's button is posted as
// "AudioPlayerViewPlayFromHTTPSelected", and the player follows it here: lists only renew their rows.
class AudioNews : public QObject
{
    Q_OBJECT
public:
    // One for each window.
    static AudioNews &shared();
    ~AudioNews() override;

    // Plays the item; the one that is under way pauses or goes on.
    void play(const News &news);
    // Whether this address is heard now, or is being fetched to be heard.
    bool isPlaying(const QString &address) const;
    // The bar is out of sight while this lies in its place, as it is while somebody writes. The sound goes
    // on.
    void makeRoomFor(ViewController *panel);

Q_SIGNALS:
    // A sound has begun, paused, ended or failed.
    void changed();

private:
    explicit AudioNews(QObject *parent);
    AudioPlayer *player() const { return m_bar ? m_bar->audioPlayer() : nullptr; }
    void takeBar();
    void followPlayer();
    void pauseOrResume();
    void stepAside();

    QPointer<AudioPlayerView> m_bar;
    std::unique_ptr<FloatingBar> m_floating;
    QPointer<ViewController> m_panel;
};
