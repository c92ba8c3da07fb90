#include "ArticleStand.h"
#include "TestMain.h"

// The article screen with a real web page.
class TestArticleScreen : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(QStringLiteral("qrc:/"))); }
    void pageIsReadInOneScroll();
};

void TestArticleScreen::pageIsReadInOneScroll()
{
    ArticleStand stand;
    auto *article = stand.read("中小学早到校时间下周起推迟");
    QVERIFY(article);
    qDebug() << article->page()->height();
    QTest::qWait(500);
    stand.phone.picture("article-top");
    stand.phone.swipe(0, -300);
    QTest::qWait(1000);
    stand.phone.picture("article-scrolled");
    stand.phone.item("article")->setProperty("contentY", 2000);
    QTest::qWait(1000);
    stand.phone.picture("article-end");
}

NEWS_TEST(TestArticleScreen)
#include "tst_articlescreen.moc"
