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
    bool clearsWithoutData;
    int refreshes = 0; // that were stored since the start of the app
};

PagedList &listOf(SquareMode mode)
{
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
    const auto complete = [mode, page, &list, refreshes = list.refreshes, end](const QJsonValue &reply) {
        // Such a page would move the cursor past posts that were never shown.
        const bool isOvertaken = page == Older && list.refreshes != refreshes;
        if (!isOvertaken) storePage(mode, reply.toObject());
        if (page == Newest) ++list.refreshes;
        end(true);
    };
    HDHttpRequest::requestWithURL(SquareAddress::query(list.method), body, &postStore(), complete,
                                  [end] { end(false); });
}
