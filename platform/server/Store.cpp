#include "platform/server/Store.h"

#include <QDebug>
#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QSaveFile>

namespace platform {

Store::Store(const QString &folder)
{
    if (folder.isEmpty()) return;
    if (!QDir().mkpath(folder)) qWarning() << "platform: cannot create the data folder" << folder;
    m_file = QDir(folder).filePath("platform.json");
    QFile file(m_file);
    if (!file.exists()) return;
    QJsonParseError fault{};
    if (file.open(QIODevice::ReadOnly)) m_tables = QJsonDocument::fromJson(file.readAll(), &fault).object();
    if (file.isOpen() && fault.error == QJsonParseError::NoError) return;
    const QString aside = m_file + ".unreadable";
    QFile::remove(aside);
    qWarning() << "platform: cannot read" << m_file << "- starting afresh, the old file is kept as" << aside;
    file.close();
    file.rename(aside);
}

QJsonArray Store::list(const QString &table, const QString &key) const { return value(table, key).toArray(); }

bool Store::put(const QString &table, const QJsonObject &values)
{
    QJsonObject entries = content(table);
    for (auto value = values.begin(); value != values.end(); ++value) entries[value.key()] = value.value();
    return replace(table, entries);
}

void Store::remove(const QString &table, const QString &key)
{
    QJsonObject entries = content(table);
    entries.remove(key);
    replace(table, entries);
}

void Store::clear(const QString &table) { replace(table, {}); }

bool Store::replace(const QString &table, const QJsonObject &entries)
{
    QJsonObject tables = m_tables;
    tables[table] = entries;
    if (!m_file.isEmpty() && !write(tables)) {
        ++m_failures;
        return false;
    }
    m_tables = tables;
    return true;
}

bool Store::write(const QJsonObject &tables) const
{
    QSaveFile file(m_file);
    const QByteArray text = QJsonDocument(tables).toJson();
    if (file.open(QIODevice::WriteOnly) && file.write(text) == text.size() &&
        file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) && file.flush() && file.commit())
        return true;
    qWarning() << "platform: cannot write" << m_file << file.errorString();
    return false;
}

} // namespace platform
