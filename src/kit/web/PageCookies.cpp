/*
 * Keeps a list of the pages' cookies in memory and mirrors the lasting ones to a JSON file.
 * Reports of added and removed cookies change the list and plan a delayed save; doom() marks
 * entries and saves at once, and takeDoomed() hands the marked ones over for deletion. Session
 * cookies stay in the list but are never written.
 */
#include "PageCookies.h"

#include "WebProfile.h"

#include <QCoreApplication>
#include <QJsonArray>
#include <QJsonDocument>
#include <QNetworkCookie>
#include <kit/Log.h>
#include <kit/storage/Files.h>

namespace {

PageCookie identity(const QNetworkCookie &cookie)
{
    return {QString::fromUtf8(cookie.name()), cookie.domain(), cookie.path()};
}

} // namespace

bool PageCookie::goesTo(const QString &host) const
{
    return domain.startsWith(u'.') ? QString(u'.' + host).endsWith(domain) : host == domain;
}

QUrl PageCookie::address() const
{
    return QUrl(u"https://"_s + domain.mid(domain.startsWith(u'.') ? 1 : 0) + path);
}

PageCookies &PageCookies::instance()
{
    static PageCookies cookies(WebProfile::storageFolder() + u"/CookieNames.json"_s);
    return cookies;
}

// Each row holds name, domain, path and the doomed mark, in the order save() writes them.
// Everything read counts as lasting, because only such entries are written; an unreadable file
// gives an empty list.
PageCookies::PageCookies(const QString &file) : m_file(file)
{
    const QJsonArray rows = QJsonDocument::fromJson(Files::read(file)).array();
    for (const QJsonValue row : rows)
        m_entries.append({{row[0].toString(), row[1].toString(), row[2].toString()}, true, row[3].toBool()});
    connect(&m_nextSave, &ClockTimer::fired, this, &PageCookies::save);
    connect(qApp, &QCoreApplication::aboutToQuit, this, &PageCookies::save);
}

void PageCookies::added(const QNetworkCookie &cookie)
{
    // Dropping the earlier entry keeps one per identity and clears its doomed mark. If a session
    // cookie takes the place of a lasting one, forget() plans the save that removes it from the
    // file.
    forget(identity(cookie));
    m_entries.append({identity(cookie), !cookie.isSessionCookie()});
    if (!cookie.isSessionCookie()) saveSoon();
}

void PageCookies::removed(const QNetworkCookie &cookie) { forget(identity(cookie)); }

void PageCookies::forget(const PageCookie &cookie)
{
    const auto entry = std::ranges::find(m_entries, cookie, &Entry::cookie);
    if (entry == m_entries.end()) return;
    // Has to be read before erase() invalidates the iterator.
    if (entry->lasting) saveSoon();
    m_entries.erase(entry);
}

void PageCookies::doom(const std::function<bool(const PageCookie &)> &isMeant)
{
    for (Entry &entry : m_entries) {
        if (!isMeant(entry.cookie)) continue;
        entry.doomed = true;
        // A marked session cookie changes nothing in the file, so it alone causes no write.
        m_unsaved |= entry.lasting;
    }
    save();
}

// The file keeps its marks until the engine reports that the cookies are gone.
QList<PageCookie> PageCookies::takeDoomed()
{
    QList<PageCookie> doomed;
    for (Entry &entry : m_entries)
        if (std::exchange(entry.doomed, false)) doomed += entry.cookie;
    return doomed;
}

// A page can set thousands in a second, and each report holds up the next page.
void PageCookies::saveSoon()
{
    constexpr int pause = 1'000; // milliseconds
    m_unsaved = true;
    // A running timer is not restarted, so a steady stream of cookies cannot put the save off.
    if (!m_nextSave.isActive()) m_nextSave.start(pause);
}

void PageCookies::save()
{
    if (!std::exchange(m_unsaved, false)) return;
    QJsonArray rows;
    for (const auto &[cookie, lasting, doomed] : std::as_const(m_entries))
        if (lasting) rows.append(QJsonArray{cookie.name, cookie.domain, cookie.path, doomed});
    if (!Files::replace(m_file, QJsonDocument(rows).toJson(QJsonDocument::Compact)))
        qCWarning(moduleLog, "the names of the pages' cookies could not be saved");
}
