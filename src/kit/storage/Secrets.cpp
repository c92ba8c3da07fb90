#include "Secrets.h"

#include "Files.h"

#include <algorithm>
#include <kit/Clock.h>
#include <kit/Log.h>
#include <sodium.h>

namespace {

const QString mark = u"sealed:"_s;
constexpr int patience = 2'000; // milliseconds

QString keyFilePath() { return Files::preferences() + u"/session.key"_s; }

bool isKey(const QByteArray &key) { return key.size() == int(crypto_secretbox_KEYBYTES); }

QByteArray newKey()
{
    QByteArray key(crypto_secretbox_KEYBYTES, '\0');
    randombytes_buf(key.data(), size_t(key.size()));
    return key;
}

unsigned char *bytes(QByteArray &data) { return reinterpret_cast<unsigned char *>(data.data()); }
const unsigned char *bytes(const QByteArray &data)
{
    return reinterpret_cast<const unsigned char *>(data.constData());
}

QString openedWith(const QByteArray &key, const QByteArray &sealed)
{
    constexpr int head = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    if (!isKey(key) || sealed.size() < head) return {};
    QByteArray plain(sealed.size() - head, '\0');
    const unsigned char *nonce = bytes(sealed), *box = nonce + crypto_secretbox_NONCEBYTES;
    const auto length = size_t(sealed.size()) - crypto_secretbox_NONCEBYTES;
    if (crypto_secretbox_open_easy(bytes(plain), box, length, nonce, bytes(key)) != 0) return {};
    return plain.isEmpty() ? u""_s : QString::fromUtf8(plain);
}

} // namespace

Secrets &Secrets::instance()
{
    static Secrets secrets;
    return secrets;
}

void Secrets::useStore(const KeyStore &store)
{
    m_store = store;
    m_key.clear();
    m_isKeyKept = true;
    m_sealed.clear();
    m_waiting.clear();
}

void Secrets::open(QObject *context, std::function<void()> ready, const QStringList &sealed)
{
    if (isKey(m_key)) return ready();
    m_sealed += sealed;
    m_waiting.append({context, std::move(ready)});
    if (m_waiting.size() == 1) fetchKey();
}

void Secrets::fetchKey()
{
    if (sodium_init() < 0) qFatal("the cipher library does not start");
    m_fileKey = Files::read(keyFilePath());
    const bool needsStore = m_store.write || (m_store.read && lacksKey());
    if (!needsStore) return useKeyFile();
    Clock::after(patience, this, [this] {
        if (!isKey(m_key)) lacksKey() ? Q_EMIT keyIsLate() : useKeyFile();
    });
    m_store.read([this](const QByteArray &key, bool hasNone) {
        if (isKey(key)) return take(key);
        // A store whose question for the password was waved away says that it has none, too. Another key
        // would then take the place of the one that is still needed.
        hasNone && !lacksKey() ? makeKey() : useKeyFile();
    });
}

bool Secrets::lacksKey() const
{
    return std::ranges::any_of(
        m_sealed, [this](const QString &text) { return text.startsWith(mark) && unseal(text).isNull(); });
}

void Secrets::makeKey()
{
    const QByteArray key = newKey();
    m_store.write(key, [this, key](bool isKept) { isKept ? take(key) : useKeyFile(); });
}

void Secrets::useKeyFile()
{
    if (!isKey(m_fileKey)) {
        m_fileKey = newKey();
        m_isKeyKept = false;
    }
    take(m_fileKey);
}

// What is sealed with a key that is not kept would never open again. So a new key file is written when the
// first text is to be sealed; where the disk has no room for it, the next text tries again.
bool Secrets::keepKey() const
{
    if (!m_isKeyKept) m_isKeyKept = Files::replace(keyFilePath(), m_key, true);
    return m_isKeyKept;
}

// One key seals in a run, for any thread may use it. What the store gives later serves the next start.
void Secrets::take(const QByteArray &key)
{
    if (isKey(m_key)) return;
    m_key = key;
    const auto waiting = std::exchange(m_waiting, {});
    for (const auto &[context, ready] : waiting)
        if (context) ready();
}

QString Secrets::seal(const QString &text) const
{
    if (text.isEmpty()) return text;
    if (!isKey(m_key)) {
        qCWarning(moduleLog, "a text was to be sealed before the key was there");
        return {};
    }
    if (!keepKey()) return {};
    const QByteArray plain = text.toUtf8();
    QByteArray sealed(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + plain.size(), '\0');
    randombytes_buf(sealed.data(), crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(bytes(sealed) + crypto_secretbox_NONCEBYTES, bytes(plain), size_t(plain.size()),
                          bytes(sealed), bytes(m_key));
    return mark + QString::fromLatin1(sealed.toBase64());
}

QString Secrets::unseal(const QString &text) const
{
    if (!text.startsWith(mark)) return text;
    const QByteArray sealed = QByteArray::fromBase64(text.mid(mark.size()).toLatin1());
    const QString plain = openedWith(m_key, sealed);
    return plain.isNull() ? openedWith(m_fileKey, sealed) : plain;
}
