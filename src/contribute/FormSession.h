#pragma once

#include <kit/web/WebPage.h>

// Keeps the form for contributions able to send. The form knows the session that its address had, and may
// stand open until long after that has expired. So a script waits before that session leaves the form, has it
// renewed, and sends the valid one in its place; the form itself knows nothing of it. The script also tells
// the form, and the pages beside it that follow when it is sent, from the other pages of its host, for
// articles are other people's markup. The screen keeps it as a member.
class FormSession : public QObject
{
public:
    // The form stands at this address.
    FormSession(WebPage *page, const QString &formAddress);

    // Runs a script in the form or a page beside it, and in no other that has taken its place: the answer is
    // invalid then.
    void runInForm(const QString &script, WebPage::Answer answer = {});
    // Acts unless another page is on display.
    void ifFormIsShown(std::function<void()> action);

private:
    void lendSession();

    WebPage *m_page;
    // Of the script's function: only such a document has it, whatever address another puts on, and no page
    // can guess it.
    const QString m_name;
    // Where the form has come from, after all redirections. Nothing else counts: when that is encrypted,
    // anybody on the network can answer in the host's name without encryption.
    QString m_origin;
    // The form that the app has loaded, or a page beside it, and none from elsewhere since: that one can put
    // on its address.
    bool m_isOwnForm = false;
};
