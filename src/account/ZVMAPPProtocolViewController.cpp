#include "ZVMAPPProtocolViewController.h"

#include <QFile>
#include <kit/Files.h>
#include <kit/PhoneWindow.h>

ZVMAPPProtocolViewController::ZVMAPPProtocolViewController()
    : AccountScreen(QStringLiteral("AgreementView.qml"), QStringLiteral("使用协议"), nullptr)
{
}

void ZVMAPPProtocolViewController::present()
{
    if (PhoneWindow *window = PhoneWindow::key())
        window->lay(new ZVMAPPProtocolViewController, ScreenList::Slide::Fade);
}

QString ZVMAPPProtocolViewController::text() const
{
    QFile file(Files::bundle() + QStringLiteral("/LoginAndRegisterResources.bundle/agreement.txt"));
    return file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

void ZVMAPPProtocolViewController::back()
{
    if (PhoneWindow *window = PhoneWindow::key()) window->remove(this, ScreenList::Slide::Fade);
}
