/*
 * Supplies pictures to QML and to other callers, and keeps those from the network on disk under a
 * hash of their address. For QML a pool thread looks on the disk first, goes over to the store's
 * thread for a download, and a pool thread again decodes the bytes; the image is then queued to
 * the response in its own thread. Callers who want the same address at the same time share one
 * download.
 */
#include "ImageStore.h"

#include "Files.h"
#include "HttpClient.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QDir>
#include <QImageReader>
#include <QMutex>
#include <QPointer>
#include <QQuickAsyncImageProvider>
#include <QThreadPool>

namespace {

// Half of a picture request; the other half belongs to the QML engine and can vanish at any time.
struct Request
{
    // Guards only the pointer to the response. Address and size are set before a worker starts and
    // are not changed afterwards.
    QMutex guard;
    class Response *response = nullptr;
    QString address;
    QSize size;
};
using SharedRequest = QSharedPointer<Request>;

class Response : public QQuickImageResponse
{
public:
    // Needs no lock: the provider hands the request to a worker only after this.
    explicit Response(const SharedRequest &request) : m_request(request) { request->response = this; }
    ~Response() override
    {
        // Waits for a worker that is just posting to this response; later ones find null and drop
        // their image.
        const QMutexLocker lock(&m_request->guard);
        m_request->response = nullptr;
    }
    void deliver(const QImage &image)
    {
        m_image = image;
        Q_EMIT finished();
    }
    QQuickTextureFactory *textureFactory() const override
    {
        return QQuickTextureFactory::textureFactoryForImage(m_image);
    }
    QString errorString() const override
    {
        // An empty or unreadable answer gives a null image, and this text is what makes the engine
        // see a failure.
        return m_image.isNull() ? QStringLiteral("no picture") : QString();
    }

private:
    SharedRequest m_request;
    QImage m_image;
};

QImage decoded(const QByteArray &bytes, const QSize &wanted)
{
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    const QSize size = reader.size();
    // Only a picture larger in both directions is reduced, and it still covers the wanted size:
    // 1000 x 500 for 200 x 200 is read as 400 x 200, while 300 x 100 is read in full. A missing
    // size, wanted or found, also means in full.
    if (wanted.width() > 0 && wanted.height() > 0 && size.width() > wanted.width() &&
        size.height() > wanted.height())
        reader.setScaledSize(size.scaled(wanted, Qt::KeepAspectRatioByExpanding));
    return reader.read();
}

// The response must speak in its own thread, or the engine can miss it.
void deliver(const SharedRequest &request, const QByteArray &bytes)
{
    const QImage image = decoded(bytes, request->size);
    // Locked only after the slow decoding, so the response's destructor does not wait for that,
    // and held while posting, so the response cannot vanish meanwhile.
    const QMutexLocker lock(&request->guard);
    Response *response = request->response;
    if (response)
        QMetaObject::invokeMethod(
            response, [response, image] { response->deliver(image); }, Qt::QueuedConnection);
}

bool isPicture(const QByteArray &bytes)
{
    QBuffer buffer;
    buffer.setData(bytes);
    return QImageReader(&buffer).canRead();
}

// Reads and decodes beside the main thread, and asks the network on it.
void serve(const SharedRequest &request)
{
    ImageStore &store = ImageStore::instance();
    const QByteArray stored = store.stored(request->address);
    if (!stored.isEmpty()) return deliver(request, stored);
    QMetaObject::invokeMethod(&store, [&store, request] {
        store.fetch(request->address, &store, [request](const QByteArray &bytes) {
            // The answer comes in the store's thread, and decoding there would hold it up.
            QThreadPool::globalInstance()->start([request, bytes] { deliver(request, bytes); });
        });
    });
}

class Provider : public QQuickAsyncImageProvider
{
public:
    QQuickImageResponse *requestImageResponse(const QString &id, const QSize &size) override
    {
        const auto request = SharedRequest::create();
        request->address = QUrl::fromPercentEncoding(id.toUtf8());
        request->size = size;
        auto *response = new Response(request);
        // Started last: a worker that found no response yet would drop the image, and the engine
        // would wait for good.
        QThreadPool::globalInstance()->start([request] { serve(request); });
        return response;
    }
};

} // namespace

ImageStore &ImageStore::instance()
{
    static ImageStore store;
    return store;
}

QString ImageStore::folder() const { return Files::caches() + QStringLiteral("/Images"); }

QString ImageStore::path(const QString &address) const
{
    // An address has slashes and can be too long for a file name; its hash is 32 plain characters.
    const QByteArray name = QCryptographicHash::hash(address.toUtf8(), QCryptographicHash::Md5).toHex();
    return folder() + u'/' + QString::fromLatin1(name);
}

QByteArray ImageStore::stored(const QString &address) const { return Files::read(path(address)); }

void ImageStore::clear() { QDir(folder()).removeRecursively(); }

void ImageStore::fetch(const QString &address, QObject *context, Done done)
{
    // Looks on the disk even after serve() has done so, since another download may have ended in
    // between. In this case, and for other schemes, `done` runs before fetch() returns.
    const QByteArray bytes = stored(address);
    if (!bytes.isEmpty()) return done(bytes);
    const QString scheme = QUrl(address).scheme();
    if (scheme != u"http" && scheme != u"https") return done({});
    auto &waiting = m_waiting[address];
    waiting.append({context, std::move(done)});
    // The first caller sends the request and the later ones only join the list: three callers at
    // once make one download.
    if (waiting.size() > 1) return;
    HttpRequest request{"GET", address, {}, {}, 15'000};
    HttpClient::instance().send(request, this, [this, address](const HttpReply &reply) {
        // A page in the picture's place, such as a network's login, must not stay on the disk.
        arrived(address, reply.status == 200 && isPicture(reply.body) ? reply.body : QByteArray());
    });
}

void ImageStore::arrived(const QString &address, const QByteArray &bytes)
{
    // A failure leaves no file, so the next fetch() asks the network again.
    if (!bytes.isEmpty() && QDir().mkpath(folder())) Files::replace(path(address), bytes);
    // Taken out before the callbacks run, so that one that fetches the same address again starts a
    // new round and does not change the list under this loop.
    const auto waiting = m_waiting.take(address);
    for (const auto &[context, done] : waiting)
        if (context) done(bytes);
}

QQuickAsyncImageProvider *ImageStore::makeProvider() { return new Provider; }
