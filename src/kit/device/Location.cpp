/*
 * Plays requests for a place from Location.plist, with one permission and one outcome shared by
 * all of them. start() sets the timer, and when it fires proceed() decides by what holds at that
 * moment: fail, stay silent, or emit updated and perhaps found. A request that fails or finds a
 * place stops itself before it says so.
 */
#include "Location.h"

#include <QPointer>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>

namespace {

constexpr int updateInterval = 1'000; // milliseconds

Location::Permission givenPermission = Location::Permission::Always;
GeoPosition lastFound;
Location::Outcome outcome = Location::Outcome::Found;

GeoPosition positionIn(const QVariantMap &values)
{
    const auto number = [&](const QString &key) { return values.value(key).toDouble(); };
    return {number(u"Latitude"_s), number(u"Longitude"_s), number(u"Speed"_s), Clock::now()};
}

Place placeIn(const QVariantMap &values)
{
    const auto text = [&](const char *key) { return Values::text(values.value(QString::fromLatin1(key))); };
    return {text("State"), text("SubLocality"), text("Thoroughfare")};
}

} // namespace

Location::Location(QObject *parent) : QObject(parent)
{
    connect(&m_next, &ClockTimer::fired, this, &Location::proceed);
}

Location::Permission Location::permission() { return givenPermission; }

bool Location::isAllowed()
{
    // NotDetermined passes as well; only the two refusals make a request fail.
    return givenPermission != Permission::Denied && givenPermission != Permission::ServicesOff;
}

GeoPosition Location::lastPosition() { return lastFound; }

void Location::setPermission(Permission now)
{
    givenPermission = now;
    if (!isAllowed()) lastFound = {};
}

void Location::setOutcome(Outcome now)
{
    // Setting the same outcome again keeps the last position.
    if (std::exchange(outcome, now) != now) lastFound = {};
}

void Location::start() { m_next.start(updateInterval, true); }

void Location::proceed()
{
    if (!isAllowed() || outcome == Outcome::Failure) {
        stop();
        Q_EMIT failed();
        return;
    }
    if (outcome == Outcome::Silence) return;
    // Whoever hears updated may delete or stop this request, or change the outcome, so all three
    // are looked at again before a place is told.
    const QPointer<Location> request(this);
    const QVariantMap configured = Bundle::propertyList(u"Location.plist"_s);
    lastFound = positionIn(configured);
    Q_EMIT updated(lastFound);
    if (!request || !isRunning() || outcome != Outcome::Found) return;
    stop();
    Q_EMIT found(placeIn(configured));
}
