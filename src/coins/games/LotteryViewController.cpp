#include "LotteryViewController.h"

LotteryViewController::LotteryViewController(LotteryHost, const QColor &, std::function<void()>) {}
