#pragma once

#include <QSet>
#include <account/forms/AccountScreen.h>
#include <account/forms/CodeButton.h>

// Binds a phone number to the account that is logged in, and posts "BindPhoneSuccess" when that is done.
class PhoneAccountBindViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *phoneNo MEMBER m_phoneNo CONSTANT)
    Q_PROPERTY(FormField *autoCode MEMBER m_autoCode CONSTANT)
    Q_PROPERTY(CodeButton *authCodeButton MEMBER m_authCodeButton CONSTANT)
public:
    // Who asks for the screen: "my account", or a module that needs a phone number before it goes on.
    enum Flag { ForAccount, ForModule };

    PhoneAccountBindViewController(QObject *keeper, int flag);

    Q_INVOKABLE void authCodeBtnClicked();
    Q_INVOKABLE void bindBtnClicked();
    void back() override;

private:
    QString fault() const;
    void answered(const QPointer<Hud> &sign, const LoginLibraryReply &reply);
    void failed(const QString &phone, const LoginLibraryReply &reply);
    void tellBound();
    void closeAsBound();

    int m_flag;
    FormField *m_phoneNo, *m_autoCode;
    CodeButton *m_authCodeButton;
    QSet<QString> m_uncertain; // numbers that were sent, and nobody said what became of them
};
