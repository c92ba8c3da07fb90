#pragma once

#include <QDateTime>
#include <QObject>
#include <kit/Clock.h>

// Where somebody is, in words; a part that is not known is empty.
struct Place
{
    QString state; // province
    QString subLocality;
    QString thoroughfare;
};

// Where the phone was at some time.
struct GeoPosition
{
    double latitude = 0;  // degrees
    double longitude = 0; // degrees
    double speed = 0;     // metres a second
    QDateTime time = {};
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

    enum class Permission {
        NotDetermined, // a request may be made
        Always,
        WhileInUse,
        Denied,
        ServicesOff, // for every app of the phone
    };

    explicit Location(QObject *parent = nullptr);

    // Whether people let the app know their place.
    static Permission permission();
    static bool isAllowed();
    // What any request last found; before the first, zeros without a time.
    static GeoPosition lastPosition();

    // For tests: what happens to all requests from now on. A refusal or another outcome forgets the last
    // position.
    static void setPermission(Permission permission);
    static void setAllowed(bool allowed) { setPermission(allowed ? Permission::Always : Permission::Denied); }
    static void setOutcome(Outcome outcome);

    void start();
    void stop() { m_next.stop(); }
    bool isRunning() const { return m_next.isActive(); }

Q_SIGNALS:
    // A position has come; what place it is, if any, follows with `found`.
    void updated(const GeoPosition &position);
    void found(const Place &place);
    void failed();

private:
    void proceed();

    ClockTimer m_next;
};
