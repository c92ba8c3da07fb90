// Whether the square's feed keeps up with 500 stored posts, when nothing but the processor draws it.
#include "Scrolling.h"
#include "SquarePosts.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <square/actions/PostChange.h>
#include <square/feed/HDMicroshareViewController.h>

namespace {

// The feed is filled in whole pages, 500 / 20 = 25 of them, so storedPosts has to stay a multiple
// of pageSize. With 510 the loop in main would store 520 posts, and the first further page would
// repeat ten ids. An odd number of runs has a true middle: times[7] with seven on either side.
constexpr int storedPosts = 500, pageSize = 20, runs = 15;
constexpr double frameBudget = 16.7; // milliseconds

QString postId(int number) { return u"post-%1"_s.arg(number); }

// Models without a photo are left out, so that every row made from them has pictures to draw. The
// callers take models by number % models.size(), so at least one has to remain.
QJsonArray postsWithPhotos()
{
    QJsonArray posts;
    for (const QJsonValue post : Measure::newestPosts())
        if (!post[u"SmPhotoUrl"].toString().isEmpty()) posts += post;
    return posts;
}

// Praises and comments share one record that carries the fields of both. The number is written
// behind twelve digits of SubTime, which gives thirteen digits, in milliseconds, only while count
// is at most ten; the callers ask for eight at most.
QJsonArray answers(int count, int post)
{
    QJsonArray made;
    for (int number = 0; number < count; ++number)
        made += QJsonObject{
            {u"Id"_s, u"%1/%2"_s.arg(post).arg(number)},
            {u"UserId"_s, QString::number(number)},
            {u"UserName"_s, u"读者%1"_s.arg(number)},
            {u"SubTime"_s, u"/Date(170000000000%1+0800)/"_s.arg(number)},
            {u"CometContent"_s, u"第%1次来看，还是觉得好[express_%2]"_s.arg(post).arg(number + 1)}};
    return made;
}

// Under addresses of this post's own, so that each is read and decoded as in a real feed.
QString ownPhotos(const QString &addresses, int post)
{
    QStringList own = addresses.split(u',');
    for (QString &address : own)
        address += u"%1post=%2"_s.arg(address.contains(u'?') ? u'&' : u'?').arg(post);
    return own.join(u',');
}

// With one to eight praises and one to five comments each; the pictures lie in the cache.
QJsonArray page(const QJsonArray &models, int first)
{
    QJsonArray posts;
    // Few models serve many posts: with 12 of them, post 25 is made from model 1. Its id, time and
    // photo addresses are then its own.
    for (int number = first; number < first + pageSize; ++number) {
        QJsonObject post = models[number % models.size()].toObject();
        post[u"Id"] = postId(number);
        // Each post is a minute older than the one before, so a higher number stands further down
        // and a further page belongs at the list's end.
        post[u"SubTime"] = u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number * 60'000LL);
        post[u"SmPhotoUrl"] = ownPhotos(post[u"SmPhotoUrl"].toString(), number);
        // Seven praises and comments vary apart from each other: post 0 has one of each, post 7
        // has eight praises and three comments.
        post[u"Support"] = answers(number % 8 + 1, number);
        post[u"Comment"] = answers(number % 5 + 1, number);
        posts += post;
    }
    // Done before the page is returned, so that no caller times the fetching.
    Measure::fetchPictures(posts);
    return posts;
}

// Until the store has told of its changes, and the rows are made, placed and drawn.
void show(QQuickView &window, QQuickItem &list)
{
    // Queued calls are delivered here and now, because no event loop runs between a change to the
    // store and the drawing.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall);
    // A ListView otherwise puts off its layout until the next frame is prepared.
    QMetaObject::invokeMethod(&list, "forceLayout");
    // The grab draws the window before it returns, so the time taken around it includes the
    // drawing.
    window.grabWindow();
}

double timeOfAPraise(QQuickView &window, QQuickItem &list)
{
    int given = 0;
    const double height = list.property("contentHeight").toDouble();
    const double time = Measure::median(runs, [&] {
        // A new user for every run, new-1, new-2 and so on, so that no run repeats an earlier
        // praise.
        const QString user = u"new-%1"_s.arg(++given);
        PostChange{PostChange::Praised, postId(0), {}, {.praiseid = user, .userid = user, .userinfo = {user}}}
            .applyToStore();
        show(window, list);
    });
    // Without a change in height the praises would not have reached the row, and the median would
    // be the time of drawing an unchanged list.
    if (list.property("contentHeight").toDouble() == height) qFatal("the row has not changed");
    return time;
}

double timeOfAPage(const QJsonArray &models, QQuickView &window, QQuickItem &list)
{
    std::vector<double> times;
    for (int run = 0; run < runs; ++run) {
        // Run 0 makes posts 500 to 519 and run 14 posts 780 to 799. Making them stays outside the
        // timed part.
        const QJsonArray posts = page(models, storedPosts + run * pageSize);
        // The new posts are the oldest and come in at the end. The view goes there first and is
        // drawn once, so that the rows already stored are not counted in the page's time.
        QMetaObject::invokeMethod(&list, "positionViewAtEnd");
        window.grabWindow();
        // A median of one run is a plain timing. Each run needs its own page, made beforehand, so
        // the fifteen times are gathered and sorted here.
        times.push_back(Measure::median(1, [&] {
            postStore().handl_HTTP_API_GetKQSInfo(posts, SquareMode::Forum);
            show(window, list);
        }));
    }
    // 500 + 15 * 20 = 800 rows.
    if (list.property("count") != storedPosts + runs * pageSize) qFatal("the pages are not shown");
    std::ranges::sort(times);
    return times[runs / 2];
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
    // Every row asks the session's file who the reader is.
    FileUtil::changeUserInfo({{u"LOGINSTATUS"_s, u"YES"_s}, {u"LOGINUSERID"_s, u"reader"_s}});
    const QJsonArray models = postsWithPhotos();
    for (int first = 0; first < storedPosts; first += pageSize)
        postStore().handl_HTTP_API_GetKQSInfo(page(models, first), SquareMode::Forum);
    postStore().applicationWillTerminate();
    // The feed's own request is answered with an empty object, so the posts in the list are those
    // stored above.
    platform.fail(u"GetAppKQSInfo"_s, {platform::Failure::Body, 200, u"{}"_s});

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    auto *feed = new HDMicroshareViewController;
    phone.setRoot(new NavigationController(feed));
    // A refresh that is still running could change the list in the middle of a measurement.
    if (!QTest::qWaitFor([&] { return feed->hasAppeared() && !feed->refresh()->isBusy(); }))
        qFatal("no feed");
    QQuickItem *list = feed->existingItem()->findChild<QQuickItem *>(u"square feed"_s);
    if (!QTest::qWaitFor([&] { return list->property("topMargin").toDouble() == 0; }))
        qFatal("the list does not rest");

    // The order matters: the praise changes post 0, at the top where the list still rests, and the
    // further pages come last because they lengthen the list that is scrolled at 500. A limit of
    // 0.5 allows 8.35 ms.
    bool keeps = Measure::keeps("square, 500 posts: from a praise's reply to its drawn row, against 16.7 ms",
                                timeOfAPraise(*window, *list) / frameBudget, 0.5);
    // &= does not stop at a false value, so each measure runs and reports even after one has
    // failed.
    keeps &= Measure::scrollsSmoothly("square, 500 posts scrolled: 95 of 100 frames, against 16.7 ms",
                                      *window, *list, 2'000);
    keeps &= Measure::keeps("square, 500 posts: a further page stored and shown, against 16.7 ms",
                            timeOfAPage(models, *window, *list) / frameBudget, 2);
    return keeps ? 0 : 1;
}
