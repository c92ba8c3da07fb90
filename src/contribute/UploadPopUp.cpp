#include "UploadPopUp.h"

#include <kit/screens/PhoneWindow.h>

UploadPopUp::UploadPopUp() : ViewController(u"News/Contribute/UploadPopUpView.qml"_s)
{
    setFrame({0, 234, 320, 74});
}

UploadPopUp::~UploadPopUp() { unlock(); }

UploadPopUp *UploadPopUp::show(ViewController *locked)
{
    if (!PhoneWindow::key()) return nullptr;
    auto *popUp = new UploadPopUp;
    if (locked) {
        popUp->m_shield = new ViewController(u"News/Contribute/UploadShield.qml"_s);
        locked->addChild(popUp->m_shield);
    }
    PhoneWindow::key()->lay(popUp);
    return popUp;
}

void UploadPopUp::unlock()
{
    if (ViewController *shield = std::exchange(m_shield, nullptr)) shield->leaveCarrier();
}

void UploadPopUp::setProgress(double fraction)
{
    m_progress = qBound(0.0, fraction, 1.0);
    Q_EMIT progressChanged();
}
