/*
 * Answers who the user is from the session and the stored profile, and keeps pushed messages in
 * the user defaults. The constructor subscribes to the notifications, so nothing is heard before
 * the first call of shareInstance. An announced profile is stored and its owner noted; a logout
 * removes it, and so does a login of somebody else. A push that holds a message is appended to the
 * stored list and then announced.
 */
#include "HDUserDefault.h"

#include "HDCommonCore.h"

#include <core/state/Notifications.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>
#include <session/ZVMessageEntity.h>

namespace {

constexpr QLatin1StringView profileKey{"HDloginGetUserInformation"};
constexpr QLatin1StringView messagesKey{"HDSquareMessageCenter"};

QVariantList storedMessages() { return UserDefaults::standard().value(messagesKey).toList(); }

SquareMessage read(const QVariant &stored) { return {QJsonObject::fromVariantMap(stored.toMap())}; }

QString profileText(const QString &key)
{
    return HDCommonCore::shown(UserDefaults::standard().value(profileKey).toMap().value(key).toString());
}

} // namespace

HDUserDefault &HDUserDefault::shareInstance()
{
    static HDUserDefault observer;
    return observer;
}

HDUserDefault::HDUserDefault()
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::refreshUserInformation, this,
                   [this](const Notification &profile) { zvRefreshUserInfomation(profile); });
    center.observe(Notifications::loginIn, this, [this](const Notification &) { forgetOthersProfile(); });
    center.observe(Notifications::loginOut, this, ZVLoginPlugLogout);
    center.observe(Notifications::pushMessage, this, zvMessageCenterApiNotification);
}

QString HDUserDefault::userId() { return session()->getUserID(); }

QString HDUserDefault::appId() { return Bundle::infoText(Bundle::appId); }

QString HDUserDefault::applicationContext() { return session()->getBase64CodedHttpAuthenticationHeader(); }

bool HDUserDefault::isLogin() { return session()->isUserLogin(); }

bool HDUserDefault::isUserOfficialLogin() { return session()->isUserOfficialLogin(); }

bool HDUserDefault::needsLogin() { return session()->needsLogin(); }

QString HDUserDefault::changeLoginName()
{
    constexpr int shownLength = 4;
    if (const QString name = profileText(u"Name"_s); !name.isEmpty()) return name;
    const QString login =
        HDCommonCore::shown(session()->loginGetUserInformation().value(u"USERNAME"_s).toString());
    // The stars bring the text back to its old length: abcdefg is shown as abcd***, and abc stays
    // abc.
    return TextCut::left(login, shownLength).leftJustified(login.size(), u'*');
}

QString HDUserDefault::userIcon() { return profileText(u"HeadIcon"_s); }

QString HDUserDefault::userMood() { return profileText(u"Description"_s); }

HDOrgUserInfoShortDTO HDUserDefault::user() { return {userName(), userIcon(), userId()}; }

QList<SquareMessage> HDUserDefault::messageCenterNews()
{
    QList<SquareMessage> messages;
    for (const QVariant &stored : storedMessages()) messages += read(stored);
    return messages;
}

qsizetype HDUserDefault::messageCount() { return storedMessages().size(); }

// With no messages the position is -1, for which value gives an empty variant, and so an empty
// message.
SquareMessage HDUserDefault::latestMessage() { return read(storedMessages().value(messageCount() - 1)); }

QList<SquareMessage> HDUserDefault::clearMessageCenterNews()
{
    // Read before the list is emptied, or there would be nothing to give.
    const QList<SquareMessage> messages = messageCenterNews();
    UserDefaults::standard().set(messagesKey, QVariantList());
    return messages;
}

void HDUserDefault::saveSquareMessages(const SquareMessage &message)
{
    QVariantList stored = storedMessages();
    // The list keeps the asListed form, while the listeners get the message as it came. They are
    // told after it is stored, so messageCount already includes it.
    stored += QVariant(message.asListed().body.toVariantMap());
    UserDefaults::standard().set(messagesKey, stored);
    NotificationCenter::instance().post(Notifications::squareMessage, QVariant::fromValue(message));
}

void HDUserDefault::zvRefreshUserInfomation(const Notification &announcement)
{
    QVariantMap profile;
    // Built anew from these four fields, so nothing of the former profile remains. The fallback
    // for a field is the text (null), which is stored like any other.
    for (const QString &key : {u"HeadIcon"_s, u"Name"_s, u"Description"_s, u"UserSex"_s})
        profile.insert(key, Values::text(announcement.userInfo.value(key), u"(null)"_s));
    UserDefaults::standard().set(profileKey, profile);
    UserDefaults::standard().synchronize();
    // The owner is noted in memory with each profile, for forgetOthersProfile to compare.
    m_profilesUser = userId();
}

void HDUserDefault::forgetOthersProfile()
{
    // A profile that arrived before the login was announced may already be the new user's; then
    // the ids agree and it stays.
    if (m_profilesUser != userId()) UserDefaults::standard().remove(profileKey);
}

void HDUserDefault::ZVLoginPlugLogout(const Notification &) { UserDefaults::standard().remove(profileKey); }

void HDUserDefault::zvMessageCenterApiNotification(const Notification &push)
{
    // Without an entry under message, value gives a default entity. A push that SquareMessage::of
    // makes no message from is dropped.
    if (const auto message = SquareMessage::of(push.userInfo.value(u"message"_s).value<ZVMessageEntity>()))
        saveSquareMessages(*message);
}
