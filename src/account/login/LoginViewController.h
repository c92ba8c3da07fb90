#pragma once

#include "OtherServices.h"
#include "ThirdPartyViewController.h"

#include <account/forms/AccountScreen.h>
#include <kit/screens/RecordList.h>

class ForgetPasswordViewController;
class NewRegisterViewController;

// The login form, with the ways to registration, to a new password and to other services' accounts.
class LoginViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *userName MEMBER m_userName CONSTANT)
    Q_PROPERTY(FormField *passWord MEMBER m_passWord CONSTANT)
    Q_PROPERTY(bool isRememberPassWord READ isRememberPassWord NOTIFY rememberChanged)
    Q_PROPERTY(QAbstractItemModel *otherServices READ otherServices CONSTANT)
public:
    explicit LoginViewController(QObject *keeper);

    bool isRememberPassWord() const { return m_isRememberPassWord; }
    QAbstractItemModel *otherServices() { return &m_otherServices; }
    // What the back button does in place of closing the screen; nothing special when it is empty.
    void setReturnBtn(std::function<void()> action) { m_returnBtn = std::move(action); }

    // Puts in what the login record remembers; at each showing.
    void fill();
    Q_INVOKABLE void login();
    // The tick was tapped: turns the choice round.
    Q_INVOKABLE void setIsRememberPassWord();
    Q_INVOKABLE void forgetPassword();
    // Opens the portal's page for the other service of this type.
    Q_INVOKABLE void longinAction(int type);
    // Shows the usage agreement.
    Q_INVOKABLE void zvxyAction();
    void back() override;

Q_SIGNALS:
    void rememberChanged();

protected:
    void backBtnClicked() override { m_returnBtn ? m_returnBtn() : back(); }

private:
    struct Attempt
    {
        QString account, password;
        bool throughOtherService = false;
    };
    void remember(bool remembers);
    void toRegisterView();
    void loginWithName(const ThirdPartyViewController::Result &result);
    void send(const Attempt &attempt);
    void answered(const Attempt &attempt, const LoginLibraryReply &reply);
    bool complete(const Attempt &attempt, const LoginLibraryReply &reply);

    FormField *m_userName, *m_passWord;
    bool m_isRememberPassWord = false;
    bool m_isLoggingIn = false;
    RecordList<OtherService> m_otherServices;
    std::function<void()> m_returnBtn;
    NewRegisterViewController *m_register = nullptr;
    ForgetPasswordViewController *m_forgetPassword = nullptr;
    QPointer<ThirdPartyViewController> m_patyViewC;
};
