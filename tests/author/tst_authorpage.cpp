#include "../photos/ReaderStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <author/CheckAuthorViewController.h>
#include <core/doors/ReadingDoors.h>
#include <kit/text/TextMeasurer.h>
#include <kit/web/WebPage.h>
#include <platform/accounts/People.h>

using AuthorPage = CheckAuthorViewController;
using platform::Failure;

namespace {

const QString ownerKey = "KeyAppOwnerType", ownerQuery = "GetAppOwnerType", userQuery = "QueryUserById",
              userService = "GetUserInfoNewDTO", items = "QueryNewsByAuthorId";

QString writer(const QString &name) { return platform::idOf("person " + name); }

QStringList textsOf(const QList<AuthorLabel> &labels)
{
    QStringList texts;
    for (const AuthorLabel &label : labels) texts << label.text;
    return texts;
}

class AuthorStand : public ReaderStand
{
public:
    AuthorStand()
    {
        UserDefaults::standard().set(ownerKey, "1");
        const auto door = [this](const QString &kind) {
            return [this, kind](const Reading &reading) {
                opened << reading;
                return elsewhere(kind);
            };
        };
        ReadingDoors::open().article = door("article");
        ReadingDoors::open().photoSet = door("photo set");
    }

    // With every answer in.
    AuthorPage *show(const QString &name = "林晚舟")
    {
        auto *page = new AuthorPage(writer(name));
        new QAbstractItemModelTester(page->rows(), page);
        navigation->push(page, false);
        return settles() ? page : nullptr;
    }
    void offer(const QJsonArray &page)
    {
        answer(items,
               {{"IsSuccess", true}, {"Data", QJsonObject{{"NewsInfoDTOs", page}, {"NewsCount", 77}}}});
    }

    QList<Reading> opened;
};

} // namespace

class TestAuthorPage : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup() { TextMeasurer::replace({}); }

    void profileLines_data();
    void profileLines();
    void tagsAreCutAndCounted();
    void headerGrowsWithLinesAndTags_data();
    void headerGrowsWithLinesAndTags();
    void ownerTypeChoosesTheService_data();
    void ownerTypeChoosesTheService();
    void failureIsTriedAgainByATap_data();
    void failureIsTriedAgainByATap();
    void listGrowsUntilItsLastPage();
    void itemsOpenInTheirScreens();
    void reloadEndsOnlyACheckWithoutPayment_data();
    void reloadEndsOnlyACheckWithoutPayment();
    void silentCheckCanBeLeft();
    void strangersWordsStayInTheirPlace();
};

void TestAuthorPage::profileLines_data()
{
    QTest::addColumn<bool>("userService");
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QStringList>("lines");
    const QString facts = R"("Email": " a@b.c", "QQ": 123, "Gender": "女", "Tel": "110",
                             "Birthday": "/Date(574660800000+0800)/")";
    const QString visible = R"("EmailVisibility": true, "BirthdayVisibility": true, "SexVisibility": true,
                               "TelVisibility": true)";
    QTest::newRow("all is shown") << true << facts + ',' + visible
                                  << QStringList{"邮箱:  a@b.c", "QQ: 123", "生日: 1988年03月18日",
                                                 "性别: 女", "电话: 110"};
    QTest::newRow("all is hidden") << true << facts << QStringList{"QQ: 123"};
    QTest::newRow("blanks") << true << R"("Email": " \n", "Birthday": " ", )" + visible << QStringList();
    QTest::newRow("no flags") << false
                              << R"("Email": " a@b.c ", "Birthday": "春天", "Sex": 1, "PhoneNumber": 110)"
                              << QStringList{"邮箱: a@b.c", "生日: 春天", "性别: 女", "电话: 110"};
    QTest::newRow("a man") << false << R"("Sex": "2", "QQ": null)" << QStringList{"性别: 男"};
    QTest::newRow("no gender") << false << R"("Sex": 0)" << QStringList();
    QTest::newRow("another") << false << R"("Sex": 7)" << QStringList{"性别: 7"};
}

void TestAuthorPage::profileLines()
{
    QFETCH(bool, userService);
    QFETCH(QString, reply);
    QFETCH(QStringList, lines);
    const QJsonObject record = QJsonDocument::fromJson(('{' + reply + '}').toUtf8()).object();
    QVERIFY(!record.isEmpty());
    const AuthorHeader header(userService ? AuthorProfile::fromUserService(record)
                                          : AuthorProfile::fromUserQuery(record));
    QCOMPARE(textsOf(header.lines), lines);
    QCOMPARE(header.name, "匿名");
}

void TestAuthorPage::tagsAreCutAndCounted()
{
    const QString family = "👨‍👩‍👧";
    const AuthorHeader header(
        {.uTag = "一二三四五,一二三四五六,," + family.repeated(6) + ",4,5,6,7,8,9,10,11,12"});
    QCOMPARE(textsOf(header.tags), (QStringList{"一二三四五", "一二三四五...", family.repeated(5) + "...",
                                                "4", "5", "6", "7", "8", "9", "10"}));
}

