#pragma once

#include <QObject>

class WebPage;

// Keeps the form for contributions able to send. The form knows the session that its address had, and may
// stand open until long after that has expired. So a script waits before that session leaves the form, has it
// renewed, and sends the valid one in its place; the form itself knows nothing of it. Other pages of its host
// get nothing: articles are other people's markup. The screen keeps it as a member.
class FormSession : public QObject
{
public:
    // The form stands at this address.
    FormSession(WebPage *page, const QString &formAddress);

private:
    void lendSession();

    WebPage *m_page;
    // Of the script's function: only the form's document has it, and no page can guess it.
    const QString m_name;
};
