/*
 * Runs the app with its homes, the one with a drawer and the two chosen by layoutType 1 and 2, and
 * checks columns, news points, start picture, theme and update offers. A test changes the
 * platform's answer first and then makes the app ask again, by a posted notification, a tap or a
 * new start; the changed answer alone has no effect on the window. News points are driven by
 * notifications too, with ids computed the way the platform computes them. The layout is read from
 * the bundle info, so it has to be set before the start and is reset after each test.
 */
#include "HomeStory.h"
#include "TestMain.h"

#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <frame/launch/LaunchImageTransition.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <platform/news/Content.h>
#include <session/Endpoints.h>

using namespace HomeStory;

namespace {

const QString columnService = u"QueryFirstPartsAllV1"_s;
const QString failureText = u"数据加载失败啦！点击页面刷新"_s;

// Builds the id from a readable key with the platform's own function, so "food" becomes the id of
// "column food" and matches the content the platform serves.
QString columnId(const char *key) { return platform::idOf(u"column "_s + QLatin1String(key)); }

QJsonObject column(const char *key, const QString &name)
{
    return {{"PartId", columnId(key)}, {"PartName", name}};
}

// Replaces only what the platform will answer. The app notices nothing until it asks for the
// columns again, so callers follow this with queryFirstPartsAll or a tap that reloads.
void sendColumns(Story &phone, const QJsonArray &columns)
{
    answer(phone, columnService, {{"IsSuccess", true}, {"Data", columns}});
}

// Reports news in the column of key, which lies under the column of firstKey. The home marks the
// latter: news in "travel" under "life" puts the point on 生活.
void newsComes(const char *key, const char *firstKey)
{
    post(Notifications::updatePartNews,
         QVariantMap{{"PartId", columnId(key)}, {"FirstPartId", columnId(firstKey)}});
}

} // namespace

// The three homes of the app, from the launch image on.
class TestHomes : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Runs after failed tests as well, so a layout set by one test cannot reach the next.
    void cleanup() { Bundle::setInfo("layoutType", {}); }
    void drawerOpensAndChangesTheColumns();
    void menuLeavesAndReturnsWithTheHome();
    void columnsOpenFromTheHomeAndLeadBack_data();
    void columnsOpenFromTheHomeAndLeadBack();
    void pointOfAColumnStaysUntilItsNewsIsSeen();
    void changedColumnsKeepTheReadersChoice();
    void homeWithoutColumnsSaysWhyAndRecovers();
    void startPictureAndThemeCountFromTheNextStart();
    void newVersionIsOffered();
};

void TestHomes::drawerOpensAndChangesTheColumns()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    phone->picture("drawer-home");
    phone->swipe({30, 400}, {290, 400});
    QVERIFY(phone->holds("column:生活"));
    phone->picture("drawer-open");
    QVERIFY(phone->tap("column:生活"));
    QVERIFY(phone->losesSight("column:生活"));
    QVERIFY(phone->sees("美食"));

    // A link column has the whole window, also when the reader comes back to it.
    QVERIFY(phone->tap("menu"));
    QVERIFY(phone->tap("column:便民"));
    QVERIFY(phone->losesSight("column:便民"));
    QVERIFY(phone->losesSight("menu:首页"));
    phone->picture("drawer-link-column");
    // The link column has hidden the menu, so it must be called back before 聊天 can be tapped.
    post(Notifications::showMenu);
    QVERIFY(phone->tap("menu:聊天"));
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    // The link column is still the chosen one, so returning to the home has to hide the menu
    // again.
    QVERIFY(phone->tap("menu:首页"));
    QVERIFY(phone->losesSight("menu:首页"));

    QVERIFY(phone->tap("menu"));
    QVERIFY(phone->tap("column:今日"));
    QVERIFY(phone->sees(homeHeadline));
    QVERIFY(phone->sees("menu:聊天"));
}

