#pragma once

#include <QQmlEngine>
#include <functional>
#include <optional>

// One of those who lead a group's talk.
struct GroupHost
{
    Q_GADGET
    QML_VALUE_TYPE(groupHost)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString icon MEMBER icon)
public:
    static GroupHost from(const QJsonValue &host);
    // Tells the hosts of the group; nothing when the service did not answer.
    static void load(const QString &groupId, QObject *context,
                     std::function<void(const std::optional<QList<GroupHost>> &)> done);
    bool operator==(const GroupHost &) const = default;

    QString userId, name, icon;
};
