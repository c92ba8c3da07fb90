#pragma once

#include "AccountField.h"
#include "AccountScreen.h"
#include "CodeButton.h"

// Binds a phone number to the account that is logged in.
class PhoneAccountBindViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(AccountField *phoneNo READ phoneNo CONSTANT)
    Q_PROPERTY(AccountField *autoCode READ autoCode CONSTANT)
    Q_PROPERTY(CodeButton *authCodeButton READ authCodeButton CONSTANT)
public:
    // The flag is 1 for a screen that another module asks for.
    explicit PhoneAccountBindViewController(QObject *keeper, int flag = 0);

    AccountField *phoneNo() const { return m_phoneNo; }
    AccountField *autoCode() const { return m_autoCode; }
    CodeButton *authCodeButton() const { return m_authCodeButton; }
    int flag() const { return m_flag; }

    Q_INVOKABLE void authCodeBtnClicked();
    Q_INVOKABLE void bindBtnClicked();
    void back() override;

private:
    QString fault() const;
    void bind(const QVariantMap &record);
    void bound(const QPointer<Hud> &hud, const QString &message);

    int m_flag;
    AccountField *m_phoneNo, *m_autoCode;
    CodeButton *m_authCodeButton;
};
