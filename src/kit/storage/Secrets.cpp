#include "Secrets.h"

#include "Files.h"

#include <QFile>
#include <QPointer>
#include <QTimer>
#include <kit/Log.h>
#include <qt6keychain/keychain.h>
#include <sodium.h>

namespace {

const QString mark = u"sealed:"_s;
const QString service = u"ZenvorNews"_s;
const QString entry = u"session-key"_s;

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

void Secrets::open(QObject *context, std::function<void()> ready)
{
    if (isKey(m_key)) return ready();
    m_waiting.append({context, std::move(ready)});
    if (!std::exchange(m_fetching, true)) fetchKey();
}

void Secrets::fetchKey()
{
    if (sodium_init() < 0) qFatal("the cipher library does not start");
    if (m_keyFileOnly) return useKeyFile();
    auto *job = new QKeychain::ReadPasswordJob(service, this);
    job->setKey(entry);
    connect(job, &QKeychain::Job::finished, this, [this, job] {
        m_formerKey = Files::read(keyFilePath());
        const QByteArray key = QByteArray::fromBase64(job->binaryData());
        if (job->error() == QKeychain::EntryNotFound) return writeKey();
        if (job->error() != QKeychain::NoError || !isKey(key)) return useKeyFile();
        m_key = key;
        opened();
    });
    job->start();
}

void Secrets::writeKey()
{
    auto *job = new QKeychain::WritePasswordJob(service, this);
    const QByteArray key = newKey();
    job->setKey(entry);
    job->setBinaryData(key.toBase64());
    connect(job, &QKeychain::Job::finished, this, [this, job, key] {
        if (job->error() != QKeychain::NoError) return useKeyFile();
        m_key = key;
        opened();
    });
    job->start();
}

void Secrets::useKeyFile()
{
    m_key = Files::read(keyFilePath());
    if (!isKey(m_key)) {
        m_key = newKey();
        Files::replace(keyFilePath(), m_key, true);
    }
    opened();
}

void Secrets::opened()
{
    m_fetching = false;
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
    return plain.isNull() ? openedWith(m_formerKey, sealed) : plain;
}
