/*
 * Checks chat bubbles on three levels: how a text is parsed into links, mentions and emoticons,
 * which frames RowCell::of works out for a single row, and how a whole ConversationTable behaves
 * when it is tapped, pressed and dragged. Small builders make MessageModel rows, which go either
 * to RowCell::of or into a TableStand. Results are read back from the cells, from signal spies or
 * from recorded notifications. Many expected numbers rest on a view of 320 by 568. Picture
 * addresses come from one platform, which initTestCase sets listening before the other tests run.
 */
#include "Sample.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QClipboard>
#include <QSignalSpy>
#include <chat/bubbles/cells/messageCellModel.h>
#include <chat/bubbles/table/ConversationTable.h>
#include <chat/bubbles/table/RowCell.h>
#include <chat/bubbles/text/BubbleText.h>
#include <chat/bubbles/text/NobCustomMethod.h>
#include <chat/store/ChatNames.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/look/Photos.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/TextCut.h>
#include <platform/Platform.h>
#include <platform/painters/Pictures.h>
#include <platform/server/World.h>

namespace {

// Without an id the first 20 characters of the text serve as one. Tests rely on that when they
// name a row by its text, and two rows that begin alike need ids of their own.
MessageModel said(const QString &text, const QString &id = {})
{
    return {.messageContent = text,
            .isText = true,
            .messageType = 1,
            .messageFromUserName = "林晚舟",
            .isSendScuess = true,
            .messageGid = id.isEmpty() ? text.left(20) : id};
}

// Works on a copy. With delivered false the row counts as failed and gets a failure mark, unless
// it is still under way.
MessageModel own(MessageModel message, bool delivered = true)
{
    message.messageType = MessageModel::Own;
    message.isSendScuess = delivered;
    return message;
}

// Edits a copy and hands it back, so that a row with unusual fields can be built in the middle of
// an expression.
MessageModel with(MessageModel message, const std::function<void(MessageModel &)> &edit)
{
    edit(message);
    return message;
}

MessageModel voice(const QString &seconds, const QString &id = "voice")
{
    // Unlike said, this does not set isText; with it the word base64 would be shown as text.
    return {.messageContent = "base64",
            .messageType = 1,
            .messageFromUserName = "林晚舟",
            .messageGid = id,
            .weidu = MessageMarks::unheard,
            .voiceSoundTime = seconds};
}

QByteArray photoBytes(const QSize &size)
{
    return Photos::jpeg(platform::Pictures::paint("sea-1", size), 0.8);
}

MessageModel photo(const QSize &size, const QString &id = "photo")
{
    return {.messageContent = "[image]",
            .messageType = 2,
            .imagePhoto = photoBytes(size),
            .isSendScuess = true,
            .messageGid = id};
}

MessageModel pictureAt(const QString &address, const QString &id)
{
    return {.messageContent = "[image]",
            .messageType = 1,
            .messageFromUserName = "叶清欢",
            .messageGid = id,
            .chatUrl = address};
}

// The start counts characters of the written text, codes included, and points at the @ sign, not
// at the name behind it.
SysPresenter mention(const QString &name, qsizetype start)
{
    SysPresenter record{.name = name, .userId = "id of " + name};
    record.placeAt(start);
    return record;
}

// The number serves as the id, so lists with overlapping ranges share rows. The remainder by three
// adds lines and makes the heights uneven: row 3 has one line, row 4 two and row 5 three.
QList<MessageModel> numbered(int first, int last)
{
    QList<MessageModel> rows;
    for (int number = first; number <= last; ++number)
        rows << said(QString("第%1条").arg(number) + QString("\n再说一句").repeated(number % 3),
                     QString::number(number));
    return rows;
}

QStringList linked(const RichText &text, RichLink::Kinds kinds)
{
    QStringList words;
    for (const RichLink &link : text.links())
        if (kinds.testFlag(link.kind)) words << text.plain().mid(link.start, link.length);
    return words;
}

// A table that fills the phone.
class TableStand
{
public:
    explicit TableStand(const QList<MessageModel> &rows, const ConversationLook &look = {})
    {
        table.setLook(look);
        table.setRows(rows);
        view = showSample(phone, "ConversationTableView { width: 320; height: 568 }",
                          {{"table", QVariant::fromValue(&table)}}, "News.Chat");
        list = view->findChild<QQuickItem *>("conversation");
    }
    ~TableStand()
    {
        while (Alert::current()) Alert::current()->dismiss();
        // The view uses the table and lives in the phone's window, so it goes here, before those
        // two are destroyed as members.
        delete view;
    }

