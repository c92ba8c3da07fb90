/*
 * Sums file sizes below the cache folders, either on the caller's thread or in the background.
 */
#include "CacheSize.h"

#include <QDirIterator>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Files.h>
#include <kit/web/WebProfile.h>

namespace {

float megabytes(const QStringList &folders)
{
    float sum = 0;
    for (const QString &folder : folders) {
        // Hidden and system entries count too, and subfolders are walked; a folder that does not
        // exist adds nothing.
        QDirIterator entries(folder, QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot,
                             QDirIterator::Subdirectories);
        while (entries.hasNext()) {
            entries.next();
            sum += float(double(entries.fileInfo().size()) / 1024 / 1024);
        }
    }
    return sum;
}

QString videoFolder() { return Files::caches() + u"/Video"_s; }
QStringList folders()
{
    return WebProfile::stores() + QStringList{ImageStore::instance().folder(), videoFolder()};
}

} // namespace

namespace CacheSize {

float checkTmpSize() { return megabytes(folders()); }
float checkVideoSize() { return megabytes({videoFolder()}); }

void checkTmpSize(QObject *context, std::function<void(float)> done)
{
    // The folder list is gathered here, on the calling thread; only the walk over the files runs
    // in the background.
    inBackground([all = folders()] { return megabytes(all); }, context, std::move(done));
}

} // namespace CacheSize
