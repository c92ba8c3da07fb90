// Whether the window stays alive from the tap on a target until that shows its record, with both link
// services slow. The platform runs on a thread of its own, as it would in its own program.
#include "Elsewhere.h"
#include "Holds.h"
#include "Measure.h"
#include "Story.h"

#include <QTest>
#include <QThread>
#include <core/doors/SharingDoors.h>
#include <kit/device/sharing/ShareClients.h>
#include <platform/server/Services.h>
#include <session/Endpoints.h>

namespace {

constexpr int serviceTime = 500; // milliseconds

platform::Services::Function slowly(const platform::Reply &reply)
{
    return [reply](const platform::Call &) {
        QThread::msleep(serviceTime);
        return reply;
    };
}

// The share service fails after a while, and the short link takes its time too.
void slowDownLinks(platform::Platform &platform)
{
    platform.services().on("ShareURL", slowly(platform::Reply::error(500, {})));
    platform.services().on("GenShortUrl", slowly(platform::Reply::text("http://short.example/1")));
}

bool sheetHasRisen(Story &phone)
{
    const QQuickItem *sheet = phone->window()->overlays().last()->existingItem();
    return sheet && sheet->property("risen") == 1;
}

// From the tap until the target's sheet stands, the drawing included. Nothing when the target got no record
// with an icon.
std::optional<Holds> holdsOfShare(Story &phone, const QString &target)
{
    if (!phone->holds(target)) return {};
    const QQuickItem *button = phone->item(target);
    const QPoint place = button->mapToScene(button->boundingRect().center()).toPoint();
    std::optional<ShareClients::Message> message;
    const auto holds = Holds::during([&] { QTest::mouseClick(phone->view(), Qt::LeftButton, {}, place); },
                                     [&] {
                                         if (!message) message = ShareClients::takeSent();
                                         return message && sheetHasRisen(phone);
                                     });
    const bool isClosed = phone->tap("复制") && phone->tap("确定") && phone->losesSight("复制");
    return isClosed && message && !message->picture.isEmpty() ? holds : std::nullopt;
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    const PlatformApart platform(slowDownLinks);
    phone.start();
    const QString headline = u"望潮大桥今晨通车 两岸通勤缩短二十分钟"_s;
    if (!phone->tap("news:" + headline) || !phone->losesSight("正在加载...") || !phone->tap("share"))
        return 1;
    const auto article = holdsOfShare(phone, "share:微信");

    News set;
    set.newsPhoto = Endpoints::base("file") + "/picture/sea-1/2000x1500.jpg";
    ViewController *viewer = elsewhere("图集");
    phone->window()->lay(viewer);
    SharingDoors::open().share(set, SharedKind::PhotoSet, viewer);
    const auto photoSet = holdsOfShare(phone, "share:朋友圈");
    phone.stop();
    if (!article || !photoSet) return 1;

    const bool first = Measure::keeps("sharing: longest hold, the first share of an article, in frames",
                                      article->longest, 1);
    const bool second = Measure::keeps("sharing: longest hold, a photo set with a large photo, in frames",
                                       photoSet->longest, 1);
    Measure::tells("sharing: the longer of the two with the queueing for a processor",
                   std::max(article->longestWithQueueing, photoSet->longestWithQueueing));
    return first && second ? 0 : 1;
}
