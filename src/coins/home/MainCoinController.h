#pragma once

#include "../GMInitParameters.h"
#include "../earning/EarnTask.h"
#include "../records/TitleMenu.h"
#include "MainCell.h"
#include "UserCoins.h"

#include <core/lists/PullRefreshTableViewController.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/web/WebPage.h>

class EarnGoldScrollView;
class ZvRankingTableView;

// The home of the coins: the user's figures, what coins are, how they are earned, and the ways to the
// records, to more coins and to money. It shows the session's present user, whoever that is.
class MainCoinController : public PullRefreshTableViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(MainCell *cell READ cell CONSTANT)
    Q_PROPERTY(WebPage *page READ page CONSTANT)
    Q_PROPERTY(bool pageFailed MEMBER m_pageFailed NOTIFY changed)
    Q_PROPERTY(QColor tint READ tint CONSTANT)
    Q_PROPERTY(double pageHeight READ pageHeight CONSTANT)
    Q_PROPERTY(Segment segment READ segment NOTIFY changed)
    Q_PROPERTY(bool explains READ explainsCoins NOTIFY changed)
    Q_PROPERTY(bool newItems READ showsNewItems NOTIFY changed)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY changed)
    Q_PROPERTY(bool onDisplay READ isShown NOTIFY onDisplayChanged)
public:
    enum Segment { WhatCoinsAre, EarnCoins };
    Q_ENUM(Segment)

    // Without `returnBtn` the screen has no way back: it is an entry of the main menu, which lies on it.
    MainCoinController(const GMInitParameters &parameters, const QColor &styleColer,
                       std::function<void()> returnBtn);

    void setRecognizer(QObject *recognizer) { m_recognizer = recognizer; }

    CustomNav *nav() const { return m_nav; }
    MainCell *cell() { return &m_cell; }
    WebPage *page() { return &m_page; }
    // Of the screen's own controls, which would not be seen in white.
    QColor tint() const { return m_nav->isWhite() ? QColor(Qt::red) : m_nav->color(); }
    double pageHeight() const;
    Segment segment() const { return m_segment; }
    // No other page covers what coins are.
    bool explainsCoins() const;
    bool showsNewItems() const { return m_redImage && !m_parameters.ZVGoldNewItems.isEmpty(); }
    bool hasFailed() const { return m_failed; }
    bool isShown() const { return m_isShown; }

    Q_INVOKABLE void segmentClick(Segment item);
    // The failure page's other try.
    Q_INVOKABLE void reloadSelfView();
    Q_INVOKABLE void reloadPage() { m_page.loadAgain(); }
    Q_INVOKABLE void toShopping();

    // To the login or, for a reader with an account, to "my account".
    void ClickTolanding();
    void clickToRecharge();
    void clickToWithdrawals();
    void openRecords();
    void earnViewClickToBindPhone();
    void earnViewClickToEarnTheGold(const EarnTask &task);
    void theNewiconCount(qint64 count);
    // Shows nothing: the address of the wall of promotions, which `toShopping` opens.
    static QString showGoldZVADWallWebView();

Q_SIGNALS:
    void changed();
    void onDisplayChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;

private:
    void observe();
    void noteWhetherShown();
    void countAgain();
    // The header.
    void beginAnew();
    void beginHeader(const QString &name, const QString &headImageURL);
    void nameUser(const QString &name, const QString &headImageURL);
    void loadData();
    void requestData();
    void requestDataFailure();
    void summaryArrived();
    void anonymizerUserLogin();
    void loadAgain();
    void reloaded();
    // The pages below it.
    void makeEarnView();
    void adopt(ViewController *page);
    void placePages();
    void UpdateGoldNoti(const QStringList &identifiers);
    void reloadNewImage();
    void earnFinished();

    // MainCoinActions.cpp
    const GMInitParameters &presentParameters();
    bool hasCredential();
    void open(ViewController *screen, bool animated);
    void jugementUserInderfication(std::function<void(std::optional<qint64> state)> answered);
    void askForCertification();
    void askForAccounts(const HeldSign &sign);

    GMInitParameters m_parameters;
    QColor m_styleColer;
    CustomNav *m_nav;
    bool m_isMenuEntry;
    QPointer<QObject> m_recognizer;
    TitleMenu m_titleMenu;
    MainCell m_cell;
    WebPage m_page;
    bool m_pageFailed = false;

    UserCoins m_coins;
    QString m_nameURL;            // the user's name, as the host or the profile told it
    bool m_isStale = false;       // the reader was elsewhere since the coins were asked for
    bool m_knowsNewTasks = false; // not all hosts tell what is new

    Segment m_segment = WhatCoinsAre;
    QPointer<EarnGoldScrollView> m_earnView;
    QPointer<ZvRankingTableView> m_rankView;
    bool m_redImage = true;
    bool m_failed = false;
    bool m_isShown = false;
};
