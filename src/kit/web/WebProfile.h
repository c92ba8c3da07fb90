#pragma once

#include <kit/network/HttpClient.h>

// What all web pages of the app share: cookies and page stores below the home folder, and the headers of
// requests.
namespace WebProfile {

// Loads the engine on another thread, so that the first web view need not wait.
void preload();
// Before the first web view is made.
void prepare();
QString storageFolder();
QString cacheFolder();

// The next request of the page, to this address, carries the headers. An empty address takes them back. The
// engine does not say which page asks: when two want the same address with different headers, neither gets
// any.
void giveHeaders(const QObject *page, const QString &address, const HttpHeaders &headers);
// For the web engine, which is about to ask for this page.
HttpHeaders takeHeaders(const QUrl &page);

// Lets the pages go on with the session that an answer began.
void takeCookies(const HttpReply &reply);

// None of the following starts the web engine.
// On every host.
void deleteCookie(const QString &name);
// All that would be sent to one of these hosts; cookies know no ports. The stores go, too: they may name the
// reader and his session.
void deleteCookiesOf(const QStringList &hosts);
// The folders of the cache and of what pages have stored, but no cookies. None when all that is about to go.
QStringList stores();
// The engine holds their files open: they go before it runs the next time.
void discardStores();
// For the rest of this run no page, nor a file of its own host, comes out of the cache. Cookies and the loads
// under way stay.
void switchCacheOff();

} // namespace WebProfile
