#pragma once

#include <QUrl>
#include <kit/web/WebPage.h>

// The pages that the platform itself has written. Only they may ask for the user, the session or money.
namespace OwnPages {

// On a host of the platform, but not where it serves what others have written: articles, publishers' pages
// and files.
bool isOwn(const QUrl &address);
// The main frame of an own page asks. A frame, a new window and a redirection from a foreign host do not.
bool asks(const PageNavigation &navigation);
// No page asks: the app loads the address itself, and no foreign host has led there.
bool appAsks(const PageNavigation &navigation);

// Runs it in the page on display, provided that this is an own page; false when another is known to be shown.
// The answer is invalid when one has come meanwhile.
bool runScript(WebPage *page, const QString &script, QObject *context, WebPage::Answer answer = {});

// After a logout: the platform's pages no longer know who was here.
void forgetCookies();

} // namespace OwnPages
