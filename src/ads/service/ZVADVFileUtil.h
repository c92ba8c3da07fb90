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

} // namespace ZVADVFileUtil
