#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// The person or organisation that publishes the app.
struct PublisherInfo
{
    Q_GADGET
    QML_VALUE_TYPE(publisherInfoRecord)
    Q_PROPERTY(QString Address MEMBER Address)
    Q_PROPERTY(QString CompanyPhone MEMBER CompanyPhone)
    Q_PROPERTY(QString Description MEMBER Description)
    Q_PROPERTY(QString DetailContent MEMBER DetailContent)
    Q_PROPERTY(QString HomePage MEMBER HomePage)
    Q_PROPERTY(QString LogoUrl MEMBER LogoUrl)
    Q_PROPERTY(QString Name MEMBER Name)
    Q_PROPERTY(QString OrgId MEMBER OrgId)
    Q_PROPERTY(QString Telephone MEMBER Telephone)

public:
    PublisherInfo() = default;
    explicit PublisherInfo(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static PublisherInfo from(const QJsonValue &value)
    {
        return value.isObject() ? PublisherInfo(value.toObject()) : PublisherInfo();
    }
    bool operator==(const PublisherInfo &) const = default;

    QString Address;
    QString CompanyPhone;
    QString Description;
    QString DetailContent;
    QString HomePage;
    QString LogoUrl;
    QString Name;
    QString OrgId;
    QString Telephone; // the customer service's numbers, with "," between them
};
