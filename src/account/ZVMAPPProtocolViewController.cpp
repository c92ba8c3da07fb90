#include "ZVMAPPProtocolViewController.h"

#include <QFile>
#include <kit/Files.h>

ZVMAPPProtocolViewController::ZVMAPPProtocolViewController()
    : AccountScreen({.viewFile = QStringLiteral("AgreementView.qml"), .title = QStringLiteral("使用协议")},
                    nullptr)
{
}

QString ZVMAPPProtocolViewController::text() const
{
    QFile file(Files::bundle() + QStringLiteral("/LoginAndRegisterResources.bundle/agreement.txt"));
    if (!file.open(QFile::ReadOnly)) qWarning("the usage agreement is missing");
    return QString::fromUtf8(file.readAll()).trimmed();
}
