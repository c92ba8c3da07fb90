#pragma once

#include <QByteArray>
#include <QObject>
#include <QString>
#include <functional>

// Seals texts that must not lie in a file in the clear. The key comes from the system's key store, or, where
// there is none, from a file that only the user can read.
class Secrets : public QObject
{
    Q_OBJECT
public:
    static Secrets &instance();

    // Fetches the key once; `ready` follows at once when it is there already.
    void open(QObject *context, std::function<void()> ready);
    // Tests and machines without a key store: only the key file counts.
    void useKeyFileOnly() { m_keyFileOnly = true; }

    QString seal(const QString &text) const;
    // A text that was never sealed comes back as it is; one that does not open gives nothing.
    QString unseal(const QString &text) const;

private:
    void fetchKey();
    void writeKey();
    void useKeyFile();
    void opened();

    QByteArray m_key;       // seals
    QByteArray m_formerKey; // opens what the key file sealed before the key store answered
    QList<std::pair<QPointer<QObject>, std::function<void()>>> m_waiting;
    bool m_fetching = false;
    bool m_keyFileOnly = false;
};
