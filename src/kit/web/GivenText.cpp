/*
 * Holds a text for a page and, when it is long, hands out a placeholder with a fresh ticket that
 * redeem() accepts once.
 */
#include "GivenText.h"

#include "PageText.h"

#include <QUuid>

GivenText::GivenText(const QString &html, const QString &baseAddress)
    : m_html(html.isNull() ? u""_s : html), m_base(baseAddress), m_isLong(PageText::isLong(html))
{
}

QString GivenText::forWebView()
{
    if (!m_isLong) return m_html;
    m_ticket = QUuid::createUuid().toString(QUuid::Id128);
    m_isAwaited = true;
    return PageText::placeholder(m_ticket);
}

bool GivenText::redeem(const QString &ticket)
{
    // A wrong ticket fails before the exchange, so it does not use up the right one.
    return !m_ticket.isEmpty() && ticket == m_ticket && std::exchange(m_isAwaited, false);
}

bool GivenText::isMeant(const QString &address)
{
    if (!isGiven() || address.startsWith(u"data:")) return isGiven();
    if (m_shownAs.isEmpty() && !m_base.isEmpty()) m_shownAs = address;
    return address == m_shownAs;
}
