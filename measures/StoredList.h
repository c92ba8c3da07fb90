#pragma once

#include <QString>

// What bench_start stores on the phone, and its watcher looks for in the app's window.
namespace StoredList {

constexpr int count = 2'000;
constexpr int newest = count - 1;
constexpr char articleWanted[] = "START_WATCHER_TAPS"; // set in the app's environment

inline QString title(int number) { return u"第%1条：老街的灯光重新亮了起来"_s.arg(number); }

} // namespace StoredList
