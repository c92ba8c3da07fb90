#pragma once

#include <session/ServiceLibrary.h>

// Tells the order service that an order is paid.
struct OrderUpdate
{
    enum class Payment { Coins = 0, Outside = 2, Cashier = 3 };

    QString body() const;
    // Why the order is not marked as paid; a null text when it is. One that has been marked before counts.
    static QString failureIn(const LibraryReply &reply);
    static QString requestFailed() { return u"订单请求失败!"_s; }

    QString appId, orderId, userId;
    Payment payment;
};
