/*
 * Shows waiting signs and short messages in one box size, and picks failure words by the state of
 * network and session. What wait returns has to be hidden by the caller; say gives its box a
 * lifetime instead.
 */
#include "LibraryHuds.h"

#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr QSize boxSize{132, 108};

} // namespace

namespace LibraryHuds {

Hud *wait(ViewController *screen, const QString &text, bool dimmed, bool canBeLeft)
{
    return Hud::show(
        {.text = text, .waiting = true, .minimumSize = boxSize, .dimmed = dimmed, .canBeLeft = canBeLeft},
        screen);
}

void say(const QString &text, ViewController *screen, int milliseconds)
{
    Hud::show({.text = text, .minimumSize = boxSize, .lifetime = milliseconds}, screen);
}

QString failureWords(const QString &usual)
{
    // While the host is out of reach the session is not even asked, so the usual words stand.
    return isReachable() && session()->isRefused() ? session()->expiredWords() : usual;
}

void sayFailed(ViewController *screen, const QString &usual) { say(failureWords(usual), screen); }

bool isReachable() { return Reachability::instance().isReachable(Endpoints::host(u"wyr"_s)); }

bool isConnectionAvailable(ViewController *screen)
{
    if (isReachable()) return true;
    say(u"没有网络"_s, screen, offlineTime);
    return false;
}

} // namespace LibraryHuds
