#pragma once

#include "CashOutScreen.h"
#include "WithdrawAccount.h"

// One line of the summary.
struct CashOutRow
{
    Q_GADGET
    QML_VALUE_TYPE(cashOutRow)
    Q_PROPERTY(QString information MEMBER information)
    Q_PROPERTY(QString content MEMBER content)
public:
    QString information;
    QString content;
};

// Shows what is about to be cashed out, and to whom.
class CashOutViewController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QList<CashOutRow> withdrawal READ withdrawalRows CONSTANT)
    Q_PROPERTY(QList<CashOutRow> account READ accountRows CONSTANT)
public:
    CashOutViewController(const GMInitParameters &parameters, const Withdrawal &withdrawal);

    // Leads those who have no trade password to the screen that sets one.
    Q_INVOKABLE void nextToWithDrawals();

private:
    QList<CashOutRow> withdrawalRows() const;
    QList<CashOutRow> accountRows() const;
    void passwordKnown(const LibraryReply &reply);

    Withdrawal m_withdrawal;
};
