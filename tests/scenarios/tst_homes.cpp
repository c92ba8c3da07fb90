#include "Story.h"
#include "TestMain.h"

#include <core/AppContext.h>
#include <frame/ZVMenuConfiguration.h>
#include <kit/Bundle.h>

// The three homes of the app and the main menu that stands on them.
class TestHomes : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(QStringLiteral("qrc:/"))); }
    void cleanup() { Bundle::setInfo("layoutType", {}); }
    void drawerOpensAndChangesTheColumns();
    void gridOpensAColumnAndLeadsBack();
    void communityHomeShowsWhatIsNew();
    void menuItemsOpenAndHomeBringsTheMenuBack();
};

void TestHomes::drawerOpensAndChangesTheColumns()
{
    Story phone;
    phone.start();
    QVERIFY(phone->sees("中小学早到校时间下周起推迟"));
    QVERIFY(phone->sees("menu:首页"));
    phone->picture("drawer-home");
    phone.app()->drawerWerController()->openLeft();
    QVERIFY(phone->holds("column:生活"));
    phone->picture("drawer-open");
    QVERIFY(phone->tap("column:生活"));
    QVERIFY(phone->losesSight("column:生活"));
    QVERIFY(phone->sees("美食"));
    QVERIFY(phone->sees("menu:首页"));
}

void TestHomes::gridOpensAColumnAndLeadsBack()
{
    Bundle::setInfo("layoutType", 1);
    Story phone;
    phone.start();
    QVERIFY(phone->holds("column:影像"));
    QTest::qWait(1500);
    phone->picture("grid-home");
    QVERIFY(phone->tap("column:生活"));
    QVERIFY(phone->sees("美食"));
    QVERIFY(phone->losesSight("menu:首页"));
    phone->picture("grid-column");
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->sees("menu:首页"));
}

void TestHomes::communityHomeShowsWhatIsNew()
{
    Bundle::setInfo("layoutType", 2);
    Story phone;
    phone.start();
    QVERIFY(phone->holds("column:今日"));
    QTest::qWait(1500);
    phone->picture("community-home");
}

void TestHomes::menuItemsOpenAndHomeBringsTheMenuBack()
{
    Story phone;
    phone.start();
    QVERIFY(phone->sees("中小学早到校时间下周起推迟"));
    QVERIFY(phone->tap("menu:聊天"));
    QVERIFY(phone->holds("该功能暂未开放"));
    phone->picture("menu-chat");
    QCOMPARE(AppContext::shared().whereChat, 1);
    QVERIFY(phone->tap("menu:我的"));
    QVERIFY(phone->holds("我的账号"));
    phone->picture("menu-me");
    QVERIFY(phone->tap("menu:更多"));
    QVERIFY(phone->holds("menu:便民指南"));
    phone->picture("menu-more");
    QVERIFY(phone->tap("menu:便民指南"));
    QVERIFY(phone->holds("menu page"));
    QTest::qWait(2000);
    phone->picture("menu-web");
    QVERIFY(phone->tap("关闭"));
    QVERIFY(phone->losesSight("menu page"));
    QVERIFY(phone->tap("menu:首页"));
    QVERIFY(phone->holds("中小学早到校时间下周起推迟"));
    QVERIFY(phone->sees("menu:首页"));
}

NEWS_TEST(TestHomes)
#include "tst_homes.moc"
