/*
 * Builds paths below the caches folder and copies bundled files into it.
 */
#include "FileManagement.h"

#include <QDir>
#include <QFile>
#include <kit/storage/Files.h>

namespace FileManagement {

QString getCachesDirectory() { return Files::caches(); }
QString getDocumentDirectory() { return Files::documents(); }

QString pageCacheDirectory()
{
    const QString path = getCachesDirectory() + u"/myFolder"_s;
    QDir().mkpath(path);
    return path;
}

QString photoSetCacheFile(const QString &newsId)
{
    return pageCacheDirectory() + u'/' + Files::safeName(newsId) + u"-GalleryCach.dat"_s;
}

bool copyResourceFileToCachesDirectory(const QString &name)
{
    // With an empty name both paths below would be the folders themselves.
    if (name.isEmpty()) return false;
    const QString source = Files::bundle() + u'/' + name, target = getCachesDirectory() + u'/' + name;
    // This test must come before the journals are removed: a database that is already there still
    // needs its own.
    if (QFile::exists(target) || !QFile::exists(source)) return false;
    // A journal that a lost database left behind would be played into the new one.
    for (const char *journal : {"-wal", "-shm", "-journal"}) QFile::remove(target + journal);
    return Files::replace(target, Files::read(source));
}

} // namespace FileManagement
