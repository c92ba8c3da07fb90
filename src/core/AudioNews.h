#pragma once

#include "AudioPlayerView.h"

struct News;

// Plays the audio items of lists. While one is under way, the shared bar lies above the main menu, whatever
// the reader opens meanwhile. A press on the bar's button is posted as "AudioPlayerViewPlayFromHTTPSelected",
// and the player follows it here: lists only renew their rows.
class AudioNews : public QObject
{
    Q_OBJECT
public:
    // One for each window.
    static AudioNews &shared();

    // Who keeps the shared bar and posts what its button does. Nobody: this one does it.
    static void setBarMaker(std::function<AudioPlayerView *()> maker);

    // Plays the item; the one that is under way pauses or goes on.
    void play(const News &news);
    // Whether this address is heard now.
    bool isPlaying(const QString &address) const;

private:
    explicit AudioNews(QObject *parent);
    AudioPlayerView *bar();
    void pauseOrResume();

    QPointer<AudioPlayerView> m_bar;
    QString m_address;
};
