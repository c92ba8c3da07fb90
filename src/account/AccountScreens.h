#pragma once

#include <QObject>
#include <functional>

class AccountSecurityViewController;
class LoginViewController;
class PhoneAccountBindViewController;
class ViewController;

// The ways into the account screens. Each screen is made when it is first asked for, kept as long as the
// window, and slides in over whoever asks; without anybody it lies over the window.
class AccountScreens : public QObject
{
    Q_OBJECT
public:
    static AccountScreens &instance();

    // "My account" for those who are logged in, the login form for all others.
    void showAccountManageView(ViewController *superView);
    void showLoginView(ViewController *superView) { showAccountManageView(superView); }
    // The same; the back button closes the login form and then tells the caller.
    void showLoginView(ViewController *superView, std::function<void()> left);
    void showLoginViewUPView(ViewController *superView);
    void showAccountSecurityView(ViewController *superView);
    // The flag counts when the screen is made: 1 for modules that need a phone number before they go on.
    void showPhoneAccountBindView(ViewController *superView, int flag);
    void removeLoginView();
    // After a registration or a new password: closes the login screen.
    void findAndRegisteRetToView();
    // What the login screen's back button does in place of closing it, from the next showing on; an empty
    // action brings the usual button back.
    void customReturnBtn(std::function<void()> action) { m_returnBtn = std::move(action); }

    LoginViewController *loginScreen() const { return m_login; }

private:
    explicit AccountScreens(QObject *window) : QObject(window) {}

    LoginViewController *m_login = nullptr;
    AccountSecurityViewController *m_accountSecurity = nullptr;
    PhoneAccountBindViewController *m_phoneBind = nullptr;
    std::function<void()> m_returnBtn;
};