void TestAuthorPage::headerGrowsWithLinesAndTags_data()
{
    QTest::addColumn<int>("lines");
    QTest::addColumn<QList<QPointF>>("badges");
    QTest::addColumn<double>("height");
    QTest::newRow("nothing") << 0 << QList<QPointF>() << 167.0;
    QTest::newRow("tags alone") << 0 << QList<QPointF>{{0, 109}, {84.5, 109}, {169, 109}, {0, 135}} << 193.0;
    QTest::newRow("one line") << 1 << QList<QPointF>{{107.5, 109}} << 167.0;
    QTest::newRow("three lines") << 3 << QList<QPointF>{{107.5, 120.5}, {192, 120.5}, {107.5, 146.5}}
                                 << 204.5;
}

void TestAuthorPage::headerGrowsWithLinesAndTags()
{
    QFETCH(int, lines);
    QFETCH(QList<QPointF>, badges);
    QFETCH(double, height);
    TextMeasurer::replace([](auto...) { return QSizeF(60, 10); });
    const AuthorHeader header(
        {.infoArray = QStringList(lines, "line"), .uTag = u"tag,"_s.repeated(badges.size())});
    QList<QPointF> places;
    for (const AuthorLabel &tag : header.tags) places << tag.frame.topLeft();
    QCOMPARE(places, badges);
    QCOMPARE(header.height, height);
}

void TestAuthorPage::ownerTypeChoosesTheService_data()
{
    QTest::addColumn<QString>("stored");
    QTest::addColumn<QJsonObject>("told");
    QTest::addColumn<QString>("storedAfter");
    QTest::addColumn<QString>("service");
    QTest::addColumn<bool>("loads");
    const QJsonObject organisation{{"OwnerType", 1}};
    QTest::newRow("absent") << "" << organisation << "" << userQuery << true;
    QTest::newRow("not known") << "2" << organisation << "1" << userService << true;
    QTest::newRow("not told") << "2" << QJsonObject() << "2" << userQuery << true;
    QTest::newRow("strange") << "2" << QJsonObject{{"OwnerType", 3}} << "2" << userService << false;
    QTest::newRow("kept by a former version") << "3" << organisation << "1" << userService << true;
}

void TestAuthorPage::ownerTypeChoosesTheService()
{
    QFETCH(QString, stored);
    QFETCH(QJsonObject, told);
    QFETCH(QString, storedAfter);
    QFETCH(QString, service);
    QFETCH(bool, loads);
    AuthorStand stand;
    stored.isEmpty() ? UserDefaults::standard().remove(ownerKey)
                     : UserDefaults::standard().set(ownerKey, stored);
    stand.answer(ownerQuery, told);
    const AuthorPage *page = stand.show();
    QCOMPARE(stand.asked(ownerQuery), stored.isEmpty() ? 0 : 1);
    QCOMPARE(UserDefaults::standard().text(ownerKey), storedAfter);
    QCOMPARE(stand.lastBody(service)["userId"], writer("林晚舟"));
    QVERIFY(stand.phone.sees(loads ? "林晚舟" : "load failure"));
    QCOMPARE(page->header().tags.size(), loads && service == userService ? 10 : 0);
}

void TestAuthorPage::failureIsTriedAgainByATap_data()
{
    QTest::addColumn<QString>("function");
    QTest::addColumn<int>("status");
    QTest::newRow("owner type") << ownerQuery << 500;
    QTest::newRow("a gateway's page is no owner type") << ownerQuery << 200;
    QTest::newRow("refused owner type") << ownerQuery << 0;
    QTest::newRow("profile") << userService << 500;
    QTest::newRow("refused profile") << userService << 0;
    QTest::newRow("first page") << items << 500;
}

void TestAuthorPage::failureIsTriedAgainByATap()
{
    QFETCH(QString, function);
    QFETCH(int, status);
    AuthorStand stand;
    UserDefaults::standard().set(ownerKey, "2");
    stand->fail(function, status > 0 ? Failure{Failure::Body, status, "<html>"} : Failure{Failure::Refusal},
                1);
    AuthorPage *page = stand.show();
    QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新"));
    if (function != items) page->refreshLoading(); // a second tap
    QTRY_COMPARE(page->rows()->count(), 20);
    QCOMPARE(stand.asked(function), 2);
    QVERIFY(stand.phone.sees("城市") && !stand.phone.item("load failure") && !stand.phone.item("载入中..."));
}

