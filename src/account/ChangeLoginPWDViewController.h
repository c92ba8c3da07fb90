#pragma once

#include "AccountField.h"
#include "AccountScreen.h"

// Changes the login password of the account that is logged in.
class ChangeLoginPWDViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(AccountField *currentPWD READ currentPWD CONSTANT)
    Q_PROPERTY(AccountField *setUp READ setUp CONSTANT)
    Q_PROPERTY(AccountField *confirmNewPWD READ confirmNewPWD CONSTANT)
public:
    explicit ChangeLoginPWDViewController(QObject *keeper);

    AccountField *currentPWD() const { return m_currentPWD; }
    AccountField *setUp() const { return m_setUp; }
    AccountField *confirmNewPWD() const { return m_confirmNewPWD; }

    Q_INVOKABLE void confirmBtnClicked();
    void back() override;

private:
    AccountField *passwordField(const char *name, const char *placeholderKey);
    QString fault(const QString &storedPassword) const;

    AccountField *m_currentPWD, *m_setUp, *m_confirmNewPWD;
};
