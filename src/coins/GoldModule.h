#pragma once

#include "GMInitParameters.h"
#include "GoldModuleCommHelp.h"

#include <QPointer>
#include <functional>

class LotteryViewController;
class MainCoinController;
class NavigationController;
class ViewController;
enum class LotteryHost;

// The way into the coin screens. Each use makes one of its own, says what its host brings, and calls one of
// the entries. The last entry's colour is that of all coin screens shown afterwards.
class GoldModule
{
public:
    // Of the home's return button. Without one the home has none.
    void customReturnBtn(std::function<void()> returnBtn) { m_returnBtn = std::move(returnBtn); }
    // The host's own swipe. The home keeps it, and leaves what it does to the host.
    void addCustomRecognizer(QObject *recognizer) { m_recognizer = recognizer; }
    // Lies on every home that is made from now on, until its owner deletes it.
    static void addViewOnMainViewController(ViewController *view);
    static ViewController *_menuView();

    void showGoldMouleWithNavigationController(NavigationController *navigation,
                                               const GMInitParameters &parameters, const QColor &color);
    // The same home for a caller that shows it itself.
    MainCoinController *appearPresentGoldMouleWithParams(const GMInitParameters &parameters,
                                                         const QColor &color);
    // Opens the page on which coins are bought, for somebody who has logged in.
    static void clickToRechargeYourCount(NavigationController *navigation, const QColor &color);

    // The lottery with a new session at its pages. `leave` is the way out of a host that does not pop it.
    static LotteryViewController *appearPresentLotteryViewWithLogin(LotteryHost level,
                                                                    const QColor &themeColor,
                                                                    std::function<void()> leave);
    // The same, pushed.
    static void showLotteryViewWithLogin(NavigationController *navigation, LotteryHost level,
                                         const QColor &themeColor, std::function<void()> leave);
    // Once at the start of the app: invites the reader to a lottery that he has not turned down. Whatever
    // fails ends it silently.
    static void getLuckyViewWithNavigationController(const QColor &colorStyle);

    // The present user's balance; an empty text when it cannot be had.
    static void getBalanceOfUser(QObject *context, std::function<void(const QString &balance)> answer);
    // The present user's balance as the coins' home has last shown it, in digits; empty before that.
    static QString _userBalance();
    static void keepUserBalance(const QString &digits);

private:
    std::function<void()> m_returnBtn;
    QPointer<QObject> m_recognizer;
};
