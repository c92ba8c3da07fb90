#pragma once

#include <account/forms/AccountScreen.h>

// Changes the login password of the account that is logged in.
class ChangeLoginPWDViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *currentPWD MEMBER m_currentPWD CONSTANT)
    Q_PROPERTY(FormField *setUp MEMBER m_setUp CONSTANT)
    Q_PROPERTY(FormField *confirmNewPWD MEMBER m_confirmNewPWD CONSTANT)
public:
    explicit ChangeLoginPWDViewController(QObject *keeper);

    Q_INVOKABLE void confirmBtnClicked();
    void back() override;

private:
    QString fault() const;

    FormField *m_currentPWD, *m_setUp, *m_confirmNewPWD;
};
