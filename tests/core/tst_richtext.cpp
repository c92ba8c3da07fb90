#include "Phone.h"
#include "TestMain.h"

#include <QSet>
#include <core/web/InAppBrowser.h>
#include <core/writing/text/CommentText.h>
#include <core/writing/text/RichTextView.h>

namespace {

// Where the character at this place begins in the first line.
double leftOf(const RichText &text, qsizetype place) { return text.lines()->lineAt(0).cursorToX(int(place)); }

} // namespace

class TestRichText : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void textsAreData_data();
    void textsAreData();
    void everyEmoticonHasAPictureOfItsOwn();
    void deleteKeyTakesWholeThings_data();
    void deleteKeyTakesWholeThings();
    void namesAreFilledAndCut();
    void noLineBeginsWithClosingPunctuation_data();
    void noLineBeginsWithClosingPunctuation();
    void linkOpensWhereItIsDrawn();
};

void TestRichText::textsAreData_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("shown");
    QTest::addColumn<QStringList>("links");
    const QString markup = "<img src=x> a<b &amp; <a href=\"file:///etc\">";
    QTest::newRow("markup") << markup << markup << QStringList();
    QTest::newRow("codes") << "[[大笑]][赞] [无] ]["
                           << "[😄]👍 [无] ][" << QStringList();
    QTest::newRow("addresses") << "见http://a.example/x?a=1&b=2。(HTTPS://b.example),[赞]"
                               << "见http://a.example/x?a=1&b=2。(HTTPS://b.example),👍"
                               << QStringList({"http://a.example/x?a=1&b=2", "HTTPS://b.example"});
    const QString others = "javascript:alert(1) tel:110 ftp://a.example http://";
    QTest::newRow("other schemes") << others << others << QStringList();
}

void TestRichText::textsAreData()
{
    QFETCH(QString, written);
    const RichText text = RichText().add(written);
    QTEST(text.plain(), "shown");
    QStringList links;
    for (int place = 0; place < text.plain().size(); ++place)
        if (const QString link = text.linkAt(place); !link.isEmpty() && !links.contains(link)) links << link;
    QTEST(links, "links");
}

void TestRichText::everyEmoticonHasAPictureOfItsOwn()
{
    QSet<QString> pictures;
    for (const EmoticonTable &table : EmoticonTable::forComments()) {
        QVERIFY(table.count() > 0);
        for (int number = 1; number <= table.count(); ++number) {
            const QString code = table.code(table.name(number)), picture = table.picture(code);
            QVERIFY2(!picture.isEmpty() && !pictures.contains(picture), qPrintable(table.name(number)));
            QCOMPARE(Emoticons::withoutLast("a" + code), "a");
            pictures << picture;
        }
    }
}

void TestRichText::deleteKeyTakesWholeThings_data()
{
    QTest::addColumn<QString>("before");
    QTest::addColumn<QString>("after");
    QTest::newRow("nothing") << ""
                             << "";
    QTest::newRow("the last code") << "[赞][踩]"
                                   << "[赞]";
    QTest::newRow("a bracket alone") << "a]"
                                     << "a";
    QTest::newRow("behind a code") << "[赞]好"
                                   << "[赞]";
    QTest::newRow("a pair") << "好😄"
                            << "好";
}

void TestRichText::deleteKeyTakesWholeThings()
{
    QFETCH(QString, before);
    QTEST(Emoticons::withoutLast(before), "after");
}

void TestRichText::namesAreFilledAndCut()
{
    QCOMPARE(CommentText::comment("", "好").plain(), "匿名: 好");
    QCOMPARE(CommentText::reply("<null>", {}, "好").plain(), "匿名 回复 匿名 : 好");
    QCOMPARE(CommentText::comment("[赞]\n<b>", "好").plain(), "[赞] <b>: 好");
    QCOMPARE(CommentText::comment("豆浆不加糖", "好").plain(), "豆浆不加糖: 好"); // exactly 75 points

    for (const QString name : {"东堤路上的骑行者老吴", "Wilhelmina Wanderer", "😄😄😄😄😄😄😄😄"}) {
        const RichText text = CommentText::comment(name, "好", {.labelExtra = 2});
        const qsizetype colon = text.plain().indexOf("…:") + 1;
        QVERIFY(colon > 1 && name.startsWith(text.plain().left(colon - 1)) && text.plain().isValidUtf16());
        QVERIFY2(qAbs(leftOf(text, colon) - 77) <= 1, qPrintable(QString::number(leftOf(text, colon))));
    }
}

void TestRichText::noLineBeginsWithClosingPunctuation_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("lines");
    const auto row = [](const char *name, const QString &lines) {
        QTest::newRow(name) << QString(lines).remove(u'|') << lines;
    };
    row("a full stop", "一二三|四。");
    row("two marks", "一二三|四。”五");
    row("behind a picture", "一二三|😄！");
    row("letters break anywhere", "一二三w|ww");
    row("the writer's own break", "一二三四\n|。");
    row("nothing but marks", "好！！！|！！！！|！");
}

void TestRichText::noLineBeginsWithClosingPunctuation()
{
    QFETCH(QString, written);
    const RichText text = RichText().add(written).measure(66, 15); // room for four characters
    const auto layout = text.lines();
    QStringList lines;
    for (int number = 0; number < layout->lineCount(); ++number)
        lines << written.mid(layout->lineAt(number).textStart(), layout->lineAt(number).textLength());
    QTEST(lines.join(u'|'), "lines");
}

void TestRichText::linkOpensWhereItIsDrawn()
{
    Phone phone(new ViewController);
    RichTextView view(phone.view()->contentItem());
    const RichText text = CommentText::comment("小满", "第一行\n看 http://a.localhost/x 这里");
    view.setContent(text);
    const auto lines = text.lines();
    const QTextLine second = lines->lineAt(1);
    QCOMPARE(view.height(), std::ceil(second.rect().bottom()));
    const auto tap = [&](double x, double y) {
        QTest::mouseClick(phone.view(), Qt::LeftButton, {}, QPointF(x, y).toPoint());
    };
    tap(60, 8);
    tap(second.naturalTextWidth() - 5, second.y() + 8);
    tap(250, second.y() + 8);
    QVERIFY(phone.window()->overlays().isEmpty());
    tap(60, second.y() + 8);
    const auto *browser = qobject_cast<ZVCommonLinkViewController *>(phone.window()->overlays().value(0));
    QVERIFY(browser);
    QCOMPARE(browser->linkUrlString(), "http://a.localhost/x");
}

NEWS_TEST(TestRichText)
#include "tst_richtext.moc"
