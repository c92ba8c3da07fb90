#pragma once

// How much room the app's caches take, in megabytes.
namespace CacheSize {

// Pictures and videos.
float checkTmpSize();
float checkVideoSize();

} // namespace CacheSize
