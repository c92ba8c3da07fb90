/*
 * Keeps the time of the first call under a key, so that later calls give the same record time; a
 * stored value that is no valid date is replaced by the present time.
 */
#include "BehaviourKeys.h"

#include <behaviour/records/WireText.h>
#include <kit/Clock.h>
#include <kit/storage/UserDefaults.h>

QString BehaviourKeys::firstRecordTime(QLatin1StringView key)
{
    UserDefaults &defaults = UserDefaults::standard();
    if (!defaults.value(key).toDateTime().isValid()) {
        defaults.set(key, WireText::shifted(Clock::now()));
        defaults.synchronize();
    }
    return WireText::dateText(defaults.value(key).toDateTime());
}
