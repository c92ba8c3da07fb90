#pragma once

#include <QString>

// For folders among the caches that hold thousands of files, whose deletion takes seconds.
namespace Wastebasket {

// The folder is gone from its place at once. Its files are deleted off the main thread, together with any
// that an earlier run of the app has left in the basket.
void discard(const QString &folder);

} // namespace Wastebasket
