/*
 * Turns the items of a subclass into rows and leads taps to a reading screen or to the audio
 * player. Both open() and play() go through payAndAuthority::check, and their work runs in the
 * callback it is given; an advertisement goes its own way before that. Whatever may alter a row's
 * look, such as sound or a read mark, ends in rowsChanged(), which builds all rows anew.
 */
#include "NewsListPage.h"

#include "ColumnAdvertisements.h"

#include <core/access/payAndAuthority.h>
#include <core/reading/AudioNews.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/screens/NavigationController.h>

NewsListPage::NewsListPage(const QString &viewFile, Origin origin, QObject *parent)
    : BaseTableViewController(viewFile, parent), m_origin(origin)
{
    const auto renew = [this](const Notification &) { rowsChanged(); };
    for (const NotificationName name : {Notifications::audioStateChanged, Notifications::audioTrackChosen})
        NotificationCenter::instance().observe(name, this, renew);
}

void NewsListPage::viewWillAppear()
{
    // The first appearance only connects to the player and later ones only rebuild the rows, so
    // the connection is made once.
    if (std::exchange(m_wasSeen, true)) return rowsChanged(); // time has gone on, items were read elsewhere
    // Not before: the player belongs to the window, which a new page may not have yet.
    connect(&AudioNews::shared(), &AudioNews::changed, this, &NewsListPage::rowsChanged);
}

QList<NewsRow> NewsListPage::makeRows() const
{
    QList<NewsRow> rows;
    rows.reserve(items().size());
    for (const News &item : items()) {
        NewsRow &row = rows.emplaceBack(item);
        row.playing = row.sound && AudioNews::shared().isPlaying(item.newsUrl);
    }
    return rows;
}

void NewsListPage::open(const NewsRow &row)
{
    if (row.advertisement) return ColumnAdvertisements::open(row.place, row.offer, *this);
    const auto open = [this, row](const News &, bool) { expush_mothed(row); };
    payAndAuthority::check(row.news, caller(), this, open, navTitle());
}

void NewsListPage::expush_mothed(const NewsRow &row)
{
    // A lent view may have died with its page; the QPointer is then null and this page makes one
    // of its own.
    if (!m_contentWebView) m_contentWebView = new WebPage(this);
    const Reading reading{row.news, navTitle(), m_origin, m_contentWebView, this, galleryContext(row.news)};
    const auto &door = row.photoSet ? ReadingDoors::open().photoSet : ReadingDoors::open().article;
    if (reading.gallery.superVC == GalleryContext::ColumnOfSets)
        NetEngine::sharedInstance()->setGalleryArray(items());
    // Marked before rowsChanged(), so that the rebuilt row can show it as read.
    ReadMarks::set(row.news);
    navigationController()->push(door(reading));
    rowsChanged();
}

void NewsListPage::play(const NewsRow &row)
{
    const auto play = [this](const News &item, bool) {
        // The same button pauses, which must not wait for the platform again.
        if (item.isPaid()) ReadMarks::set(item);
        AudioNews::shared().play(item);
        rowsChanged();
    };
    payAndAuthority::check(row.news, caller(), this, play, navTitle());
}
