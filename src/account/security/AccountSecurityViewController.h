#pragma once

#include "AccountNames.h"
#include "AccountRow.h"
#include "OtherServiceBindings.h"

#include <account/forms/AccountScreen.h>
#include <kit/screens/RecordList.h>

class ChangeLoginPWDViewController;
class EmailAccountBindViewController;
class PhoneAccountBindViewController;

// "My account": what the account is bound to, its passwords, and the way out.
class AccountSecurityViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    explicit AccountSecurityViewController(QObject *keeper);

    RecordList<AccountRow> *rows() { return &m_rows; }

    // Builds the rows anew from the login record and then from the services; at each showing, and after a
    // login meanwhile.
    void customInit();
    Q_INVOKABLE void didSelectRow(const AccountRow &row);
    // The button of the other service of this type: binds or unbinds.
    Q_INVOKABLE void clientAction(int type);
    Q_INVOKABLE void logoutBtnClicked();

protected:
    void viewDidLoad() override { m_bindings.refresh(); }

private:
    void reloadRows();
    void askForAccounts();
    void bindPhone();
    void bindEmail();
    void certify();
    void changeLoginPassword();
    void changeTradePassword();
    void queryPasswordQuestionState();
    void openTradePassword(TradePassword purpose);
    void closeForms();
    void giveWayToLogin();

    AccountNames m_names;
    OtherServiceBindings m_bindings;
    RecordList<AccountRow> m_rows;
    QHash<QString, QString> m_passwordQuestionSet; // by user: the last answer stands when a check fails
    PhoneAccountBindViewController *m_phoneBind = nullptr;
    EmailAccountBindViewController *m_emailBind = nullptr;
    ChangeLoginPWDViewController *m_changeLoginPWD = nullptr;
};
