#pragma once

#include <QObject>
#include <QSet>
#include <QVariant>

// Small settings that outlive the app, under free keys. Reading is lenient: "1", 1 and true stand for each
// other.
class UserDefaults : public QObject
{
    Q_OBJECT
public:
    static UserDefaults &standard();

    QVariant value(const QString &key) const { return m_values.value(key); }
    bool has(const QString &key) const { return m_values.contains(key); }
    // Absent gives a null text.
    QString text(const QString &key) const;
    qint64 integer(const QString &key) const;
    bool flag(const QString &key) const;

    void set(const QString &key, const QVariant &value);
    void remove(const QString &key);
    // Writes what has changed now; otherwise it follows by itself a moment later.
    bool synchronize();

    // These keys never reach the file.
    void keepInMemory(const QString &key);
    // Reads the file of the present home folder again.
    void reload();

private:
    UserDefaults();
    void changed();

    QVariantMap m_values;
    QSet<QString> m_memoryOnly;
    bool m_dirty = false;
};
