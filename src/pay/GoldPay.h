#pragma once

#include "GoldPayment.h"

struct ZVMessageEntity;

// The pay desk's one entrance. A host names whom to tell and the colour of its bars, and then begins a
// payment on its navigation. One payment runs at a time: another wish meanwhile is dropped.
class GoldPay : public QObject
{
    Q_OBJECT
public:
    // From the first call on it turns the pushes about orders into notifications.
    static GoldPay &ShareGoldPayInstance();

    void setGoldPayDelegete(PayResultDelegate host) { m_host = std::move(host); }
    void setNaviGationBarColor(const QColor &color) { m_gpNavColor = color; }

    // With coins: over the cashier desk, or first over the screen that sets a trade password. Dictionary:
    // "UserID", "HttpAuthHeader", "amountMoney", "payee", "payId", "payorInfoDefault", "outTradeId",
    // "notifyUrl", "AppId".
    void showGoldPayWithNavigationController(NavigationController *navigation, const QVariantMap &dataSource,
                                             ViewController *lastViewController = nullptr);
    // At an outside cashier. Dictionary: "outTradeId", "payeeId", "money", "subject", "appId", "notifyUrl",
    // "HttpAuthHeader".
    void pushGoldAlipayViewCotrollerWithNavigationController(NavigationController *navigation,
                                                             const QVariantMap &parameters,
                                                             ViewController *alipayViewController = nullptr);
    // The same on the navigation of the screen that is to be told.
    void aliPayWithDict(const QVariantMap &parameters);
    // Ends what is still looked up for this host: no desk opens for it any more. One that is open stays.
    void giveUp(const QObject *host);
    // For a trade password that the user has forgotten.
    void getBackPayPasswordWithNavigationController(NavigationController *navigation, ViewController *screen);

    // For hosts that pay outside by themselves: tells the order service that this order is paid.
    QVariantMap dicAliPay; // "AppId", "orderId"
    void alipayUpdateCommodityOrder(QObject *context, std::function<void(bool updated)> answer);
    // What a POST of the text is answered with status 200, or nothing. The credential goes to the platform
    // only.
    static void getContentFromURL(const QString &address, const QString &body, const QString &credential,
                                  QObject *context, std::function<void(const QByteArray &)> answer);

    static void goldReceiveMessage(const ZVMessageEntity &message);
    static void sendLocalNotification(const QVariantMap &order);

private:
    using Answer = std::function<void(const LibraryReply &)>;

    GoldPay();
    bool transting() const;
    SharedPayment begin(NavigationController *navigation, const QVariantMap &dataSource,
                        ViewController *last);
    // The answer follows while the payment's user is there and its host is in front.
    static void ask(const SharedPayment &payment, const LibraryCall &call, Answer answer);
    static void judgeMentIsOrNotBindPhone(const SharedPayment &payment, std::function<void()> isBound);
    static void offerBinding(const SharedPayment &payment);
    static void openDesk(const SharedPayment &payment, const LibraryReply &hasPassword);
    static void openCashier(const SharedPayment &payment, const LibraryReply &reply);

    PayResultDelegate m_host;
    QColor m_gpNavColor;
    std::weak_ptr<GoldPayment> m_payment; // the latest
};
