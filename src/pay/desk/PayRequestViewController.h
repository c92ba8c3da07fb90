#pragma once

#include "../GoldPayment.h"

// How a payment with coins has ended.
class PayRequestViewController : public ViewController
{
    Q_OBJECT
public:
    PayRequestViewController(SharedPayment payment, const QVariantMap &result);
};
