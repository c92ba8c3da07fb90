/*
 * Drives the list cells that show posts and checks what they report back. The view tests build a
 * stand that renders rows in a phone-sized list, tap items by name and compare the text collected
 * by the listener; one test calls the handlers of cell objects directly. A report stays in the
 * listener until it is read, so reports that a test does not care about must be drained before the
 * next comparison. Clock, pictures and outside apps are prepared once for the class, while the
 * reader is set again before a test.
 */
#include "Phone.h"
#include "SamplePosts.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QDir>
#include <QPainter>
#include <QQmlComponent>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/look/ImageStore.h>
#include <session/SessionNames.h>
#include <square/cells/CellKinds.h>

namespace {

// Writes down what the cells report.
struct Listener : HDMicroShareTableViewCelldelegate, HDAdvHotTableViewCellDelegate
{
    using Post = const HDNoticeMain &;
    // An entry is a word for the kind of report plus the id, name or number that tells which thing
    // was touched. The comparisons in the tests depend on this exact wording.
    void isLoginWithController() override { heard << "login"; }
    void deleteTableViewCellWithRow(Post post) override { heard << "delete " + post.noticeid; }
    void pushToParticularsViewController(Post post) override { heard << "author " + post.userid; }
    void pushToSeePhotoViewController(int photo, Post) override
    {
        heard << "photo " + QString::number(photo);
    }
    void pushToNewsViewController(const QString &address, Post) override { heard << "page " + address; }
    void pushtoUserFromComment(const HDNoticeComment &comment) override
    {
        heard << "commenter " + comment.userid;
    }
    void popKeyBoard(Post post) override { heard << "keyboard " + post.noticeid; }
    void copyViewIsShow(Post post) override { heard << "copy " + post.noticeid; }
    void popDetail(Post post) override { heard << "detail " + post.noticeid; }
    void makeCall(const QString &number) override { heard << "call " + number; }
    void appSourcesClick(Post post) override { heard << "app " + post.appName; }
    void moreComment(Post post) override { heard << "more " + post.noticeid; }
    void supportIconClick(const HDNoticePraise &given) override { heard << "icon " + given.userid; }
    void pushtoUserShare(const HDNoticePraise &given) override { heard << "praiser " + given.userid; }
    // Besides the entry, copies of the wish and the pressed button are kept for closer checks. A
    // later praise overwrites them, so a test must look at them before it taps again. An issupport
    // of 0 gives praise, 1 withdraws it.
    void userPraise(const HDNoticePraise &wish, Post, const PraiseButton &pressed) override
    {
        heard << "praise " + wish.issupport;
        praise = wish;
        button = pressed;
    }
    void HDAdvHotTableViewCellDelegateAction(const HDCHotData &entry) override
    {
        heard << "hot " + entry.title;
    }

    QStringList heard;
    HDNoticePraise praise;
    // Lets a test disable the button after the tap has been handled, as if an answer were still
    // awaited.
    PraiseButton button;
};

// A list of posts that fills the phone.
struct ListStand : Listener
{
    // The rows are filled first, and the cells and the model go in as initial properties, so the
    // delegates find both when the list is created.
    explicit ListStand(const QList<PostRow> &shown)
    {
        rows.replace(shown);
        QQmlComponent component(phone.view()->engine());
        // Children of a ListView land in its moving content, so the background names the list
        // itself as parent and stays put while the list scrolls. reuseItems sends views that leave
        // the screen to a pool, which makes leftovers of a former post visible to the tests.
        component.setData(R"(import QtQuick; import News.Square
                             ListView { id: list; property PostCells cells; width: 320; height: 568; reuseItems: true
                                        Rectangle { parent: list; anchors.fill: parent; z: -1 }
                                        delegate: PostView { cells: list.cells } })",
                          QUrl("qrc:/PostList.qml"));
        // The cast yields null for a failed creation as well as for a root that is no item, so the
        // check below covers both.
        list.reset(qobject_cast<QQuickItem *>(component.createWithInitialProperties(
            {{"cells", QVariant::fromValue(&cells)}, {"model", QVariant::fromValue<QObject *>(&rows)}})));
        if (!list) qFatal("%s", qPrintable(component.errorString()));
        // This sets the visual parent and does not pass on ownership; the unique_ptr still deletes
        // the list.
        list->setParentItem(phone.view()->rootObject());
    }

