/*
 * Checks where PostLayout puts the parts of a post in the feed, on the detail page and in a
 * timeline. initTestCase() first fixes the clock, the reader and the ruler for text, so that every
 * expected number can be worked out by hand. The helpers feed, detail and timeline each turn a
 * post into a row of their kind and lay it out anew, so a second call sees what has changed since
 * the first. Many expected values are written as sums, whose parts are the heights and gaps above
 * the piece in question.
 */
#include "SamplePosts.h"
#include "TestMain.h"

#include <QDir>
#include <kit/look/ImageStore.h>
#include <square/cells/HDNoticeHelper.h>
#include <square/cells/layout/PostLayout.h>

namespace {

PostLayout feed(const HDNoticeMain &post) { return PostLayout::of(PostRow::inFeed(post)); }
PostLayout detail(const HDNoticeMain &post) { return PostLayout::of(PostRow::onDetailPage(post)); }
// Timeline rows are made from a whole list, because a row's date depends on the post before it. In
// this list of one, the post is the first of its day.
PostLayout timeline(const HDNoticeMain &post) { return PostLayout::of(PostRow::inTimeline({post}).first()); }

QStringList textsOf(const QList<PostPiece> &pieces)
{
    QStringList texts;
    for (const PostPiece &piece : pieces) texts << piece.text;
    return texts;
}

QString letters(int count) { return QString(count, u'字'); }

} // namespace

// By the ruler of these tests a character is 10 wide and a line 19 high, so a text of one line is 20 high.
class TestPostLayout : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase();
    void heightsFollowTheirRules_data();
    void heightsFollowTheirRules();
    void rowGrowsOnlyWhereItsRepliesWouldNotFit();
    void longTextIsCutInLists();
    void whatTheCutDividesLeadsWhereItDid_data();
    void whatTheCutDividesLeadsWhereItDid();
    void photosStandInTheirGrid();
    void singlePhotoHasItsShapeOnceItIsStored();
    void linkBoxDiffersByVariant();
    void onlyOwnPostsOfferDeletion();
    void praisersAreNamedOrCounted();
    void commentsDifferByVariant();
    void placeholdersAreNeverShown();
    void strangersWordsStayInTheRow();
    void hotRowHasABandForEachEntry();
    void timelineDatesTheFirstPostOfADay();
};

void TestPostLayout::initTestCase()
{
    // Comes before any sample is built, since Sample takes its time from this clock.
    Clock::stopAt(QDateTime({2025, 6, 10}, {14, 5}));
    setReader(true);
    // Height goes by the number of lines: 140 characters are 1,400 wide, which makes six lines in
    // a width of 263, so 20 * 6 - 1 = 119.
    TextMeasurer::replace([](const QString &text, const TextMeasurer::Style &, double width) {
        const double length = 10.0 * text.size();
        return QSizeF(qMin(length, width), 20 * std::ceil(length / width) - 1);
    });
}

void TestPostLayout::heightsFollowTheirRules_data()
{
    QTest::addColumn<HDNoticeMain>("post");
    QTest::addColumn<double>("inFeed");
    QTest::addColumn<double>("inDetail");
    const auto row = [](const char *name, const HDNoticeMain &post, double inFeed, double inDetail) {
        QTest::newRow(name) << post << inFeed << inDetail;
    };
    // An empty post is 70 high in both places, and the other rows add to that.
    row("nothing", Sample(), 70, 70);
    row("a line", Sample("你好"), 95, 105);
    row("140 units", Sample(letters(140)), 195, 205);
    // The feed cuts the text to 143 characters with the dots, six lines: 70 + 5 + 120, and 20 for
    // the button below. The detail page shows all twelve lines: 70 + 15 + 240.
    row("290 units", Sample(letters(290)), 215, 325);
    row("1 photo", Sample().photos(1), 230, 230);
    row("3 photos", Sample().photos(3), 155, 155);
    // Photos stand at most three to a line, so the fourth and the seventh start a new one, which
    // adds 79 each time.
    row("4 photos", Sample().photos(4), 234, 234);
    row("9 photos", Sample().photos(9), 313, 313);
    Sample withoutThumbnails = Sample().photos(3);
    // The post still has three photos, but the rule goes by the thumbnails, and the placeholder
    // there gives the height of a single photo.
    withoutThumbnails.smphoto_url = "(null)";
    row("no thumbnails", withoutThumbnails, 230, 230);
    row("empty link", Sample().link("", ""), 70, 70);
    row("link's title", Sample().link("标题", ""), 131, 131);
    row("link's picture and text", Sample("你好").link(""), 156, 166);
    row("4 praises", Sample().praises(4), 70 + 11 + 18, 70 + 11 + 10);
    row("6 praises, in two lines", Sample().praises(6), 70 + 11 + 40, 70 + 11 + 50);
    row("2 comments", Sample().answers(2), 70 + 11 + 10 + 47, 70 + 11 + 47);
    row("5 comments", Sample().answers(5), 70 + 11 + 10 + 125, 70 + 11 + 110);
    // The feed shows no more than five comments, so its height stays that of five. The detail page
    // grows by 21 for each: 8 * 21 + 5 = 173.
    row("8 comments", Sample().answers(8), 70 + 11 + 10 + 125, 70 + 11 + 173);
}

