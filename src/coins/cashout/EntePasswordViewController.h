#pragma once

#include "CashOutScreen.h"
#include "WithdrawAccount.h"

// Takes the trade password and sends the withdrawal, once for each confirmation.
class EntePasswordViewController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(FormField *passWord MEMBER m_passWord CONSTANT)
public:
    EntePasswordViewController(const GMInitParameters &parameters, const Withdrawal &withdrawal);

    // Until the answer is there, the screen takes neither taps nor keys.
    bool isCovered() const override { return m_isSending || CashOutScreen::isCovered(); }
    Q_INVOKABLE void GoToWithDraws();

private:
    void requestData();
    void setSending(bool isSending);
    void answered(const LibraryReply &reply);

    Withdrawal m_withdrawal;
    FormField *m_passWord;
    bool m_isSending = false;
};
