/*
 * Keeps ad pictures in the documents folder, one file for each ad id, next to an index that maps
 * ids to picture addresses. Storing reads the index, writes the picture and then writes the index
 * again, all under one lock; looking up goes by the index, by the file, or by both. The index is a
 * CBOR map under a single key. The service addresses come from the advertising library's
 * configuration.
 */
#include "ZVADVFileUtil.h"

#include <QCborMap>
#include <QDir>
#include <QMutex>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <session/Endpoints.h>
#include <session/ServiceLibrary.h>

namespace {

constexpr auto cacheFolder = "ZVAdvertisement"_L1, imageFolder = "ZVAdvertisement/images"_L1;
constexpr auto indexName = "zvad.txt"_L1, indexKey = "adinfo"_L1;
// Without it two stores at once could read the same index, and the later write would lose the
// other's entry. It is not recursive, so no function may take it while its caller holds it.
QBasicMutex storeLock; // a store reads the index and writes it anew

QString inDocuments(const QString &folder) { return Files::documents() + u'/' + folder; }
QString fileIn(const QString &folder, const QString &name)
{
    // Only the name is made safe, as it can hold an ad id from the service; the folder may contain
    // slashes and is used as given.
    return inDocuments(folder) + u'/' + Files::safeName(name);
}
// The ending is fixed whatever the format: downloaded bytes are stored as they came, so id 17
// gives 17.jpg even for a PNG.
QString imageName(const QString &ADId) { return ADId + u".jpg"_s; }

QVariantMap cacheIndex()
{
    // Bytes that are no index read as an empty one, and the next store then writes a new index in
    // their place.
    return ZVADVFileUtil::dataToDictionary(ZVADVFileUtil::readDataFromPath(cacheFolder, indexName), indexKey);
}

} // namespace

namespace ZVADVFileUtil {

QVariantMap getConfigInfo() { return ServiceLibraries::advertising.getConfigInfo(); }

QString getURLAddressByKey(const QString &key)
{
    // Without that key in the property list the library is not asked, and the address is empty.
    const bool hasEnvironment = Endpoints::propertyList(u"ipFile.plist"_s).contains(u"api_environment"_s);
    return hasEnvironment ? ServiceLibraries::advertising.getURLAddressByKey(key) : QString();
}

// The picture first: an entry of the index is never replaced, so it must not stand without its file.
void saveZVADInfo(const QString &ADId, const QString &imageURL, const QByteArray &imageData)
{
    const QMutexLocker lock(&storeLock);
    QVariantMap index = cacheIndex();
    // Making the image folder makes its parent too, and that is where the index goes, so the index
    // needs no call of its own.
    if (index.contains(ADId) || !createFolderAtPath(imageFolder)) return;
    if (!saveData(imageData, imageFolder, imageName(ADId))) return;
    index.insert(ADId, imageURL);
    saveData(dicToData(index, indexKey), cacheFolder, indexName);
}

void saveZVADInfo(const QString &ADId, const QString &imageURL, const QImage &image)
{
    // Encoded before the other overload takes the lock, so other stores do not wait for it.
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
    // With the check both the index and the file must be there; without it the file alone decides,
    // and the index is not read.
    if (isNeedCheck && !isHasCacheZVAD(ADId)) return {};
    const QString file = fileIn(imageFolder, imageName(ADId));
    return QFile::exists(file) ? file : QString();
}

bool clearLocalADCache()
{
    const QMutexLocker lock(&storeLock);
    QDir folder(inDocuments(cacheFolder));
    // The image folder lies inside this one, so index and pictures go together. False also means
    // that there was nothing to remove.
    return folder.exists() && folder.removeRecursively();
}

bool createFolderAtPath(const QString &folder) { return QDir().mkpath(inDocuments(folder)); }

bool saveData(const QByteArray &data, const QString &folder, const QString &fileName)
{
    return Files::replace(fileIn(folder, fileName), data);
}

QByteArray readDataFromPath(const QString &folder, const QString &fileName)
{
    return Files::read(fileIn(folder, fileName));
}

QByteArray dicToData(const QVariantMap &dictionary, const QString &key)
{
    // The entries sit one level down, as in {"adinfo": {"17": address}}, and dataToDictionary
    // needs the same key to find them.
    return QCborValue::fromVariant(QVariantMap{{key, dictionary}}).toCbor();
}

QVariantMap dataToDictionary(const QByteArray &data, const QString &key)
{
    // Each step turns a wrong kind of value into an empty map, so broken bytes or a missing key
    // need no check of their own.
    return QCborValue::fromCbor(data).toMap().value(key).toMap().toVariantMap();
}

} // namespace ZVADVFileUtil