    QList<QVariantMap> &record(NotificationName name)
    {
        // Recordings under several names end in the same list. The caller gets a reference, so it
        // sees what is told later without asking again.
        table.observe(name, &table,
                      [this](const Notification &notification) { told << notification.userInfo; });
        return told;
    }
    // On these words of the label that says so.
    QPoint on(const QString &whole, const QString &words)
    {
        if (!phone.holds(whole)) return {};
        auto *label = qobject_cast<RichTextView *>(phone.item(whole));
        const RichText text = label->content();
        // The text is laid out once more to find where the words stand. If they run over a line
        // end, the first of their boxes is the one hit.
        const auto boxes = RichTextLayout(text).boxesOf({text.plain().indexOf(words), words.size()});
        return label->mapToScene(boxes.first().center()).toPoint();
    }
    void tap(const QString &whole, const QString &words)
    {
        QTest::mouseClick(phone.view(), Qt::LeftButton, {}, on(whole, words));
    }
    QStringList menuAt(const QPoint &at)
    {
        // The button stays down until an alert appears, since the menu needs a long press. If none
        // comes in time, the answer is an empty list.
        QTest::mousePress(phone.view(), Qt::LeftButton, {}, at);
        Phone::waitFor([] { return Alert::current(); });
        phone.release(at);
        return Alert::current() ? Alert::current()->buttons() : QStringList();
    }
    double topOf(const QString &name)
    {
        // Gives -1 for a label that is not there. A label scrolled above the edge may also have a
        // negative place, so the sign alone proves nothing.
        return phone.holds(name) ? phone.item(name)->mapToScene({}).y() : -1;
    }

    ConversationTable table;
    // Watches the model for the life of the stand and reports a failure when its signals and its
    // row counts do not agree.
    QAbstractItemModelTester tester{table.cells()};
    Phone phone{new ViewController};
    QQuickItem *view, *list;
    QList<QVariantMap> told;
};

constexpr auto Group = ConversationLook::Group;
constexpr auto Advertisement = ConversationLook::Advertisement;

} // namespace

// What a conversation's rows say, where their parts stand, and what a tap on them tells.
class TestBubbles : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase() { QVERIFY(m_platform.listen()); }

    void textsShowAsTyped_data();
    void textsShowAsTyped();
    void looseLinksAreFound();
    void mentionsFollowTheParsedText_data();
    void mentionsFollowTheParsedText();
    void mentionPlacesAreWholeNumbers();
    void framesOfTextsAndVoices();
    void framesOfPicturesAndGoods();
    void contentGivesTheKindOnlyWhenItIsNoText();
    void avatarsFollowTheConversation();
    void hugeTextsLeaveTheirNeighboursAlone();
    void onlyWhatDiffersIsTold();
    void linksLeadOnlyToPagesAndMail();
    void menusOfBubbleAndFailureMark();
    void groupTellsOfSendersAndMentions();
    void voiceIsTappedAndPlays();
    void pictureTakesItsShapeWhenItArrives();
    void cardsAndNoticesAreSelected();
    void advertisementShowsGoods();
    void pullKeepsTheTopMessageInItsPlace_data();
    void pullKeepsTheTopMessageInItsPlace();
    void pullFollowsTheFingerOverUnevenRows();
    void endStaysInSight();

private:
    QString address(const QString &scene, int width = 400, int height = 300)
    {
        return m_platform.world().picture(scene, width, height);
    }

    platform::Platform m_platform{QString()};
};

void TestBubbles::textsShowAsTyped_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("shown");
    QTest::addColumn<int>("emoticons");
    // Here and in the rows below, the shown text ends in an added space, even when nothing was
    // written, and each emoticon takes up one character.
    QTest::newRow("brackets") << "1<2 \"对\" 3>2"
                              << "1<2 \"对\" 3>2 " << 0;
    QTest::newRow("tag") << "<img src='/etc/passwd' width='9'>"
                         << "<img src='/etc/passwd' width='9'> " << 0;
    // The entity is read although its semicolon is missing.
    QTest::newRow("typed entity") << "a&ltb"
                                  << "a<b " << 0;
    QTest::newRow("twice") << "[大笑]和[大笑]"
                           << "－和－ " << 2;
    // A name that is unknown or has a blank inside stays as typed. Of doubled brackets the inner
    // pair makes the emoticon and the outer pair remains.
    QTest::newRow("unknown and inner") << "[甲][大 笑][[微笑]]"
                                       << "[甲][大 笑][－] " << 1;
    // The text must not pass through a format on its way, or %1 and %2 would be taken as places to
    // fill.
    QTest::newRow("places of a format") << "%1[微笑]%2"
                                        << "%1－%2 " << 1;
    QTest::newRow("empty") << ""
                           << " " << 0;
}

