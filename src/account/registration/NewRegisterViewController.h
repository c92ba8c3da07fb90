#pragma once

#include "UsageAgreement.h"

#include <account/forms/PhoneCodeScreen.h>

class EmailRegisterViewController;

// Registers an account that is named by a phone number.
class NewRegisterViewController : public PhoneCodeScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(UsageAgreement *agreement MEMBER m_agreement CONSTANT)
public:
    explicit NewRegisterViewController(QObject *keeper);

    Q_INVOKABLE void registerBtnClicked();
    Q_INVOKABLE void toEmailRegisterView();
    void back() override;

private:
    UsageAgreement *m_agreement;
    EmailRegisterViewController *m_emailRegister = nullptr;
};
