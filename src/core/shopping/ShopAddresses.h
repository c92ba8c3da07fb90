#pragma once

#include <QString>

// The hosts that a shop's container talks to, with their ports, and the addresses that it builds on them.
// Every value in a query is escaped.
struct ShopAddresses
{
    // With the deployment's prefix before each host, or with another in its place.
    static ShopAddresses inEnvironment();
    static ShopAddresses withPrefix(const QString &prefix);

    QString inShop(const QString &path) const;
    QString orderList(const QString &userId) const;
    // Names the customer, when an official account is logged in.
    QString promotionWall() const;
    // The same after an order has changed.
    QString renewedOrderList(const QString &userId) const;
    // Where a shared order or commodity leads.
    QString order(const QString &appId, const QString &orderId) const;
    QString commodity(const QString &appId, const QString &commodityId) const;
    QString shareRules() const;
    QString recharge(const QString &userId) const;

    QString orderUpdate() const;
    QString paymentNotice() const;
    QString bindingCheck() const;
    QString payeeLookup() const;

    QString prefix;
    QString shop, pay, app, user;
    QString bareShop, barePay; // as they stand in an address of any environment
    QString cashier;           // an outside party: it is no host of the platform
};
