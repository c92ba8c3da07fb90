#include "FileUtil.h"

#include "Endpoints.h"
#include "ServiceLibrary.h"

#include <QDateTime>
#include <QFileInfo>
#include <QMutex>
#include <atomic>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/storage/Secrets.h>
#include <kit/text/Values.h>
#include <tuple>

namespace {

const QString resources = u"LoginAndRegisterResources.bundle/"_s;
const QStringList secretKeys{u"PASSWORD"_s, u"ANONYMOUSPASSWORD"_s, u"ApplicationContext"_s,
                             u"AnonApplicationContext"_s};

QString recordPath() { return Files::documents() + u"/userinfo.plist"_s; }

std::atomic_int changesMade; // a file system's clock may not tell two quick changes apart

// The file stays the truth: every question looks at it, and reads it when it is another than before.
QVariantMap storedRecord()
{
    using Stamp = std::tuple<QString, int, QDateTime, qint64>;
    thread_local Stamp known;
    thread_local QVariantMap record;
    const QFileInfo file(recordPath());
    const Stamp now{file.filePath(), changesMade, file.lastModified(), file.size()};
    if (std::exchange(known, now) != now) record = PropertyList::parse(Files::read(file.filePath())).toMap();
    return record;
}

// A null text for a secret that does not open.
QString opened(const QString &key, const QVariant &stored)
{
    const QString text = Values::text(stored);
    if (text.isEmpty()) return u""_s;
    return secretKeys.contains(key) ? Secrets::instance().unseal(text) : text;
}

// Those that were just changed and those that were never sealed. Fails while the key is not there yet.
bool sealPlainSecrets(QVariantMap &record, const QVariantMap &changes)
{
    for (const QString &key : secretKeys) {
        const QString text = record.value(key).toString();
        const bool plain = changes.contains(key) || opened(key, text) == text;
        if (text.isEmpty() || !plain) continue;
        const QString sealed = Secrets::instance().seal(text);
        if (sealed.isEmpty()) return false;
        record.insert(key, sealed);
    }
    return true;
}

} // namespace

namespace FileUtil {

QVariantMap getConfigInfo() { return ServiceLibraries::login.getConfigInfo(); }

QString getPlaceHolderTextByKey(const QString &key)
{
    const QVariantMap texts = Bundle::propertyList(resources + u"internationalization-zvqtn.plist"_s);
    return texts.contains(key) ? texts.value(key).toString() : QString();
}

QString getURLAddressByKey(const QString &key)
{
    if (getConfigInfo().isEmpty() || key == u"CONPORT") return u""_s;
    const QString value = ServiceLibraries::login.getURLString(key);
    return key == u"CONADDRESS" ? Endpoints::environment() + value : Endpoints::address(value);
}

QVariantMap getUserInfoDic()
{
    QVariantMap record;
    const QVariantMap stored = storedRecord();
    for (auto entry = stored.cbegin(); entry != stored.cend(); ++entry)
        if (const QString text = opened(entry.key(), *entry); !text.isNull())
            record.insert(entry.key(), text);
    return record;
}

QString getUserInfo(const char *key)
{
    const QVariant stored = storedRecord().value(QLatin1String(key));
    return stored.isValid() ? opened(QLatin1String(key), stored) : QString();
}

QStringList storedSecrets()
{
    QStringList texts;
    const QVariantMap record = storedRecord();
    for (const QString &key : secretKeys) texts += record.value(key).toString();
    return texts;
}

bool saveUserInfoToFile(const QVariantMap &record)
{
    QVariantMap changes = record;
    const QStringList seen = getUserInfoDic().keys(); // what does not open was never seen, and stays
    for (const QString &key : seen)
        if (!record.contains(key)) changes.insert(key, QVariant());
    return changeUserInfo(changes);
}

bool changeUserInfo(const QVariantMap &changes)
{
    static QMutex oneWriter;
    const QMutexLocker lock(&oneWriter);
    const QVariantMap before = storedRecord();
    QVariantMap record = before;
    for (auto change = changes.cbegin(); change != changes.cend(); ++change) {
        if (change->isValid())
            record.insert(change.key(), *change);
        else
            record.remove(change.key());
    }
    if (!sealPlainSecrets(record, changes)) return false;
    if (record == before) return true;
    const bool written = PropertyList::write(recordPath(), record, true);
    ++changesMade;
    return written;
}

} // namespace FileUtil
