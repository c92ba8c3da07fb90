#pragma once

#include "../GoldPayment.h"

// The cashier desk: what is paid to whom, a remark and the trade password.
class GoldDeskViewController : public ViewController
{
    Q_OBJECT
public:
    explicit GoldDeskViewController(SharedPayment payment);
};
