#pragma once

#include <QJsonObject>
#include <QObject>
#include <QQmlEngine>
#include <QStringList>
#include <functional>

// What the header's buttons do.
struct mainCellDelegate
{
    std::function<void()> clickToRecharge;
    std::function<void()> clickToWithdrawals;
    std::function<void()> ClickTolanding;
};

// The header of the coins' home: whose coins these are, how many, and a ticker with the latest winners.
class MainCell : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the coins' home")
    Q_PROPERTY(bool guest MEMBER m_isGuest NOTIFY changed)
    Q_PROPERTY(QString headImage MEMBER m_headImage NOTIFY changed)
    Q_PROPERTY(QString name MEMBER m_u_name NOTIFY changed)
    Q_PROPERTY(QString balance MEMBER m_gold_Coin NOTIFY changed)
    Q_PROPERTY(QString todayIncome MEMBER m_accumulated_earnings NOTIFY changed)
    Q_PROPERTY(QString frozen MEMBER m_frozen_money NOTIFY changed)
    Q_PROPERTY(QString rank MEMBER m_YesterdayRanking NOTIFY changed)
    Q_PROPERTY(QStringList ticker MEMBER m_scrollingTicker NOTIFY tickerBuilt)
public:
    MainCell(mainCellDelegate delegate, QObject *home);

    // The texts that the platform's last summary has left for the ticker: "name:coins" each.
    static QString winnersFile();

    // Begins with another user: no figure of the former one stays. The ticker has one text of the home's own
    // and then the winners that are known now, until the next user comes.
    void begin(bool isGuest, const QString &runLamp);
    void setUser(const QString &name, const QString &headImageURL);
    // The summary's whole reply. Where its "Data" is null the figures stay.
    void showSummary(const QJsonObject &dic);
    // The balance and today's income.
    void showGuestCoins(const QStringList &noNameArray);

    Q_INVOKABLE void clickToCharge() { m_delegate.clickToRecharge(); }
    Q_INVOKABLE void clickToCash() { m_delegate.clickToWithdrawals(); }
    Q_INVOKABLE void clickToLand() { m_delegate.ClickTolanding(); }

Q_SIGNALS:
    void changed();
    void tickerBuilt();

private:
    mainCellDelegate m_delegate;
    bool m_isGuest = true;
    QString m_headImage, m_u_name;
    QString m_gold_Coin, m_accumulated_earnings, m_frozen_money, m_YesterdayRanking;
    QStringList m_scrollingTicker;
};