void TestPostLayout::heightsFollowTheirRules()
{
    QFETCH(HDNoticeMain, post);
    const HDNoticeHelper *helper = HDNoticeHelper::shareInstance();
    // Sample starts with source "9" and link() changes it, so the source tells which pair of
    // height rules applies.
    const bool isLink = post.source != "9";
    QTEST(isLink ? helper->getLinkHeight(post) : helper->getheight(post), "inFeed");
    QTEST(isLink ? helper->getLinkDetailHeight(post) : helper->getSquareDetailCellheight(post), "inDetail");
    // The layout of the feed must agree with the older-named helper methods; a row whose replies
    // need more room is tested apart.
    QTEST(feed(post).height, "inFeed");
}

void TestPostLayout::rowGrowsOnlyWhereItsRepliesWouldNotFit()
{
    for (const PostLayout &layout :
         {feed(Sample("你好").link("", "").praises(1).answers(1).more()),
          feed(Sample("你好").photos(9).praises(1).answers(2).more()), detail(Sample("你好").praises(11))}) {
        // Makes sure that the replies really reach below the height given by the rule; otherwise
        // the next check would say nothing about growing.
        QVERIFY(layout.replyArea.frame.bottom() > layout.ruledHeight);
        QCOMPARE(layout.height, layout.replyArea.frame.bottom() + 12);
    }
}

void TestPostLayout::longTextIsCutInLists()
{
    // 140 characters are the most that a list shows whole. One more brings the dots and the
    // button, which moves the time down by 20.
    QVERIFY(!feed(Sample(letters(140))).allContent.isShown());
    QCOMPARE(feed(Sample(letters(140))).time.frame.y(), 31 + 120);

    const Sample post(letters(141));
    QCOMPARE(feed(post).text.content.spoken(), letters(140) + "...");
    QCOMPARE(feed(post).allContent.frame, QRectF(40, 155, 50, 20));
    QCOMPARE(feed(post).time.frame.y(), 151 + 25);
    QCOMPARE(timeline(post).allContent.frame, QRectF(40, 134, 50, 20));
    // The detail page does not cut, so it has no such button and its time follows 5 below the
    // text.
    QCOMPARE(detail(post).text.content.spoken(), letters(141));
    QVERIFY(!detail(post).allContent.isShown());
    QCOMPARE(detail(post).time.frame.y(), 151 + 5);
}

void TestPostLayout::whatTheCutDividesLeadsWhereItDid_data()
{
    // `seen` ends exactly at the cut and `unseen` follows it. The link must lead to the whole
    // address although the reader sees just its beginning.
    QTest::addColumn<QString>("seen");
    QTest::addColumn<QString>("unseen");
    QTest::addColumn<QString>("address");
    QTest::newRow("page") << "http://a.exa"
                          << "mple/?id=7 好"
                          << "http://a.example/?id=7";
    QTest::newRow("hardly begun") << "h"
                                  << "ttps://a.example"
                                  << "https://a.example";
    QTest::newRow("mail") << "ye@exam"
                          << "ple.com"
                          << "mailto:ye@example.com";
    QTest::newRow("number") << "1380013"
                            << "8000"
                            << "tel:13800138000";
    // Fourteen digits in all: the part before the cut must not be taken for a number of its own.
    QTest::newRow("no number") << "2345678"
                               << "9012345"
                               << "";
    QTest::newRow("not divided") << "http://a.example"
                                 << " 好"
                                 << "http://a.example";
}

