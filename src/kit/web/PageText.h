#pragma once

#include <QUrl>
#include <kit/network/HttpClient.h>

// What a web page needs to know about texts and scripts.
namespace PageText {

// Makes a document behave as on the phone.
QString phoneScript();
// Tells what the web view cannot, through console lines that begin with the signature. It must run in a world
// apart from the page's: among the page's own objects it could be overheard through a prepared frame, and
// whoever knows the signature can speak in any origin's name.
QString witnessScript(const QString &signature);

struct Word
{
    // "page", "frame": it wants an address that is no web address, or that QUrl cannot hold.
    // "goes", "reloads", "steps": the page is about to ask the web view for the address.
    // "leaving": some navigation begins that is no redirection.
    // "pressed": the reader has touched the document.
    // "arrived", "parsed", "written": how far the document has come.
    QString what;
    QString origin;
    bool tapped;
    QString address; // as the page wrote it
};
// None when the line is the page's own.
std::optional<Word> word(const QString &consoleLine, const QString &signature);

// The web view takes a text as a percent-encoded address and silently drops one above 2 MB.
bool isLong(const QString &html);

// A long text is written into a placeholder, which says its ticket on the console when it is ready for that.
// With a ticket the script writes into no other document. It runs in the world of the witness, which says
// "written", with the ticket for an address, when the text has been loaded.
QString placeholder(const QString &ticket);
QString writingScript(const QString &html, const QString &ticket, const QString &startScripts);

// The web view gives a page without a title its address as one.
bool isAddress(const QString &title, const QUrl &address);

// A page's text from its bytes, in the encoding that the answer or the page itself names.
QString decoded(const HttpReply &reply);

} // namespace PageText
