#pragma once

#include <QObject>
#include <kit/Clock.h>

// Where somebody is, in words; a part that is not known is empty.
struct Place
{
    QString state; // province
    QString subLocality;
    QString thoroughfare;
};

// One request for the reader's place: it ends with a place, a failure, or when it is stopped or deleted. A
// desktop does not know where it stands and answers what Location.plist says.
class Location : public QObject
{
    Q_OBJECT
public:
    enum class Outcome {
        Found,
        Nothing, // positions come, but no place
        Silence, // not even a position
        Failure,
    };

    explicit Location(QObject *parent = nullptr);

    // Whether people let the app know their place.
    static bool isAllowed();
    // For tests: what happens to all requests from now on.
    static void setAllowed(bool allowed);
    static void setOutcome(Outcome outcome);

    void start();
    void stop() { m_next.stop(); }
    bool isRunning() const { return m_next.isActive(); }

Q_SIGNALS:
    // A position has come; what place it is, if any, follows with `found`.
    void updated();
    void found(const Place &place);
    void failed();

private:
    void proceed();

    ClockTimer m_next;
};