    // What a tap on it is reported as.
    QString tap(const QString &name) { return phone.tap(name) ? told() : "no " + name; }
    // The place is measured from the item's own top left corner and mapped to the scene for the
    // click. A missing item gives a text such as "no 赞", which fails the comparison and names the
    // culprit.
    QString tapAt(const QString &name, const QPointF &place)
    {
        if (!phone.holds(name)) return "no " + name;
        QTest::mouseClick(phone.view(), Qt::LeftButton, {}, phone.item(name)->mapToScene(place).toPoint());
        return told();
    }
    // Reading also empties the list, so a report is compared once. Reports left behind by
    // phone.tap(), which does not read them, would turn up in front of the next ones, joined by ";
    // ".
    QString told() { return std::exchange(heard, {}).join("; "); }
    void scrollTo(double y) { list->setProperty("contentY", y); }

    // The stand is passed twice because its base implements both delegate interfaces.
    PostCells cells{this, this};
    RecordList<PostRow> rows;
    Phone phone{new ViewController};
    // Declared last so that it is destroyed first: its views still use the phone's engine, the
    // rows and the cells.
    std::unique_ptr<QQuickItem> list;
};

// The hue comes from the name with a fixed seed, so it does not depend on the random hash seed of
// the process; the remainder keeps it within 0 to 359. The file goes where the image store expects
// the picture of that sample address.
void storePicture(const QString &name)
{
    const int hue = int(qHash(name, 7) % 360);
    QImage picture(300, 200, QImage::Format_RGB32);
    picture.fill(QColor::fromHsv(hue, 90, 230));
    QPainter painter(&picture);
    painter.setBrush(QColor::fromHsv(hue, 160, 170));
    painter.setPen(Qt::NoPen);
    painter.drawEllipse(QPoint(150, 100), 60, 60);
    painter.end();
    // The format is given because the store's path need not end in a suffix that tells it.
    picture.save(ImageStore::instance().path(Sample::picture(name)), "PNG");
}

// The sentence has 23 characters, so this makes 161, enough for a cell to shorten the text and
// offer "全文".
const QString longText = QString("江边的晚霞今天格外好看，散步的人都停下来拍照。").repeated(7);

// One post for each shape a cell has to lay out, with ids a to f: emoticons and links in the text,
// own posts, links with and without a text, one, four and nine photos, few and many praises, and a
// nameless author.
QList<HDNoticeMain> gallery()
{
    // Ages count back from the stopped clock. From 10 June 2025, 14:05, two hours back is still
    // the same day, while 180 days back is 12 December 2024 and so already in the former year.
    const QDateTime now = Clock::now();
    return {
        Sample("江边的晚霞[express_1][express_12] x<y，照片在 http://a.example/sky", "a")
            .photos(4)
            .from("江城晚报")
            .praises(3)
            .comment("林深", "真好看[express_3]")
            .comment("", "下次带我一起去，电话 13800138000，周末都有空"),
        Sample("这篇写得好", "b")
            .own()
            .link("老街的灯光重新亮了起来，街坊们在灯下吃了第一顿晚饭")
            .from("江城晚报")
            .at(now.addSecs(-7200)),
        Sample("一句话", "c").own().at(now.addDays(-1)),
        Sample(longText, "d").photos(1).praises(8).answers(5).more().at(now.addDays(-180)),
        Sample("", "e").link("只有标题", "").from("一个名字很长很长的应用").praises(1).at(now.addYears(-1)),
        Sample("", "f").photos(9).by("nobody", "").at(now.addDays(-400))};
}

} // namespace

class TestPostViews : public NewsTest
{
    Q_OBJECT
    void beforeEach() override;

private Q_SLOTS:
    void initTestCase();
    void everyVariantIsDrawn();
    void feedReportsItsTaps();
    void detailPageAndTimelineReportOtherwise();
    void controlsAreWorkedByName();
    void linksOfATextAreSorted();
    void longPressAsksToCopyTheText();
    void deletionIsAskedAndKeepsItsPost();
    void onePopUpIsOpenAndAnyTouchClosesIt();
    void popUpStaysWithinTheList();
    void guestIsLedToTheLoginExceptInATimeline();
    void praiseIsGivenAndWithdrawn();
    void doubleClickCountsOnce();
    void reusedViewKeepsNothingOfItsFormerPost();
};

