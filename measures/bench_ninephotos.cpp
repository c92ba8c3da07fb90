// Whether the window stays alive, and memory within bounds, while nine photos of 12 megapixels are taken from
// the album: for a post of the square, and for a contribution, up to its last picture in the form.
#include "Holds.h"
#include "LargePhoto.h"
#include "Measure.h"
#include "Story.h"

#include <QTemporaryDir>
#include <QTest>
#include <contribute/ContentManagerViewController.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <session/LoginAndRegister.h>
#include <session/SilentLogin.h>
#include <square/publish/HDPublishViewController.h>

namespace {

constexpr int photoCount = 9;
constexpr double decodedPhoto =
    4.0 * LargePhoto::size.width() * LargePhoto::size.height() / 1024 / 1024; // MB

bool fillAlbumWithLargePhotos()
{
    const QByteArray jpeg = LargePhoto::jpeg();
    for (int number = 0; number < photoCount; ++number)
        if (!Files::replace(u"%1/%2.jpg"_s.arg(Files::album()).arg(number), jpeg)) return false;
    return true;
}

struct Taking
{
    Holds holds;
    double memoryGrowth = 0; // in decoded photos
};

// From the tap on the picker's done button until the work has ended, the drawing included.
std::optional<Taking> takeAll(Story &phone, const QString &doneButton, const std::function<bool()> &hasEnded)
{
    for (int photo = 1; photo <= photoCount; ++photo)
        if (!phone->tap(u"选择照片%1"_s.arg(photo))) return {};
    if (!phone->holds(doneButton)) return {};
    const QQuickItem *button = phone->item(doneButton);
    const QPoint place = button->mapToScene(button->boundingRect().center()).toPoint();
    const double memoryBefore = Measure::memory();
    double growth = 0;
    const auto holds =
        Holds::during([&] { QTest::mouseClick(phone->view(), Qt::LeftButton, {}, place); },
                      [&] {
                          growth = std::max(growth, (Measure::memory() - memoryBefore) / decodedPhoto);
                          return hasEnded();
                      });
    return holds ? std::optional(Taking{*holds, growth}) : std::nullopt;
}

std::optional<Taking> forAPost(Story &phone)
{
    auto *screen = new HDPublishViewController;
    phone->window()->setRoot(new NavigationController(screen));
    if (!phone->tap("添加照片") || !phone->tap("从相册选择")) return {};
    return takeAll(phone, "(完成9/9)", [&] {
        const QQuickItem *last = screen->hasAppeared() ? phone->item("已选照片9") : nullptr;
        return last && last->childItems().last()->property("loaded").toBool();
    });
}

std::optional<Taking> forAContribution(Story &phone)
{
    auto *screen = new ContentManagerViewController(ContributionLevel::FromList);
    phone->window()->setRoot(new NavigationController(screen));
    WebPage *page = screen->page();
    if (!Phone::waitFor([&] { return !page->title().isEmpty() && !page->isLoading(); })) return {};
    page->runScript(
        u"{ const show = uploadPic; uploadPic = text => { show(text); document.title = document.images.length } }"
        "album.click()"_s);
    return takeAll(phone, "完成(9/9)", [&] { return page->title().toInt() == photoCount; });
}

} // namespace

int main(int argc, char **argv)
{
    // As after an installation: no view has been compiled yet.
    const QTemporaryDir compiledViews;
    qputenv("QML_DISK_CACHE_PATH", compiledViews.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    const PlatformApart platform;
    phone.start();
    if (!fillAlbumWithLargePhotos() || !phone->sees("menu:首页") || !phone->losesSight("launch image"))
        return 1;
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
    if (!Phone::waitFor([] { return session()->isUserOfficialLogin(); })) return 1;
    // The contribution first, so that it finds no memory that the post's photos have left to the process.
    const auto contribution = forAContribution(phone), post = forAPost(phone);
    phone.stop();
    if (!post || !contribution) return 1;

    const bool kept[] = {
        Measure::keeps("nine photos for a post: longest hold, in frames", post->holds.longest, 3),
        Measure::keeps("nine photos for a contribution: longest hold, in frames", contribution->holds.longest,
                       2),
        Measure::keeps("nine photos for a contribution: memory's growth, in decoded photos",
                       contribution->memoryGrowth, 3)};
    Measure::tells("nine photos: the longer hold with the queueing for a processor",
                   std::max(post->holds.longestWithQueueing, contribution->holds.longestWithQueueing));
    return std::ranges::all_of(kept, std::identity()) ? 0 : 1;
}
