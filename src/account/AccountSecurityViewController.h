#pragma once

#include "AccountNames.h"
#include "AccountScreen.h"
#include "OtherServiceBindings.h"

#include <kit/RecordList.h>

class ChangeLoginPWDViewController;
class EmailAccountBindViewController;
class PhoneAccountBindViewController;

// One line of "my account".
struct AccountRow
{
    Q_GADGET
    QML_VALUE_TYPE(accountRow)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString detail MEMBER detail)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(int service MEMBER service)
    Q_PROPERTY(bool bound MEMBER bound)
    Q_PROPERTY(bool opens MEMBER opens)
    Q_PROPERTY(bool endsSection MEMBER endsSection)

public:
    bool operator==(const AccountRow &) const = default;

    QString title;
    QString detail;
    QString picture = {};
    int service = 0; // of the rows that bind another service's account
    bool bound = false;
    bool opens = true; // shows an arrow
    bool endsSection = false;
};

// "My account": what the account is bound to, its passwords, and the way out.
class AccountSecurityViewController : public AccountScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    explicit AccountSecurityViewController(QObject *keeper);

    QAbstractItemModel *rows() { return &m_rows; }
    const QList<AccountRow> &shownRows() const { return m_rows.records(); }

    // Builds the rows anew from the login record and then from the services; at each showing.
    void customInit();
    Q_INVOKABLE void didSelectRow(int row);
    // The button of another service: binds or unbinds.
    Q_INVOKABLE void clientAction(int service);
    Q_INVOKABLE void logoutBtnClicked();

    PhoneAccountBindViewController *phoneAccountBindViewController() const { return m_phoneBind; }
    EmailAccountBindViewController *emailAccountBindViewController() const { return m_emailBind; }
    ChangeLoginPWDViewController *changeLoginPWDViewController() const { return m_changeLoginPWD; }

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
    void recoverTradePassword();

    QString m_userName;
    AccountNames m_names;
    OtherServiceBindings m_bindings;
    RecordList<AccountRow> m_rows;
    QString m_passwordQuestionSet; // kept from check to check
    PhoneAccountBindViewController *m_phoneBind = nullptr;
    EmailAccountBindViewController *m_emailBind = nullptr;
    ChangeLoginPWDViewController *m_changeLoginPWD = nullptr;
};