void TestHomes::menuLeavesAndReturnsWithTheHome()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    const QQuickItem *entry = phone->item("menu:更多"), *button = phone->item("search");
    // The place of the menu entry as seen from the search button. If both slide by the same amount
    // the value stays as it was at rest, so any change means that menu and home move apart.
    const auto distance = [&] { return entry->mapToItem(button, {}).x(); };
    const qreal atRest = distance();
    int frames = 0, framesApart = 0;
    // afterAnimating comes once a frame, after the animations have advanced, so brief slips
    // between two taps are caught too. A frame counts as apart if one of the two is visible
    // without the other, or if the distance is off by more than half a pixel: 0.4 passes, 1 does
    // not.
    const auto watch = connect(phone->view(), &QQuickWindow::afterAnimating, this, [&] {
        ++frames;
        framesApart += entry->isVisible() != button->isVisible() || qAbs(distance() - atRest) > 0.5;
    });
    // Declared after the counters and the lambda, so it disconnects before they go out of scope,
    // also when a check returns early.
    const auto stopWatching = qScopeGuard([&] { disconnect(watch); });
    QVERIFY(phone->tap(homeHeadline));
    QVERIFY(phone->losesSight("menu:首页"));
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->holds("menu:更多"));
    // Without this, a watcher that never ran would leave framesApart at 0 and the test would pass
    // for nothing.
    QVERIFY(frames > 0);
    QCOMPARE(framesApart, 0);
}

// The row names also become the prefix of the pictures, as in "grid-home".
void TestHomes::columnsOpenFromTheHomeAndLeadBack_data()
{
    QTest::addColumn<int>("layout");
    QTest::newRow("grid") << 1;
    QTest::newRow("community") << 2;
}

void TestHomes::columnsOpenFromTheHomeAndLeadBack()
{
    QFETCH(int, layout);
    const QString name = QString::fromLatin1(QTest::currentDataTag());
    Bundle::setInfo("layoutType", layout);
    Story phone;
    phone.start();
    QVERIFY(phone->sees("column:影像"));
    QVERIFY(phone->losesSight("launch image"));
    QVERIFY(phone->sees("home picture"));
    // The headline is on the home of layout 2 only; in the grid the lookup gives null.
    QCOMPARE(phone->item(homeHeadline) != nullptr, layout == 2);
    QVERIFY(!phone.app()->drawerWerController()->left());
    newsComes("travel", "life");
    QVERIFY(phone->sees("point:生活"));
    newsComes("local", "today"); // whose tile in the grid is red itself
    QVERIFY(phone->sees("point:今日"));
    const auto colorOf = [&](const char *point) { return phone->item(point)->property("color"); };
    // In the grid the point of 今日 needs a colour of its own to stand out from its red tile. In the
    // other layout both points share one colour.
    QCOMPARE(colorOf("point:今日") != colorOf("point:生活"), layout == 1);
    phone->picture(name + "-home");

    QVERIFY(phone->tap("column:生活"));
    QVERIFY(phone->sees("美食"));
    QVERIFY(phone->losesSight("menu:首页"));
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->tap("menu:我的"));
    QVERIFY(phone->tap("menu:首页"));
    QVERIFY(phone->sees("column:生活"));
    // Opening the column has counted as seeing its news, so the point stays away after the return.
    QVERIFY(!phone->item("point:生活"));

    // The page of a link column lies over the home, which keeps its menu.
    phone->swipe({160, 450}, {160, 200});
    QVERIFY(phone->tap("column:便民"));
    QVERIFY(phone->sees("browser page") && phone->losesSight("menu:首页"));
    phone->picture(name + "-link-column");
    QVERIFY(phone->tap("关闭") && phone->tap("menu:首页"));
    QVERIFY(phone->sees("menu:首页"));

    // Many columns without any dress: the last can be reached.
    QJsonArray many;
    // Fourteen long names are more than the window holds. The two swipes further down move 430
    // each, from 500 up to 70, to bring the last one into view.
    for (int number = 1; number <= 14; ++number)
        many.append(column(QByteArray::number(number), u"第%1个名字很长的栏目"_s.arg(number)));
    sendColumns(phone, many);
    post(Notifications::queryFirstPartsAll);
    QVERIFY(phone->sees("column:第1个名字很长的栏目"));
    phone->picture(name + "-many");
    phone->swipe({160, 500}, {160, 70});
    phone->swipe({160, 500}, {160, 70});
    QVERIFY(phone->sees("column:第14个名字很长的栏目"));

    // Without the platform the columns and the picture are still there.
    phone.stop();
    // With the platform closed before the new start, the columns and the picture can only come
    // from what the app has stored.
    phone.platform.close();
    phone.start();
    QVERIFY(phone->sees("column:第1个名字很长的栏目"));
    QVERIFY(phone->sees("home picture"));
}

