#pragma once

#include <QUrl>
#include <kit/web/PageNavigation.h>

// The pages that the platform itself has written. Only they may ask for the user, the session or money.
namespace OwnPages {

// On a host of the platform, but not on its file server, where anybody can put a page.
bool isOwn(const QUrl &address);
// The main frame of an own page asks. A frame, a new window and a redirection from a foreign host do not.
bool asks(const PageNavigation &navigation);
// No page asks: the app loads the address itself, and no foreign host has led there.
bool appAsks(const PageNavigation &navigation);

// For other programs: an own page's address without the session, with which they could act for the reader.
QString withoutSession(const QString &address);

// After a logout: the platform's pages no longer know who was here.
void forgetCookies();

} // namespace OwnPages
