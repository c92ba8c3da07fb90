#pragma once

#include "AccountField.h"
#include "AccountScreen.h"
#include "ThirdPartyViewController.h"

class ForgetPasswordViewController;
class NewRegisterViewController;

// The login form, with the ways to registration, to a new password and to other services' accounts.
class LoginViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(AccountField *userName READ userName CONSTANT)
    Q_PROPERTY(AccountField *passWord READ passWord CONSTANT)
    Q_PROPERTY(bool isRememberPassWord READ isRememberPassWord NOTIFY rememberChanged)
public:
    explicit LoginViewController(QObject *keeper);

    AccountField *userName() const { return m_userName; }
    AccountField *passWord() const { return m_passWord; }
    bool isRememberPassWord() const { return m_isRememberPassWord; }
    NewRegisterViewController *registerViewController() const { return m_register; }
    ForgetPasswordViewController *forgetPasswordViewController() const { return m_forgetPassword; }
    ThirdPartyViewController *patyViewC() const { return m_patyViewC; }

    // Puts in what the login record remembers; at each showing.
    void fill();
    Q_INVOKABLE void login();
    Q_INVOKABLE void toggleRememberPassWord();
    Q_INVOKABLE void toRegisterView();
    Q_INVOKABLE void forgetPassword();
    // The service's type as in OtherServices.
    Q_INVOKABLE void longinAction(int service);
    Q_INVOKABLE void zvxyAction();
    void back() override;

Q_SIGNALS:
    void rememberChanged();

private:
    void remember(bool remembers);
    void loginWithName(const QString &name, const QString &password);
    void logIn(const QString &account, const QString &password, bool throughOtherService);
    bool loggedIn(const QString &account, const QString &password, bool throughOtherService,
                  const LoginLibraryReply &reply);

    AccountField *m_userName, *m_passWord;
    bool m_isRememberPassWord = false;
    NewRegisterViewController *m_register = nullptr;
    ForgetPasswordViewController *m_forgetPassword = nullptr;
    QPointer<ThirdPartyViewController> m_patyViewC;
};
