/*
 * Holds the sorted places of one list's posts as rows and reads a post from the store only when
 * its row is asked for. `performFetch` chooses the list and loads its places; after that the
 * store's signals keep them current, either by a new fetch or by mending the changed posts alone.
 * Before the first fetch there is no mode, and signals are ignored.
 */
#include "FetchedPosts.h"

#include <square/cells/PostRow.h>

FetchedPosts::FetchedPosts(QObject *parent) : RecordList(parent)
{
    connect(&postStore(), &HDCoreDataHelper::postsChanged, this, &FetchedPosts::follow);
    connect(&postStore(), &HDCoreDataHelper::listsChanged, this, [this] {
        if (m_mode) performFetch(*m_mode);
    });
}

void FetchedPosts::performFetch(SquareMode mode)
{
    m_mode = mode;
    replace(postStore().places(mode));
}

void FetchedPosts::follow(const QSet<QString> &changedKeys)
{
    if (!m_mode) return;
    const QList<PostPlace> before = records();
    QList<PostPlace> places = before, changed;
    // Every changed post is taken out and its place asked for anew, which covers all cases: a new
    // post is added, a moved one gets its new place, and a deleted one has none and stays out.
    places.removeIf([&](const PostPlace &place) { return changedKeys.contains(place.key); });
    for (const QString &key : changedKeys)
        if (const std::optional<PostPlace> place = postStore().place(key, *m_mode)) changed += *place;
    places += changed;
    std::sort(places.begin(), places.end());
    replace(places);
    // Those that have not moved differ in what belongs to them.
    for (const PostPlace &place : std::as_const(changed))
        if (before.contains(place)) set(int(places.indexOf(place)), place);
}

// A post that has just been deleted is an empty row until the store has told of it.
QVariant FetchedPosts::data(const QModelIndex &index, int role) const
{
    if (!index.isValid() || index.row() >= count() || role != Qt::UserRole) return {};
    const std::optional<HDCSquareMain> post = postStore().post(at(index.row()).key);
    return QVariant::fromValue(post ? PostRow::inFeed(HDNoticeMain::HDNoticeMainWithHDCSquareMain(*post))
                                    : PostRow());
}
