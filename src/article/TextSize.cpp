/*
 * Translates the three text sizes between the word kept in the defaults, the panel's point size
 * and the percentage for the page. All three stand in one table whose position is the Index value,
 * so its order must stay that of the enum.
 */
#include "TextSize.h"

#include <core/state/AppContext.h>
#include <core/state/DefaultsKeys.h>
#include <kit/storage/UserDefaults.h>

namespace {

struct Choice
{
    const char *word;
    double pointSize;
    int percent;
};
constexpr Choice choices[] = {{"small", 9, 75}, {"middle", 13, 100}, {"big", 17, 150}};

} // namespace

int TextSize::getSize()
{
    const QString word = UserDefaults::standard().text(DefaultsKeys::fontSize);
    for (int index = Small; index <= Big; ++index)
        if (word == QLatin1String(choices[index].word)) return index;
    // A missing or unknown word counts as the middle size.
    return Middle;
}

int TextSize::choose(double pointSize)
{
    for (int index = Small; index <= Big; ++index) {
        // Comparing doubles exactly works because the sizes are small whole numbers.
        if (choices[index].pointSize != pointSize) continue;
        const QString word = QLatin1String(choices[index].word);
        AppContext::shared().fontSize = word;
        UserDefaults::standard().set(DefaultsKeys::fontSize, word);
        UserDefaults::standard().synchronize();
        return index;
    }
    return Middle;
}

QString TextSize::script(int index)
{
    // The index is clamped, so 5 is treated as 2 and gives '150%'; the first % sign belongs to the
    // placeholder, the last is the unit.
    return u"document.getElementsByTagName('body')[0].style.webkitTextSizeAdjust= '%1%'"_s.arg(
        choices[qBound(0, index, 2)].percent);
}
