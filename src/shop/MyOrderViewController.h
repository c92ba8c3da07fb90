#pragma once

#include <core/shopping/OrderScreen.h>

// The reader's orders, as "我的" opens them.
class MyOrderViewController : public OrderScreen
{
    Q_OBJECT
public:
    MyOrderViewController();

private:
    static QString orders();
};
