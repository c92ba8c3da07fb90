#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QString>

namespace platform {

// What people wrote, in named tables of keyed values: one JSON file in the data folder, replaced whole at
// each change. Without a folder everything lives in memory only.
class Store
{
public:
    explicit Store(const QString &folder);

    QJsonValue value(const QString &table, const QString &key) const { return content(table).value(key); }
    QJsonObject object(const QString &table, const QString &key) const
    {
        return value(table, key).toObject();
    }
    QJsonArray list(const QString &table, const QString &key) const;
    QJsonObject all(const QString &table) const { return content(table); }

    void put(const QString &table, const QString &key, const QJsonValue &value);
    void remove(const QString &table, const QString &key);
    void clear(const QString &table);

private:
    QJsonObject content(const QString &name) const { return m_tables.value(name).toObject(); }
    void replace(const QString &table, const QJsonObject &entries);

    QString m_file;
    QJsonObject m_tables;
};

} // namespace platform
