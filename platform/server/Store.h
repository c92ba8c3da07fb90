#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QString>

namespace platform {

// What people wrote, in named tables of keyed values: one JSON file in the data folder, replaced whole at
// each change. A change that cannot be written is not made. Without a folder everything lives in memory only.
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

    bool put(const QString &table, const QString &key, const QJsonValue &value)
    {
        return put(table, QJsonObject{{key, value}});
    }
    // All of them or none.
    bool put(const QString &table, const QJsonObject &values);
    void remove(const QString &table, const QString &key);
    void clear(const QString &table);
    // How many changes could not be written so far.
    int failures() const { return m_failures; }

private:
    QJsonObject content(const QString &name) const { return m_tables.value(name).toObject(); }
    bool replace(const QString &table, const QJsonObject &entries);
    bool write(const QJsonObject &tables) const;

    QString m_file;
    QJsonObject m_tables;
    int m_failures = 0;
};

} // namespace platform
