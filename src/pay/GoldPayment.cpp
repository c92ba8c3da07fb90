#include "GoldPayment.h"

#include "ZhiFuGMFileUtil.h"

#include <kit/text/Values.h>

GoldPayment::GoldPayment(NavigationController *navigation, const QVariantMap &source, const QColor &barColor,
                         PayResultDelegate host, ViewController *lastViewController)
    : dic(source), color(barColor), m_user([this] { returnToHost(false); }), m_navigation(navigation),
      m_host(navigation->top()), m_delegate(std::move(host)), m_lastViewController(lastViewController)
{
}

QString GoldPayment::text(const QString &key) const { return Values::text(dic.value(key), u"(null)"_s); }

LibraryCall GoldPayment::call(const QString &key, const QString &body) const
{
    return {.address = ZhiFuGMFileUtil::getURLAddressByKey(key),
            .body = body,
            .withCredential = !Values::text(dic.value(u"HttpAuthHeader"_s)).isEmpty()};
}

void GoldPayment::backToHost()
{
    if (std::exchange(m_isPop, true)) return;
    if (m_lastViewController && m_navigation)
        m_navigation->push(m_lastViewController);
    else
        returnToHost(true);
    if (outcome && m_delegate.context && m_delegate.payResultDelegate) m_delegate.payResultDelegate(*outcome);
}

void GoldPayment::giveUp()
{
    if (std::exchange(m_isPop, true)) return;
    if (m_delegate.context && m_delegate.goldPayHiddenNav) m_delegate.goldPayHiddenNav();
    returnToHost(true);
}

void GoldPayment::returnToHost(bool animated)
{
    if (m_navigation && m_host) m_navigation->popTo(m_host, animated);
}