void TestBubbles::textsShowAsTyped()
{
    QFETCH(QString, written);
    const RichText text = BubbleText::plain(written);
    QTEST(text.plain(), "shown");
    QTEST(int(text.images().size()), "emoticons");
    for (const RichImage &image : text.images())
        QVERIFY(image.width == 22 && !text.pictureOf(image).isEmpty());
}

void TestBubbles::looseLinksAreFound()
{
    // The capital HTTP is not found. A link runs on to the next blank, so the Chinese comma and
    // the word behind it belong to it.
    QCOMPARE(NobCustomMethod::addHttpArr("HTTP://a 看http://b.cn/好，吗 ftp://c"),
             QStringList({"http://b.cn/好，吗", "ftp://c"}));
    // Of the 14 digits at the end the first eight count as a number; the six left over are too few
    // for another.
    QCOMPARE(NobCustomMethod::addPhoneNumArr("13800000001，010-12345678，22345678901234"),
             QStringList({"13800000001", "010-12345678", "22345678"}));
    QCOMPARE(NobCustomMethod::addEmailArr("写给a@b c，d@ef"), QStringList("写给a@b c"));
    // The parsed text no longer reads so.
    QCOMPARE(linked(BubbleText::plain("ftp://a<b ftp://c"), RichLink::Custom), QStringList("ftp://c"));
}

void TestBubbles::mentionsFollowTheParsedText_data()
{
    QTest::addColumn<QString>("written");
    QTest::addColumn<QList<SysPresenter>>("mentions");
    QTest::addColumn<QStringList>("links");
    using Mentions = QList<SysPresenter>;
    // The code is four characters as written but one as shown, so a mention written at 4 has to
    // land at 1 and the one at 8 at 5.
    QTest::newRow("behind a code") << "[大笑]@小满 @阿树" << Mentions{mention("小满", 4), mention("阿树", 8)}
                                   << QStringList{"@小满", "@阿树"};
    // Only the known code shrinks: the written place 8 is 3 + 4 + 1, the shown one 3 + 1 + 1 = 5.
    QTest::newRow("unknown code") << "[甲][大笑]好@小满" << Mentions{mention("小满", 8)}
                                  << QStringList{"@小满"};
    QTest::newRow("before a code") << "@小满[大笑]" << Mentions{mention("小满", 0)} << QStringList{"@小满"};
    // The entity shrinks from three characters to one, which moves the mention from 5 to 3.
    QTest::newRow("escapes") << "<>&lt@小满 好" << Mentions{mention("小满", 5)} << QStringList{"@小满"};
    // Four places that do not fit a text of three characters: one that would run past its end, one
    // before its start, one missing and one with an end far outside. They give no link, and the
    // text still has to come through.
    QTest::newRow("outside") << "@小满"
                             << Mentions{mention("小满", 1),
                                         mention("小满", -1),
                                         {.name = "小满"},
                                         {.name = "小满", .start = 0, .end = 99}}
                             << QStringList{};
}

void TestBubbles::mentionsFollowTheParsedText()
{
    QFETCH(QString, written);
    QFETCH(QList<SysPresenter>, mentions);
    QTEST(linked(BubbleText::withMentions(written, mentions), RichLink::Name), "links");
}

void TestBubbles::mentionPlacesAreWholeNumbers()
{
    SysPresenter read;
    read.setValuesForKeysWithDictionary(mention("小满", 3).dictionary());
    QCOMPARE(read, mention("小满", 3));
    // The same record is read into again, so values that are no whole numbers must also clear the
    // places left from before. A missing app id stays null and is left out on writing.
    read.setValuesForKeysWithDictionary({{"userName", "小满"}, {"start", 1.5}, {"end", QJsonObject()}});
    QVERIFY(!read.start && !read.end && read.appId.isNull());
    QVERIFY(!read.dictionary().contains("userAppId"));
}

