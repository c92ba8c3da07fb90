#pragma once

#include "../GoldPayment.h"

#include <core/forms/FormScreen.h>
#include <core/writing/input/GrowingField.h>
#include <kit/Clock.h>

// Shows the payment once more, and sends it.
class DeterminingPaymentController : public FormScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString payee READ payee CONSTANT)
    Q_PROPERTY(QString amountMoney READ amountMoney CONSTANT)
    Q_PROPERTY(GrowingField *remarks READ remarks CONSTANT)
public:
    // The password as it travels.
    DeterminingPaymentController(SharedPayment payment, const QString &passWord);

    QString payee() const { return m_payment->payee(); }
    QString amountMoney() const { return m_payment->amountText(); }
    GrowingField *remarks() { return &m_remarks; }

    Q_INVOKABLE void goToPayment();

protected:
    void backBtnClicked() override;

private:
    SharedPayment m_payment;
    QString m_passWord;
    GrowingField m_remarks;
    bool m_pays = false;        // until the answer or the time-out
    ClockTimer m_offlineNotice; // while it can be read
};
