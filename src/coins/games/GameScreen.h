#pragma once

#include "GameShare.h"
#include "GameSteps.h"

#include <core/shopping/ShopPayments.h>
#include <core/web/bridges/SessionHandOver.h>
#include <core/web/screen/WebScreen.h>
#include <kit/Clock.h>

// A lottery of the platform. Its pages ask by their addresses for a chat, a share, a payment, coins, another
// app or a phone number; each address runs through all steps, and then loads. A screen of this kind derives
// from it, and adds its own to the description.
class GameScreen : public WebScreen
{
    Q_OBJECT
public:
    struct Manner
    {
        QColor color; // of its bar and of the pay desk
        QString abandonQuestion;
        bool sharesPagePicture = false; // the one that the page names; else the lotteries' own
        double bottomRoom = 0;          // for the main menu
    };

    explicit GameScreen(const Manner &manner);

    QString ShareURL() const { return m_ShareURL; }
    // Loads the list of lotteries from the start.
    void createTheWebView();
    // The page that tells what became of a ticket: the last one that was paid for here.
    void createGoldPayWebView(const QString &word);
    void showGodPayViewcotroller(const QString &address) { m_payments.payWithCoins(address); }
    void showGoldAliPayViewCotrollerWithUrl(const QString &address) { m_payments.payOnline(address); }
    void popToSupperViewControll();
    void reloadWebView();

protected:
    // Begins with the list of lotteries.
    WebDescription gameDescription();
    // The reader wants to leave from the list.
    virtual void leaveFromList() { close(); }
    virtual void leaveAfterError() {}

    GameMarks m_marks;

    void viewDidDisappear() override;

private:
    PageRequest listPage() const;
    QList<AddressRule> steps();
    QList<AddressRule> paymentSteps();
    AddressRule loginCheck();
    QList<BackRule> backRules();
    void takeShareWish(const QStringList &values);
    AppShareObject shareOffer() const;
    void openRecharge();
    void bindPhone();
    void askBeforeLeavingPayment();
    void observe();

    void NotificationZVGoldPay(const QVariantMap &order, bool paid);
    void stepBackFromPayment();
    void NotificationZVBindPhone();
    void NotificationZVLoginFunction();
    void becomeActive();

    Manner m_manner;
    ShopPayments m_payments;
    SessionHandOver m_handOver;
    GameShare m_share;
    QString m_ShareURL;
    QString m_shareContent;
    QString m_imageUrlString;
    QString m_player;             // whose session the page's address names
    QString m_lotteryId;          // of the ticket
    bool m_returnsToList = false; // back leads to the list, whatever the page
    int m_stepsBack = 0;          // from the payment to the page before it
    ClockTimer m_patience;        // with one of these steps
};
