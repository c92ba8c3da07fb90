#pragma once

#include <QUrl>
#include <kit/network/HttpClient.h>

// What a web page needs to know about texts and scripts.
namespace PageText {

// Makes a document behave as on the phone, and tells addresses that the web view cannot, through console
// lines that begin with the signature: then "m" (from the page) or "f" (from one of its frames),
// then the address. "p" and its own address tell that the page's text is parsed.
QString phoneScript(const QString &signature);

// The web view takes a text as a percent-encoded address and silently drops one above 2 MB.
bool isLong(const QString &html);

// A long text is written into a placeholder, which says its ticket on the console when it is ready for that.
// With a ticket the script writes into no other document. It says the signature, "w" and the ticket when the
// text has been loaded.
QString placeholder(const QString &ticket);
QString writingScript(const QString &html, const QString &ticket, const QString &startScripts,
                      const QString &signature);

bool isWeb(const QUrl &address);

// The web view gives a page without a title its address as one.
bool isAddress(const QString &title, const QUrl &address);

// A page's text from its bytes, in the encoding that the answer or the page itself names.
QString decoded(const HttpReply &reply);

} // namespace PageText
