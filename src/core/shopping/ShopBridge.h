#pragma once

#include "OwnerChat.h"
#include "ShopPayments.h"
#include "ShopWish.h"

#include <core/web/bridges/SessionHandOver.h>
#include <core/web/screen/WebScreen.h>

// Does for a shop's pages what they ask of the app, and guards the way back from a payment. It is asked after
// the screen's own rules. The screen keeps it as a member.
class ShopBridge : public QObject
{
public:
    // How the list of orders is loaded again.
    struct ListLoad
    {
        bool withCredential = false;
        bool waits = false;        // under the waiting sign
        bool ignoresCache = false; // emptying it would end the session that the shop keeps in a cookie
        QString title = {};        // of the screen from then on
    };
    // What the containers do differently.
    struct Manner
    {
        QList<ShopRow> rows;
        ShopAddresses addresses;
        QColor color = {}; // of the screens that it opens; none: the theme's
        bool checksBinding = false;
        ListLoad afterPayment = {};
        ListLoad afterGivingUp = {};
        // With what the screen begins, also once its user has gone.
        PageRequestMaker start = {};
    };

    ShopBridge(WebScreen *screen, Manner manner);

    const ShopAddresses &addresses() const { return m_manner.addresses; }
    // The address asks the app for something, and leads to no page.
    bool isCommand(const PageNavigation &navigation) const;

    // Loads what its screen begins with.
    void start() { m_screen->load(m_manner.start); }
    // Tells the page on display who reads, unless it is a visitor.
    void giveUser();
    // A login no longer leads on to what has asked for it.
    void ignoreLogins() { m_handOver.ignoreLogins(); }

    AddressTest isCommodityList() const;
    // For the screen's back rules.
    AddressTest isOrderList() const;
    // On a payment page: asks first, and then goes to the list.
    BackRule leavingPayment();
    // On the cashier's last pages: returns to the payment page, when there has been one.
    BackRule returnFromCashier();

private:
    WebPage::Verdict decide(const PageNavigation &navigation);
    void act(ShopRow row, const PageNavigation &navigation);
    void download(const QString &address);
    void contactOwner(const QString &address);
    void askBeforeLeavingPayment();
    using OrderList = QString (ShopAddresses::*)(const QString &userId) const;
    void loadList(OrderList list, const ListLoad &how);
    AddressTest isPaymentPage() const;
    void followUser();

    WebScreen *m_screen;
    Manner m_manner;
    SessionHandOver m_handOver;
    ShopPayments m_payments;
    OwnerChat m_ownerChat;
    QString m_payURL;   // the last payment page that has come
    QString m_customer; // whose pages may be on display; empty for a visitor
};
