#pragma once

#include "KeyStore.h"

#include <QObject>
#include <QPointer>
#include <QStringList>
#include <atomic>
#include <functional>

// Seals texts that must not lie in a file in the clear. The key comes from the system's key store, or, where
// there is none, it keeps silent or is another phone's, from a file that only the user can read.
class Secrets : public QObject
{
    Q_OBJECT
public:
    static Secrets &instance();

    // Fetches the key once; `ready` follows at once when it is there already. `sealed` is what was sealed
    // earlier: unless the key file opens all of it, the key store is waited for, however long it is silent.
    void open(QObject *context, std::function<void()> ready, const QStringList &sealed = {});
    // Tests: as at the start of the app, with this store. Without one only the key file counts.
    void useStore(const KeyStore &store);
    void useKeyFileOnly() { useStore({}); }

    // Empty when the key is not there, or cannot be kept.
    QString seal(const QString &text) const;
    // A text that was never sealed comes back as it is; one that does not open gives nothing.
    QString unseal(const QString &text) const;

Q_SIGNALS:
    // The key store, whose key is needed, has been silent for two seconds.
    void keyIsLate();

private:
    void fetchKey();
    void makeKey();
    void useKeyFile();
    bool keepKey() const;
    void take(const QByteArray &key);
    bool lacksKey() const;

    KeyStore m_store = KeyStore::ofSystem();
    QByteArray m_key; // seals
    mutable std::atomic_bool m_isKeyKept = true;
    QByteArray m_fileKey; // opens what the key file has sealed, whichever key seals now
    QStringList m_sealed;
    QList<std::pair<QPointer<QObject>, std::function<void()>>> m_waiting;
};