void TestPostLayout::whatTheCutDividesLeadsWhereItDid()
{
    QFETCH(QString, seen);
    QFETCH(QString, unseen);
    // The padding makes face, text and `seen` 140 units long together. For "h" that is 11 + 127
    // letters + 1 space + 1.
    const QString face = "[express_1]", before = letters(139 - face.size() - seen.size()) + ' ';
    const RichText shown = feed(Sample(face + before + seen + unseen)).text.content;
    QVERIFY(shown.spoken().endsWith(' ' + seen + "..."));
    // In the shown text the face takes up one place instead of eleven, so the space is at
    // before.size() and the link starts right after it.
    QVERIFY(!shown.linkAt(before.size()));
    const RichLink link = shown.linkAt(before.size() + 1).value_or(RichLink());
    // A link of kind Custom does not count as an address here.
    QTEST(link.kind == RichLink::Custom ? "" : link.address, "address");
}

void TestPostLayout::photosStandInTheirGrid()
{
    const PostLayout four = feed(Sample("你好").photos(4));
    QCOMPARE(four.photoArea.frame, QRectF(50, 56, 165, 155));
    // Four photos stand two by two, so the third opens the second line at 56 + 80. Among five it
    // stays in the first line, as the third column at 55 + 160.
    QCOMPARE(four.photos[2].frame, QRectF(55, 136, 75, 75));
    QCOMPARE(four.photos[2].address, Sample::picture("photo2"));
    QCOMPARE(four.time.frame.y(), 216);
    QCOMPARE(feed(Sample().photos(5)).photos[2].frame, QRectF(215, 36, 75, 75));
    QCOMPARE(timeline(Sample("你好").photos(2)).photoArea.frame, QRectF(50, 35, 263, 75));

    const Sample ten = Sample().photos(10);
    QCOMPARE(feed(ten).photos.size(), 9);
    // Nine photos are shown, but the area in the feed is four lines high, 4 * 75 + 3 * 5. On the
    // detail page it is three, 3 * 75 + 2 * 5.
    QCOMPARE(feed(ten).photoArea.frame.height(), 315);
    QCOMPARE(detail(ten).photoArea.frame.height(), 235);

    Sample endless; // would bury all posts below it
    // Split at its commas, this gives 10,001 empty addresses.
    endless.smphoto_url = QString(10'000, ',');
    QVERIFY(feed(endless).height < 1'000);
}

void TestPostLayout::singlePhotoHasItsShapeOnceItIsStored()
{
    const Sample post = Sample().photos(1);
    // As long as the picture is not stored, its shape is unknown and the frame is 200 by 150.
    QCOMPARE(feed(post).photos[0].frame, QRectF(50, 36, 200, 150));
    QDir().mkpath(ImageStore::instance().folder());
    QImage upright(300, 600, QImage::Format_RGB32);
    upright.fill(Qt::red);
    // The format is named because QImage would otherwise go by the ending of the path. The picture
    // is then fitted to the height of 150, so 300 by 600 becomes 75 by 150.
    QVERIFY(upright.save(ImageStore::instance().path(post.smphoto_url), "PNG"));
    QCOMPARE(feed(post).photos[0].frame, QRectF(50, 36, 75, 150));
}

void TestPostLayout::linkBoxDiffersByVariant()
{
    const Sample whole = Sample("你好").link("标题");
    QCOMPARE(feed(whole).bands[0].piece.frame, QRectF(50, 56, 263, 51));
    // The title stands 56 from the box's edge beside a picture, and 11 without one.
    QCOMPARE(feed(whole).bands[0].title.frame.x(), 50 + 56);
    // The label follows the author's name: three characters make 30, then comes a gap of 8.
    QCOMPARE(feed(whole).label.frame, QRectF(50 + 30 + 8, 6, 70, 20));
    QCOMPARE(timeline(whole).bands[0].piece.frame, QRectF(50, 62, 263, 51));
    QCOMPARE(timeline(whole).bands[0].titleSize, 14);
    QCOMPARE(detail(Sample().link("标题", "")).bands[0].title.frame.x(), 50 + 11);

    // Without a title the feed still shows the box for its picture, while the detail page and the
    // timeline leave it out.
    const Sample untitled = Sample("你好").link("");
    QVERIFY(feed(untitled).bands[0].picture.isShown());
    QVERIFY(detail(untitled).bands.isEmpty());
    QVERIFY(timeline(untitled).bands.isEmpty());
    QCOMPARE(timeline(untitled).time.frame.y(), 52 + 15);
}

void TestPostLayout::onlyOwnPostsOfferDeletion()
{
    for (const auto variant : {feed, detail, timeline})
        QVERIFY(!variant(Sample("你好")).deleteButton.isShown());
    QCOMPARE(feed(Sample().own()).deleteButton.frame, QRectF(50 + 20, 33, 35, 30));
    QCOMPARE(detail(Sample().own().from("晚报")).deleteButton.frame,
             QRectF(50 + 20 + 50 + 20 + 10, 32, 35, 30));

    const Sample link = Sample().own().link("标题").from("江城晚报周刊");
    // For the reader's own link the feed offers deletion and the detail page does not.
    QVERIFY(feed(link).deleteButton.isShown());
    QVERIFY(!detail(link).deleteButton.isShown());
    QCOMPARE(timeline(link).sourcesLabel.frame.x(), timeline(link).deleteButton.frame.right());
    // Beside a link in a timeline the app's name is cut after four characters; an ordinary post
    // shows it whole.
    QCOMPARE(timeline(link).source.text, "江城晚报...");
    QCOMPARE(timeline(Sample().own().from("江城晚报周刊")).source.text, "江城晚报周刊");
}

void TestPostLayout::praisersAreNamedOrCounted()
{
    const PostLayout three = feed(Sample().praises(3));
    QCOMPARE(textsOf(three.praiserNames), QStringList({"小满,", "江予安,", "林深"}));
    QCOMPARE(three.replyArea.frame, QRectF(50, 59, 263, 30));
    QCOMPARE(three.praiserNames[0].frame, QRectF(80, 62, 30, 20));
    // The divider separates praisers from comments, so praises alone have none. `praised` is about
    // the reader, who is not among these three.
    QVERIFY(!three.divider.isShown() && !three.praised);

    const Sample seven = Sample().praises(6).praisedBy("reader", "阿树");
    // From seven praisers the first four are named and the rest become a count. The count includes
    // everyone, also the reader, who comes last and is not named.
    QCOMPARE(textsOf(feed(seven).praiserNames),
             QStringList({"小满,", "江予安,", "林深,", "南风", "等7位好友觉得很赞"}));
    QCOMPARE(feed(seven).praiserNames[4].frame.topLeft(), QPointF(55, 54 + 30));
    QVERIFY(feed(seven).praised);
    // The detail page sets five icons to a line, 40 apart, so the seventh is the second one in the
    // second line.
    QCOMPARE(detail(seven).praiserIcons[6].frame, QRectF(55 + 25 + 40, 54 + 10 + 40, 35, 35));
    QCOMPARE(detail(seven).replyArea.frame.height(), 92);
}

void TestPostLayout::commentsDifferByVariant()
{
    QVERIFY(!feed(Sample().answers(5)).moreComment.isShown());
    QCOMPARE(feed(Sample().answers(1).more()).replyArea.frame.height(), 20 + 20 + 10);
    // The flag alone is not enough: without a comment there is nothing to put the line below.
    QVERIFY(!feed(Sample().more()).moreComment.isShown());

    const Sample six = Sample().praises(1).answers(6);
    QCOMPARE(feed(six).comments.size(), 5);
    QCOMPARE(feed(six).divider.frame.y(), 59 + 23);
    // Below the praisers come the divider at 23, a gap of 5, and the first comment with its 20.
    QCOMPARE(feed(six).comments[1].piece.frame.topLeft(), QPointF(55, 59 + 23 + 5 + 20));
    QCOMPARE(feed(six).moreComment.frame, QRectF(50, 59 + 28 + 100 + 10, 263, 10));
    // A timeline lists all six comments and so needs no line for more of them, which the detail
    // page leaves out even when the flag is set.
    QCOMPARE(timeline(six).comments.size(), 6);
    QVERIFY(!timeline(six).moreComment.isShown());
    QCOMPARE(timeline(six).height, 20 + 20 + (28 + 120 + 10) + 20 + 5);
    QVERIFY(!detail(Sample(six).more()).moreComment.isShown());

    // The feed knows the reader's present name among praisers, a timeline among commenters.
    const Sample own = Sample().praisedBy("reader", "旧名").comment("旧名", "好", "reader");
    // "ashu" is the session's name from setReader(), in place of the old name stored with the
    // praise.
    QCOMPARE(feed(own).praiserNames[0].text, "ashu");
    QCOMPARE(feed(own).comments[0].content.spoken(), "旧名:好");
    QCOMPARE(timeline(own).praiserNames[0].text, "旧名");
    QCOMPARE(timeline(own).comments[0].content.spoken(), "ashu:好");
}

void TestPostLayout::placeholdersAreNeverShown()
{
    // Both spellings of the placeholder are put into each text. A missing name is replaced by a
    // word for "anonymous", and any other missing text leaves its piece out or empty.
    const PostLayout layout = feed(Sample("(null)")
                                       .link("<null>", "(null)", "(null)")
                                       .by("author", "<null>")
                                       .from("(null)")
                                       .praisedBy("fan", "(null)")
                                       .comment("(null)", "<null>"));
    QCOMPARE(layout.name.text, "佚名");
    QVERIFY(!layout.label.isShown() && !layout.text.piece.isShown() && !layout.sourcesLabel.isShown());
    QVERIFY(layout.bands.isEmpty());
    QCOMPARE(layout.praiserNames[0].text, "佚名");
    QCOMPARE(layout.comments[0].content.spoken(), "佚名:");
}

void TestPostLayout::strangersWordsStayInTheRow()
{
    const QString flood = letters(300) + QString(500, '\n') + letters(300);
    // Written by the reader, so that the delete button has to find room as well beside the
    // overlong name of the app.
    const Sample post =
        Sample().link(flood, "", flood).by("reader", flood).from(flood).praisedBy("fan", flood);
    for (const PostLayout &layout : {feed(post), detail(post), timeline(post)}) {
        QVERIFY(layout.height < 250);
        QVERIFY(layout.label.frame.right() <= 320);
        QVERIFY(layout.source.isShown() && layout.source.frame.right() <= layout.bubble.frame.x());
        QVERIFY(layout.deleteButton.frame.right() <= layout.bubble.frame.x());
    }
    // Name and label share a line and both are overlong, so the name must keep a minimum width.
    QVERIFY(feed(post).name.frame.width() >= 60);
}

void TestPostLayout::hotRowHasABandForEachEntry()
{
    const PostLayout layout =
        feed(Sample().hot({{.title = "一", .label = "本周推荐", .photoUrl = "http://a/1"},
                           {.title = "二", .photoUrl = "https://a/2"},
                           {.title = "三", .photoUrl = "file:///etc/passwd"}}));
    QCOMPARE(layout.height, 195);
    // The row's name is the label of the first entry; the others have none.
    QCOMPARE(layout.name.text, "本周推荐");
    QCOMPARE(layout.bands[2].piece.frame, QRectF(19, 135, 295, 50));
    QCOMPARE(layout.bands[0].title.frame.x(), 19 + 53);
    // Just the first entry keeps its picture: the https and file addresses are dropped, and those
    // titles move left to 5.
    QCOMPARE(layout.bands[1].title.frame.x(), 19 + 5);
    QVERIFY(layout.bands[1].picture.address.isEmpty() && layout.bands[2].picture.address.isEmpty());

    // A height of 0 keeps the row out of sight, both for a hot post without entries and for source
    // "13".
    QCOMPARE(feed(Sample().hot({})).height, 0);
    Sample topics("#晚霞#");
    topics.source = "13";
    QCOMPARE(feed(topics).height, 0);
}

void TestPostLayout::timelineDatesTheFirstPostOfADay()
{
    QList<HDNoticeMain> posts;
    for (const QDate day : {QDate(2025, 6, 10), {2025, 6, 10}, {2025, 6, 9}, {2025, 5, 9}, {2024, 5, 9}})
        posts << Sample("你好").at({day, {8, 30}});
    QStringList dates;
    for (const PostRow &row : PostRow::inTimeline(posts))
        dates << PostLayout::of(row).day.text + PostLayout::of(row).month.text;
    // The second post of a day has no date. "09" and "5月" are day and month joined, and the same
    // day and month a year earlier is not dated again.
    QCOMPARE(dates, QStringList({"今天", "", "昨天", "095月", ""}));
    QCOMPARE(timeline(posts[2]).time.text, "昨天早上 08:30");
    // The braces stand for one post with no fields set, not for an empty list, so there is still a
    // first row to lay out.
    QCOMPARE(timeline({}).height, 5);
}

NEWS_TEST(TestPostLayout)
#include "tst_postlayout.moc"