void TestPostViews::initTestCase()
{
    // Stopped before anything is drawn, so that the ages shown in the pictures do not change from
    // run to run.
    Clock::stopAt(QDateTime({2025, 6, 10}, {14, 5}));
    OutsideApps::recordOnly();
    // Saving an image does not create folders, so the folder has to exist before the first picture
    // is stored.
    QDir().mkpath(ImageStore::instance().folder());
    for (const QString name : {"author", "reader", "nobody", "link"}) storePicture(name);
    // Indexes 0 to 8 cover the nine photos and the eight praisers that the largest samples use.
    for (int index = 0; index < 9; ++index)
        for (const QString name : {"photo", "fan"}) storePicture(name + QString::number(index));
}

// Needed because the guest test ends logged out, and the others expect a reader.
void TestPostViews::beforeEach() { setReader(true); }

void TestPostViews::everyVariantIsDrawn()
{
    QList<PostRow> feed, details;
    for (const HDNoticeMain &post : gallery()) {
        feed << PostRow::inFeed(post);
        details << PostRow::onDetailPage(post);
    }
    // The advertisement row is put into the feed alone, between the posts c and d.
    feed.insert(3, PostRow::inFeed(Sample().hot({{.title = "江城天气",
                                                  .content = "出门之前看一眼",
                                                  .label = "热门应用",
                                                  .photoUrl = Sample::picture("link")},
                                                 {.title = "厂家直营", .content = "好东西，不绕路"}})));
    // A timeline is built from the whole list of posts at once, unlike the other two, which are
    // built post by post.
    const QMap<QString, QList<PostRow>> lists{
        {"feed", feed}, {"detail", details}, {"timeline", PostRow::inTimeline(gallery())}};
    for (const QString &name : lists.keys()) {
        ListStand stand(lists[name]);
        QVERIFY(stand.phone.tap("bubble:a"));
        QVERIFY(stand.phone.holds("评论"));
        // The pages start at 0, 568 and 1136, one screen height apart. The pop-up opened above is
        // part of the first picture and is closed before the second.
        for (int page = 0; page < 3; ++page) {
            stand.scrollTo(568 * page);
            stand.phone.picture(QString("posts-%1-%2").arg(name).arg(page));
            stand.cells.closePopUp();
        }
    }
}

void TestPostViews::feedReportsItsTaps()
{
    // One post with all the parts that can be tapped in a feed. Praisers count from fan0, so the
    // name reported as fan3 is the fourth; the summary of the praises leads to the whole post
    // instead of to a person.
    ListStand stand({PostRow::inFeed(
        Sample(longText).photos(3).from("晚报").praises(5).comment("林深", "一条长一点的评论").more())});
    QCOMPARE(stand.tap("icon:叶清欢"), "author author");
    QCOMPARE(stand.tap("叶清欢"), "author author");
    QCOMPARE(stand.tap("全文"), "detail post");
    QCOMPARE(stand.tap("photo:2"), "photo 2");
    QCOMPARE(stand.tap("晚报"), "app 晚报");
    QCOMPARE(stand.tap("南风"), "praiser fan3");
    QCOMPARE(stand.tap("等5位好友觉得很赞"), "more post");
    QCOMPARE(stand.tap("林深:一条长一点的评论"), "commenter commenter");
    QCOMPARE(stand.tapAt("林深:一条长一点的评论", {8, 8}), "commenter commenter");
    QCOMPARE(stand.tap("查看更多评论"), "more post");

    // With its address cleared, a link reports its title in place of the address.
    Sample withoutAddress = Sample().link("没有地址");
    withoutAddress.data.shareURL.clear();
    stand.rows.replace({PostRow::inFeed(Sample("你好").link("标题")), PostRow::inFeed(withoutAddress),
                        PostRow::inFeed(Sample().hot({{.title = "一"}, {.title = "二"}}))});
    // A tap on a short text in the feed is silent; the same tap in a timeline asks for the
    // details.
    QCOMPARE(stand.tap("你好"), "");
    QCOMPARE(stand.tap("标题"), "page http://a.example/1");
    QCOMPARE(stand.tap("没有地址"), "page 没有地址");
    QCOMPARE(stand.tap("二"), "hot 二");
}

