#pragma once

#include <QObject>
#include <QUrl>
#include <functional>
#include <kit/Clock.h>

class QNetworkCookie;

// What tells a cookie from the others. Never its value.
struct PageCookie
{
    QString name;
    QString domain; // begins with a dot when the hosts below it get the cookie too
    QString path;

    bool goesTo(const QString &host) const;
    // One to which it would be sent.
    QUrl address() const;
    bool operator==(const PageCookie &) const = default;
};

// Which cookies the pages hold, and which are to go. The web engine deletes a cookie only by name and
// address, lists none, and may not be running when one has to go; so this is kept in a file beside its own.
class PageCookies : public QObject
{
public:
    static PageCookies &instance();
    explicit PageCookies(const QString &file);

    void added(const QNetworkCookie &cookie);
    void removed(const QNetworkCookie &cookie);
    void doom(const std::function<bool(const PageCookie &)> &isMeant);
    QList<PageCookie> takeDoomed();

private:
    struct Entry
    {
        PageCookie cookie;
        bool lasting; // beyond this run
        bool doomed = false;
    };
    void forget(const PageCookie &cookie);
    void saveSoon();
    void save();

    QString m_file;
    QList<Entry> m_entries;
    bool m_unsaved = false;
    ClockTimer m_nextSave;
};
