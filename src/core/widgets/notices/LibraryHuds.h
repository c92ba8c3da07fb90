#pragma once

#include <QString>

class Hud;
class ViewController;

// What the coin and the pay screens say over themselves, in boxes of one size.
namespace LibraryHuds {

// Keeps taps away until it is hidden. One that can be left lets some through: HudLook tells which.
Hud *wait(ViewController *screen, const QString &text = u"加载中..."_s, bool dimmed = false,
          bool canBeLeft = false);
void say(const QString &text, ViewController *screen, int milliseconds = 2'000);
// The usual words for a call that has failed, unless only another login helps.
QString failureWords(const QString &usual);
void sayFailed(ViewController *screen, const QString &usual = u"数据加载失败"_s);

// How long "没有网络" stands there, in milliseconds.
inline constexpr int offlineTime = 3'000;
// Whether the host answers on which these screens rely.
bool isReachable();
// The same, and says "没有网络" when it does not.
bool isConnectionAvailable(ViewController *screen);

} // namespace LibraryHuds