void TestAuthorPage::listGrowsUntilItsLastPage()
{
    AuthorStand stand;
    AuthorPage *page = stand.show();
    const int all = page->property("newsCount").toInt();
    QVERIFY(all > 20 && all < 40 && stand.phone.sees(u"历史发布（%1）"_s.arg(all)));
    QVERIFY(stand.lastBody(items)["newold"] == 0 && !stand.lastBody(items).contains("datetime"));
    const QString cursor = page->rows()->at(19).news.createdDate;

    stand->fail(items, {Failure::Refusal}, 1);
    page->tableView()->startUpLoading();
    QVERIFY(stand.settles() && page->rows()->count() == 20);
    page->tableView()->startUpLoading();
    QTRY_COMPARE(page->rows()->count(), all);
    QVERIFY(stand.lastBody(items)["newold"] == 1 && stand.lastBody(items)["datetime"] == cursor);
    page->tableView()->startUpLoading();
    QVERIFY(stand.settles() && stand.asked(items) == 3);
}

void TestAuthorPage::itemsOpenInTheirScreens()
{
    AuthorStand stand;
    stand.offer({QJsonObject{{"NewsId", "a"}, {"Title", "first"}, {"PublishMethod", 1}},
                 QJsonObject{{"NewsId", "b"}, {"Title", "photos"}, {"NewsState", "2"}},
                 QJsonObject{{"NewsId", "c"}, {"Title", "second"}}});
    AuthorPage *page = stand.show();
    for (const auto &[title, screen] :
         {std::pair{"first", "article"}, {"photos", "photo set"}, {"second", "article"}}) {
        QVERIFY(stand.phone.tap(u"news:"_s + title));
        page->open(page->rows()->at(0)); // a second tap
        QCOMPARE(stand.navigation->top()->title(), screen);
        stand.navigation->pop(false);
    }
    QCOMPARE(stand.opened.size(), 3);
    QCOMPARE(stand.opened[2].navTitle, "second");
    QVERIFY(stand.opened[0].contentWebView &&
            stand.opened[0].contentWebView == stand.opened[2].contentWebView);
    QVERIFY(UserDefaults::standard().text("KeyDetailb") == "1" && page->rows()->at(1).read);
}

void TestAuthorPage::reloadEndsOnlyACheckWithoutPayment_data()
{
    QTest::addColumn<int>("price");
    QTest::addColumn<bool>("reloads");
    QTest::addColumn<bool>("opens");
    QTest::newRow("price 0") << 0 << false << true;
    QTest::newRow("price 0, reloaded") << 0 << true << false;
    QTest::newRow("paid, reloaded") << 8 << true << true;
}

void TestAuthorPage::reloadEndsOnlyACheckWithoutPayment()
{
    QFETCH(int, price);
    QFETCH(bool, reloads);
    QFETCH(bool, opens);
    AuthorStand stand;
    QVERIFY(stand.logIn());
    stand.offer({QJsonObject{{"NewsId", "a"}, {"Gold", uR"([{"GroupId": "g", "Gold": %1}])"_s.arg(price)}}});
    stand.answer("QueryReadNews", {{"Data", 0}});
    stand.answer("GetExistTypesOfUser", {{"Content", QJsonArray{QJsonObject{{"Id", "g"}}}}});
    stand.answer("has-trade-password", {{"Code", 0}});
    stand.answer("GetAppById", {{"OwnerId", "owner"}});
    stand.answer("MultiPayeeTrade", {{"Code", 0}});
    AuthorPage *page = stand.show();
    if (reloads) page->tableView()->startReloading();
    page->open(page->rows()->at(0));
    if (price > 0) {
        QVERIFY(stand.phone.tap("确定") && stand.phone.sees("请输入支付密码"));
        QVERIFY(stand.phone.tap("确定") && stand.phone.sees("扣除成功"));
    }
    QVERIFY(Phone::waitFor([&] { return stand.asked("GetExistTypesOfUser") == 1; }) && stand.settles());
    QCOMPARE(stand.opened.size(), opens ? 1 : 0);
    QCOMPARE(page->rows()->at(0).read, opens);
}

void TestAuthorPage::silentCheckCanBeLeft()
{
    AuthorStand stand;
    QVERIFY(stand.logIn());
    stand.offer(
        {QJsonObject{{"NewsId", "a"}, {"Title", "priced"}, {"Gold", R"([{"GroupId": "g", "Gold": 8}])"}}});
    QVERIFY(stand.show());
    stand->fail("QueryReadNews", {Failure::Silence});
    QVERIFY(stand.phone.tap("news:priced") && stand.phone.sees("加载中..."));
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("below") && stand.phone.losesSight("加载中..."));
}

void TestAuthorPage::strangersWordsStayInTheirPlace()
{
    AuthorStand stand;
    const QString name = "<b>שלום</b>" + QString(500, u'\n') + "end";
    stand.answer(
        userService,
        {{"Name", name}, {"QQ", u"12\n"_s.repeated(500)}, {"Tag", "<i>,a\n\n\nb,👨‍👩‍👧"}});
    stand.offer({});
    QVERIFY(stand.show() && stand.phone.sees("<i>") && stand.phone.sees("a b"));
    QCOMPARE(stand.phone.item(name)->property("lineCount"), 1);
    stand.phone.picture("author-strange");
}

NEWS_TEST(TestAuthorPage)
#include "tst_authorpage.moc"
