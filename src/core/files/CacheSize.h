#pragma once

#include <functional>

class QObject;

// How much room the app's caches take, in megabytes.
namespace CacheSize {

// Pictures, videos, and what web pages have left.
float checkTmpSize();
float checkVideoSize();
// The first of these off the main thread, for thousands of files take their time.
void checkTmpSize(QObject *context, std::function<void(float megabytes)> done);

} // namespace CacheSize
