#pragma once

#include "Doors.h"

#include <QColor>
#include <QVariantMap>

enum class LotteryLevel {
    InBar = 1,     // the main menu lies on it
    BehindMore = 2 // lies over the window, with a button that closes it
};

// Gold coins and their games.
struct CoinDoors : DoorsOf<CoinDoors>
{
    // The coins' home screen, whose back button calls `back`. Parameters: "UserID", "UserName",
    // "HeadImageURL", "FaceStyle", "Animated", "ZVGold-BtnImageName", "ZVGold-SmallBox", "ZVLogin-FaceStyle",
    // "ZVGold-NewItems".
    Door<ViewController *(const QVariantMap &parameters, const QColor &, std::function<void()> back)>
        coinHome;
    // The identifiers of the tasks that the reader has not played yet.
    Door<QStringList()> newTasks;
    // The present user's balance as a text, empty when it cannot be had. Answers unless the context is gone.
    Door<void(QObject *context, std::function<void(const QString &balance)> answer)> coinBalance;
    // At the start of the app: the invitation to a game, when there is one.
    Door<void()> luckyView;
    // The lottery of the menu; `leave` is its host's way out.
    Door<ViewController *(LotteryLevel, std::function<void()> leave)> lottery;
    // Where coins are bought.
    Door<ViewController *()> recharge;
};
