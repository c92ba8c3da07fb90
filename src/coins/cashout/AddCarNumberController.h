#pragma once

#include "CashOutScreen.h"
#include "WithdrawAccount.h"

#include <QSet>

// The form that binds a bank card.
class AddCarNumberController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *userName MEMBER m_userName CONSTANT)
    Q_PROPERTY(FormField *bankName MEMBER m_bankName CONSTANT)
    Q_PROPERTY(FormField *bankNumber MEMBER m_bankNumber CONSTANT)
    Q_PROPERTY(bool forCompany MEMBER m_isForCompany NOTIFY typeChanged)
public:
    explicit AddCarNumberController(const GMInitParameters &parameters,
                                    const QList<WithdrawAccount> &formerAccounts = {});

    // The card is a person's, or a company's.
    Q_INVOKABLE void onClickPrompt() { setForCompany(false); }
    Q_INVOKABLE void onClickPublic() { setForCompany(true); }
    Q_INVOKABLE void sumbitCardInformation();

Q_SIGNALS:
    void typeChanged();

protected:
    void backBtnClicked() override;

private:
    void setForCompany(bool isForCompany);
    // What is wrong with the form; empty when it can be sent.
    QString fault() const;
    void requestData();
    bool hasNew(const QString &number, const LibraryReply &accounts) const;
    void bound();
    void failed(const LibraryReply &reply);

    QList<WithdrawAccount> m_formerAccounts;
    FormField *m_userName, *m_bankName, *m_bankNumber;
    bool m_isForCompany = false;
    QSet<QString> m_uncertain; // numbers that were sent, and nobody said what became of them
};
