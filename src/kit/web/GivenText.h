#pragma once

#include <QString>

// A text of the app's that is shown as a page. The web view does not take a long one: it gets a placeholder
// with a ticket, which says the ticket when the text can be written.
class GivenText
{
public:
    GivenText() = default; // the page has an address instead
    // Links in it are relative to the base address, and the page is known by it.
    GivenText(const QString &html, const QString &baseAddress);

    bool isGiven() const { return !m_html.isNull(); }
    bool isLong() const { return m_isLong; }
    const QString &html() const { return m_html; }
    const QString &base() const { return m_base; }

    // What the web view gets, with a new ticket for a long text.
    QString forWebView();
    const QString &ticket() const { return m_ticket; }
    // Whether this is the ticket. It counts once: whoever says it again is not the placeholder.
    bool redeem(const QString &ticket);
    // Written, or no longer wanted.
    void dropTicket() { m_ticket.clear(); }

    // Whether the web view, at the end of a load, speaks of the text with this address. The first one tells
    // how it writes the base address, and is remembered.
    bool isMeant(const QString &address);

private:
    QString m_html;
    QString m_base;
    QString m_ticket;
    QString m_shownAs; // the base address, as the web view writes it
    bool m_isLong = false;
    bool m_isAwaited = false; // the ticket has not been said yet
};