// The same post is tapped in two other surroundings. On the detail page a praiser is reported as
// an icon and a touch on the commenter's name is silent; in a timeline text, photo and link all
// lead to the details, and the comment still leads to its author.
void TestPostViews::detailPageAndTimelineReportOtherwise()
{
    const Sample post = Sample("你好").photos(2).praises(2).comment("林深", "好");
    ListStand stand({PostRow::onDetailPage(post)});
    QCOMPARE(stand.tap("praiser:江予安"), "icon fan1");
    QCOMPARE(stand.tap("photo:1"), "photo 1");
    QCOMPARE(stand.tapAt("林深:好", {8, 8}), "");

    stand.rows.replace(PostRow::inTimeline({post, Sample("", "link").link("标题")}));
    QCOMPARE(stand.tap("你好"), "detail post");
    QCOMPARE(stand.tap("photo:1"), "detail post");
    QCOMPARE(stand.tap("标题"), "detail link");
    QCOMPARE(stand.tap("林深:好"), "commenter commenter");
}

void TestPostViews::controlsAreWorkedByName()
{
    ListStand stand({});
    HDMicroShareTableViewCell rich(&stand.cells,
                                   Sample(longText).photos(2).from("晚报").praises(5).answers(6));
    HDMicroShareCommentOrLinkCell bare(&stand.cells, Sample("", "link").link("标题"));
    // Makes the same 13 calls on whichever cell it gets. A handler with nothing to act on adds no
    // entry, so the joined text also proves silence: the rich cell leaves nine reports, the bare
    // link two.
    const auto workAll = [&](NamedPostCell &cell) {
        cell.clickNameTap();
        cell.handleTableviewCellLongPressed();
        cell.popToAllContent();
        cell.clickImage(1);
        cell.clickPhotoViewTap();
        cell.sourcesButtomClick();
        cell.delecetNoticeMain();
        for (const int entry : {3, 4, 5}) cell.btnSupport(entry);
        for (const int comment : {4, 5}) cell.commentNameClicked(comment);
        cell.moreCommentClick();
        return stand.told();
    };
    QCOMPARE(
        workAll(rich),
        "author author; copy post; detail post; photo 1; app 晚报; praiser fan3; more post; commenter commenter; more post");
    QCOMPARE(workAll(bare), "author author; page http://a.example/1");
    // The first "detail post" expected below comes from this direct call, the rest from the 13
    // common ones. The detail cell is treated alike with its icon.
    ParticularTableViewCell dated(&stand.cells, {Sample("words").photos(2)}, 0);
    dated.contentGestureClicked();
    QCOMPARE(workAll(dated), "detail post; copy post; detail post; detail post");
    HDSquareDetailCell whole(&stand.cells, Sample(longText).praises(5).answers(6));
    whole.supportIconClick(4);
    QCOMPARE(workAll(whole), "icon fan4; author author; copy post");
    // The samples belong to another author, so the deletion handler called on the four cells must
    // not have opened a question.
    QVERIFY(!Alert::current());

    // The pop-up is asked for on the rich cell only. The left button of the bare cell then reports
    // nothing, while that of the rich cell gives praise.
    rich.popView();
    bare.clickLeftbtn();
    QCOMPARE(stand.told(), "");
    rich.clickLeftbtn();
    QCOMPARE(stand.told(), "praise 0");
}

// A web address and a phone number are reported to the delegate, while a mail address goes
// straight to the outside app and leaves no report. The exact list of opened addresses also shows
// that the first two opened nothing outside.
void TestPostViews::linksOfATextAreSorted()
{
    ListStand stand(PostRow::inTimeline(
        {Sample("http://a.example/x").comment("", "13800138000"), Sample("me@a.example")}));
    QCOMPARE(stand.tap("http://a.example/x"), "page http://a.example/x");
    QCOMPARE(stand.tap("佚名:13800138000"), "call 13800138000");
    QCOMPARE(stand.tap("me@a.example"), "");
    QCOMPARE(OutsideApps::opened(), QStringList("mailto:me@a.example"));
}