void TestHomes::pointOfAColumnStaysUntilItsNewsIsSeen()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    // News in food comes twice and in travel once. The file therefore counts "2" for food, while
    // the list under life names food and travel once each.
    for (const char *key : {"food", "food", "travel"}) newsComes(key, "life");
    newsComes("streets", "pictures");
    const QVariantMap file = UserControl::getAddRedNoti().value_or(QVariantMap());
    QCOMPARE(file["PartId"].toMap()[columnId("food")], "2");
    QCOMPARE(file["FirstPartId"].toMap()[columnId("life")].toStringList(),
             QStringList({columnId("food"), columnId("travel")}));

    QVERIFY(phone->tap("menu"));
    QVERIFY(phone->sees("point:影像"));
    // Food is seen but travel is not, so 生活 keeps its point. It goes only when travel, the last
    // unseen column below it, is removed as well.
    post(Notifications::removeUpdatePart, columnId("food"));
    QVERIFY(phone->sees("point:生活"));
    post(Notifications::removeUpdatePart, columnId("travel"));
    QVERIFY(phone->losesSight("point:生活"));
    QVERIFY(phone->tap("column:影像"));
    // Opening 影像 has cleared the news of streets below it, and with food and travel already
    // removed nothing is left in the file.
    QCOMPARE(UserControl::getAddRedNoti()->value("PartId").toMap(), QVariantMap());
}

void TestHomes::changedColumnsKeepTheReadersChoice()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->tap("menu"));
    QVERIFY(phone->tap("column:生活"));
    LeftRootViewController *drawer = phone.app()->leftDrawer();

    // The chosen column keeps its id but gets another name and the last place. The drawer has to
    // follow the id, so its current column becomes 日子 and its news stay on the screen.
    sendColumns(phone, {column("guide", "便民"), column("pictures", "影像"), column("life", "日子")});
    post(Notifications::queryFirstPartsAll);
    QTRY_COMPARE(drawer->partCurIndex().partName, "日子");
    QVERIFY(phone->sees("美食"));

    // An answer that claims success but has null for its columns must not empty the drawer.
    answer(phone, columnService, {{"IsSuccess", true}, {"Data", QJsonValue()}});
    post(Notifications::queryFirstPartsAll);
    // The start and the two posts make three requests. Waiting for the third ensures that the null
    // answer was really asked for.
    QTRY_COMPARE(phone.platform.requests(columnService).size(), 3);
    QVERIFY(phone->tap("menu"));
    QVERIFY(phone->holds("column:日子"));

    // Now the chosen column is gone altogether, so the app has to fall back to the one that is
    // left and show its news.
    sendColumns(phone, {column("today", "今日")});
    post(Notifications::queryFirstPartsAll);
    QVERIFY(phone->losesSight("column:日子"));
    QVERIFY(phone->sees(homeHeadline));
}

