#pragma once

#include "platform/server/Theme.h"

// What the pages of the game host are made of.
namespace platform {

// Known by the credential, a session id in the address, or the cookie that either has set.
struct Player
{
    QString userId; // "" when the session has expired
    QString session;
    bool isOfficial = false;
};
Player playerOf(const Call &call);

// What a page does for somebody whose session has expired.
enum class OldSession {
    Closes, // the app closes the screen and renews the session
    Tells,  // the page says so, and the app closes the screen when the reader goes back
    Renews, // the lottery comes back with a valid one; when it has none, the page tells
};

// The text is HTML. A lottery's lists are told from a task's by the word in their error frames.
using GameBody = std::function<QString(const Call &, const Player &)>;
void onGamePage(Theme &theme, const QString &path, const QString &title, OldSession oldSession,
                const GameBody &body, const QString &errorFrames = "/lottInfo/list/");

// A link to an address that asks the app for something: it is loaded out of sight.
QString askingLink(const QString &id, const QString &wish, const QString &text);
// A list behind "$", as the app reads it.
QString wishList(const QString &name, const QStringList &values);

} // namespace platform
