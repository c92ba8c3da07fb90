#include "TestMain.h"

#include <article/PageBridge.h>
#include <article/PagePictures.h>

// What the app reads out of an article page: its addresses and its pictures.
class TestPageBridge : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void addressesAreRead_data();
    void addressesAreRead();
    void picturesAreFound();
};

using Wish = PageWish::Kind;
using Way = WebPage::Kind;

enum When { Standing, Loading, InFrame, Untapped, Foreign, Sandboxed };

void TestPageBridge::addressesAreRead_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<Way>("way");
    QTest::addColumn<int>("when");
    QTest::addColumn<Wish>("wish");
    QTest::addColumn<QString>("argument");
    const auto row = [](const char *name, const QString &address, Wish wish, const QString &argument = {},
                        Way way = Way::Link, When when = Standing) {
        QTest::newRow(name) << address << way << int(when) << wish << argument;
    };
    const QString call = "http://news.cn/zvIframe.src%20=%20wvjbscheme%1://__WVJB_QUEUE_MESSAGE__*_*";
    const QString tag = QString(call).replace("%1", "tages"), audio = QString(call).replace("%1", "audio");
    row("number", "zvphone://Q*_*0570%2D1", Wish::Phone, "0570-1");
    row("number anywhere", "http://a.cn/?zvphone://*_*1*_*139", Wish::Phone, "139");
    row("tag", tag + "%E8%80%81%E8%A1%97", Wish::Tag, "老街");
    row("tag from a frame", tag + "x", Wish::Tag, "x", Way::Other, InFrame);
    row("tag not at the start", "ftp://a/" + tag + "x", Wish::Load);
    row("sound", audio + "play('https://a.cn/1.mp3','x')", Wish::Link, "https://a.cn/1.mp3");
    row("sound without address", audio + "play()", Wish::Nothing);
    row("sound from a file", audio + "play('file:///etc/passwd')", Wish::Nothing);
    row("link", "https://a.cn/A%20b", Wish::Link, "https://a.cn/A b");
    row("link in another encoding", "http://a.cn/%20?wd=%D6%D0%CE%C4", Wish::Link,
        "http://a.cn/%20?wd=%D6%D0%CE%C4");
    row("link that ends in half a character", "http://a.cn/?wd=%E4", Wish::Link, "http://a.cn/?wd=%E4");
    row("sound in another encoding", audio + "play('http://a.cn/?n=%D6%D0%27)", Wish::Link,
        "http://a.cn/?n=%D6%D0");
    row("link by script", "http://a.cn/", Wish::Link, "http://a.cn/", Way::Other);
    row("link while loading", "http://a.cn/", Wish::Load, {}, Way::Link, Loading);
    row("form", "http://a.cn/", Wish::Load, {}, Way::Form);
    row("link in a frame", "http://a.cn/", Wish::Link, "http://a.cn/", Way::Link, InFrame);
    row("frame by itself", "http://a.cn/", Wish::Load, {}, Way::Other, InFrame);
    row("goods", "http://SHOP.cn/Mobile/CommodityView?commodityIds=7", Wish::ShopLink,
        "http://SHOP.cn/Mobile/CommodityView?commodityIds=7");
    row("mail", "mailto:a@b.cn?subject=a%20b", Wish::Mail, "mailto:a@b.cn?subject=a%20b");
    row("mail by script", "mailto:a@b.cn", Wish::Nothing, {}, Way::Link, Untapped);
    row("foreign step", "wvjbschemePraisesAndStep://Q*_*2", Wish::Nothing, {}, Way::Other, Foreign);
    row("foreign tag", tag + "x", Wish::Nothing, {}, Way::Link, Foreign);
    row("foreign link", "http://a.cn/", Wish::Link, "http://a.cn/", Way::Link, Foreign);
    row("sandboxed number", "zvphone://Q*_*110", Wish::Nothing, {}, Way::Other, Sandboxed);
    row("idle call", "wvjbschemezv://x", Wish::Nothing);
    row("picture", "wvjbschemeimgs://Q*_*2", Wish::Picture, "2");
    row("picture without number", "wvjbschemeimgs://Q*_*x", Wish::Picture);
    row("praise", "wvjbschemePraisesAndStep://Q*_*1", Wish::Verdict, "1");
    row("step, as the web view spells it", "wvjbschemepraisesandstep://Q*_*2", Wish::Verdict, "2");
    row("no verdict", "wvjbschemePraisesAndStep://Q*_*12", Wish::Nothing);
    row("anything else", "about:blank", Wish::Load);
}

void TestPageBridge::addressesAreRead()
{
    QFETCH(QString, address);
    QFETCH(Way, way);
    QFETCH(int, when);
    const PageBridge bridge{"http://news.cn", "http://shop.cn"};
    const QString origin = when == Foreign ? "http://news.cn:81" : when == Sandboxed ? "" : "http://news.cn";
    const WebPage::Navigation navigation{.address = address,
                                         .kind = way,
                                         .mainFrame = when != InFrame,
                                         .origin = origin,
                                         .tapped = when != Untapped};
    const PageWish read = bridge.read(navigation, when != Loading);
    QTEST(read.kind, "wish");
    QTEST(read.number ? QString::number(read.number) : read.text, "argument");
}

void TestPageBridge::picturesAreFound()
{
    const QString markup = "<p>图<img data-src='a?x=1&amp;y=图'><img src=b><img alt=zv data-src=c>"
                           "<script>'<img data-src=d>'</script><div><IMG alt='ZV' data-src=e src=f>";
    QCOMPARE(PagePictures::imageHtml(markup), QStringList({"a?x=1&y=图", "e"}));
    QCOMPARE(PagePictures::imageHtml({}), QStringList());
}

NEWS_TEST(TestPageBridge)
#include "tst_pagebridge.moc"