void TestPostViews::longPressAsksToCopyTheText()
{
    ListStand stand(PostRow::inTimeline({Sample(longText).link("标题")}));
    QVERIFY(stand.phone.holds("全文"));
    QTest::mousePress(stand.phone.view(), Qt::LeftButton, {}, {150, 80});
    // The mouse is still down here, so the report has to come from holding alone. Reading after
    // the release shows that letting go does not count as a tap as well.
    QVERIFY(Phone::waitFor([&] { return !stand.heard.isEmpty(); }));
    stand.phone.release({150, 80});
    QCOMPARE(stand.told(), "copy post");
}

// Button 0 drops the question and button 1 confirms it. The second tap on "删除" also proves that
// the first answer deleted nothing, since a report of it would be read there.
void TestPostViews::deletionIsAskedAndKeepsItsPost()
{
    ListStand stand({PostRow::inFeed(Sample("我的", "mine").own())});
    QCOMPARE(stand.tap("删除"), "");
    QCOMPARE(Alert::current()->message(), "确定要删除吗？");
    Alert::current()->press(0);
    QCOMPARE(stand.tap("删除"), "");
    // The row gets another post while the question is open. The answer must still concern the post
    // the question was asked about.
    stand.rows.set(0, PostRow::inFeed(Sample("另一条", "other").own()));
    Alert::current()->press(1);
    QCOMPARE(stand.told(), "delete mine");
}

void TestPostViews::onePopUpIsOpenAndAnyTouchClosesIt()
{
    ListStand stand({PostRow::inFeed(Sample("一", "a")), PostRow::inFeed(Sample("二", "b"))});
    // Opening b while a is open must leave b as the open one. It is then closed by its own bubble,
    // by a text and by an author's name.
    for (const QString closer : {"bubble:b", "一", "叶清欢"}) {
        QVERIFY(stand.phone.tap("bubble:a") && stand.phone.tap("bubble:b"));
        QCOMPARE(stand.cells.openPostId(), "b");
        QVERIFY(stand.phone.tap(closer));
        QVERIFY(stand.phone.losesSight("postPopUp"));
    }
    // Drops what the closing touches reported, such as the tap on the author.
    stand.told();
    QVERIFY(stand.phone.tap("bubble:b"));
    // Nothing is reported during the tap itself; the keyboard is asked for by the time the pop-up
    // has gone, so the report is read after that wait.
    QCOMPARE(stand.tap("评论"), "");
    QVERIFY(stand.phone.losesSight("postPopUp"));
    QCOMPARE(stand.told(), "keyboard b");
}

void TestPostViews::popUpStaysWithinTheList()
{
    ListStand stand({PostRow::inFeed(Sample("一", "a").link("", "")),
                     PostRow::inFeed(Sample(longText).photos(9).answers(5))});
    QVERIFY(stand.phone.holds("bubble:a"));
    // Scrolls the bubble towards the upper edge, where the pop-up would stick out of the list. It
    // must be pushed down to start at 0.
    stand.scrollTo(stand.phone.item("bubble:a")->y());
    QVERIFY(stand.phone.tap("bubble:a") && stand.phone.holds("赞"));
    QCOMPARE(stand.phone.item("postPopUp")->mapToScene({}).y(), 0);
    QCOMPARE(stand.tapAt("postPopUp", {40, 40}), "praise 0"); // over the next row
}

void TestPostViews::guestIsLedToTheLoginExceptInATimeline()
{
    setReader(false);
    const Sample post = Sample("你好").own().praisedBy("reader", "阿树");
    ListStand stand({PostRow::onDetailPage(post)});
    QVERIFY(stand.phone.tap("bubble:post"));
    // On the detail page a guest is sent to the login for praise and comment alike, and his own
    // post offers no deletion.
    QCOMPARE(stand.tap("赞"), "login");
    QCOMPARE(stand.tap("评论"), "login");
    QVERIFY(!stand.phone.item("删除"));

    setReader(true);
    // The row itself does not change here; the notification must make the visible cell take up the
    // new reader, with "删除" and, as he has praised the post, "取消".
    NotificationCenter::instance().post(Notifications::loginIn);
    QVERIFY(stand.phone.sees("删除") && stand.phone.tap("bubble:post") && stand.phone.sees("取消"));

    setReader(false);
    // In a timeline a guest's praise is reported like a reader's. It is 0 because the stored
    // praise belongs to the reader, who is logged out.
    stand.rows.replace(PostRow::inTimeline({post}));
    QVERIFY(stand.phone.tap("bubble:post"));
    QCOMPARE(stand.tap("赞"), "praise 0");
}

