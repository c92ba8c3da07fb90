#pragma once

#include "../GoldPayment.h"

#include <core/web/screen/WebScreen.h>

// The outside cashier at which an order is paid online. Whether it is paid is told by the page on which the
// reader leaves.
class GoldAlipayViewController : public WebScreen
{
    Q_OBJECT
public:
    GoldAlipayViewController(SharedPayment payment, const QString &address);

private:
    // The order service hears it while the cashier leads back to the platform.
    void updateAlipayCommodityOrder() const;
    void leaveAs(bool isPaid);

    SharedPayment m_payment;
};