void TestHomes::homeWithoutColumnsSaysWhyAndRecovers()
{
    Story phone;
    phone.platform.fail(columnService, {platform::Failure::Status});
    phone.start();
    QVERIFY(phone->sees(failureText));
    phone->picture("home-failed");

    // A successful answer with an empty list is told apart from a failure and has a text of its
    // own.
    sendColumns(phone, {});
    QVERIFY(phone->tap(failureText));
    QVERIFY(phone->sees("暂无栏目，点击页面刷新"));

    phone.platform.heal();
    // A request without an answer keeps the app in its loading state long enough to be seen.
    phone.platform.fail(columnService, {platform::Failure::Silence}, 1);
    QVERIFY(phone->tap("load failure"));
    QVERIFY(phone->sees("columns on their way"));

    // Noted before closing, because the platform has to return at the same address for the app to
    // find it.
    const quint16 port = phone.platform.port();
    phone.platform.close();
    phone.platform.heal();
    post(Notifications::queryFirstPartsAll);
    QVERIFY(phone->sees("网络连接失败啦！请连接网络"));
    QVERIFY(phone.platform.listen(port));
    // Has the network looked at again. The columns must then load without the reader tapping
    // anything.
    Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
    QVERIFY(phone->sees(homeHeadline));
}

void TestHomes::startPictureAndThemeCountFromTheNextStart()
{
    Story phone;
    phone.platform.console("theme 2");
    QVERIFY(LaunchImageTransition::startPicture().isEmpty());
    QVERIFY(startsAtHome(phone));
    QTRY_VERIFY(!LaunchImageTransition::startPicture().isEmpty());
    const QPoint inTheBar(80, 10);
    // Theme 2 arrives during this start but counts from the next one, so the bar still has its
    // former colour. The second start below shows it in green.
    QCOMPARE(phone->picture().pixelColor(inTheBar), QColor("#3978B3"));

    // A picture that cannot be had does not push the former one out.
    const QUrl picture = LaunchImageTransition::startPicture();
    // This answer names theme 1 and a picture that does not exist. The start that receives it is
    // still green, and the picture fetched earlier stays in use.
    answer(phone, "GetOldAppFaceAndStartImg",
           {{"Data", QJsonObject{{"FaceStyle", 1}, {"StartImg", Endpoints::base("file") + "/nothing"}}}});
    QVERIFY(startsAtHome(phone));
    QCOMPARE(phone->picture("green-home").pixelColor(inTheBar), QColor("#39B359"));
    QCOMPARE(LaunchImageTransition::startPicture(), picture);

    phone.stop();
    // The launch image is shown alone in a window of its own, with the app stopped, so its picture
    // has to come from storage.
    Phone launch(new LaunchImageTransition(nullptr));
    QVERIFY(launch.sees("start picture"));
    launch.picture("start-picture");
}

void TestHomes::newVersionIsOffered()
{
    Story phone;
    phone.platform.console("version 3.3");
    // Has to come before the tap, so that the address is noted for the comparison below.
    OutsideApps::recordOnly();
    phone.start();
    QVERIFY(phone->sees("更新到3.3版本"));
    QVERIFY(phone->tap("更新"));
    QCOMPARE(OutsideApps::opened(), QStringList{Endpoints::base("portal") + "/guide"});

    const QString link = "itms-services://?action=download-manifest&url=a.plist";
    const QString offer = R"({"IsSuccess":true,"NewVersion":"3.4","DownLoadUrl":"%1"})";
    // Both functions give the same offer, so the result does not depend on which of them the app
    // asks. The link must reach the outside unchanged, including its own query.
    for (const char *function : {"CheckIsUpdate", "AppCheckUpdate"})
        phone.platform.fail(function, {platform::Failure::Body, 200, offer.arg(link)});
    phone.start();
    QVERIFY(phone->sees("更新到3.4版本") && phone->tap("更新"));
    QCOMPARE(OutsideApps::opened().last(), link);
}

NEWS_TEST(TestHomes)
#include "tst_homes.moc"
