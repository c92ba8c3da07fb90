/*
 * Asks the service for a page of the square or the forum, sending the list's stored cursor along,
 * and passes the reply on to the post store. A reply brings the next cursor, may order the list
 * cleared, and carries the posts. Refreshes are numbered for each list, so that a late reply
 * cannot undo a newer one. The caller hears of the end in either case, but only while its context
 * lives.
 */
#include "FeedPages.h"

#include <QJsonArray>
#include <QPointer>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>

namespace {

constexpr qsizetype mostPosts = 1'000; // of one page, which has some twenty

struct PagedList
{
    QLatin1StringView method, cursorKey;
    // Whether a reply without an array of posts may still clear the list. If not, such a reply
    // changes the cursor alone.
    bool clearsWithoutData;
    int lastRefresh = 0;   // that was asked for, counted from the start of the app
    int storedRefresh = 0; // the latest that has come
};

PagedList &listOf(SquareMode mode)
{
    // Being static, the lists outlive every request, so a reply's handler can hold its list by
    // reference.
    static PagedList square{"GetAllKQSInfo"_L1, "HDSquarePacketData"_L1, false};
    static PagedList forum{"GetAppKQSInfo"_L1, "HDPrivatePacketData"_L1, true};
    return mode == SquareMode::Forum ? forum : square;
}

QJsonValue cursorOf(const PagedList &list)
{
    const QVariant packet = UserDefaults::standard().value(list.cursorKey);
    return packet.isValid() ? QJsonValue::fromVariant(packet) : u""_s;
}

void keepCursor(const PagedList &list, const QJsonValue &packet)
{
    if (packet.isUndefined() || packet.isNull())
        UserDefaults::standard().remove(list.cursorKey);
    else
        UserDefaults::standard().set(list.cursorKey, packet.toVariant());
}

void storePage(SquareMode mode, const QJsonObject &reply)
{
    keepCursor(listOf(mode), reply[u"Packet"]);
    if (!reply[u"Data"].isArray() && !listOf(mode).clearsWithoutData) return;
    // Clearing has to come before the new posts are handed over, or it would take them away too.
    if (Values::flag(reply[u"Clear"])) postStore().clearMode(mode);
    QJsonArray posts = reply[u"Data"].toArray();
    while (posts.size() > mostPosts) posts.removeLast();
    postStore().handl_HTTP_API_GetKQSInfo(posts, mode);
}

} // namespace

void FeedPages::load(SquareMode mode, Page page, QObject *context, std::function<void(bool)> ended)
{
    PagedList &list = listOf(mode);
    const QJsonObject body{{u"param"_s, QJsonObject{{u"KQSInfoPager"_s, page}}},
                           {u"appId"_s, HDUserDefault::appId()},
                           {u"packet"_s, cursorOf(list)}};
    const auto end = [waiting = QPointer(context), ended](bool answered) {
        if (waiting) ended(answered);
    };
    // Say refreshes 1 and 2 are under way and 2 answers first: storedRefresh becomes 2, and reply
    // 1 is dropped. An older page takes the number of the refresh it continues, here 2, and is
    // dropped only once refresh 3 has been stored.
    const int refresh = page == Newest ? ++list.lastRefresh : list.storedRefresh;
    const auto complete = [mode, refresh, &list, end](const QJsonValue &reply) {
        // What a later refresh has overtaken would take new posts away, or move the cursor past posts that
        // were never shown.
        if (refresh >= list.storedRefresh) {
            list.storedRefresh = refresh;
            storePage(mode, reply.toObject());
        }
        // A dropped reply counts as an answer too, so the caller is not left waiting.
        end(true);
    };
    HDHttpRequest::requestWithURL(SquareAddress::query(list.method), body, &postStore(), complete,
                                  [end] { end(false); });
}
