#pragma once

#include "AccountScreen.h"

// The text of the usage agreement, over everything else until it is closed.
class ZVMAPPProtocolViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString text READ text CONSTANT)
public:
    ZVMAPPProtocolViewController();
    static void present();

    QString text() const;
    void back() override;
};
