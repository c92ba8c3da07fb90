#include "LaunchImageTransition.h"

#include <QFile>
#include <QJsonObject>
#include <QTimer>
#include <core/NetEngine.h>
#include <core/UserControl.h>
#include <kit/ImageStore.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>

namespace {

const QString pictureKey = QStringLiteral("StartImg");

// Both count from the next start on.
void keepForNextStart(const BSAPIResponse &response)
{
    if (response.retCode != BSAPIResponse::Success) return;
    const QJsonObject reply = response.jsonResponse.toObject().value(QStringLiteral("Data")).toObject();
    const int face = int(Values::integer(reply.value(QStringLiteral("FaceStyle"))));
    if (face > 0) UserControl::setTheme(face);
    const QString picture = Values::text(reply.value(pictureKey));
    UserDefaults::standard().set(pictureKey, picture);
    if (!picture.isEmpty())
        ImageStore::instance().fetch(picture, &ImageStore::instance(), [](const QByteArray &) {});
}

} // namespace

LaunchImageTransition::LaunchImageTransition(ViewController *screen)
    : ViewController(QStringLiteral("News/Frame/LaunchImageView.qml")), m_screen(screen)
{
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

void LaunchImageTransition::viewDidAppear()
{
    // After the first frame, so that people see the image before the home screen is built.
    QTimer::singleShot(0, this, [this] {
        if (m_screen && !m_screen->carrier()) addChild(m_screen, ScreenList::Slide::Fade);
    });
}
