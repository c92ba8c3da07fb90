/*
 * Shows the picture that an earlier start has stored, asks the platform for the next one, and then
 * adds the given screen as a child. The request leaves in viewDidLoad, the screen reads ahead in
 * itemMade, and viewDidAppear waits for a frame before it calls present. The answer goes to
 * UserDefaults and UserControl, not to this object.
 */
#include "LaunchImageTransition.h"

#include <QFile>
#include <QJsonObject>
#include <QQuickWindow>
#include <QTimer>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

namespace {

const QString pictureKey = u"ZVStartImg"_s;

// The former picture stays until the new one is on the phone.
void keepPicture(const QString &address)
{
    if (address.isEmpty()) return UserDefaults::standard().remove(pictureKey);
    ImageStore::instance().fetch(address, &ImageStore::instance(), [address](const QByteArray &bytes) {
        if (!bytes.isEmpty()) UserDefaults::standard().set(pictureKey, address);
    });
}

void keepForNextStart(const BSAPIResponse &response)
{
    const QJsonValue reply = response.jsonResponse.toObject().value(u"Data"_s);
    // A failed answer ends here and leaves the stored picture alone. Only a successful one with an
    // empty "StartImg" removes it.
    if (response.retCode != BSAPIResponse::Success || !reply.isObject()) return;
    const int face = int(Values::integer(reply[u"FaceStyle"_s]));
    if (face > 0) UserControl::setTheme(face);
    keepPicture(Values::text(reply[u"StartImg"_s]));
}

} // namespace

LaunchImageTransition::LaunchImageTransition(ViewController *screen)
    : ViewController(u"News/Frame/LaunchImageView.qml"_s), m_screen(screen)
{
    // A screen that nobody owns is deleted with this one, even if it is never presented; one with
    // a parent keeps it.
    if (screen && !screen->parent()) screen->setParent(this);
}

QUrl LaunchImageTransition::startPicture()
{
    const QString address = UserDefaults::standard().text(pictureKey);
    const QString path = address.isEmpty() ? QString() : ImageStore::instance().path(address);
    return QFile::exists(path) ? QUrl::fromLocalFile(path) : QUrl();
}

void LaunchImageTransition::viewDidLoad()
{
    // The answer is kept even when this screen is gone by then.
    NetEngine *engine = NetEngine::sharedInstance();
    engine->launchGetFaceAndStartImg(engine, keepForNextStart);
}

// The home's files are read while the window paints the image.
void LaunchImageTransition::itemMade()
{
    ViewController::itemMade();
    if (m_screen) m_screen->readAhead(qmlEngine(existingItem()));
}

// People see the image before the home screen is built.
void LaunchImageTransition::viewDidAppear()
{
    QQuickWindow *window = existingItem() ? existingItem()->window() : nullptr;
    // Without a window no frame would ever call present, so the event loop does.
    if (!window) return QTimer::singleShot(0, this, &LaunchImageTransition::present);
    // Qt may emit frameSwapped on the render thread. Queued, present runs on this object's own
    // thread, and the single shot ends the connection after the first frame.
    const auto once = Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection);
    connect(window, &QQuickWindow::frameSwapped, this, &LaunchImageTransition::present, once);
    // Asks for a frame, as an idle window might swap none and present would wait.
    window->update();
}

void LaunchImageTransition::present()
{
    if (!m_screen || m_screen->carrier()) return;
    addChild(m_screen);
    Q_EMIT presented();
}
