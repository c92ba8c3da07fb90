#include "KeyStore.h"

#include "Files.h"

#include <qt6keychain/keychain.h>

namespace {

const QString entry = u"session-key"_s;

void readKey(const KeyStore::Answer &answer)
{
    auto *job = new QKeychain::ReadPasswordJob(Files::homeName());
    job->setKey(entry);
    QObject::connect(job, &QKeychain::Job::finished, [job, answer] {
        const bool isThere = job->error() == QKeychain::NoError;
        answer(isThere ? QByteArray::fromBase64(job->binaryData()) : QByteArray(),
               job->error() == QKeychain::EntryNotFound);
    });
    job->start();
}

void writeKey(const QByteArray &key, const std::function<void(bool)> &done)
{
    auto *job = new QKeychain::WritePasswordJob(Files::homeName());
    job->setKey(entry);
    job->setBinaryData(key.toBase64());
    QObject::connect(job, &QKeychain::Job::finished,
                     [job, done] { done(job->error() == QKeychain::NoError); });
    job->start();
}

} // namespace

// The phones of one account share the entry, and "there is none" may mean that the question for the password
// was waved away: the next key would take the place of another phone's. So the entry is the first phone's.
KeyStore KeyStore::ofSystem()
{
    const bool isFirstPhone = qEnvironmentVariableIsEmpty("ZENVORNEWS_HOME");
    return {readKey, isFirstPhone ? writeKey : nullptr};
}
