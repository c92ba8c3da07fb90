#pragma once

#include <QStringList>
#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/network/HttpClient.h>

// What the app asks a page to load.
struct PageRequest
{
    QString address;
    std::optional<QByteArray> body; // with one, even an empty one, it is a POST request
    HttpHeaders headers;            // for this request only
    // The session credential goes along, once the login under way has ended; to the platform's hosts only.
    bool withCredential = false;
    bool ignoresCache = false;
    int timeout = 60'000; // milliseconds until the answer begins
    // For an address that tells who the reader is: makes it anew for each load, once an expired session has
    // been renewed.
    std::function<QString()> renewedAddress = {};
};

namespace NavigationKind {
Q_NAMESPACE
QML_ELEMENT

enum class Kind { Link, Form, BackForward, Reload, Other };
Q_ENUM_NS(Kind)

} // namespace NavigationKind

// Somebody wants a page, or one of its frames, to go to an address.
struct PageNavigation
{
    using Kind = NavigationKind::Kind;
    enum class Asker {
        App,     // a load, a reload or a step through the history that the app began by itself
        Page,    // the document in the main frame
        Frame,   // a frame; also the page when it sends the address through a frame
        Window,  // whoever wants a new window: the web view does not tell
        Unknown, // such as a frame of another origin that steers the main frame
    };

    // Percent-encoded; of an address that is no web address, the text that the page wrote.
    QString address;
    Kind kind = Kind::Link;
    bool mainFrame = true; // which frame would go there; not who asks
    // The main frame's address; when the app asks, already the new one. No proof of who asks.
    QString page;
    // What a rule loads while it is asked, and what a server redirects to, keep the asker and its origin.
    Asker asker = Asker::Unknown;
    // Of the document that asks: "http://news.localhost:8088". Empty for the app, a window, a sandboxed frame
    // and a frame on its way to a web address.
    QString origin;
    bool tapped = false;        // the reader has pressed this very link or button; no script can say so
    QStringList redirectedBy;   // the addresses that have led here by answering with a redirection
    bool carriesHeader = false; // the request has headers of the app's

    bool isNew() const { return kind != Kind::BackForward && kind != Kind::Reload; }
};

// Why a load has ended, and where.
struct LoadEnd
{
    enum Reason {
        Finished,  // a server's own page about an error is a page too
        Cancelled, // stopped
        Replaced,  // by a newer load
        Refused,   // by a rule, or because it led to no page: a download
        TimedOut,
        Offline,
        UnknownHost,
        Failed, // in any other way
        Blank,  // with a server's error, and nothing to read
    };
    Reason reason = Finished;
    QString address;

    bool succeeded() const { return reason == Finished; }
    // Neither a page nor something that the reader or the app has called off.
    bool failed() const { return reason >= TimedOut; }
};
