#pragma once

#include <QByteArray>
#include <QHash>
#include <QJsonObject>
#include <QString>

namespace platform {

// The members of a request, found by name whatever their letter case, and however deep they are wrapped
// ("dto", "dtos", "userInfoDTO"). Bodies that are not quite JSON are read as far as they make sense,
// and so are the fields of a web form and the query of the address.
class Members
{
public:
    Members(const QByteArray &body, const QByteArray &query);

    bool has(const QString &name) const { return m_values.contains(name.toLower()); }
    QJsonValue value(const QString &name) const { return m_values.value(name.toLower()); }
    QString text(const QString &name) const;
    qint64 number(const QString &name, qint64 otherwise = 0) const;

private:
    void collect(const QJsonValue &value);
    void collectPairs(const QByteArray &pairs);

    QHash<QString, QJsonValue> m_values;
};

} // namespace platform
