#pragma once

#include "../GoldPayment.h"

#include <core/forms/FormScreen.h>

// The cashier desk: what is paid to whom, a remark and the trade password.
class GoldDeskViewController : public FormScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString payee READ payee CONSTANT)
    Q_PROPERTY(QString amountMoney READ amountMoney CONSTANT)
    Q_PROPERTY(FormField *textfieldRemarks MEMBER m_textfieldRemarks CONSTANT)
    Q_PROPERTY(FormField *textFieldPassWord MEMBER m_textFieldPassWord CONSTANT)
public:
    explicit GoldDeskViewController(SharedPayment payment);

    QString payee() const { return m_payment->payee(); }
    QString amountMoney() const { return m_payment->amountText(); }

    Q_INVOKABLE void goToPayment();
    // The trade password is forgotten.
    Q_INVOKABLE void getBackPayPassword();

protected:
    void backBtnClicked() override { m_payment->giveUp(); }

private:
    QString deteString() const;
    QString flaw() const;

    SharedPayment m_payment;
    QString m_defaultRemark;
    FormField *m_textfieldRemarks, *m_textFieldPassWord;
};
