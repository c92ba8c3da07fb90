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

// "+ 25" with a coin, near the bottom; nothing for 0 coins, or while the coin toast is turned off.
void earnMoneyWithCount(uint count);
void showGold(bool show);

} // namespace Toasts
