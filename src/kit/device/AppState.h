#pragma once

#include <functional>
#include <optional>

class QObject;

// Whether people are using the app right now.
namespace AppState {

// Inactive: a tap on a notification is just opening the app. Background: another program is in front.
enum class State { Active, Inactive, Background };

State now();
// Tests say it themselves, and those who listen hear of the change; nothing lets the windows decide again.
void pretend(std::optional<State> state);

// Runs the action whenever the app comes to the front, for as long as the context lives. The launch counts
// too: who begins to listen when the app is in front already hears it in the next turn of the event loop.
void whenBecameActive(QObject *context, const std::function<void()> &action);
// Runs the action whenever the app leaves the front, and at its end, wherever it is then.
void whenResignsActive(QObject *context, const std::function<void()> &action);

// Brings the app to the front and runs the action as part of the opening.
void open(const std::function<void()> &action);

} // namespace AppState
