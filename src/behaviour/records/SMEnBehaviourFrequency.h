#pragma once

#include <QVariantMap>

// How often the service wants to hear from the app.
struct SMEnBehaviourFrequency
{
    // What a reply does not say is 0.
    static SMEnBehaviourFrequency initWithJsonData(const QByteArray &reply);
    static SMEnBehaviourFrequency initWithJsonString(const QString &reply)
    {
        return initWithJsonData(reply.toUtf8());
    }
    static SMEnBehaviourFrequency initWithTestValue() { return {}; }
    static SMEnBehaviourFrequency initWithCoder(const QVariantMap &archive);
    // Whether these members hold any of the three values.
    static bool isIn(const QVariantMap &members);

    QVariantMap encodeWithCoder() const;
    QString description() const;
    // It is never sent.
    QString jsonString() const { return {}; }
    bool operator==(const SMEnBehaviourFrequency &) const = default;

    qint32 interfaceFrequency = 0; // so many screen visits are sent together
    qint32 locationRecordTime = 0; // hours between two uploads of places
    qint32 loginFrequency = 0;     // only kept
};