void TestPostViews::praiseIsGivenAndWithdrawn()
{
    ListStand stand({PostRow::inFeed(Sample("你好").praises(6))});
    QVERIFY(stand.phone.tap("bubble:post"));
    QCOMPARE(stand.tap("赞"), "praise 0");
    // A new praise brings an id of its own, whereas a withdrawal below carries the id of the
    // praise it takes back.
    QCOMPARE(stand.praise.praiseid.size(), 36);
    QCOMPARE(QStringList({stand.praise.noticeid, stand.praise.userid, stand.praise.cometUserId}),
             QStringList({"post", "reader", "author"}));
    // The disabled state must outlast closing and reopening the pop-up, so the second tap is
    // silent until the row is set again.
    stand.button.setEnabled(false);
    QVERIFY(stand.phone.losesSight("postPopUp") && stand.phone.tap("bubble:post"));
    QCOMPARE(stand.tap("赞"), "");

    stand.rows.set(0, PostRow::inFeed(Sample("你好").praises(6).praisedBy("reader", "阿树")));
    QVERIFY(stand.phone.losesSight("postPopUp") && stand.phone.tap("bubble:post"));
    QCOMPARE(stand.tap("取消"), "praise 1");
    QCOMPARE(stand.praise.praiseid, "reader's praise");

    // A row that comes back in a new view is built anew too.
    stand.button.setEnabled(false);
    // Without reuse the returning row cannot get the pooled view. The old one must be out of sight
    // before the row is appended, or the tap could still hit it.
    stand.list->setProperty("reuseItems", false);
    const PostRow row = stand.rows.at(0);
    stand.rows.remove(0);
    QVERIFY(stand.phone.losesSight("你好"));
    stand.rows.append({row});
    QVERIFY(stand.phone.tap("bubble:post"));
    QCOMPARE(stand.tap("取消"), "praise 1");
}

void TestPostViews::doubleClickCountsOnce()
{
    ListStand stand(PostRow::inTimeline({Sample("你好").photos(1)}));
    const auto doubleClick = [&](const QString &name) {
        if (!stand.phone.holds(name)) return "no " + name;
        QTest::mouseDClick(stand.phone.view(), Qt::LeftButton, {},
                           stand.phone.item(name)->mapToScene({10, 10}).toPoint());
        return stand.told();
    };
    QCOMPARE(doubleClick("photo:0"), "detail post");
    QCOMPARE(doubleClick("你好"), "detail post");
    // The second click must not close the pop-up again, as a separate tap on the bubble would: the
    // next line needs it open.
    QCOMPARE(doubleClick("bubble:post"), "");
    QCOMPARE(doubleClick("赞"), "praise 0");
}

void TestPostViews::reusedViewKeepsNothingOfItsFormerPost()
{
    const PostRow plain = PostRow::inFeed(Sample("一句话"));
    ListStand stand({plain});
    QVERIFY(stand.phone.holds("一句话"));
    PostCell *cell = stand.phone.item("post:post")->findChild<PostCell *>();
    // Attached before the rows change, so that the testers watch the models through all the
    // following posts. The cell owns them.
    for (QAbstractItemModel *model : {cell->photos(), cell->bands(), cell->praiserNames(), cell->comments()})
        new QAbstractItemModelTester(model, cell);
    const QImage fresh = stand.phone.picture("posts-plain");
    // Pushes the whole gallery through the same row, drawing after each change, so that every kind
    // of content has a chance to leave something behind.
    for (const HDNoticeMain &post : gallery()) {
        stand.rows.set(0, PostRow::inFeed(post));
        stand.phone.picture();
    }
    stand.rows.set(0, plain);
    // Compares pixel by pixel with the first picture, waiting because the layout may need more
    // than one frame to settle.
    QVERIFY(Phone::waitFor([&] { return stand.phone.picture() == fresh; }));
}

NEWS_TEST(TestPostViews)
#include "tst_postviews.moc"
