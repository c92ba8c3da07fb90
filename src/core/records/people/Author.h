#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <optional>

// One author of an article.
struct Author
{
    Q_GADGET
    QML_VALUE_TYPE(authorRecord)
    Q_PROPERTY(QString orgId MEMBER orgId)
    Q_PROPERTY(QString authorName MEMBER authorName)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(int status MEMBER status)
    Q_PROPERTY(QString userId MEMBER userId)

public:
    Author() = default;
    explicit Author(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static Author from(const QJsonValue &value)
    {
        return value.isObject() ? Author(value.toObject()) : Author();
    }
    // From the whole reply of the service; nothing unless it names one.
    static std::optional<Author> ofReply(const QJsonValue &reply);
    bool operator==(const Author &) const = default;

    QString orgId; // the organisation
    QString authorName;
    QString newsId;
    int status = 0;
    QString userId;
};
