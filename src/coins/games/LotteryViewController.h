#pragma once

#include "GameScreen.h"

// How the lottery sits in its host: those of the menu, or pushed by the coins' home.
enum class LotteryHost { MenuBar = 1, BehindMore = 2, CoinHome = 3 };

// The platform's lottery.
class LotteryViewController : public GameScreen
{
    Q_OBJECT
public:
    // `leave` is the way out of a host that does not pop it.
    LotteryViewController(LotteryHost host, const QColor &color, std::function<void()> leave = {});

    // With "1" the bar shows the title that a page's address names.
    void setType(const QString &type) { m_type = type; }

protected:
    void leaveFromList() override;
    void leaveAfterError() override { leaveFromList(); }

private:
    QList<AddressRule> errorSteps();
    void pageCame(const QString &address);
    void dressBar();
    void popOut();
    void askHost();
    void leaveBy(std::function<void()> way);

    LotteryHost m_host;
    std::function<void()> m_leave;
    QString m_type;
    bool m_hasLeft = false; // a page may send its error again while the screen slides away
};
