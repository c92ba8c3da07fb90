/*
 * Keeps a list of the living payment objects and asks each whether the reader is at it now.
 * Construction enters an object and destruction takes it out, so the raw pointers stay valid.
 * Being listed is not enough: the condition is evaluated anew at each question.
 */
#include "PaymentUnderWay.h"

#include <QList>
#include <algorithm>
#include <kit/screens/OnDisplay.h>

namespace {

QList<const PaymentUnderWay *> payments;

} // namespace

PaymentUnderWay::PaymentUnderWay(std::function<bool()> isBeforeReader)
    : m_isBeforeReader(std::move(isBeforeReader))
{
    payments.append(this);
}

PaymentUnderWay::PaymentUnderWay(const ViewController *screen)
    : PaymentUnderWay([screen] { return isOnDisplay(screen); })
{
}

PaymentUnderWay::~PaymentUnderWay() { payments.removeOne(this); }

bool PaymentUnderWay::isAny()
{
    return std::ranges::any_of(payments,
                               [](const PaymentUnderWay *payment) { return payment->m_isBeforeReader(); });
}
