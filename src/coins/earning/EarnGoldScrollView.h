#pragma once

#include "EarnTask.h"

#include <kit/screens/ViewController.h>

// What the host of the tasks does for them.
struct EarnGoldDelegate
{
    std::function<void()> earnViewClickToLogin;
    std::function<void()> earnViewClickToBindPhone;
    std::function<void(const EarnTask &)> earnViewClickToEarnTheGold;
    // After each tap: how many marks are left.
    std::function<void(qint64)> theNewiconCount;
};

// The tasks by which coins are earned: a grid of tiles that lies in the coins' home.
class EarnGoldScrollView : public ViewController
{
    Q_OBJECT
public:
    explicit EarnGoldScrollView(EarnGoldDelegate delegate);

    // Those that wear a mark. Lays the tiles out again.
    void setZVGoldNewItems(const QStringList &identifiers);
    QStringList ZVGoldNewItems() const { return m_newItems; }

private:
    EarnGoldDelegate m_delegate;
    QStringList m_newItems;
};
