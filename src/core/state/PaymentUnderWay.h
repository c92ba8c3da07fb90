#pragma once

#include <functional>

class ViewController;

// Kept as a member by whatever somebody pays or types a trade password in: nothing that can wait may come
// over it.
class PaymentUnderWay
{
public:
    // Tells whether the reader is at it now.
    explicit PaymentUnderWay(std::function<bool()> isBeforeReader);
    // For a screen that serves nothing else.
    explicit PaymentUnderWay(const ViewController *screen);
    ~PaymentUnderWay();
    PaymentUnderWay(const PaymentUnderWay &) = delete;
    PaymentUnderWay &operator=(const PaymentUnderWay &) = delete;

    static bool isAny();

private:
    std::function<bool()> m_isBeforeReader;
};
