/*
 * Holds what one payment needs and brings the user back from it. close(), backToHost() and
 * giveUp() all set m_isPop, the mark that the payment is over; the last two do nothing once it is
 * set. Only backToHost() hands the outcome to the host; giveUp() calls goldPayHiddenNav instead.
 */
#include "GoldPayment.h"

#include "ZhiFuGMFileUtil.h"

#include <kit/text/Values.h>

GoldPayment::GoldPayment(NavigationController *navigation, const QVariantMap &source, const QColor &barColor,
                         PayResultDelegate host, ViewController *last)
    : dic(source), color(barColor), lastViewController(last), m_user([this] { close(); }),
      m_navigation(navigation), m_host(navigation->top()), m_delegate(std::move(host))
{
}

QString GoldPayment::text(const QString &key) const { return Values::text(dic.value(key), u"(null)"_s); }

QString GoldPayment::strToPayNum(const QString &key) const
{
    // These ways of writing no value all become empty, among them text()'s own "(null)".
    const QString value = text(key);
    return value == u"(null)" || value == u"<null>" || value == u"null" ? u""_s : value;
}

Coins GoldPayment::gold() const { return Values::integer(dic.value(u"amountMoney"_s)); }

QString GoldPayment::amountText() const { return u"%1金币   ￥%2 元"_s.arg(gold()).arg(yuanText(gold())); }

// Rounded through single precision, as the pay service's other clients do.
QString GoldPayment::yuanText(Coins coins)
{
    return QString::number(double(float(double(coins) / double(Money::coinsPerYuan))), 'f', 2);
}

LibraryCall GoldPayment::call(const QString &key, const QString &body) const
{
    // The member text() would not do for the header: its "(null)" for a missing one would count as
    // a credential.
    return {.address = ZhiFuGMFileUtil::getURLAddressByKey(key),
            .body = body,
            .withCredential = !Values::text(dic.value(u"HttpAuthHeader"_s)).isEmpty()};
}

ViewController *GoldPayment::asker() const
{
    auto *screen = qobject_cast<ViewController *>(m_delegate.context);
    return screen ? screen : m_host.data();
}

void GoldPayment::close()
{
    m_isPop = true;
    waitingSign.reset();
    returnToHost(false);
    if (question) question->dismiss();
}

void GoldPayment::backToHost()
{
    // Set before the host is told, so that the host can begin its next payment from within the
    // callback.
    if (std::exchange(m_isPop, true)) return;
    if (lastViewController && m_navigation)
        m_navigation->push(lastViewController);
    else
        returnToHost(true);
    tellHost();
}

void GoldPayment::giveUp()
{
    if (std::exchange(m_isPop, true)) return;
    if (m_delegate.context && m_delegate.goldPayHiddenNav) m_delegate.goldPayHiddenNav();
    returnToHost(true);
}

void GoldPayment::tellHost()
{
    // Taken out before the call: the host is told at most once, even if it comes back here
    // meanwhile.
    const PayResultDelegate host = std::exchange(m_delegate, {});
    if (outcome && host.context && host.payResultDelegate) host.payResultDelegate(*outcome);
}

void GoldPayment::returnToHost(bool animated)
{
    // If the host's screen is gone, the root takes its place.
    if (m_navigation) m_navigation->popTo(m_host ? m_host.get() : m_navigation->root(), animated);
}
