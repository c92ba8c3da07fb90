// How smoothly a long conversation scrolls when nothing but the processor draws it.
#include "Measure.h"
#include "Scrolling.h"

#include <QEventLoop>
#include <QJsonArray>
#include <QJsonDocument>
#include <QQuickView>
#include <QTemporaryDir>
#include <comments/CheckAllCommentViewController.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

namespace {

// Has a local platform answer the comment query with 500 invented comments, opens the screen of
// all comments on them and loads page after page until the list is complete. Only then does
// Measure::scrollsSmoothly scroll it, so that no loading falls into the measured frames. The
// platform has to listen before the answer is built, because the picture addresses in it carry its
// port.
constexpr int commentCount = 500;

// Everything follows from the number, so each run scrolls the same mixture of rows. Number 7 gives
// names[3] as both names, face-7, the sentence twice (1 + 7 % 3) and no place, which only
// multiples of 3 have.
QJsonObject entry(int number, quint16 port)
{
    const QStringList names{"小满", "东堤路上的骑行者老吴", "", "豆浆不加糖"};
    return {
        {"CommentId", QString::number(number)},
        {"UserName", names[number % names.size()]},
        {"ReplyUserName", names[number / 2 % names.size()]},
        {"UserPhoto", u"http://file.localhost:%1/picture/face-%2/120x120.jpg"_s.arg(port).arg(number % 40)},
        {"Content", u"第%1条：小时候就在那附近住，变化真大[赞]"_s.arg(number).repeated(1 + number % 3)},
        {"GeographicInformation", number % 3 == 0 ? "澜湾市南屿区望潮路" : ""},
        {"CommentTime", u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number * 60'000LL)}};
}

QByteArray conversation(quint16 port)
{
    QJsonArray comments;
    for (int number = 0; number < commentCount; ++number) {
        QJsonObject comment = entry(number, port);
        QJsonArray replies;
        // From none to five replies: comment 10 gets four, made from the numbers 11 to 14.
        for (int reply = 0; reply < number % 6; ++reply) replies << entry(number + reply + 1, port);
        comment["ReplyComments"] = replies;
        comments << comment;
    }
    return QJsonDocument(QJsonObject{{"IsSuccess", true}, {"NewsInfoDTOs", comments}}).toJson();
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);

    platform::Platform platform{QString()};
    if (!platform.listen()) return 1;
    Endpoints::setLocalPorts(platform.port());
    // Here fail serves to hand over a ready body, with status 200.
    platform.fail("QueryAppNewsCommentsNew", {platform::Failure::Body, 200, conversation(platform.port())});

    PhoneWindow phone;
    auto *screen = new CheckAllCommentViewController(News());
    phone.setRoot(screen);
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    // WaitForMoreEvents sleeps until something arrives, so the waiting itself does not keep the
    // processor busy.
    const auto awaitPage = [&] {
        while (screen->tableView()->isBusy()) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    };
    awaitPage();
    // If the first answer brings nothing, the loop is skipped and the check of the count below
    // returns 1.
    while (screen->comments()->count() > 0 && screen->comments()->count() < commentCount) {
        screen->tableView()->startUpLoading(); // an answer brings no more than one page
        awaitPage();
    }
    auto *list = screen->existingItem()->findChild<QQuickItem *>("comment list");
    if (!list || screen->comments()->count() < commentCount) return 1;
    // A row is higher than a step.
    return Measure::scrollsSmoothly("500 comments scrolled: 95 of 100 frames, against 16.7 ms", *window,
                                    *list, commentCount)
               ? 0
               : 1;
}
