/*
 * Puts messages, waiting signs, the coin toast and the fading label on the screen through Hud.
 * Plain messages are given hideAfter, the coin toast and the label a lifetime and a QML view of
 * their own. showHUDText sets neither, so its caller has to hide the sign.
 */
#include "Toasts.h"

#include <kit/dialogs/Hud.h>

namespace {

constexpr int brief = 1'000, longer = 2'000, labelTime = 5'000; // milliseconds
bool goldShows = false;

// Ten UTF-16 units still count as short and stay one second; eleven stay two.
int timeFor(const QString &text) { return text.size() <= 10 ? brief : longer; }

} // namespace

namespace Toasts {

void displayHudError(const QString &text)
{
    if (!text.isEmpty()) Hud::show({text})->hideAfter(timeFor(text));
}

void displayHudError(const QString &text, ViewController *view)
{
    Hud::show({text}, view)->hideAfter(timeFor(text));
}

void displayHudErrorWithYHeighten(const QString &text)
{
    if (!text.isEmpty()) Hud::show({.text = text, .offsetY = 170})->hideAfter(brief);
}

Hud *showHUDText(const QString &text, ViewController *view) { return Hud::show({text, true}, view); }

void hideHUD() { Hud::hideAll(); }

bool hideHUDForCustomView(ViewController *view) { return Hud::hideAll(view); }

void showGold(bool show) { goldShows = show; }

void earnMoneyWithCount(quint64 count, const GoldManner &manner)
{
    // manner.always overrides the switch alone: a count of 0 shows nothing even then.
    if (count == 0 || !(goldShows || manner.always)) return;
    Hud::show({.text = u"+ %1"_s.arg(count),
               .lifetime = manner.milliseconds,
               .view = u"News/Core/GoldToast.qml"_s});
}

void showFadingLabel(const QString &text, ViewController *view, const LabelPlace &place)
{
    if (text.isEmpty()) return;
    // Positive offsets lead downwards, so a top of 30 becomes -30.
    Hud::show({.text = text,
               .offsetY = -place.top,
               .minimumSize = {0, place.height},
               .lifetime = labelTime,
               .view = u"News/Core/LabelToast.qml"_s},
              view);
}

} // namespace Toasts
