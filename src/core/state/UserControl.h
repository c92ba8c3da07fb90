#pragma once

#include <QColor>
#include <QDateTime>
#include <QObject>
#include <QVariant>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/records/people/UserMessage.h>
#include <optional>

// Who the reader is, what the app remembers about columns, and the colour theme.
namespace UserControl {

// The session's credential and user id; empty texts when there are none.
QString applicationContext();
QString userId();
// Whether an official account is logged in.
bool hasCerUserLogin();
// Whether the reader is to log in before he does what guests cannot do: also when the platform refuses the
// login that he has.
bool needsLogin();
// The id of its user; empty for a guest.
QString officialUserId();
std::optional<UserMessage> currentUserMessage();
// The same when it is this user's. Until it has arrived after a login: the id alone, with null texts.
UserMessage profileOfCurrentUser();
// False when it could not be stored.
bool updateCurrentUserMessage(const UserMessage &message);
// Posts Notifications::refreshUserInformation. Without a text for the sex, the profile's number gives it.
void announceProfile(const UserMessage &profile, const QString &sexText = {});

// A column's modification time as its service told it; null for a column never stored.
QString partModifiedtime(const QString &partId);
void updatePartModifiedTime(const QString &time, const QString &partId);
// The first question on a new installation stores the present time.
QDateTime lastUpdateTime();
void updateLastUpdateTime(const QDateTime &time);

// What is new since the columns were last seen: "KeyPart<column id>" and the like, for this run of the app.
QVariantMap &loadNetDataStatusDictionary();
// The columns' red points, kept across runs. Nothing when none were ever stored.
std::optional<QVariantMap> getAddRedNoti();
bool saveUserInfoToFile(const QVariantMap &redPoints);

// The theme is settled by the first question; a new one counts from the next start.
void setTheme(int type);
int themeType();
QColor themeColor();
QColor colorOfTheme(int type); // 1 to 4
QColor themePartSelectedColor();
void forgetTheme(); // for tests: as after a new start

} // namespace UserControl

// The theme's colours for QML.
class Theme : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QColor color READ color CONSTANT)
    Q_PROPERTY(QColor selectedPart READ selectedPart CONSTANT)
public:
    QColor color() const { return UserControl::themeColor(); }
    QColor selectedPart() const { return UserControl::themePartSelectedColor(); }
};
