#pragma once

#include <QList>

// The short sounds of the phone itself, by their numbers; one of them is no sound but a vibration.
namespace SystemSounds {

constexpr int newItem = 1106;
constexpr int message = 1007;
constexpr int vibration = 4095;

void play(int number);

// For tests: what was played so far, oldest first.
QList<int> played();
void forget();

} // namespace SystemSounds
