#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// The current user's own profile.
struct UserMessage
{
    Q_GADGET
    QML_VALUE_TYPE(userMessageRecord)
    Q_PROPERTY(QString missHome MEMBER missHome)
    Q_PROPERTY(QString homeTown MEMBER homeTown)
    Q_PROPERTY(QString persionalized MEMBER persionalized)
    Q_PROPERTY(QJsonValue missHomeList MEMBER missHomeList)
    Q_PROPERTY(QString userName MEMBER userName)
    Q_PROPERTY(QString error MEMBER error)
    Q_PROPERTY(QString userId MEMBER userId)
    Q_PROPERTY(QString liveCity MEMBER liveCity)
    Q_PROPERTY(QString userHeadUrl MEMBER userHeadUrl)
    Q_PROPERTY(QString phoneNumber MEMBER phoneNumber)
    Q_PROPERTY(QJsonValue paperInfoList MEMBER paperInfoList)
    Q_PROPERTY(QJsonValue weatherInfoArr MEMBER weatherInfoArr)
    Q_PROPERTY(QString hometownCode MEMBER hometownCode)
    Q_PROPERTY(qint64 sexNum MEMBER sexNum)

public:
    UserMessage() = default;
    // An empty reply gives the blank profile of somebody who is not logged in.
    explicit UserMessage(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static UserMessage from(const QJsonValue &value)
    {
        return value.isObject() ? UserMessage(value.toObject()) : UserMessage();
    }
    bool operator==(const UserMessage &) const = default;

    QString missHome;
    QString homeTown;
    QString persionalized;                           // the signature
    QJsonValue missHomeList = QJsonValue::Undefined; // as received, like the two below; undefined when absent
    QString userName;                                // the nickname
    QString error;
    QString userId;
    QString liveCity;
    QString userHeadUrl;
    QString phoneNumber;
    QJsonValue paperInfoList = QJsonValue::Undefined;
    QJsonValue weatherInfoArr = QJsonValue::Undefined;
    QString hometownCode;
    qint64 sexNum = 0; // 0 not given, 1 woman, 2 man
};
