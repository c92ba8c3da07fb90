#include "Location.h"

#include <QPointer>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>

namespace {

constexpr int updateInterval = 1'000; // milliseconds

bool allowed = true;
Location::Outcome outcome = Location::Outcome::Found;

Place configuredPlace()
{
    const QVariantMap values = Bundle::propertyList(u"Location.plist"_s);
    const auto text = [&](const char *key) { return Values::text(values.value(QString::fromLatin1(key))); };
    return {text("State"), text("SubLocality"), text("Thoroughfare")};
}

} // namespace

Location::Location(QObject *parent) : QObject(parent)
{
    connect(&m_next, &ClockTimer::fired, this, &Location::proceed);
}

bool Location::isAllowed() { return allowed; }
void Location::setAllowed(bool now) { allowed = now; }
void Location::setOutcome(Outcome now) { outcome = now; }

void Location::start() { m_next.start(updateInterval, true); }

void Location::proceed()
{
    if (!allowed || outcome == Outcome::Failure) {
        stop();
        Q_EMIT failed();
        return;
    }
    if (outcome == Outcome::Silence) return;
    const QPointer<Location> request(this);
    Q_EMIT updated();
    if (!request || !isRunning() || outcome != Outcome::Found) return;
    stop();
    Q_EMIT found(configuredPlace());
}
