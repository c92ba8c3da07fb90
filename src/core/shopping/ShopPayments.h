#pragma once

#include "ShopAddresses.h"

#include <QColor>
#include <QObject>
#include <QPointer>
#include <QVariantMap>
#include <core/doors/PaymentDoors.h>
#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <optional>

class Alert;
class Hud;
class WebScreen;
struct LibraryCall;
struct LibraryReply;

// The ways from a page's command to a settled order. Each is one chain of calls, and while it runs, or while
// another screen lies over this one, further commands are dropped. A chain whose page or screen has been left
// by its way back, or whose user has left, goes no further. The screen keeps it as a member.
class ShopPayments : public QObject
{
    Q_OBJECT
public:
    struct Manner
    {
        ShopAddresses addresses = {};
        QColor color = {};          // of the pay desk
        bool checksBinding = false; // before coins: the account needs a phone number or a mail address
        bool waitsForCoins = false; // under a sign until the desk opens, as an online payment always does
        // In place of the shop's own:
        QString payeeLookup = {};
        QString paymentNotice = {};
        std::function<QString()> balance = {}; // known already
    };

    ShopPayments(WebScreen *screen, Manner manner);
    ~ShopPayments() override { end(); }

    // Each takes the page's whole address.
    void payOnDelivery(const QString &address);
    void payWithCoins(const QString &address);
    void payOnline(const QString &address);
    // Gives up what was asked for: no pay desk opens for it any more.
    void end();
    // The same, and asks whether to leave the page on which an order is paid.
    void askBeforeLeaving(const QString &title, const QString &question, std::function<void()> leave);

    // The JSON object behind the first "data=", without what it says about the payee: only the platform names
    // him. None when there is no such object.
    static std::optional<QVariantMap> orderIn(const QString &address);

Q_SIGNALS:
    // Also when its chain has ended meanwhile: the order has changed all the same.
    void orderedOnDelivery();
    // The pay desk reports how the payment for this order ended.
    void ended(const QVariantMap &order, bool paid);

private:
    struct Payee
    {
        QString name, id;
    };

    bool isPaying() const;
    bool begin();
    void endChain();
    void giveUp(const QString &why);
    bool goesOn(int chain);
    void showWaitingSign();
    void hideWaitingSign();
    void send(const LibraryCall &call, std::function<void(const LibraryReply &)> then);

    void judgeMentIsOrNotBindPhone(std::function<void()> isBound);
    void offerBinding();
    void askBalance(std::function<void(const QString &)> then);
    void lookUpPayee(const QVariant &appId, std::function<void(const Payee &)> then);
    void openCoinDesk(QVariantMap order, const QString &balance);
    void openDesk(const PaymentDoors::Payment &door, QVariantMap order);

    WebScreen *m_screen;
    Manner m_manner;
    bool m_runs = false;
    int m_chain = 0; // counts them: a late answer to one that has ended must not move the next
    std::optional<PresentUser> m_user; // for whom the latest chain runs, or ran
    QPointer<Hud> m_waitingSign;
    QPointer<Alert> m_bindingAlert;
    QString m_shownPage;
    PaymentUnderWay m_isAtMoney{[this] { return isPaying(); }};
};
