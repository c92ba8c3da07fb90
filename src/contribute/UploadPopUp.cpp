/*
 * Lays a pop-up with the progress over the key window, and a shield over the screen that it is to
 * lock. The two are bound together: show() makes both, and the shield goes when the pop-up
 * disappears or is destroyed, whichever comes first. Their views can be compiled beforehand by
 * prepare().
 */
#include "UploadPopUp.h"

#include <QQmlComponent>
#include <kit/screens/PhoneWindow.h>

namespace {

constexpr QLatin1StringView popUpViewFile{"News/Contribute/UploadPopUpView.qml"},
    shieldViewFile{"News/Contribute/UploadShield.qml"};

} // namespace

UploadPopUp::UploadPopUp() : ViewController(popUpViewFile) { setFrame({0, 234, 320, 74}); }

UploadPopUp::~UploadPopUp() { unlock(); }

// The components keep what was compiled for as long as the screen's view lives.
void UploadPopUp::prepare(const ViewController *screen)
{
    QQuickItem *view = screen->existingItem();
    if (!view) return;
    // Named after its file, a component is found again on the next call and not made twice.
    for (const QString file : {popUpViewFile, shieldViewFile})
        if (!view->findChild<QQmlComponent *>(file, Qt::FindDirectChildrenOnly))
            (new QQmlComponent(qmlEngine(view), QUrl(u"qrc:/qml/"_s + file), QQmlComponent::Asynchronous,
                               view))
                ->setObjectName(file);
}

UploadPopUp *UploadPopUp::show(ViewController *locked)
{
    if (!PhoneWindow::key()) return nullptr;
    auto *popUp = new UploadPopUp;
    if (locked) {
        popUp->m_shield = new ViewController(shieldViewFile);
        locked->addChild(popUp->m_shield);
    }
    PhoneWindow::key()->lay(popUp);
    return popUp;
}

void UploadPopUp::unlock()
{
    // The pointer is emptied first, so the second of the two calls finds nothing to do.
    if (ViewController *shield = std::exchange(m_shield, nullptr)) shield->leaveCarrier();
}

void UploadPopUp::setProgress(double fraction)
{
    m_progress = qBound(0.0, fraction, 1.0);
    Q_EMIT progressChanged();
}