void TestBubbles::framesOfTextsAndVoices()
{
    const MessageCell left = RowCell::of(said("你好"), {}, false),
                      right = RowCell::of(own(said("你好"), false), {}, false);
    // A text bubble is its text plus 25 across and 10 down. One from another person starts at x
    // 55, and an own one ends at x 265.
    const QSizeF size = left.text.size() + QSizeF(25, 10);
    QCOMPARE(left.bubble, QRectF({55, 30}, size));
    QCOMPARE(left.height, RowCell::getCellHeight("你好") + 70);
    QCOMPARE(right.bubble, QRectF({265 - size.width(), 30}, size));
    // The mark is 20 wide and starts 30 before the bubble, which leaves a gap of 10; its top is 5
    // above the bubble's.
    QCOMPARE(right.failureMark, QRectF(235 - size.width(), 25, 20, 20));
    // A message still under way is not delivered either, but it has not failed, so it carries no
    // mark.
    QVERIFY(RowCell::of(with(own(said("你好"), false), [](auto &row) { row.isUnderWay = true; }), {}, false)
                .failureMark.isEmpty());
    QVERIFY(left.senderName.isEmpty() && RowCell::of(said("你好"), {Group}, false).senderName == "林晚舟");
    QVERIFY(RowCell::of(said("你好"), {Group}, true).isWelcome &&
            !RowCell::of(said("你好"), {}, true).isWelcome);

    // The widths follow 70 plus 10 for each full ten seconds: 59 seconds give 70 + 50 = 120. The
    // longest one here stops at 130, and what is no number or is negative counts as the shortest.
    for (const auto &[seconds, width] :
         {std::pair{"9", 70}, {"10", 80}, {"59", 120}, {"长", 70}, {"-40", 70}, {"9999", 130}})
        QCOMPARE(RowCell::of(voice(seconds), {}, false).bubble, QRectF(55, 30, width, 40));
    const MessageCell failed = RowCell::of(own(voice("25"), false), {}, false);
    // 25 seconds give 70 + 20 = 90, and the right edge at 265 puts the bubble at 175. The mark of
    // a voice stands 70 before its bubble, not 30 as for a text.
    QCOMPARE(failed.bubble, QRectF(175, 30, 90, 40));
    QCOMPARE(failed.failureMark.x(), 105);
    QCOMPARE(failed.height, 85);
}

void TestBubbles::framesOfPicturesAndGoods()
{
    // The height is brought down to 105 and the width follows: 100 * 105 / 300 = 35. A picture
    // that already fits is not enlarged.
    QCOMPARE(messageCellModel::fittedForBubble({100, 300}), QSizeF(35, 105));
    QCOMPARE(messageCellModel::fittedForBubble({20, 10}), QSizeF(20, 10));
    const MessageCell failed = RowCell::of(own(photo({250, 100}), false), {}, false);
    QCOMPARE(failed.bubble, QRectF(115, 30, 155, 70));
    QCOMPARE(failed.failureMark.x(), 90);
    QCOMPARE(failed.height, 175);

    const MessageModel goods = with(said("新茶"), [](auto &row) {
        row.url = "http://shop.example/1";
        row.imagePhoto = photoBytes({380, 200});
    });
    const MessageCell inAdvertisement = RowCell::of(goods, {Advertisement}, false),
                      elsewhere = RowCell::of(goods, {}, false);
    const double text = RowCell::getCellHeight("新茶");
    // The photo of 380 by 200 is shown at half its size. Across, 20 + 190 + 10 make the bubble's
    // 220; down, the text, 30, 100 and 5 make text + 135.
    QCOMPARE(inAdvertisement.picture, QRectF(20, text + 30, 190, 100));
    QCOMPARE(inAdvertisement.bubble, QRectF(55, 30, 220, text + 135));
    QCOMPARE(inAdvertisement.height, text + 205);
    // Outside an advertisement the same row has no picture and is as high as a plain text.
    QVERIFY(elsewhere.picture.isEmpty());
    QCOMPARE(elsewhere.bubble.width(), 130);
    QCOMPARE(elsewhere.height, text + 70);
}

void TestBubbles::contentGivesTheKindOnlyWhenItIsNoText()
{
    // These contents begin like the marks of a picture and a voice. While isText is set they are
    // shown as words; without it the row has no label.
    for (const char *text : {"[image]是什么", "base64是什么"}) {
        QCOMPARE(RowCell::of(said(text), {}, false).text.spoken(), text);
        QVERIFY(
            RowCell::of(with(said(text), [](auto &row) { row.isText = false; }), {}, false).label.isEmpty());
    }
    QCOMPARE(RowCell::of(own(said("我上线啦!")), {ConversationLook::System}, false).kind, MessageCell::Words);
}

void TestBubbles::avatarsFollowTheConversation()
{
    UserDefaults::standard().set(DefaultsKeys::chatPhoto, "http://me");
    UserDefaults::standard().set(DefaultsKeys::agentPhoto, "http://agent");
    // The defaults outlive this test, so the own photo is emptied again even when a comparison
    // fails and leaves early.
    const auto forget = qScopeGuard([] { UserDefaults::standard().set(DefaultsKeys::chatPhoto, ""); });
    MessageModel message = with(said("好"), [](auto &row) { row.messageFromUserPhoto = "http://sender"; });
    const auto avatar = [](const MessageModel &row, const ConversationLook &look) {
        return RowCell::of(row, look, false).avatarAddress;
    };
    // A talk between two takes the peer's photo unless the look asks for those of the rows, and a
    // group takes the sender's. Own rows take the photo from the defaults, with a separate one for
    // an agent.
    QCOMPARE(avatar(message, {.peerPhoto = "http://peer"}), "http://peer");
    QCOMPARE(avatar(message, {.peerPhoto = "http://peer", .photosFromRows = true}), "http://sender");
    QCOMPARE(avatar(message, {Group, "http://peer"}), "http://sender");
    QCOMPARE(avatar(own(message), {}), "http://me");
    QCOMPARE(avatar(own(message), {.isAgent = true}), "http://agent");
    // Goods count as coming from the other side, so they get the peer's photo and not the own one.
    message.messageType = MessageModel::Goods;
    QCOMPARE(avatar(message, {.peerPhoto = "http://peer"}), "http://peer");
    QVERIFY(RowCell::of({.messageContent = "欢迎"}, {Group}, true).avatar.isEmpty());
}

