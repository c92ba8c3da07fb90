#pragma once

#include "AccountField.h"
#include "AccountScreen.h"
#include "UsageAgreement.h"

// Registers an account that is named by an e-mail address; a mail with a link confirms it.
class EmailRegisterViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(AccountField *emailAddress READ emailAddress CONSTANT)
    Q_PROPERTY(AccountField *passWord READ passWord CONSTANT)
    Q_PROPERTY(UsageAgreement *agreement READ agreement CONSTANT)
public:
    explicit EmailRegisterViewController(QObject *keeper);

    AccountField *emailAddress() const { return m_emailAddress; }
    AccountField *passWord() const { return m_passWord; }
    UsageAgreement *agreement() const { return m_agreement; }

    Q_INVOKABLE void registerBtnClicked();
    void back() override;

private:
    void answered(const LoginLibraryReply &reply);
    void returnToStart();
    void empty();

    AccountField *m_emailAddress, *m_passWord;
    UsageAgreement *m_agreement;
};
