#pragma once

#include "CashOutScreen.h"
#include "WithdrawAccount.h"

#include <kit/screens/RecordList.h>

// The accounts to which coins can be cashed out: one is picked, others can be added and deleted.
class SelectBankViewController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *accounts READ accounts CONSTANT)
    Q_PROPERTY(QString picked READ picked NOTIFY changed)
    Q_PROPERTY(bool editing MEMBER m_isEditing NOTIFY changed)
public:
    explicit SelectBankViewController(const GMInitParameters &parameters);

    QAbstractItemModel *accounts() { return &m_accounts; }
    // The id of the account that is to be paid: the saved one, else the first. Empty without accounts.
    QString picked() const;

    Q_INVOKABLE void pick(const QString &id);
    Q_INVOKABLE void remove(const QString &id);
    Q_INVOKABLE void ClickToAddBankNumber();
    // Shows the buttons that delete accounts, or hides them.
    Q_INVOKABLE void ClickTodelectBankNumber();
    Q_INVOKABLE void goToWithDrawals();

Q_SIGNALS:
    void changed();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override;
    void backBtnClicked() override;

private:
    void load(const QString &sign);
    void show(const QList<WithdrawAccount> &accounts);
    void removed(const QString &id, const LibraryReply &reply);
    void setEditing(bool editing);
    bool has(const QString &id) const;

    RecordList<WithdrawAccount> m_accounts;
    bool m_isEditing = false;
    bool m_isReload = false; // the list may have grown since it was shown
};
