#pragma once

#include <QObject>
#include <functional>
#include <memory>

// Makes one sound audible. Without loudspeakers it keeps time in silence, so that everything that follows a
// sound goes its way; tests put an engine of their own in its place.
class AudioEngine : public QObject
{
    Q_OBJECT
public:
    using Maker = std::function<std::unique_ptr<AudioEngine>()>;

    static std::unique_ptr<AudioEngine> make();
    // An empty maker brings the real one back.
    static void replace(Maker maker);

    // Takes the whole sound file and tells when it can be played, or that it cannot. To be played once
    // more after its end, it is opened again.
    virtual void open(const QByteArray &sound) = 0;
    virtual void play() = 0;
    virtual void pause() = 0;
    virtual void seek(double seconds) = 0;
    // In seconds; 0 before the sound is opened.
    virtual double duration() const = 0;
    virtual double position() const = 0;

Q_SIGNALS:
    void opened();
    void ended();
    void failed(const QString &reason);
};
