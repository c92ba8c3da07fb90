/*
 * Follows text from what a person wrote to lines on the screen. RichText turns emoticon codes into
 * pictures and finds links, measure fits the result into a width, and RichTextLayout tells where
 * characters, pictures and links lie. CommentText puts names in front of a comment, MarkupReader
 * reads a small set of tags, and Emoticons, TextCut and Pattern delete, cut and search. Many
 * expected numbers follow from letters 16 points wide. Two tests compare processor time with that
 * of the same amount of work in small pieces, so they need no fixed limit.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QMetaEnum>
#include <QPainter>
#include <QSet>
#include <core/web/InAppBrowser.h>
#include <core/writing/text/CommentText.h>
#include <core/writing/text/MarkupReader.h>
#include <core/writing/text/RichTextView.h>
#include <ctime>
#include <kit/text/Pattern.h>
#include <kit/text/TextCut.h>

namespace {

// Where the character at this place begins in the first line.
double leftOf(const RichText &text, qsizetype place)
{
    // The place must lie within the text, since first() needs at least one box.
    return RichTextLayout(text).boxesOf({place, 1}).first().left();
}

RichText labelled(const QString &written) { return RichText(RichTextStyle::label(16)).add(written); }

const QString looseMail = uR"(\w+([-+.]\w+)*@\w+([-.]\w+)*.\w+([-.]\w+)*)"_s;

} // namespace

class TestRichText : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void textsAreData_data();
    void textsAreData();
    void everyEmoticonHasAPictureOfItsOwn();
    void deleteKeyTakesWholeThings_data();
    void deleteKeyTakesWholeThings();
    void namesAreFilledAndCut();
    void nameTurnsNothingElseRound_data();
    void nameTurnsNothingElseRound();
    void composedEmojiInANameStaysWhole();
    void noLineBeginsWithClosingPunctuation_data();
    void noLineBeginsWithClosingPunctuation();
    void linkOpensWhereItIsDrawn();
    void linksAreFoundByKind_data();
    void linksAreFoundByKind();
    void foundLinksGoBeforeAddedOnes();
    void emoticonsTakeTheirRoom();
    void fittedTextIsAlignedWithinItself();
    void previewKeepsToOneLine();
    void markupGivesTextAndImages_data();
    void markupGivesTextAndImages();
    void fontTagSetsTheInkOfWhatFollows();
    void letterWithoutAFontIsDrawn();
    void manyEmojiCostAndLookNoMore_data();
    void manyEmojiCostAndLookNoMore();
    void flagBehindAnotherEmojiStaysWhole();
    void imageTagReachesOnlyEmoticons();
    void patternsFindAllMatches();
    void longCommentIsCutBeforeItIsLaidOut();
    void workGrowsWithTheLength_data();
    void workGrowsWithTheLength();
};

void TestRichText::textsAreData_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("shown");
    QTest::addColumn<QStringList>("links");
    // Tags and entities have no meaning in a written text and come out letter by letter.
    const QString markup = "<img src=x> a<b &amp; <a href=\"file:///etc\">";
    QTest::newRow("markup") << markup << markup << QStringList();
    // In doubled brackets only the inner pair is a code. An unknown name and stray brackets stay
    // as typed.
    QTest::newRow("codes") << "[[大笑]][赞] [无] ]["
                           << "[😄]👍 [无] ][" << QStringList();
    // An address ends before a Chinese full stop or a closing bracket. The scheme may be in
    // capitals, and the address keeps them.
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
    // Places count in the shown text, not the written one: "[赞]" is three units long, its picture
    // only two. A link answers at each of its places and is noted once.
    for (int place = 0; place < text.plain().size(); ++place)
        if (const auto link = text.linkAt(place); link && !links.contains(link->address))
            links << link->address;
    QTEST(links, "links");
}

void TestRichText::everyEmoticonHasAPictureOfItsOwn()
{
    // One set for all tables, so two tables may not share a picture either.
    QSet<QString> pictures;
    for (const EmoticonTable &table : EmoticonTable::forComments()) {
        QVERIFY(table.count() > 0);
        // Numbers begin at 1. Each goes from number to name to code to picture, and the delete key
        // must then take the code off in one piece.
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
    // Without an opening bracket there is no code, and only the bracket goes.
    QTest::newRow("a bracket alone") << "a]"
                                     << "a";
    QTest::newRow("behind a code") << "[赞]好"
                                   << "[赞]";
    // The emoji is two UTF-16 units, and taking just one would leave half a character.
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
    // A blank name and the literal "<null>" both become 匿名.
    QCOMPARE(CommentText::comment("", "好").plain(), "匿名: 好");
    QCOMPARE(CommentText::reply("<null>", {}, "好").plain(), "匿名 回复 匿名 : 好");
    // A name stays on one line, so its break turns into a space, and a code in it remains text
    // instead of becoming a picture.
    QCOMPARE(CommentText::comment("[赞]\n<b>", "好").plain(), "[赞] <b>: 好");
    QCOMPARE(CommentText::comment("豆浆不加糖", "好").plain(), "豆浆不加糖: 好"); // exactly 75 points

    for (const QString name : {"东堤路上的骑行者老吴", "Wilhelmina Wanderer", "😄😄😄😄😄😄😄😄"}) {
        const RichText text = CommentText::comment(name, "好", {.labelExtra = 2});
        // Finds the colon behind the ellipsis. If there is no ellipsis, indexOf gives -1 and this
        // is 0, which the check for more than 1 catches.
        const qsizetype colon = text.plain().indexOf("…:") + 1;
        // What stands before the ellipsis must be the beginning of the name, and the cut must not
        // have split an emoji into half a pair.
        QVERIFY(colon > 1 && name.startsWith(text.plain().left(colon - 1)) && text.plain().isValidUtf16());
        // The name may take 75 points and labelExtra adds 2, so the colon begins at 77, give or
        // take a point.
        QVERIFY2(qAbs(leftOf(text, colon) - 77) <= 1, qPrintable(QString::number(leftOf(text, colon))));
    }
}

void TestRichText::nameTurnsNothingElseRound_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QString>("content");
    // In Unicode these are the right-to-left override, which turns all that follows, the
    // right-to-left isolate, which opens a stretch of its own, and the mark that closes an
    // isolate.
    const QString override(QChar(0x202e)), isolate(QChar(0x2067)), isolateEnd(QChar(0x2069));
    QTest::newRow("right to left") << u"ئالىم"_s << u"ab"_s;
    QTest::newRow("the content too") << u"ئالىم"_s << u"ياخشى"_s;
    QTest::newRow("an override") << u"小满"_s + override << u"ab"_s;
    // The name first closes an isolate that may have been put round it and then tries to turn the
    // rest of the line.
    QTest::newRow("it breaks out") << u"小满"_s + isolateEnd + override << u"ab"_s;
    // Here the name leaves both an override and an isolate open behind it.
    QTest::newRow("it stays open") << override + u"小满"_s + isolate << u"ab"_s;
}

void TestRichText::nameTurnsNothingElseRound()
{
    QFETCH(QString, name);
    QFETCH(QString, content);
    const RichText text = CommentText::reply(name, name, content);
    const QString plain = text.plain();
    QList<double> lefts;
    // One place in each part, in reading order: the first name, the two characters of 回复, the
    // second name, the colon and the end of the content. Their left edges must rise, whatever the
    // names contain.
    for (const qsizetype place : {qsizetype(1), plain.indexOf(u'回'), plain.indexOf(u'复'),
                                  plain.lastIndexOf(name) + 1, plain.indexOf(u':'), plain.size() - 1})
        lefts << leftOf(text, place);
    QVERIFY(std::ranges::is_sorted(lefts));
    // Within the content its own script decides: in "ab" the last letter stands to the right of
    // the one before, in Uyghur to the left.
    QCOMPARE(leftOf(text, plain.size() - 2) < lefts.last(), !content.isRightToLeft());
}

void TestRichText::composedEmojiInANameStaysWhole()
{
    // The colon follows the name directly, so its index is the length of the name and its left
    // edge tells how wide the name was drawn.
    const auto colonBehind = [](const QString &name) {
        return leftOf(CommentText::comment(name, "好"), name.size());
    };
    // Each of these is several code points but one picture. Drawn in parts it would be wider than
    // a plain thumb and push the colon to the right.
    for (const QString name : {"明👍🏽", "明🇨🇳", "明👨‍👩‍👧"})
        QCOMPARE(colonBehind(name), colonBehind("明👍"));
}

void TestRichText::noLineBeginsWithClosingPunctuation_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("lines");
    // The bars mark the expected breaks. The input is the same string without them, so the two
    // cannot drift apart.
    const auto row = [](const char *name, const QString &lines) {
        QTest::newRow(name) << QString(lines).remove(u'|') << lines;
    };
    // Four characters would fit, but then the full stop would begin the second line, so 四 goes
    // down with it.
    row("a full stop", "一二三|四。");
    row("two marks", "一二三|四。”五");
    row("behind a picture", "一二三|😄！");
    row("letters break anywhere", "一二三w|ww");
    // A break the writer made is kept, even if a mark then begins the line.
    row("the writer's own break", "一二三四\n|。");
    // With nothing but marks to move, the rule has to give way, and the lines are simply filled
    // with four each.
    row("nothing but marks", "好！！！|！！！！|！");
}

void TestRichText::noLineBeginsWithClosingPunctuation()
{
    QFETCH(QString, written);
    const RichText text = RichText().add(written).measure(66); // room for four characters
    const RichTextLayout laidOut(text);
    // The lines belong to laidOut, which has to live as long as this pointer is used.
    const QTextLayout *layout = &laidOut.lines();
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
    const RichTextLayout layout(text);
    const QTextLine second = layout.lines().lineAt(1);
    // Rounded up, so that the last line is not cut off at the bottom.
    QCOMPARE(view.height(), std::ceil(second.rect().bottom()));
    const auto tap = [&](double x, double y) {
        QTest::mouseClick(phone.view(), Qt::LeftButton, {}, QPointF(x, y).toPoint());
    };
    // Three taps that must open nothing: on the line above, on the words behind the link, and at
    // the far right of the link's line.
    tap(60, 8);
    tap(second.naturalTextWidth() - 5, second.y() + 8);
    tap(250, second.y() + 8);
    QVERIFY(phone.window()->overlays().isEmpty());
    tap(60, second.y() + 8);
    // An empty list gives a null pointer here, and the cast gives null for any other kind of
    // screen, so one check covers both.
    const auto *browser = qobject_cast<ZVCommonLinkViewController *>(phone.window()->overlays().value(0));
    QVERIFY(browser);
    QCOMPARE(browser->linkUrlString(), "http://a.localhost/x");
}

void TestRichText::linksAreFoundByKind_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QStringList>("links");
    const auto row = [](const char *name, const QString &written, const QStringList &links) {
        QTest::newRow(name) << written << links;
    };
    row("web", "看www.a.example/x，awww.b", {"Web http://www.a.example/x"});
    // The full stop that ends the sentence is not part of the address, and "a@b" has no dot in its
    // domain.
    row("mail", "写给ye.s+1@mail.example.com. a@b", {"Mail mailto:ye.s+1@mail.example.com"});
    // The space after +86 is dropped from the address that is dialled.
    row("telephones", "电话13800000001或010-12345678，+86 13900000002",
        {"Telephone tel:13800000001", "Telephone tel:010-12345678", "Telephone tel:+8613900000002"});
    // Not telephones: a number too short, digits before or after a decimal point, a number too
    // long, and one with a letter directly in front.
    row("other numbers", "110 3.2345678 2345678.5 23456789012345 A2345678", {});
    // Links do not overlap. The digits in the mail address and the mail address in the web address
    // belong to the larger link.
    row("one within another", "13800000001@a.example http://a.example/13800000001?b@c.example",
        {"Mail mailto:13800000001@a.example", "Web http://a.example/13800000001?b@c.example"});
}

void TestRichText::linksAreFoundByKind()
{
    QFETCH(QString, written);
    QStringList links;
    for (const RichLink &link : labelled(written).links())
        links << QMetaEnum::fromType<RichLink::Kind>().valueToKey(link.kind) + u" "_s + link.address;
    QTEST(links, "links");
}

void TestRichText::foundLinksGoBeforeAddedOnes()
{
    RichText text = labelled("小满:13800000001");
    // The text is 14 units long: two for the name, the colon, and eleven digits from place 3 on.
    // The first link covers name and colon, the second everything.
    text.addLink({RichLink::Name, 0, 3, "user"}).addLink({RichLink::Custom, 0, 14, "all"});
    // A range from -1, or from 13 to 15, reaches outside the text and is not taken.
    for (const qsizetype start : {-1, 13}) text.addLink({RichLink::Custom, start, 2, "outside"});
    QCOMPARE(text.links().size(), 3);
    // Both added links cover place 2, and the one added first answers. At place 3 the telephone
    // that was found goes before the added link.
    QCOMPARE(text.linkAt(2)->address, "user");
    QCOMPARE(text.linkAt(3)->kind, RichLink::Telephone);

    // A new style searches again, now for web addresses alone. The telephone is gone, and the
    // added link beneath it answers.
    text.setStyle({.findsLinks = RichLink::Web});
    QCOMPARE(text.linkAt(3)->address, "all");
    QVERIFY(!text.removeAddedLinks().linkAt(3));
}

void TestRichText::emoticonsTakeTheirRoom()
{
    const QSizeF letters = TextMeasurer::exactSize("好好", {16}, 200);
    // Two letters of 16 make 32; the measured width is one more, 33.
    QCOMPARE(labelled("好好").measure(200).size(), QSizeF(33, std::floor(letters.height() + 1)));

    RichTextStyle style = RichTextStyle::label(16);
    style.emoticonSize = 22;
    const RichText text = RichText(style).add("好[大笑][大笑][大笑][无]").measure(70);
    QCOMPARE(text.spoken(), "好😄😄😄[无]");
    // One letter and two pictures, 16 + 22 + 22 = 60, and again one more. The third picture would
    // need 82 of the 70 points and wraps.
    QCOMPARE(text.size().width(), 61);
    const RichTextLayout layout(text);
    // The second picture begins behind the letter and the first picture, at 16 + 22 = 38.
    QCOMPARE(layout.boxOf(text.images()[1]), QRectF(38, 0, 22, 22));
    const QRectF wrapped = layout.boxOf(text.images()[2]);
    QCOMPARE(wrapped.topLeft(), QPointF(0, layout.lines().lineAt(0).y() + layout.lines().lineAt(0).height()));
    QVERIFY(text.height() > wrapped.bottom());
}

void TestRichText::fittedTextIsAlignedWithinItself()
{
    // Three letters make the text 49 wide. A line with one letter of 16 then begins at (49 - 16) /
    // 2 = 16.5 when centred and at 33 when aligned right, although 250 points were offered.
    for (const auto &[alignment, shortLine] : {std::pair{Qt::AlignHCenter, 16.5}, {Qt::AlignRight, 33}}) {
        RichTextStyle style = RichTextStyle::label(16);
        style.alignment = alignment;
        const RichText text = RichText(style).add("一二三\n四").addLink({RichLink::Name, 4, 1}).measure(250);
        QCOMPARE(text.size().width(), 49);
        QVERIFY(leftOf(text, 0) >= 0 && leftOf(text, 0) <= 1);
        QCOMPARE(leftOf(text, 4), shortLine);
        // Eight points in from the left and from the bottom is about the middle of the last
        // letter, so links must move along with the alignment.
        QVERIFY(RichTextLayout(text).linkAt({shortLine + 8, text.height() - 8}));
    }
}

void TestRichText::previewKeepsToOneLine()
{
    const auto preview = [](const QString &written) {
        return RichText({.oneLine = true}).add(written).measure(100);
    };
    QCOMPARE(preview("一\n二").plain(), "一 二");
    // Six characters fit into the width of 100. The seventh does not, and the cut then goes back
    // to five to make room for the ellipsis.
    QCOMPARE(preview("一二三四五六").plain(), "一二三四五六");
    QCOMPARE(preview("一二三四五六七").plain(), "一二三四五…");
    for (const QString piece : {"👍🏽", "http://a.example/", "ئالىم "}) {
        const RichText text = preview(piece.repeated(5'000));
        QCOMPARE(RichTextLayout(text).lines().lineCount(), 1);
        // A thumb directly before the ellipsis would have lost its skin tone, so the cut must fall
        // between whole emoji.
        QVERIFY(text.plain().endsWith(u'…') && !text.plain().endsWith("👍…"));
    }
}

void TestRichText::markupGivesTextAndImages_data()
{
    QTest::addColumn<QString>("markup");
    QTest::addColumn<QString>("plain");
    QTest::addColumn<QList<RichImage>>("images");
    const auto row = [](const char *name, const QString &markup, const QString &plain,
                        const QList<RichImage> &images = {}) {
        QTest::newRow(name) << markup << plain << images;
    };
    // The reader puts a space at the end of its text, here and in the other rows, even when there
    // is no markup.
    row("nothing", "", " ");
    // Escaping brings a text through the reader unharmed, with one exception: an &lt that was
    // typed by hand comes back as a bracket too, while &amp; stays as it is.
    row("escaped", MarkupReader::escaped("1<2 <img src='a'> &lt &amp;"), "1<2 <img src='a'> < &amp; ");
    // Tags it does not know disappear and their contents stay. "image" and the capital "IMG" are
    // not the img tag and leave no picture.
    row("other tags", "a</font><FONT color='red'>\nb<image src='a'><IMG>c>", "a\nbc> ");
    // A tag that is never closed swallows the rest of the text.
    row("an open tag", "a<b c", "a ");
    row("a tag in a tag", "a<b <img src='a'>c", "ac ");
    // Each image leaves one － in the text, and its last number is that character's place: 1, 2 and
    // 4, with 好 at 3. Of an attribute given twice the last counts, and "x" is no number and gives
    // 0. An img tag cut off at the end still counts.
    row("images", "&lt<img src='a.png' width='22' height=\"16px\"><img width='1' width='x'>好<img src='b'",
        "<－－好－ ", {{22, 16, "a.png", 1}, {0, 0, "", 2}, {0, 0, "b", 4}});
}

void TestRichText::markupGivesTextAndImages()
{
    QFETCH(QString, markup);
    MarkupReader reader;
    QTEST(reader.read(markup).plain(), "plain");
    // The images are kept in the reader, so they can be compared only after read has run.
    QTEST(reader.images, "images");
}

void TestRichText::fontTagSetsTheInkOfWhatFollows()
{
    MarkupReader reader;
    RichText text =
        reader.read("a<font color='red' color=\"blue\" strokeColor='gray' face='Palatino-Roman'>b</font>c"
                    "<font strokeColor='none' color='salmon'>d");
    const QColor gray(128, 128, 128);
    // Blue, as the later of the two colours, wins over red. In the last tag salmon is not known
    // and leaves the ink blue, and "none" sets the stroke to 0 but keeps its gray.
    const RichInk outlined{Qt::blue, "Palatino-Roman", gray, -2}, last{Qt::blue, "Palatino-Roman", gray, 0};
    QList<RichInk> inks;
    for (const RichText::Run &run : text.runs()) inks << run.ink;
    // The letter behind the closing tag has the same ink as the one before it: a font tag holds
    // until another changes it.
    QCOMPARE(inks, QList<RichInk>({{Qt::black, "ArialMT", Qt::white, 0}, outlined, outlined, last}));
    // The ink even lasts into the next read of the same reader, so a text that should begin in
    // black needs a new reader.
    QCOMPARE(reader.read("e").runs()[0].ink, last);

    QVERIFY(text.measure(200).height() > 24);
    QCOMPARE(text.setFont(16).measure(200).size(), labelled("abcd ").measure(200).size());
}

// Of rare scripts at least one has no font, on any machine. The outline shows on a fine display only.
void TestRichText::letterWithoutAFontIsDrawn()
{
    QImage picture(400, 200, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    // The picture is 200 by 100 points at two pixels each, which is fine enough for the outline.
    painter.scale(2, 2);
    for (const char *word : {"नमस्ते", "བོད", "ᬅᬓ", "ꦲꦏ", "𑄃𑄇", "𖼀𖼁"}) {
        RichText text = MarkupReader().read(u"<font strokeColor='gray'>好"_s + word);
        const RichTextLayout lines(text.measure(200));
        lines.draw(painter, 0, 100);
        // Place 1 is the first letter behind 好, the one that may have no font.
        QVERIFY(!lines.boxesOf({1, 1}).first().isEmpty()); // as for the highlight of a link
    }
    // The lowest pixel on the left stays white, so no word has painted over the whole picture.
    QVERIFY(picture.pixelColor(0, 199) == Qt::white);
}

void TestRichText::manyEmojiCostAndLookNoMore_data()
{
    QTest::addColumn<QString>("emoji");
    for (const char *emoji : {"👨👍🏽", "〰", "㊙", "ℹ", "1️⃣"}) QTest::newRow(emoji) << emoji;
}

// Counted in the processor's time. From a hundred on each kind is measured once, and nothing else differs.
void TestRichText::manyEmojiCostAndLookNoMore()
{
    QFETCH(QString, emoji);
    const auto some = [&](int count) { return labelled((u'好' + emoji).repeated(count / 2)).measure(200); };
    // The picture is wider than the 200 points of the text, so anything that sticks out on the
    // right is compared too.
    const auto firstLines = [](const RichText &text) {
        QImage picture(220, 50, QImage::Format_ARGB32_Premultiplied);
        picture.fill(Qt::white);
        QPainter painter(&picture);
        RichTextLayout(text).draw(painter, 0, 50);
        return picture;
    };
    // Forty characters are below the hundred and two hundred above it, so the two ways of
    // measuring are held against each other, first by width and then pixel by pixel.
    QCOMPARE(some(200).size().width(), some(40).size().width());
    QCOMPARE(firstLines(some(200)), firstLines(some(40)));

    const auto work = [&](int count, int times) {
        const std::clock_t start = std::clock();
        for (int time = 0; time < times; ++time) some(count);
        return std::clock() - start;
    };
    // Both sides measure 4000 characters in all. The single long text must need less than a third
    // of the time, which it can only do if repeated emoji are not measured again.
    const std::clock_t inPieces = work(40, 100), whole = work(4'000, 1);
    QVERIFY2(whole < inPieces / 3, qPrintable(u"%1 against %2"_s.arg(whole).arg(inPieces)));
}

void TestRichText::flagBehindAnotherEmojiStaysWhole()
{
    const QString flags = u"🎉🇨🇳🇯🇵"_s;
    const double width = labelled(flags).measure(300).size().width();
    // Twenty lines of the same must be as wide as one. A flag torn into its two letters would
    // change the width.
    QCOMPARE(labelled((flags + u'\n').repeated(20)).measure(300).size().width(), width);
    QCOMPARE(TextCut::characters(flags, 2), u"🎉🇨🇳"_s);
    // The first emoji is two units and each flag four. Eight units would end in the middle of the
    // second flag, so the cut goes back to six.
    QCOMPARE(TextCut::left(flags, 8), u"🎉🇨🇳"_s);
    // With only half of the first emoji left, one unit and one flag make five; the sixth would
    // split the next flag.
    QCOMPARE(TextCut::left(QChar(0xd83c) + flags.mid(2), 6).size(), 5); // behind half an emoji, too
}

void TestRichText::imageTagReachesOnlyEmoticons()
{
    const auto shown = [](const QString &source) {
        return MarkupReader().read(u"<img src='%1' width='16' height='16'>"_s.arg(source)).spoken();
    };
    QCOMPARE(shown("express_2.png"), "😄");
    // The folder in front of the name makes no difference.
    QCOMPARE(shown("HDSquareResources.bundle/express_2.png"), "😄");
    // A number beyond the table, a file path, a web address and an empty source all give no
    // picture.
    for (const QString other : {"express_61.png", "/etc/passwd", "http://a.example/a.png", ""})
        QCOMPARE(shown(other), "");
    // The tag asks for a huge picture, and the text still stays lower than a screen of 568.
    QVERIFY(MarkupReader().read("<img width='2000000000' height='2000000000'>").measure(200).height() < 568);
}

void TestRichText::patternsFindAllMatches()
{
    // The search goes on behind each match. Of the fourteen digits the first eight match, and the
    // six left over are too few for any alternative.
    QCOMPARE(Pattern::matches("\\d{3}-\\d{8}|\\d{8}|\\d{7}", "😄010-12345678 23456789012345 23456789"),
             QStringList({"010-12345678", "23456789", "23456789"}));
    // The pattern has a set within a set, meaning anything but quotes. Read without nesting, the
    // set would end at the first closing bracket and nothing here would match.
    QCOMPARE(Pattern::matches("(?<=src=['\"])[^['\"]]+", "src='a' src=\"b\""), QStringList({"a", "b"}));
    QCOMPARE(Pattern::matches(looseMail, {}), QStringList());
    // The longest text that can be typed is searched to its end; a far longer one is given up.
    QCOMPARE(Pattern::matches(looseMail, QString(490, u'好') + " a@b.cn"), QStringList("a@b.cn"));
    // What was found before the search gave up is kept: the first address stands in front of the
    // long stretch, the second behind it.
    QCOMPARE(Pattern::matches(looseMail, "a@b.cn， " + QString(100'000, u'好') + " c@d.cn"),
             QStringList("a@b.cn"));
}

void TestRichText::longCommentIsCutBeforeItIsLaidOut()
{
    for (const QString piece : {"a", "好", "[大笑]", "😀", "e\u0301", "\n", "www.a.example "}) {
        // About a million units for each piece, whatever its own length.
        const QString endless = piece.repeated(1'000'000 / piece.size());
        for (const RichText &text :
             {CommentText::comment(endless, endless), CommentText::reply(endless, endless, endless)}) {
            const QString shown = text.plain();
            QVERIFY2(shown.size() < 3'300 && shown.endsWith("...") && shown.isValidUtf16(),
                     qPrintable(piece));
            // Only behind the colon, because a name keeps its codes as letters and may be cut
            // inside one. In the content a code is shown whole or left out.
            QVERIFY(!shown.section(u':', 1).contains("[大"));
        }
    }
    const QString written = QString("好").repeated(1'000);
    // A thousand characters are still shown in full, so the cut touches only what is far longer.
    QVERIFY(CommentText::comment("小满", written).plain().endsWith(written));
}

void TestRichText::workGrowsWithTheLength_data()
{
    QTest::addColumn<QString>("piece");
    // Mostly pieces that open something and never close it, or nearly begin a link. A search that
    // ran to the end of the text from each of them would take quadratic time.
    for (const char *piece : {"好", "a", " ", "\n", "]", "[", "[大笑]", "<", "<img width='22' height='22'>",
                              "a@", "www.a ", "ئا "})
        QTest::addRow("'%s'", QByteArray(piece).replace('\n', "break").data()) << QString(piece);
}

// Counted in the processor's time: sixteen times the text must not take 256 times as long.
void TestRichText::workGrowsWithTheLength()
{
    QFETCH(QString, piece);
    RichTextStyle style = RichTextStyle::label(16);
    style.emoticonSize = 22;
    const auto work = [&](int length, int times) {
        const QString text = piece.repeated(length / piece.size());
        const std::clock_t start = std::clock();
        for (int time = 0; time < times; ++time) {
            // Both ways into a RichText do the same work: as written text, and as markup brought
            // to the same font size.
            RichText(style).add(text).measure(200);
            MarkupReader().read(text).setFont(16).measure(200);
        }
        return std::clock() - start;
    };
    // Both sides handle 64,000 units. If the work grows with the length the times are about equal;
    // if it grew with the square, the single text would take 16 times as long. The limit of 6 lies
    // between and leaves room for a restless machine.
    const std::clock_t inPieces = work(4'000, 16), whole = work(64'000, 1);
    QVERIFY2(whole < 6 * inPieces, qPrintable(u"%1 against %2"_s.arg(whole).arg(inPieces)));
}

NEWS_TEST(TestRichText)
#include "tst_richtext.moc"
