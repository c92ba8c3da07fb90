#pragma once

#include "UsageAgreement.h"

#include <account/forms/AccountScreen.h>

// Registers an account that is named by an e-mail address; a mail with a link confirms it.
class EmailRegisterViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *emailAddress MEMBER m_emailAddress CONSTANT)
    Q_PROPERTY(FormField *passWord MEMBER m_passWord CONSTANT)
    Q_PROPERTY(UsageAgreement *agreement MEMBER m_agreement CONSTANT)
public:
    explicit EmailRegisterViewController(QObject *keeper);

    // Slides in, ready for a registration.
    void openOver(ViewController *opener);
    Q_INVOKABLE void registerBtnClicked();
    void back() override;

private:
    void send();
    void answered(const LoginLibraryReply &reply);
    void returnToStart();
    void empty();

    FormField *m_emailAddress, *m_passWord;
    UsageAgreement *m_agreement;
};
