#include "ZVMAPPProtocolViewController.h"

#include <QFile>
#include <kit/Log.h>
#include <kit/storage/Files.h>

ZVMAPPProtocolViewController::ZVMAPPProtocolViewController()
    : AccountScreen({.viewFile = u"AgreementView.qml"_s, .title = u"使用协议"_s}, nullptr)
{
}

QString ZVMAPPProtocolViewController::text() const
{
    QFile file(Files::bundle() + u"/LoginAndRegisterResources.bundle/agreement.txt"_s);
    if (!file.open(QFile::ReadOnly)) qCWarning(moduleLog, "the usage agreement is missing");
    return QString::fromUtf8(file.readAll()).trimmed();
}
