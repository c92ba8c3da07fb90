#pragma once

#include <functional>
#include <kit/screens/ViewController.h>

// Whether the user has set the questions that guard the trade password: what the pay service has said last.
namespace PasswordQuestions {

// Each payment and each recovery begins anew.
void forget();
bool areSet();
// Nobody is invited to set them again until the service is asked anew.
void takeAsSet();

// Asks, and keeps a readable answer. `then` hears whether any answer has come, unless the receiver is gone or
// the user has changed.
void ask(QObject *receiver, std::function<void(bool arrived)> then);
// For a screen that needs to know: asks when it is not known, behind a waiting sign. `then` follows in any
// case, without a network at once.
void queryPasswordQuestionState(ViewController *screen, std::function<void()> then);

} // namespace PasswordQuestions
