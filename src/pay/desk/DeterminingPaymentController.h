#pragma once

#include "../GoldPayment.h"

// Shows the payment once more, and sends it.
class DeterminingPaymentController : public ViewController
{
    Q_OBJECT
public:
    DeterminingPaymentController(SharedPayment payment, const QString &passWord);
};
