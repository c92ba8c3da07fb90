#pragma once

#include <account/forms/AccountScreen.h>

class EmailFindPasswordViewController;
class NewPhoneFindPWDViewController;

// Where somebody who forgot the password chooses between phone and e-mail.
class ForgetPasswordViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit ForgetPasswordViewController(QObject *keeper);

    Q_INVOKABLE void toPhoneFindPasswordView();
    Q_INVOKABLE void toEmailFindPasswordView();

private:
    NewPhoneFindPWDViewController *m_phoneFind = nullptr;
    EmailFindPasswordViewController *m_emailFind = nullptr;
};
