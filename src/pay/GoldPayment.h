#pragma once

#include <QColor>
#include <QVariantMap>
#include <core/formats/Money.h>
#include <core/state/PaymentUnderWay.h>
#include <core/state/PresentUser.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <memory>
#include <optional>
#include <session/ServiceLibrary.h>

// Whom a payment tells how it goes. Nobody, once the context is gone.
struct PayResultDelegate
{
    QPointer<QObject> context;
    std::function<void(bool paid)> payResultDelegate; // it has ended
    std::function<void()> goldPayHiddenNav = nullptr; // the desk was left by its way back
};

// One payment: what is paid, for whom, and who waits for it. It begins on the navigation's topmost screen,
// its host, and its own screens stand above that one. They share it, and when the last of them has gone it
// goes too: until then no other payment begins. A change of user closes them.
class GoldPayment : public QObject
{
    Q_OBJECT
public:
    GoldPayment(NavigationController *navigation, const QVariantMap &dic, const QColor &color,
                PayResultDelegate host, ViewController *lastViewController = nullptr);

    // A value of the data source as it travels in most bodies: "(null)" when it is missing.
    QString text(const QString &key) const;
    // The same for people and for the payment itself: whatever stands for nothing is empty.
    QString strToPayNum(const QString &key) const;
    // On one line.
    QString payee() const { return strToPayNum(u"payee"_s).simplified(); }
    // "amountMoney", a whole number. This is what is shown and what is paid.
    Coins gold() const;
    // "2600金币   ￥2.60 元"
    QString amountText() const;
    static QString yuanText(Coins coins);

    // One of the pay library's services. Without a credential in the data source it carries none.
    LibraryCall call(const QString &key, const QString &body) const;
    const QString &userId() const { return m_user.id(); }
    // Otherwise another user is there, and nothing more is sent.
    bool goesOn() const { return m_user.isStillThere(); }

    NavigationController *navigation() const { return m_navigation; }
    bool isHostInFront() const { return m_host && m_host->isOnTop(); }
    // The screen that has asked for it: the host, or the one from which it began.
    ViewController *asker() const;
    bool isFor(const QObject *host) const { return m_delegate.context == host; }

    // Leads from any of its screens to the host, or on to the screen that the host wants to see afterwards,
    // and tells the host the outcome. Once.
    void backToHost();
    // Whether the payment is over for its screens.
    bool isPop() const { return m_isPop; }
    // Takes its screens and its question away. What was sent goes on.
    void close();
    // Leaves before anything was paid.
    void giveUp();
    // For an outcome that none of its screens is there to show.
    void tellHost();

    QVariantMap dic;             // the data source; the desk adds "deteString"
    const QColor color;          // of the bars
    bool passwordSet = false;    // there was a trade password when it began
    std::optional<bool> outcome; // whether it was paid, as soon as that is known
    QPointer<ViewController> lastViewController;
    QPointer<Alert> question; // that only this user can answer
    HeldSign waitingSign;     // while something is looked up for this user

private:
    void returnToHost(bool animated);

    PresentUser m_user;
    QPointer<NavigationController> m_navigation;
    QPointer<ViewController> m_host;
    PayResultDelegate m_delegate;
    bool m_isPop = false;
    PaymentUnderWay m_isAtMoney{[this] { return !m_isPop && m_navigation && isOnDisplay(m_navigation); }};
};

using SharedPayment = std::shared_ptr<GoldPayment>;
