#pragma once

#include <core/web/rules/AddressRule.h>

class ViewController;

// What the addresses of a game's pages have said about errors.
struct GameMarks
{
    // A blank page says nothing.
    void note(const QString &address);

    bool ListError = false;   // the last page was the list of lotteries
    bool notifyError = false; // it tells of an error: back leaves the game
};

// The steps that the games' address bridges share. A step acts and lets the next ones have their turn.
namespace GameSteps {

using Action = std::function<void(const PageNavigation &)>;

AddressRule step(const AddressTest &test, Action action);
// "…zediruvuz$ID$TITLE" opens that group's chat over the window.
AddressRule groupChat(ViewController *screen);
// A list behind "$" that is too short does nothing.
AddressRule listStep(const QString &name, int length, std::function<void(const QStringList &)> action);

} // namespace GameSteps
