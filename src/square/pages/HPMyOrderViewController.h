#pragma once

#include <core/shopping/OrderScreen.h>

// The present user's orders, as the personal page opens them.
class HPMyOrderViewController : public OrderScreen
{
public:
    explicit HPMyOrderViewController(const QColor &navColor);
};
