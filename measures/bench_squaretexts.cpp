// Whether strangers' endless texts hold the square: three comments of 2 MB, a post of 7 MB and fifty
// full comments, when they arrive, at the next start, and on the pages that show them.
#include "Holds.h"
#include "Measure.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QQuickView>
#include <QTemporaryDir>
#include <array>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <square/feed/HDMicroshareViewController.h>
#include <square/posts/HDParticularsViewController.h>
#include <square/posts/HDSquareDetailController.h>

namespace {

constexpr int posts = 8;

QString endless(const QString &piece, int bytes) { return piece.repeated(bytes / piece.toUtf8().size()); }

QJsonObject post(int number, const QString &text, const QString &comment)
{
    const QJsonObject answer{{u"Id"_s, u"comment"_s},
                             {u"UserId"_s, u"b"_s},
                             {u"UserName"_s, u"乙"_s},
                             {u"CometContent"_s, comment}};
    return {{u"Id"_s, u"post-%1"_s.arg(number)},
            {u"UserId"_s, u"a"_s},
            {u"UserName"_s, u"甲"_s},
            {u"Source"_s, 9},
            {u"Content"_s, text},
            {u"SubTime"_s, u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number)},
            {u"Comment"_s, QJsonArray{answer}}};
}

// The three newest have a long comment each, or the newest has a long text.
QJsonArray newPosts(const QString &longComment, const QString &longText)
{
    constexpr int longComments = 3;
    QJsonArray page{post(0, longText, longComment)};
    while (page.size() < posts)
        page += post(int(page.size()), u"早"_s, page.size() < longComments ? longComment : u"早"_s);
    return page;
}

// The newest has fifty comments, each as long as its field takes them.
QJsonArray manyComments(const QString &piece)
{
    constexpr int comments = 50;
    constexpr qsizetype longestComment = 140;
    QJsonArray page = newPosts(u"早"_s, u"早"_s);
    QJsonObject newest = post(0, u"早"_s, piece.repeated(longestComment / piece.size()));
    QJsonArray all = newest[u"Comment"].toArray();
    while (all.size() < comments) all += all[0];
    newest[u"Comment"] = all;
    page[0] = newest;
    return page;
}

void answerWith(platform::Platform &platform, const QJsonArray &page)
{
    const auto answer = [&](const QString &function, const QJsonDocument &body) {
        platform.fail(function, {platform::Failure::Body, 200, body.toJson(QJsonDocument::Compact)});
    };
    answer(u"GetAppKQSInfo"_s, QJsonDocument(QJsonObject{{u"Clear"_s, true}, {u"Data"_s, page}}));
    answer(u"GetKQSInfoByUser"_s, QJsonDocument(page));
    answer(u"GetKQSInfoById"_s, QJsonDocument(page[0].toObject()));
}

// The longest hold from the wish to see a screen until it has been drawn a few times with its posts.
double opening(PhoneWindow &phone, QQuickView &window, ViewController *screen,
               const std::function<bool()> &hasPosts)
{
    constexpr int enoughDrawings = 5;
    int drawings = 0;
    const auto holds = Holds::during([&] { phone.setRoot(new NavigationController(screen)); },
                                     [&] {
                                         if (hasPosts()) window.grabWindow(), ++drawings;
                                         return drawings == enoughDrawings;
                                     });
    if (!holds) qFatal("the posts do not come");
    phone.setRoot(new ViewController);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    return holds->longest;
}

// Reads the page and writes it again, in frames. No endless text comes into the store with less work, and how
// long that takes differs from machine to machine.
double readingAndWriting(const QJsonArray &page)
{
    const QByteArray bytes = QJsonDocument(page).toJson(QJsonDocument::Compact);
    std::array<double, 3> times;
    for (double &time : times) {
        Holds hold;
        QJsonDocument::fromVariant(QJsonDocument::fromJson(bytes).toVariant()).toJson();
        hold.turn();
        time = hold.longest;
    }
    std::ranges::sort(times);
    return times[1];
}

double feed(PhoneWindow &phone, QQuickView &window)
{
    auto *feed = new HDMicroshareViewController;
    const double hold = opening(phone, window, feed, [feed] {
        return feed->hasAppeared() && !feed->refresh()->isBusy() && feed->posts()->rowCount() == posts;
    });
    postStore().applicationWillTerminate();
    return hold;
}

// The longest holds of a visit to all pages that show these posts, in frames.
struct Visit
{
    Visit(PhoneWindow &phone, QQuickView &window, const QJsonArray &page)
    {
        const PlatformApart platform([&](platform::Platform &made) { answerWith(made, page); });
        arrival = feed(phone, window);
        start = feed(phone, window);
        auto *user = new HDParticularsViewController({u"a"_s});
        usersPage = opening(phone, window, user, [user] { return user->timeline()->count() == posts; });
        auto *post = new HDSquareDetailController(u"post-0"_s);
        ownPage = opening(phone, window, post, [post] { return post->rows()->count() == 1; });
    }

    double arrival, start, usersPage, ownPage;
};

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();

    double arrival = 0, start = 0, usersPage = 0, ownPage = 0, comments = 0;
    for (const QString &piece : {u"好"_s, u"[express_1]"_s, u"😀"_s, u"http://a.example/ "_s}) {
        for (const QJsonArray &page :
             {newPosts(endless(piece, 2'000'000), u"早"_s), newPosts(u"早"_s, endless(piece, 7'000'000))}) {
            const double least = readingAndWriting(page);
            const Visit holds(phone, *window, page);
            arrival = std::max(arrival, holds.arrival / least);
            start = std::max(start, holds.start / least);
            usersPage = std::max(usersPage, holds.usersPage);
            ownPage = std::max(ownPage, holds.ownPage);
        }
        const Visit holds(phone, *window, manyComments(piece));
        comments = std::max({comments, holds.arrival, holds.start, holds.usersPage, holds.ownPage});
    }
    constexpr double quarterOfASecond = 15; // frames
    // They come in with as much work as that takes, and a busy machine can add half. 200 ms more are found.
    constexpr double twice = 2;
    const bool kept[] = {
        Measure::keeps("square, endless texts arrive: hold, against reading and writing them", arrival,
                       twice),
        Measure::keeps("square, endless texts at the next start: the same", start, twice),
        Measure::keeps("square, endless texts on their writer's page: longest hold, in frames", usersPage,
                       quarterOfASecond),
        Measure::keeps("square, an endless post on its own page: the same", ownPage, quarterOfASecond),
        Measure::keeps("square, fifty full comments on any page: the same", comments, quarterOfASecond)};
    return std::ranges::all_of(kept, std::identity()) ? 0 : 1;
}
