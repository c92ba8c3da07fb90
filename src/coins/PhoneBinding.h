#pragma once

#include <functional>

class ViewController;

// Asks under the screen's waiting sign whether the user has bound a phone number.
void askWhetherPhoneIsBound(ViewController *screen, std::function<void(bool isBound)> answer);
