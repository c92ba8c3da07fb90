/*
 * Writes a level as a number in base 4, whose digits count the icons of each kind, and turns the
 * counts into picture names and characters.
 */
#include "LevelIcons.h"

#include <array>
#include <kit/text/Values.h>

namespace {

constexpr std::array iconKinds{"star", "moon", "sun", "king"};

} // namespace

QMap<QString, int> LevelIcons::getLevelIconsFromLevel(const QString &level)
{
    constexpr int base = 4, highestLevel = 255;
    qint64 rest = Values::integer(level);
    // 255 is the last level of four base-4 digits; a fifth would run past iconKinds.
    if (rest > highestLevel) return {};
    if (rest < base) return {{u"star"_s, int(qMax<qint64>(rest, INT_MIN))}};
    QMap<QString, int> counts;
    // Level 27 leaves 3 stars, then 6 % 4 = 2 moons, then 1 sun.
    for (int kind = 0; rest > 0; ++kind, rest /= base)
        counts[QLatin1StringView(iconKinds[kind])] = rest % base;
    return counts;
}

QStringList LevelIcons::pictures(const QString &level)
{
    const QMap<QString, int> counts = getLevelIconsFromLevel(level);
    QStringList names;
    for (const char *name : iconKinds) {
        const QLatin1StringView kind(name);
        // Prepending puts the higher kinds to the left.
        for (int icon = 0; icon < counts.value(kind); ++icon) names.prepend(u"icon_"_s + kind);
    }
    return names;
}

QString LevelIcons::sign(const QString &picture)
{
    static const QMap<QString, QString> signs{{u"icon_star"_s, u"⭐"_s},
                                              {u"icon_moon"_s, u"🌙"_s},
                                              {u"icon_sun"_s, u"🌞"_s},
                                              {u"icon_king"_s, u"👑"_s}};
    return signs.value(picture);
}
