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
    // The same, but somebody whose login the platform refuses gets the form.
    void showLoginView(ViewController *superView);
    // The back button closes the login form and then tells the caller.
    void showLoginView(ViewController *superView, std::function<void()> left);
    void showLoginViewUPView(ViewController *superView);
    void showAccountSecurityView(ViewController *superView);
    // The flag counts when the screen is made: 1 for modules that need a phone number before they go on.
    void showPhoneAccountBindView(ViewController *superView, int flag);
    // Takes the login form away at once, without a slide.
    void removeLoginView();
    // After a registration or a new password: the login screen slides out and takes along this form, and
    // what lies between them.
    void findAndRegisteRetToView(ViewController *form);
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
