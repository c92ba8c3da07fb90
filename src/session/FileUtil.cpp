#include "FileUtil.h"

#include "Endpoints.h"

#include <kit/Bundle.h>
#include <kit/Files.h>
#include <kit/PropertyList.h>
#include <kit/Secrets.h>

namespace {

const QString resources = QStringLiteral("LoginAndRegisterResources.bundle/");
const QStringList secretKeys{QStringLiteral("PASSWORD"), QStringLiteral("ANONYMOUSPASSWORD"),
                             QStringLiteral("ApplicationContext"), QStringLiteral("AnonApplicationContext")};

QString recordPath() { return Files::documents() + QStringLiteral("/userinfo.plist"); }

QVariantMap storedRecord() { return PropertyList::readDictionary(recordPath()); }

} // namespace

namespace FileUtil {

QVariantMap getConfigInfo()
{
    return Endpoints::propertyList(resources + QStringLiteral("config-zvqtn.plist"));
}

QString getPlaceHolderTextByKey(const QString &key)
{
    const QVariantMap texts =
        Bundle::propertyList(resources + QStringLiteral("internationalization-zvqtn.plist"));
    return texts.contains(key) ? texts.value(key).toString() : QString();
}

QString getURLAddressByKey(const QString &key)
{
    const QVariantMap configuration = getConfigInfo();
    if (configuration.isEmpty() || key == u"CONPORT") return QStringLiteral("");
    const QVariantMap endpoints = Endpoints::propertyList(QStringLiteral("ipFile.plist"));
    const QString environment = endpoints.value(QStringLiteral("api_environment")).toString();
    const QString place = environment + configuration.value(key).toString();
    return key == u"CONADDRESS" ? place : endpoints.value(QStringLiteral("api_header")).toString() + place;
}

QVariantMap getUserInfoDic()
{
    QVariantMap record = storedRecord();
    for (const QString &key : secretKeys) {
        if (!record.contains(key)) continue;
        const QString opened = Secrets::instance().unseal(record.value(key).toString());
        if (opened.isNull())
            record.remove(key);
        else
            record.insert(key, opened);
    }
    return record;
}

bool saveUserInfoToFile(const QVariantMap &record)
{
    QVariantMap changes = record;
    const QVariantMap opened = getUserInfoDic();
    for (const QString &key : opened.keys())
        if (!record.contains(key))
            changes.insert(key, QVariant()); // what does not open was never seen, and stays
    return changeUserInfo(changes);
}

bool changeUserInfo(const QVariantMap &changes)
{
    QVariantMap record = storedRecord();
    for (auto change = changes.cbegin(); change != changes.cend(); ++change) {
        if (!change->isValid())
            record.remove(change.key());
        else if (secretKeys.contains(change.key()))
            record.insert(change.key(), Secrets::instance().seal(change->toString()));
        else
            record.insert(change.key(), *change);
    }
    return PropertyList::write(recordPath(), record, true);
}

} // namespace FileUtil
