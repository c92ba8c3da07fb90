#pragma once

#include <account/forms/AccountScreen.h>

// The text of the usage agreement.
class ZVMAPPProtocolViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString text READ text CONSTANT)
public:
    ZVMAPPProtocolViewController();

    QString text() const;
};
