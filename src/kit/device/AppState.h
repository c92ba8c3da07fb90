#pragma once

#include <functional>
#include <optional>

// Whether people are using the app right now.
namespace AppState {

// Inactive: a tap on a notification is just opening the app. Background: another program is in front.
enum class State { Active, Inactive, Background };

State now();
// Tests say it themselves; nothing lets the windows decide again.
void pretend(std::optional<State> state);

// Brings the app to the front and runs the action as part of the opening.
void open(const std::function<void()> &action);

} // namespace AppState
