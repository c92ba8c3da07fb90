#pragma once

#include <account/forms/PhoneCodeScreen.h>

// Sets a new password for an account that is named by a phone number.
class NewPhoneFindPWDViewController : public PhoneCodeScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit NewPhoneFindPWDViewController(QObject *keeper);

    Q_INVOKABLE void submitBtnClicked();
};
