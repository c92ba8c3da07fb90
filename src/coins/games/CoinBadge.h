#pragma once

#include <kit/screens/ViewController.h>

// "+15" and a coin, over the page by which they were earned.
class CoinBadge : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit CoinBadge(const QString &coins);
};
