/*
 * Shows short messages as Huds that are told at once when to hide, and earned coins as a small
 * screen laid over the key window. One flag for the whole app, off at the start, decides whether
 * coins are shown.
 */
#include "Toasts.h"

#include <kit/Clock.h>
#include <kit/device/Device.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/text/TextMeasurer.h>

namespace {

constexpr int brief = 1'000, longer = 2'000; // milliseconds
bool goldShows = false;

// Up to 10 UTF-16 units stay for one second, 11 or more for two.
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

void earnMoneyWithCount(uint count)
{
    if (count == 0 || !goldShows || !PhoneWindow::key()) return;
    const QString text = u"+ %1"_s.arg(count);
    const double width = TextMeasurer::size(text, {.pixelSize = 12}, 1000).width() + 40;
    const double middle = Device::values().screen.height() - 20 - 40;
    auto *toast = new ViewController(u"News/Core/GoldToast.qml"_s);
    toast->setTitle(text);
    // Centred on x 160: a text 25 wide gives a toast 65 wide that starts at 127.5.
    toast->setFrame({160 - width / 2, middle - 15, width, 30});
    PhoneWindow::key()->lay(toast);
    Clock::after(1'500, toast, [toast] { toast->leaveCarrier(); });
}

} // namespace Toasts
