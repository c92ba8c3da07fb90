#pragma once

#include <QImage>
#include <QVariantMap>

// The addresses of the advertising service, and the pictures of advertisements that were shown. The pictures
// can be stored and read on any thread.
namespace ZVADVFileUtil {

QVariantMap getConfigInfo();
// For "GetBiddingADURL" or "ActivateADURL"; empty when the configuration gives none.
QString getURLAddressByKey(const QString &key);

// The first picture of an advertisement stays.
void saveZVADInfo(const QString &ADId, const QString &imageURL, const QByteArray &imageData);
void saveZVADInfo(const QString &ADId, const QString &imageURL, const QImage &image);
bool isHasCacheZVAD(const QString &ADId);
// Null when there is none. Without the check a file counts even if the index does not know it.
QImage getCacheZVADImage(const QString &ADId, bool isNeedCheck);
// The same as a file, for `Picture { path }`; empty when there is none.
QString getCacheZVADImageFile(const QString &ADId, bool isNeedCheck);
bool clearLocalADCache();

// Folders are named from the documents folder on. A name is that of one file, whatever it holds.
bool createFolderAtPath(const QString &folder);
bool saveData(const QByteArray &data, const QString &folder, const QString &fileName);
QByteArray readDataFromPath(const QString &folder, const QString &fileName);
// A dictionary as bytes, under a key. Other bytes, or another key, give an empty one.
QByteArray dicToData(const QVariantMap &dictionary, const QString &key);
QVariantMap dataToDictionary(const QByteArray &data, const QString &key);

} // namespace ZVADVFileUtil
