#include "ZVADVFileUtil.h"

#include <QDir>
#include <QMutex>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <session/Endpoints.h>
#include <session/ServiceLibrary.h>

namespace {

constexpr auto indexKey = "adinfo"_L1;
QBasicMutex storeLock; // a store reads the index and writes it anew

QString cacheFolder() { return Files::documents() + u"/ZVAdvertisement"_s; }
QString imageFolder() { return cacheFolder() + u"/images"_s; }
QString imageFile(const QString &ADId) { return imageFolder() + u'/' + Files::safeName(ADId) + u".jpg"_s; }
QString indexFile() { return cacheFolder() + u"/zvad.txt"_s; }
QVariantMap cacheIndex() { return Files::unarchive(indexFile()).toMap().value(indexKey).toMap(); }

} // namespace

namespace ZVADVFileUtil {

QVariantMap getConfigInfo() { return ServiceLibraries::advertising.getConfigInfo(); }

QString getURLAddressByKey(const QString &key)
{
    const bool hasEnvironment = Endpoints::propertyList(u"ipFile.plist"_s).contains(u"api_environment"_s);
    return hasEnvironment ? ServiceLibraries::advertising.getURLAddressByKey(key) : QString();
}

// The picture first: an entry of the index is never replaced, so it must not stand without its file.
void saveZVADInfo(const QString &ADId, const QString &imageURL, const QByteArray &imageData)
{
    const QMutexLocker lock(&storeLock);
    QVariantMap index = cacheIndex();
    if (index.contains(ADId) || !QDir().mkpath(imageFolder())) return;
    if (!Files::replace(imageFile(ADId), imageData)) return;
    index.insert(ADId, imageURL);
    Files::archive(indexFile(), QVariantMap{{indexKey, index}});
}

void saveZVADInfo(const QString &ADId, const QString &imageURL, const QImage &image)
{
    saveZVADInfo(ADId, imageURL, Photos::jpeg(image, 1.0));
}

bool isHasCacheZVAD(const QString &ADId) { return cacheIndex().contains(ADId); }

QImage getCacheZVADImage(const QString &ADId, bool isNeedCheck)
{
    const QString file = getCacheZVADImageFile(ADId, isNeedCheck);
    return file.isEmpty() ? QImage() : Photos::read(file);
}

QString getCacheZVADImageFile(const QString &ADId, bool isNeedCheck)
{
    if (isNeedCheck && !isHasCacheZVAD(ADId)) return {};
    return QFile::exists(imageFile(ADId)) ? imageFile(ADId) : QString();
}

bool clearLocalADCache()
{
    const QMutexLocker lock(&storeLock);
    QDir folder(cacheFolder());
    return folder.exists() && folder.removeRecursively();
}

} // namespace ZVADVFileUtil
