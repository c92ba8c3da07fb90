#pragma once

#include <QString>
#include <QVariant>

// The login library's configuration, its texts, and the stored login record "userinfo.plist".
namespace FileUtil {

// An empty map stands for a missing list.
QVariantMap getConfigInfo();
// A null text when there is none for the key.
QString getPlaceHolderTextByKey(const QString &key);
QString getURLAddressByKey(const QString &key);

// The record with its secrets opened; a secret that does not open counts as absent. Empty when there is no
// record.
QVariantMap getUserInfoDic();
// One value of it; a null text when it is absent.
QString getUserInfo(const char *key);
// Its secrets as they lie in the file.
QStringList storedSecrets();
// Writes the whole record, secrets sealed. Answers whether it stands.
bool saveUserInfoToFile(const QVariantMap &record);
// Reads the record anew and changes only these keys; an invalid value removes its key.
// Secrets that an earlier version left in the clear are sealed on the way.
bool changeUserInfo(const QVariantMap &changes);

} // namespace FileUtil
