#pragma once

#include <QJsonObject>
#include <QString>
#include <QVariantMap>

// Who has written a post, a comment or a praise.
struct HDOrgUserInfoShortDTO
{
    QString name, headerIcon, userId;

    // The writer of a post, comment or praise object.
    static HDOrgUserInfoShortDTO writerOf(const QJsonObject &object);

    // For Files::archive, and back.
    QVariantMap encodeWithCoder() const;
    static HDOrgUserInfoShortDTO initWithCoder(const QVariantMap &archive);

    bool operator==(const HDOrgUserInfoShortDTO &) const = default;
};
