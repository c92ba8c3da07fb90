// How smoothly the reader's own comments scroll when nothing but the processor draws them.
#include "Measure.h"
#include "Scrolling.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QTemporaryDir>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/Platform.h>
#include <profile/page/MyCommentViewController.h>
#include <session/Endpoints.h>

namespace {

// Row 100 would have no replies by the usual pattern, since 100 % 5 is 0, and no further comments,
// since 100 % 7 is 2. So its 40 replies hang below a single comment, the one that main opens.
constexpr int articleCount = 200, openRow = 100, repliesThere = 40;

// Calls itself for the replies but asks for none below them, so the nesting ends after one level.
// entry(100, 40) carries the replies 101 to 140.
QJsonObject entry(int number, int replies = 0)
{
    const QStringList names{"小满", "东堤路上的骑行者老吴", "", "豆浆不加糖"};
    QJsonArray below;
    while (below.size() < replies) below << entry(number + int(below.size()) + 1);
    // The text stands once, twice or three times, depending on number % 3, so neighbouring rows
    // differ in length and the list can't count on one height.
    return {{"CommentId", QString::number(number)},
            {"UserName", names[number % names.size()]},
            {"ReplyUserName", names[number / 2 % names.size()]},
            {"Content", u"第%1条：小时候就在那附近住，变化真大[赞]"_s.arg(number).repeated(1 + number % 3)},
            {"CommentTime", u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number * 60'000LL)},
            {"ReplyComments", below}};
}

QJsonArray articles()
{
    QJsonArray rows;
    for (int number = 0; number < articleCount; ++number) {
        QJsonArray comments{entry(number, number == openRow ? repliesThere : number % 5)};
        // Articles 3, 10, 17 and so on have three comments of their own, the others one.
        if (number % 7 == 3) comments << entry(number + 1) << entry(number + 2);
        rows << QJsonObject{{"NewsId", QString::number(number)},
                            {"NewsTitle", u"第%1篇：江堤步道全线贯通 从码头一路走到湿地"_s.arg(number)},
                            {"NewsInfoDTOs", comments}};
    }
    return rows;
}

// As after many pages: an answer brings no more than one.
void addFurtherPages(MyCommentList &comments)
{
    // Goes on at the index where the page's own rows end. This fits only because the answer was
    // made from the same articles() in the same order: with 20 rows there, article 20 comes next.
    const QJsonArray all = articles();
    QList<MyCommentRow> further;
    for (int number = comments.rows()->count(); number < articleCount; ++number)
        further.append(MyCommentRow::of(all[number].toObject(), false));
    comments.rows()->append(further);
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);

    platform::Platform platform{QString()};
    if (!platform.listen() || !FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db")) return 1;
    DatabaseOperation::executeSQLDBUpdate();
    Endpoints::setLocalPorts(platform.port());
    const QJsonObject reply{{"IsSuccess", true}, {"Data", QJsonObject{{"NewsList", articles()}}}};
    platform.fail("QueryAppMyComments", {platform::Failure::Body, 200, QJsonDocument(reply).toJson()}, 1);

    PhoneWindow phone;
    auto *page = new MyCommentViewController;
    phone.setRoot(page);
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    MyCommentList *comments = page->comments();
    // The first answer has to be in before the rows are counted. Otherwise further rows would
    // start at 0 and the answer's rows would come on top of them.
    while (NetEngine::sharedInstance()->pendingRequests() > 0)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    addFurtherPages(*comments);
    auto *list = comments->existingItem()->findChild<QQuickItem *>("own comments");
    if (!list || comments->rows()->count() != articleCount) return 1;
    // Article 100 and its first comment bear the same number, and 0 is that comment's place. The
    // size checked next shows that the replies are really open; without them the scrolling would
    // be measured on a lighter list.
    comments->readMoreSubComments(QString::number(openRow), 0);
    if (comments->rows()->at(openRow).replies.size() != repliesThere) return 1;

    // A row is higher than two steps.
    const char *what = "200 commented articles scrolled: 95 of 100 frames, against 16.7 ms";
    // 200 rows of more than two steps each are longer than 400 steps, so the list doesn't come to
    // its end while frames are still being timed.
    return Measure::scrollsSmoothly(what, *window, *list, 2 * articleCount) ? 0 : 1;
}
