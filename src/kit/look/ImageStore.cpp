/*
 * Keeps pictures from the network as files named after their address, and answers from the disk
 * when it can. Calls of fetch() for one address share a single request: they wait in m_waiting
 * until the bytes are checked and written, and arrived() then answers them together.
 */
#include "ImageStore.h"

#include "Photos.h"

#include <QCryptographicHash>
#include <QDir>
#include <QPointer>
#include <kit/Background.h>
#include <kit/network/HttpClient.h>
#include <kit/network/WebAddress.h>
#include <kit/storage/Files.h>
#include <kit/storage/Wastebasket.h>

namespace {

bool isPicture(const QByteArray &bytes)
{
    constexpr qsizetype mostBytes = 32'000'000;
    return bytes.size() <= mostBytes && !Photos::sizeOfBytes(bytes).isEmpty();
}

} // namespace

ImageStore &ImageStore::instance()
{
    static ImageStore store;
    return store;
}

QString ImageStore::folder() const { return Files::caches() + u"/Images"_s; }

QString ImageStore::path(const QString &address) const
{
    // The hash turns an address of any length, slashes included, into 32 hex digits that fit a
    // file name.
    const QByteArray name = QCryptographicHash::hash(address.toUtf8(), QCryptographicHash::Md5).toHex();
    return folder() + u'/' + QString::fromLatin1(name);
}

QByteArray ImageStore::stored(const QString &address) const { return Files::read(path(address)); }

bool ImageStore::has(const QString &address) const { return !storedSize(address).isEmpty(); }

QSize ImageStore::storedSize(const QString &address) const { return Photos::sizeOf(path(address)); }

void ImageStore::clear() { Wastebasket::discard(folder()); }

void ImageStore::fetch(const QString &address, QObject *context, Done done)
{
    // Here, and for an address that is not of the web, done runs before fetch() returns.
    if (has(address)) return done(stored(address));
    if (!WebAddress::isWeb(address)) return done({});
    auto &waiting = m_waiting[address];
    waiting.append({context, std::move(done)});
    // Of three who ask for one address, the first sends the request and the other two just wait.
    if (waiting.size() > 1) return;
    const HttpRequest request{.method = "GET", .address = address, .timeout = 15'000, .limit = 0};
    HttpClient::instance().send(request, this, [this, address](const HttpReply &reply) {
        // A page in the picture's place, such as a network's login, must not stay on the disk.
        if (reply.status != 200 || !isPicture(reply.body)) return arrived(address, {});
        // Writing waits for the disk. Who asked hears of the picture when its file is there.
        const auto keep = [folder = folder(), path = path(address), bytes = reply.body] {
            // When writing fails the bytes are still handed on, but has() stays false and a later
            // fetch() asks the network again.
            if (QDir().mkpath(folder)) Files::replace(path, bytes);
            return bytes;
        };
        inBackground(keep, this, [this, address](const QByteArray &bytes) { arrived(address, bytes); });
    });
}

void ImageStore::arrived(const QString &address, const QByteArray &bytes)
{
    // Taken out before the answers run: a callback that asks for the same address again then
    // starts a new request.
    const auto waiting = m_waiting.take(address);
    for (const auto &[context, done] : waiting)
        if (context) done(bytes);
}
