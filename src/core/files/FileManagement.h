#pragma once

#include <QString>

// Where the app keeps its files, and how those that came with it get there.
namespace FileManagement {

QString getCachesDirectory();
QString getDocumentDirectory();
// The folder of the page caches, which goes with the reader who logs out. It is made when it is missing.
QString pageCacheDirectory();
// Where a photo set that was seen is kept.
QString photoSetCacheFile(const QString &newsId);
// True when a copy was made; a file that is there already stays as it is.
bool copyResourceFileToCachesDirectory(const QString &name);

} // namespace FileManagement