void TestBubbles::hugeTextsLeaveTheirNeighboursAlone()
{
    QString numbers;
    // Each of these has eight digits and could pass for a phone number, so the text is dense with
    // links.
    for (int number = 0; number < 11'000; ++number) numbers += QString("%1 ").arg(20'000'000 + number);
    TableStand stand({});
    // Besides sheer length, these hold opening brackets that never close, emoji strung together by
    // joiners, and halves of surrogate pairs that stand alone.
    for (const QString &text :
         {QString(100'000, 'a') + '@', numbers, QString(100'000, ' '), QString(500, '\n'),
          QString("[大笑]").repeated(1000), QString(100'000, '['), QString("好@").repeated(50'000),
          QString("👨\u200d").repeated(33'000), QString(u"☀\xdc00"_s).repeated(1000)}) {
        stand.table.setRows({said("之前"), said(text, "huge"), said("之后")});
        stand.table.scrollToLastRow(false);
        const MessageCell &cell = stand.table.cellForRow(1);
        QVERIFY(cell.bubble.right() <= 281 && cell.bubble.bottom() < cell.height);
        // What is laid out is cut near longestShown, with less than 20 characters on top for what
        // the cut and the parser add.
        QVERIFY(cell.text.plain().size() < TextCut::longestShown + 20);
        const double before = stand.table.heightForRow(0) + cell.height;
        // If all rows fit, the last one begins where the two before it end; otherwise its lower
        // edge rests at 568. The label is 35 below the top of its row, 30 to the bubble and 5 of
        // padding.
        QCOMPARE(stand.topOf("之后"), qMin(before, 568 - stand.table.heightForRow(2)) + 35);
        stand.table.offerMenu("huge");
        // The second button copies. The clipboard must get the whole text, not the part that is
        // shown.
        Alert::current()->press(1);
        QVERIFY(QGuiApplication::clipboard()->text() == text);
    }
}

void TestBubbles::onlyWhatDiffersIsTold()
{
    TableStand stand(numbered(1, 10));
    const QAbstractItemModel *cells = stand.table.cells();
    QSignalSpy changed(cells, &QAbstractItemModel::dataChanged),
        inserted(cells, &QAbstractItemModel::rowsInserted), removed(cells, &QAbstractItemModel::rowsRemoved);
    QStringList measured;
    // Stands in for the real measuring and notes what is asked for, so the test sees which rows
    // are laid out anew. The fixed size keeps the result independent of fonts.
    TextMeasurer::replace([&](const QString &text, const auto &, double) {
        measured << text.left(4);
        return QSizeF(50, 20);
    });
    const auto restore = qScopeGuard([] { TextMeasurer::replace({}); });
    stand.table.setRows(numbered(2, 11));
    // Of rows 1 to 10 and 2 to 11 nine are the same, so one row is removed, one is inserted and
    // only the new one is measured.
    QCOMPARE(measured, QStringList("第11条"));
    QCOMPARE(QList({changed.size(), inserted.size(), removed.size()}), QList<qsizetype>({0, 1, 1}));

    // Ids that stand twice, or change places, still give each row its own cell.
    const QList<MessageModel> mixed{said("丙", "5"), said("甲", "3"), said("乙", "3"), said("丁", "new")};
    stand.table.setRows(mixed);
    QCOMPARE(cells->rowCount(), 4);
    for (int row = 0; row < mixed.size(); ++row)
        QCOMPARE(stand.table.cellForRow(row).text.spoken(), mixed[row].messageContent);
}

void TestBubbles::linksLeadOnlyToPagesAndMail()
{
    const QString text = "看 http://a.example/1 或 file:///etc/passwd 电话13800000001 写信 ye@example.com";
    TableStand stand({said(text)});
    ConversationTable other;
    // Both tables use the same notification name, so a tap in one must not reach those who observe
    // the other.
    other.observe(Notifications::chatLinkTapped, &other, [](const auto &) { QFAIL("another table's link"); });
    const auto &opened = stand.record(Notifications::chatLinkTapped);
    // The list of opened addresses is kept for the whole process; only what is added from here on
    // belongs to this test.
    const qsizetype before = OutsideApps::opened().size();
    // Four taps, two results: the page is told to the observer and the mail address opens outside.
    // The file address and the phone number lead nowhere.
    for (const char *words : {"file", "138", "ye@", "http"}) stand.tap(text, words);
    QCOMPARE(opened, QList<QVariantMap>({{{"CHATURL", "http://a.example/1"}}}));
    QCOMPARE(OutsideApps::opened().mid(before), QStringList("mailto:ye@example.com"));
}

void TestBubbles::menusOfBubbleAndFailureMark()
{
    TableStand stand(
        {with(own(said("周末有什么好去处？")), [](auto &row) { row.messageTime = "下午14:25"; }),
         said("去西湖吧[大笑]这几天桃花正好，攻略在 http://news.example/westlake 电话 13800000001[微笑]"),
         own(said("好[大笑]")), said("嗯"), own(said("1<2", "failed"), false)},
        {.peerPhoto = address("face-1", 80, 80)});
    stand.phone.picture("bubbles-texts");
    const auto &deleted = stand.record(Notifications::messageDeletionWanted);
    QCOMPARE(stand.menuAt(stand.on("1<2", "1")), QStringList({"删除", "复制", "取消"}));
    QVERIFY(stand.phone.tap("复制"));
    QCOMPARE(QGuiApplication::clipboard()->text(), "1<2");

    stand.table.offerMenu("failed");
    stand.table.remove("嗯"); // the menu keeps to its message
    Alert::current()->press(0);
    QCOMPARE(deleted, QList<QVariantMap>({{{"messageId", "failed"}}}));

    QSignalSpy again(&stand.table, &ConversationTable::sendImageAgain);
    // The former menu has to be off the screen before the next tap, which might otherwise land on
    // it.
    QVERIFY(Phone::waitFor([&] { return !stand.phone.item("复制"); }));
    QVERIFY(stand.phone.tap("发送失败") && stand.phone.tap("重新发送"));
    // The signal carries the id of the row, and it serves for failed texts too, in spite of its
    // name.
    QCOMPARE(again.value(0), QVariantList{"failed"});
    stand.table.change("failed", [](MessageModel &row) { row.isSendScuess = true; });
    QVERIFY(stand.phone.losesSight("发送失败"));
}

void TestBubbles::groupTellsOfSendersAndMentions()
{
    const QString text = "@小满 @阿树 @13800000001 来吗";
    // Listed in another order than in the text, so a mention has to be found by its place and not
    // by its rank. The last one also looks like a phone number but must act as a mention.
    const QList mentions{mention("阿树", 4), mention("小满", 0), mention("13800000001", 8)};
    TableStand stand(
        {{.messageContent = "欢迎加入群聊天   [下拉可获取更多历史记录]", .messageGid = "welcome"},
         with(said(text), [&](auto &row) { row.mentions = mentions; }),
         voice("12"),
         pictureAt(address("city-2"), "picture"),
         own(said("来"))},
        {Group});
    stand.phone.picture("bubbles-group");
    QSignalSpy mentioned(&stand.table, &ConversationTable::atPresenter),
        senders(&stand.table, &ConversationTable::senderTapped);
    for (const char *name : {"阿树", "小满", "138"}) stand.tap(text, name);
    QCOMPARE(mentioned.size(), 3);
    for (int tap = 0; tap < 3; ++tap) QCOMPARE(mentioned[tap][0].value<SysPresenter>(), mentions[tap]);

    // A bubble from another person begins at x 55, so x 30 hits the avatar. Likewise x 290 lies
    // beyond the edge of an own bubble at 265.
    QTest::mouseClick(stand.phone.view(), Qt::LeftButton, {}, {30, stand.on(text, "@").y()});
    QCOMPARE(senders.value(0).value(0).value<MessageModel>().messageContent, text);
    QTest::mouseClick(stand.phone.view(), Qt::LeftButton, {}, {290, stand.on("来", "来").y()});
    QVERIFY(stand.phone.sees("不能和自己聊天！"));
    // The tap on the own avatar only brings the notice, so the count stays at one.
    QCOMPARE(senders.size(), 1);
}

void TestBubbles::voiceIsTappedAndPlays()
{
    TableStand stand({own(voice("3", "a")), own(voice("60", "b"), false), voice("12")});
    const auto &tapped = stand.record(Notifications::voiceTapped);
    QVERIFY(stand.phone.sees("12\"") && stand.phone.sees("未读"));
    stand.phone.picture("bubbles-voices");
    QVERIFY(stand.phone.tap("语音"));
    // A voice that has been tapped no longer counts as unheard, even before it plays.
    QVERIFY(stand.phone.losesSight("未读"));
    QCOMPARE(tapped.size(), 1);
    QCOMPARE(tapped[0]["voiceData"], "voice");
    QCOMPARE(tapped[0]["voiceDict"].toMap()["buttonType"], "1");

    stand.table.setPlayingVoice("voice");
    QQuickItem *waves = stand.phone.item("playing voice");
    // The picture changes while the voice plays, so the test waits for one stage of it. Once
    // playing ends, it has to come to rest on the last.
    QVERIFY(waves && Phone::waitFor([&] { return waves->property("name") == "xx_page_yuyinbf_y2"; }));
    stand.table.setPlayingVoice({});
    QCOMPARE(waves->property("name"), "xx_page_yuyinbf_y3");
    // Each row of this table is 85 high, so the third begins at 170. The press at 220 is 50 inside
    // it, within the bubble that spans 30 to 70. A voice offers no copying.
    QCOMPARE(stand.menuAt({80, 50 + 2 * 85}), QStringList({"删除", "取消"}));
}

void TestBubbles::pictureTakesItsShapeWhenItArrives()
{
    TableStand stand({pictureAt("file:///etc/passwd", "never"), photo({300, 400}),
                      pictureAt(address("hills-3", 250, 100), "late")});
    QSignalSpy decoded(stand.table.pictures(), &BubblePictures::decoded),
        tapped(&stand.table, &ConversationTable::onClickImage);
    QCOMPARE(stand.table.cellForRow(2).bubble, QRectF(55, 30, 125, 105));
    // Two are decoded, the photo that brings its bytes and the one from the platform. The file
    // address is never loaded.
    QVERIFY(Phone::waitFor([&] { return decoded.size() == 2; }));
    QCOMPARE(stand.table.cellForRow(2).bubble, QRectF(50, 30, 155, 70));
    QCOMPARE(stand.table.heightForRow(2), 175);
    QVERIFY(stand.phone.tap("图片"));
    // A picture that was not loaded has nothing to open, so the one signal comes from the tap
    // before.
    stand.table.cellImageClick("never");
    QCOMPARE(tapped.size(), 1);
    QCOMPARE(tapped[0], QVariantList{"late"});

    stand.table.append(said("好看吗"));
    // The row kept its height of 175 when the bubble shrank; with the next append it is 120. The
    // picture is not decoded again for that, as the count at the end shows.
    QCOMPARE(stand.table.heightForRow(2), 120);
    QCOMPARE(stand.table.cellForRow(0).bubble, QRectF(55, 30, 125, 105));
    stand.phone.picture("bubbles-pictures");
    QCOMPARE(decoded.size(), 2);
}

void TestBubbles::cardsAndNoticesAreSelected()
{
    // The content holds up to three parts with ::: between them, and a card may have a title
    // alone. The address serves as the id as well, so two cards need different ones.
    const auto card = [&](const QString &content, const QString &url) {
        return MessageModel{.messageContent = content,
                            .messageType = 60,
                            .messageTime = "昨天09:15",
                            .messageGid = url,
                            .url = url,
                            .chatUrl = url.startsWith("http") ? address("sea-1") : QString()};
    };
    TableStand stand({card("明前龙井 250 克:::今年头采，豆香清甜。两罐起包邮，附一只玻璃杯:::山中茶舍",
                           "http://shop.example/1"),
                      card("只有标题", "file:///etc/passwd"), said("你好,林晚舟上线啦!"), said("欢迎使用")},
                     {ConversationLook::System});
    stand.phone.picture("bubbles-cards");
    QSignalSpy pages(&stand.table, &ConversationTable::tradeCardSelected),
        notices(&stand.table, &ConversationTable::signInSelected);
    QVERIFY(stand.phone.sees("山中茶舍") && stand.phone.tap("只有标题") &&
            stand.phone.tap("明前龙井 250 克"));
    // Both cards were tapped, but only an http address is passed on.
    QCOMPARE(pages.size(), 1);
    QCOMPARE(pages[0], QVariantList{"http://shop.example/1"});

    QCOMPARE(linked(stand.table.cellForRow(2).text, RichLink::Name), QStringList("林晚舟"));
    for (const char *words : {"林", "你"}) stand.tap("你好,林晚舟上线啦!", words);
    QVERIFY(stand.phone.tap("欢迎使用"));
    QCOMPARE(notices.size(), 2);
    // A new look applies to rows that are already shown, not just to those that come later.
    stand.table.setLook({.tradeChat = true});
    QVERIFY(stand.phone.losesSight("山中茶舍"));
}

void TestBubbles::advertisementShowsGoods()
{
    const MessageModel goods = with(said("新茶上市，今天下单的读者都有一份试饮装[微笑]"), [](auto &row) {
        row.url = "http://shop.example/1";
        row.imagePhoto = photoBytes({600, 400});
    });
    TableStand stand({with(said("旧的"), [](auto &row) { row.url = "javascript:alert(1)"; }), goods,
                      own(said("多少钱？"))},
                     {Advertisement});
    stand.phone.picture("bubbles-goods");
    QSignalSpy pages(&stand.table, &ConversationTable::adButtonOnClickLink);
    // The row is named by its text, which said has made its id. Its address is no web page, so
    // pressing the button tells nothing.
    stand.table.adButton("旧的");
    QVERIFY(stand.phone.tap("点击链接"));
    QCOMPARE(pages.size(), 1);
    QCOMPARE(pages[0], QVariantList{"http://shop.example/1"});
}

void TestBubbles::pullKeepsTheTopMessageInItsPlace_data()
{
    QTest::addColumn<bool>("isGroup");
    QTest::newRow("person") << false;
    QTest::newRow("group") << true;
}

void TestBubbles::pullKeepsTheTopMessageInItsPlace()
{
    QFETCH(bool, isGroup);
    // The notice at the head of a group stays first when older rows arrive, so these go in below
    // it and not at the very top.
    const QList<MessageModel> welcome = isGroup ? QList{said("欢迎")} : QList<MessageModel>();
    QList<MessageModel> newest = numbered(21, 30);
    newest[0].messageTime = "昨天09:15"; // which it loses to an older row
    TableStand stand(welcome + newest, {isGroup ? Group : ConversationLook::Person});
    QSignalSpy wanted(&stand.table, &ConversationTable::olderRowsWanted);
    QMetaObject::invokeMethod(stand.list, "positionViewAtBeginning");
    stand.phone.swipe({300, 100}, {300, 400});
    // The list must have come to rest as well, or the place measured next would still be changing.
    QVERIFY(Phone::waitFor([&] { return wanted.size() == 1 && !stand.list->property("moving").toBool(); }));
    QVERIFY(stand.table.isReloading());
    const double before = stand.topOf("第21条");
    stand.table.setRows(welcome + numbered(11, 30));
    stand.table.doneLoadingTableViewData();
    // Ten rows have come in above, and the list has to move by exactly their heights for the
    // message to stay under the reader's eye.
    QCOMPARE(stand.topOf("第21条"), before);
    QVERIFY(stand.table.isScrolledUp() && !stand.table.isReloading());
}

void TestBubbles::pullFollowsTheFingerOverUnevenRows()
{
    TableStand stand(numbered(1, 30));
    QMetaObject::invokeMethod(stand.list, "positionViewAtBeginning");
    QVERIFY(stand.phone.holds("第3条"));
    QTest::mousePress(stand.phone.view(), Qt::LeftButton, {}, {300, 20});
    double pulled = 0;
    // The finger goes down in steps of 10 without letting go, over rows of one to three lines
    // whose heights the list may have estimated wrongly at first.
    for (int y = 30; y < 560; y += 10) {
        QTest::mouseMove(stand.phone.view(), {300, y});
        stand.phone.picture(); // a frame delivers the move
        // The offset is turned round so that pulling further gives a larger number. The exchange
        // keeps the former value, against which each step is checked for a jump back.
        const double before = std::exchange(pulled, -stand.list->property("offset").toDouble());
        QVERIFY2(pulled >= before, qPrintable(QString("from %1 back to %2").arg(before).arg(pulled)));
    }
    stand.phone.release({300, 560});
    QVERIFY(pulled > 200);
}

void TestBubbles::endStaysInSight()
{
    TableStand stand(numbered(1, 60));
    const double rest = stand.topOf("第60条");
    QVERIFY(rest > 480 && !stand.table.isScrolledUp());
    stand.view->setHeight(300);
    // The view loses 568 - 300 = 268 at its lower edge, and the last row has to move up by just
    // that much.
    QCOMPARE(stand.topOf("第60条"), rest - 268);
    stand.view->setHeight(568);
    QCOMPARE(stand.topOf("第60条"), rest);

    QSignalSpy began(&stand.table, &ConversationTable::dragBegan),
        ended(&stand.table, &ConversationTable::dragEnded);
    // Turning the wheel has to be told like a drag, with a beginning and an end, although no
    // finger is down.
    stand.phone.turnWheel(-20);
    QVERIFY(Phone::waitFor([&] { return !ended.isEmpty() && stand.table.isScrolledUp(); }));
    QVERIFY(!began.isEmpty());
    stand.table.append(said("新的"));
    stand.table.scrollToLastRow();
    // Row 60 has a single line, since 60 leaves no remainder by three. The new row is as high, so
    // it comes to rest at the very same place.
    QVERIFY(Phone::waitFor([&] { return stand.topOf("新的") == rest; }));
    QVERIFY(!stand.table.isScrolledUp());
}

NEWS_TEST(TestBubbles)
#include "tst_bubbles.moc"
