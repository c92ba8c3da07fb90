#pragma once

#include <QString>

class Hud;
class ViewController;

// Short messages over the window or over one screen. They hide by themselves: long texts stay longer.
namespace Toasts {

void displayHudError(const QString &text);
void displayHudError(const QString &text, ViewController *view);
// Lower on the screen, and always brief.
void displayHudErrorWithYHeighten(const QString &text);

// A waiting sign; it stays until it is hidden.
Hud *showHUDText(const QString &text, ViewController *view = nullptr);
// Hides everything over the window.
void hideHUD();
// Hides everything over one screen; tells whether there was anything.
bool hideHUDForCustomView(ViewController *view);

// The toasts below fade from the first moment, let taps through, and go only by themselves.

struct GoldManner
{
    int milliseconds = 1'500;
    bool always = false; // also while the coin toast is turned off
};
// "+ 25" with a coin, near the bottom; nothing for 0 coins, or while the coin toast is turned off.
void earnMoneyWithCount(quint64 count, const GoldManner &manner = {});
void showGold(bool show);

struct LabelPlace
{
    int top = 30;   // how far its upper edge stands above the bottom of the window
    int height = 0; // 0: as its text needs
};
// White words on black for five seconds, as long as their screen is seen.
void showFadingLabel(const QString &text, ViewController *view, const LabelPlace &place = {});

} // namespace Toasts
