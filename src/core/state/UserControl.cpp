/*
 * Answers who the reader is from the session, and what is remembered about him and the columns
 * from the database, the user defaults and a property list. The stored profile can lag behind the
 * session, so it is compared with the session's user id before it is handed out. The theme is
 * cached in a variable of this file, and all theme colours derive from it.
 */
#include "UserControl.h"
#include "DefaultsKeys.h"
#include "Notifications.h"

#include <QFile>
#include <core/database/DatabaseOperation.h>
#include <core/formats/Globle.h>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

namespace {

// Lies outside the themes and differs from 0, which sends themeType on to the bundle's default.
constexpr int notReadYet = -1;
int theme = notReadYet;

const QString timeFormat = u"yyyy-MM-dd HH:mm:ss"_s;

// Turns a null text into an empty one, so callers get a text that is never null.
QString present(const QString &text) { return text.isNull() ? u""_s : text; }

QString redPointPath() { return Files::documents() + u"/redNotiLLNew.plist"_s; }

QString modifiedKey(const QString &partId) { return u"partModifiedTime_"_s + partId; }

// Ids that differ only in the case of their letters count as the same user.
bool isPresentUser(const QString &id) { return id.compare(UserControl::userId(), Qt::CaseInsensitive) == 0; }

void store(const QString &key, const QVariant &value)
{
    UserDefaults::standard().set(key, value);
    UserDefaults::standard().synchronize();
}

} // namespace

namespace UserControl {

QString applicationContext() { return session()->getBase64CodedHttpAuthenticationHeader(); }

QString userId() { return present(session()->getUserID()); }

bool hasCerUserLogin() { return session()->isUserOfficialLogin(); }

bool needsLogin() { return session()->needsLogin(); }

QString officialUserId() { return hasCerUserLogin() ? userId() : QString(); }

// After a login the stored one is the former user's until the new one has arrived.
std::optional<UserMessage> currentUserMessage()
{
    const std::optional<UserMessage> stored = DatabaseOperation::currentUserMessage();
    // No record, or one without an id, is passed on as it is. Only a record that names somebody
    // else is replaced by a blank one under the present id.
    if (!stored || stored->userId.isEmpty() || isPresentUser(stored->userId)) return stored;
    UserMessage blank{QJsonObject()};
    blank.userId = userId();
    return blank;
}

UserMessage profileOfCurrentUser()
{
    UserMessage unknown;
    unknown.userId = userId();
    const std::optional<UserMessage> stored = DatabaseOperation::currentUserMessage();
    // Unlike currentUserMessage, this gives a profile in every case. A stored record without an id
    // is also taken for unknown, unless the session has no id either.
    return stored && isPresentUser(stored->userId) ? *stored : unknown;
}

bool updateCurrentUserMessage(const UserMessage &message)
{
    return DatabaseOperation::updateCurrentUserMessage(message);
}

void announceProfile(const UserMessage &profile, const QString &sexText)
{
    // The position in the list is the profile's number: 1 gives the second text. Any number
    // outside 0 to 2 gives an empty text, and the key is then left out of the announcement.
    const QStringList sexes{u"未设置性别"_s, u"女"_s, u"男"_s};
    const QString sex = sexText.isEmpty() ? sexes.value(profile.sexNum) : sexText;
    QVariantMap info{{u"Name"_s, profile.userName},
                     {u"HeadIcon"_s, profile.userHeadUrl},
                     {u"Description"_s, profile.persionalized}};
    if (!sex.isEmpty()) info.insert(u"UserSex"_s, sex);
    NotificationCenter::instance().post(Notifications::refreshUserInformation, {}, info);
}

QString partModifiedtime(const QString &partId) { return UserDefaults::standard().text(modifiedKey(partId)); }

void updatePartModifiedTime(const QString &time, const QString &partId) { store(modifiedKey(partId), time); }

QDateTime lastUpdateTime()
{
    const QString stored = UserDefaults::standard().text(DefaultsKeys::lastUpdateTime);
    const QDateTime time = QDateTime::fromString(stored, timeFormat);
    if (time.isValid()) return time;
    // Reached when the stored text is absent or does not parse. Storing the time at once makes
    // later questions count from this moment; they get it in whole seconds, as the format has no
    // smaller part.
    const QDateTime now = Clock::now();
    updateLastUpdateTime(now);
    return now;
}

void updateLastUpdateTime(const QDateTime &time)
{
    // The C locale keeps the digits in the form that fromString reads back.
    store(DefaultsKeys::lastUpdateTime, QLocale::c().toString(time, timeFormat));
}

QVariantMap &loadNetDataStatusDictionary()
{
    // Callers get the map itself, so what they change is seen by all others.
    static QVariantMap status;
    return status;
}

std::optional<QVariantMap> getAddRedNoti()
{
    const QVariant stored = PropertyList::read(redPointPath());
    // A file that holds anything but a map counts as none, while a stored empty map is still
    // returned as a map.
    return stored.typeId() == QMetaType::QVariantMap ? std::optional(stored.toMap()) : std::nullopt;
}

bool saveUserInfoToFile(const QVariantMap &redPoints)
{
    return PropertyList::write(redPointPath(), redPoints);
}

// Leaves the cached theme alone, so colours do not change midway through a run. Set before the
// first call of themeType, it counts in this run already.
void setTheme(int type) { store(DefaultsKeys::themeType, QString::number(type)); }

void forgetTheme() { theme = notReadYet; }

int themeType()
{
    // A stored 3 is taken as it is; a 0 gives way to the bundle's DefaultSkin; a stored 7 skips
    // that and becomes 1. The result is always 1 to 4, as colorOfTheme requires.
    if (theme == notReadYet) theme = int(UserDefaults::standard().integer(DefaultsKeys::themeType));
    if (theme == 0) theme = int(Values::integer(Bundle::info(u"DefaultSkin"_s)));
    if (theme < 1 || theme > 4) theme = 1;
    return theme;
}

QColor themeColor() { return colorOfTheme(themeType()); }

QColor colorOfTheme(int type)
{
    static const char *colors[] = {"b10900", "39B359", "3978B3", "3C3C3C"};
    // Themes count from 1 and the array from 0: theme 2 takes colors[1].
    return Globle::colorFromHexRGB(QLatin1String(colors[type - 1]));
}

QColor themePartSelectedColor()
{
    return themeType() == 1 ? Globle::colorFromHexRGB(u"9F0004"_s) : themeColor();
}

} // namespace UserControl
