#include "CacheSize.h"

#include <QDirIterator>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Files.h>

namespace {

float megabytes(const QString &folder)
{
    float sum = 0;
    QDirIterator entries(folder, QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot,
                         QDirIterator::Subdirectories);
    while (entries.hasNext()) {
        entries.next();
        sum += float(double(entries.fileInfo().size()) / 1024 / 1024);
    }
    return sum;
}

QString videoFolder() { return Files::caches() + u"/Video"_s; }

} // namespace

namespace CacheSize {

float checkTmpSize() { return megabytes(ImageStore::instance().folder()) + checkVideoSize(); }
float checkVideoSize() { return megabytes(videoFolder()); }

void checkTmpSize(QObject *context, std::function<void(float)> done)
{
    const QString pictures = ImageStore::instance().folder(), videos = videoFolder();
    inBackground([=] { return megabytes(pictures) + megabytes(videos); }, context, std::move(done));
}

} // namespace CacheSize
