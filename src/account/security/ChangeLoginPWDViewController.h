#pragma once

#include <account/forms/AccountScreen.h>

// Changes the login password of the account that is logged in.
class ChangeLoginPWDViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(AccountField *currentPWD MEMBER m_currentPWD CONSTANT)
    Q_PROPERTY(AccountField *setUp MEMBER m_setUp CONSTANT)
    Q_PROPERTY(AccountField *confirmNewPWD MEMBER m_confirmNewPWD CONSTANT)
public:
    explicit ChangeLoginPWDViewController(QObject *keeper);

    Q_INVOKABLE void confirmBtnClicked();
    void back() override;

private:
    QString fault() const;

    AccountField *m_currentPWD, *m_setUp, *m_confirmNewPWD;
};
