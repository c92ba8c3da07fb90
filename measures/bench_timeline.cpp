// Whether a user's page keeps up with 300 posts, when nothing but the processor draws it.
#include "Scrolling.h"
#include "SquarePosts.h"

#include <QJsonArray>
#include <QTemporaryDir>
#include <QTest>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/Platform.h>
#include <platform/accounts/People.h>
#include <session/Endpoints.h>
#include <square/posts/HDParticularsViewController.h>

namespace {

// At three a day, 300 posts go back a hundred days.
constexpr int shownPosts = 300;

// Three a day.
QJsonArray timeline(const QJsonArray &models, int count)
{
    // The 64 bits are needed: 299 * 28,800,000 is about 8.6 billion milliseconds, more than an int
    // holds.
    constexpr qint64 eightHours = 8 * 3'600'000;
    QJsonArray posts;
    for (int number = 0; number < count; ++number) {
        // The models repeat, so each post gets an id and a time of its own; otherwise copies of
        // one model would share theirs. The models must not be empty, as their number is the
        // divisor.
        QJsonObject post = models[number % models.size()].toObject();
        post[u"Id"] = u"post-%1"_s.arg(number);
        post[u"SubTime"] = u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number * eightHours);
        posts += post;
    }
    return posts;
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    platform::Platform platform{QString()};
    if (!platform.listen()) qFatal("the platform does not start");
    Endpoints::setLocalPorts(platform.port());
    // The posts and their pictures are fetched before the page exists, so that scrolling does not
    // have to wait for them.
    const QJsonArray posts = Measure::newestPosts();
    Measure::fetchPictures(posts);
    // The page's request for this user's posts is answered with an empty list, so that its
    // timeline consists of the posts added below.
    platform.fail(u"GetKQSInfoByUser"_s, {platform::Failure::Body, 200, u"[]"_s});

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    auto *page = new HDParticularsViewController({platform::personIdOf(u"叶清欢"_s)});
    // The posts come newest first, so each one added is older than those already there, as
    // UserTimeline::Older says.
    for (const QJsonValue post : timeline(posts, shownPosts))
        page->timeline()->add(QJsonArray{post}, UserTimeline::Older); // a whole answer would be cut to a page
    phone.setRoot(new NavigationController(page));
    // The level and the mood reach the header after the page is shown. Scrolling waits for both,
    // so that their arrival does not fall into the measured frames.
    if (!QTest::qWaitFor(
            [&] { return page->header()->userLevel() != u"0" && !page->header()->userMood().isEmpty(); }))
        qFatal("no page");
    QQuickItem *list = page->existingItem()->findChild<QQuickItem *>(u"timeline"_s);
    return Measure::scrollsSmoothly("timeline, 300 posts scrolled: 95 of 100 frames, against 16.7 ms",
                                    *window, *list, 600)
               ? 0
               : 1;
}
