/*
 * Checks how chat records are stored, ordered, cleared and carried over, and how list previews and
 * times are worded. Most tests build a ReceivingStand, put records in through it or through
 * chatStore(), and read them back with SMCoreDataUtile's queries or the stand's helpers. The
 * store, the user defaults and the clock are reached through global accessors, so the order of
 * steps within a test matters: a read may create the store's file, and reopening shows what has
 * outlived the app. The preview and time tests need no store and call the formatting functions
 * directly.
 */
#include "ReceivingStand.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <chat/store/Assistants.h>
#include <chat/store/ChatTexts.h>
#include <kit/storage/Files.h>

namespace {

// Reduces rows to their texts in the order received, so that one comparison checks both the
// selection and the sorting.
QStringList contentsOf(const QList<SMEncChat> &rows)
{
    QStringList contents;
    for (const SMEncChat &row : rows) contents << row.msgContent;
    return contents;
}

// Ends the store as the app's exit does. The callers then go through chatStore() or the static
// queries again, so what they find has outlived the termination.
void reopenStore() { chatStore().applicationWillTerminate(); }

} // namespace

// Qt Test runs the private slots in the order declared. A slot ending in _data is no test of its
// own but supplies the rows for the slot it is named after.
class TestChatStore : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void startOpensNoFile();
    void recordsComeBackAsTheyWereAndInTheOrderOfTheirTimeTexts();
    void messagesAreFoundWithinTheirConversation();
    void clearedGroupKeepsOnlyItsWelcome();
    void damagedFileIsReportedOnce();
    void countersOutlastTheAppAndMarkersDoNot();
    void officialLoginTakesOverTheGuestsAssistant_data();
    void officialLoginTakesOverTheGuestsAssistant();
    void previewsAreCutBetweenCharacters_data();
    void previewsAreCutBetweenCharacters();
    void timesAreToldAsNearAsNeeded();
};

void TestChatStore::startOpensNoFile()
{
    ReceivingStand stand;
    // The list must have its two entries before the file is looked for; otherwise the absence of
    // the file would say nothing about what filling the list does.
    QTRY_COMPARE(chatModel().sceneListArry().size(), 2);
    QVERIFY(!QFile::exists(SMCoreDataUtile::persistentStoreCoordinator()));
    // These reads come after the check for absence because they make the store create its file,
    // which the next line then finds.
    QVERIFY(SMCoreDataUtile::AllUsers().isEmpty() && SMCoreDataUtile::AllAdUsers().isEmpty());
    QVERIFY(QFile::exists(Files::documents() + "/SMCommCD.sqlite"));
}

void TestChatStore::recordsComeBackAsTheyWereAndInTheOrderOfTheirTimeTexts()
{
    ReceivingStand stand;
    QList<SMEncUser> users;
    // Prepending turns the list round, so users runs from the null time through 1700000000 and
    // 1700000000.5 to 1700000001. The records are inserted in the opposite order, so insertion
    // order cannot pass for sorting.
    for (const QString &time : {u"1700000001"_s, u"1700000000.5"_s, u"1700000000"_s, QString()})
        users.prepend(
            chatStore().insert(SMEncUser{.userId = "ann", .userAppId = u""_s, .chatTime = time, .host = 2}));
    // This result is dropped and users[0] is refreshed by the next change alone. The later
    // comparisons therefore hold only if the second change builds on the stored record and keeps
    // the "5". Quotes, a line break and a non-Latin letter check that text is stored unaltered.
    chatStore().change<SMEncUser>(users[0].id, [](SMEncUser &user) { user.positionLat = "5"; });
    users[0] =
        *chatStore().change<SMEncUser>(users[0].id, [](SMEncUser &user) { user.userName = "'\"安\n"; });
    const SMEncAdv offer = chatStore().insert(SMEncAdv{.userId = "offer", .chatLastContent = "新茶"});
    const SMEncAdvChat row =
        chatStore().insert(SMEncAdvChat{.adv = offer.id, .msgGuid = "1", .resultTag = true});
    // Rank and query order differ: users[3] ranks above users[2] as the later one, and the pinned
    // users[0] ranks above both, yet AllUsers returns them by ascending time text.
    QVERIFY(users[0].isPinned() && users[0].ranksAbove(users[3]) && users[3].ranksAbove(users[2]));
    QCOMPARE(SMCoreDataUtile::AllUsers(), users);

    reopenStore();
    QCOMPARE(SMCoreDataUtile::AllUsers(), users);
    QCOMPARE(SMCoreDataUtile::AllUsers().first().unreadKey(), "ann(null)(null)");
    QCOMPARE(SMCoreDataUtile::AllAdUsers(), QList{offer});
    QCOMPARE(chatStore().find<SMEncAdvChat>(row.id), row);
    // An id belongs to its record type: the id of an SMEncAdvChat finds nothing when asked for as
    // an SMEncChat.
    QVERIFY(!chatStore().find<SMEncChat>(row.id));

    // Removing the SMEncAdv takes the chat row that refers to it along. Changing a removed record
    // gives an empty result and does not create it anew.
    chatStore().remove(offer.id);
    QVERIFY(SMCoreDataUtile::AllAdUsers().isEmpty() && !chatStore().find<SMEncAdvChat>(row.id));
    QVERIFY(!chatStore().change<SMEncAdv>(offer.id, [](SMEncAdv &) {}));
}

void TestChatStore::messagesAreFoundWithinTheirConversation()
{
    ReceivingStand stand;
    const qint64 ann = chatStore().insert(SMEncUser()).id, bob = chatStore().insert(SMEncUser()).id;
    chatStore().insert(
        SMEncChat{.user = ann, .chatTime = "3", .msgType = "60", .msgContent = "c", .msgGuid = "x"});
    chatStore().insert(
        SMEncChat{.user = ann, .chatTime = "1", .msgType = "60", .msgContent = "a", .msgGuid = u""_s});
    // Rows "c" and "a" are inserted before this save, "d" and "b" after it, so the queries below
    // must bring both groups together.
    chatStore().saveContext();
    chatStore().insert(SMEncChat{.user = ann, .chatTime = "3", .msgContent = "d"});
    chatStore().insert(
        SMEncChat{.user = bob, .chatTime = "9", .msgType = "60", .msgContent = "b", .msgGuid = "y"});
    // The newest two are returned oldest first. "c" and "d" share time "3", and the one inserted
    // first comes first. The cards leave out "d", which has no type "60", and put "a" of time "1"
    // before "c".
    QCOMPARE(contentsOf(chatStore().newestMessages<SMEncChat>(ann, 2)), QStringList({"c", "d"}));
    QCOMPARE(contentsOf(chatStore().tradeCards(ann)), QStringList({"a", "c"}));
    QVERIFY(chatStore().message<SMEncChat>(ann, "x"));
    // "y" exists, but in bob's conversation. An empty guid matches nothing, although ann has a row
    // whose guid is empty.
    QVERIFY(!chatStore().message<SMEncChat>(ann, "y") && !chatStore().message<SMEncChat>(ann, u""_s));

    const qint64 guests = chatStore().insert(SMEncAdv()).id, own = chatStore().insert(SMEncAdv()).id;
    chatStore().insert(SMEncAdvChat{.adv = guests, .msgGuid = "z"});
    chatStore().moveAdMessages(guests, own);
    QVERIFY(chatStore().message<SMEncAdvChat>(own, "z") && !chatStore().message<SMEncAdvChat>(guests, "z"));
    chatStore().removeMessages(own);
    QVERIFY(!chatStore().message<SMEncAdvChat>(own, "z"));
}

void TestChatStore::clearedGroupKeepsOnlyItsWelcome()
{
    ReceivingStand stand;
    stand.group({{"message", "欢迎"}}, {{"msgid", "club"}});
    stand.group();
    stand.chat({}, {{"msgid", "ann"}});
    // Both conversations are pinned and cleared alike, so any difference afterwards comes from the
    // kind of conversation. Only the group keeps a row, its welcome text, while its record stays
    // but is neither listed nor pinned.
    for (const char *userId : {"club", "ann"}) {
        const qint64 id = stand.conversation(userId).id;
        chatStore().change<SMEncUser>(id, [](SMEncUser &user) { user.positionLat = "1"; });
        Conversations::clear(id);
    }
    reopenStore();
    const SMEncUser club = stand.conversation("club");
    QVERIFY(club.id && !club.isListed() && !club.isPinned() && club.lastChatContent.isEmpty());
    QCOMPARE(contentsOf(stand.rows("club")), QStringList{"欢迎"});
    QVERIFY(stand.rows("ann").isEmpty());
}

void TestChatStore::damagedFileIsReportedOnce()
{
    ReceivingStand stand;
    // The damage must be in place before the first use of the store, and the spy must be listening
    // by then too. The file is 8192 bytes of 'x', which is no SQLite database.
    QVERIFY(Files::replace(SMCoreDataUtile::persistentStoreCoordinator(), QByteArray(8'192, 'x')));
    QSignalSpy setAside(&chatStore(), &SMCoreDataUtile::damagedFileSetAside);
    QVERIFY(stand.chat());
    QTRY_COMPARE(setAside.size(), 1);
    // Taking the report clears it, so the second call returns false. The message that came in
    // meanwhile is still stored, in spite of the damage.
    QVERIFY(chatStore().takeDamageReport());
    QVERIFY(!chatStore().takeDamageReport());
    QCOMPARE(stand.rows("ann").size(), 1);
}

void TestChatStore::countersOutlastTheAppAndMarkersDoNot()
{
    ReceivingStand stand;
    const UnreadCounters counters = UnreadCounters::conversations();
    counters.replaceAll({{"a", "many"}, {"b", "4"}, {"c", "1"}});
    // Raising adds one to the stored text: "many" is no number and counts as zero, giving "1"; "4"
    // becomes "5"; the missing "d" starts at "1".
    for (const char *key : {"a", "b", "d"}) counters.raise(key);
    counters.remove("c");
    for (const ChatMarker &marker :
         {ChatMarkers::chatUserId, ChatMarkers::chatAdUserId, ChatMarkers::nrtIsStoreMsg})
        marker.set("open");
    // Writing out and reading again stands in for a restart. The counters must be there
    // afterwards, while the three markers set above must have left no key behind.
    QVERIFY(UserDefaults::standard().synchronize());
    UserDefaults::standard().reload();
    QCOMPARE(UserDefaults::standard().value("weiduxiaoxi").toMap(),
             QVariantMap({{"a", "1"}, {"b", "5"}, {"d", "1"}}));
    for (const char *key : {"chatUserId", "chatAdUserId", "nrtIsStoreMsg"})
        QVERIFY(!UserDefaults::standard().has(key));
}

void TestChatStore::officialLoginTakesOverTheGuestsAssistant_data()
{
    QTest::addColumn<bool>("hasOwn");
    QTest::addColumn<QString>("pin");
    QTest::addColumn<QStringList>("after"); // owner and time of each
    // The expected texts follow AllUsers, so an empty time comes first. Without an own assistant
    // the guest's record changes owner. With one, only the time "7" moves across and the guest's
    // becomes empty. A pinned guest's record stays untouched, and "ashu" gets a new one without a
    // time.
    QTest::newRow("the record") << false << QString() << QStringList{"ashu 7"};
    QTest::newRow("its time") << true << QString() << QStringList{"UNLOGINCHATID ", "ashu 7"};
    QTest::newRow("not a pinned one") << false << "5" << QStringList{"ashu ", "UNLOGINCHATID 7"};
}

void TestChatStore::officialLoginTakesOverTheGuestsAssistant()
{
    QFETCH(bool, hasOwn);
    QFETCH(QString, pin);
    ReceivingStand stand;
    // Fetched before the login, so it belongs to the guest. Its id is kept because the record is
    // changed after the login.
    const SMEncUser guests = Assistants::redPacket();
    stand.logIn("ashu");
    if (hasOwn) Assistants::prepare();
    chatStore().change<SMEncUser>(guests.id, [&](SMEncUser &user) {
        user.chatTime = "7";
        user.positionLat = pin;
    });
    // The second call must find nothing left to do: a repeated takeover would show as an extra
    // record or a changed time.
    Assistants::prepare();
    Assistants::prepare();
    QStringList found;
    for (const SMEncUser &user : SMCoreDataUtile::AllUsers())
        if (user.userId == "ad_msg") found << user.chatUserId + ' ' + user.chatTime;
    QTEST(found, "after");
    // Two further records stand beside the assistants, so nothing else was added or lost.
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), found.size() + 2);
}

void TestChatStore::previewsAreCutBetweenCharacters_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("kept");
    const auto letters = [](int count) { return QString(count, u'字'); };
    // Up to 40 UTF-16 units stay whole; from 41 on the text is cut to at most 30, moving back to
    // the start of a character if the cut falls inside one.
    QTest::newRow("the longest whole") << letters(40) << 40;
    QTest::newRow("one more") << letters(41) << 30;
    // The emoji takes units 29 and 30, so a cut at 30 would split its surrogate pair. The joined
    // family takes 8 units, from 25 to 32, and is dropped as a whole.
    QTest::newRow("a pair across the cut") << letters(29) + "😀" + letters(20) << 29;
    QTest::newRow("a family across the cut") << letters(25) + "👨‍👩‍👧" + letters(20) << 25;
    // All 61 units form one character, so moving back would leave nothing. Here the cut stays at
    // 30.
    QTest::newRow("only accents") << "e" + QString(60, QChar(0x301)) << 30;
}

void TestChatStore::previewsAreCutBetweenCharacters()
{
    QFETCH(QString, text);
    QFETCH(int, kept);
    QCOMPARE(ChatPreview::of(text), text.left(kept));
}

void TestChatStore::timesAreToldAsNearAsNeeded()
{
    // The boundaries below are counted from this moment. 09:40 is seven minutes earlier and gets
    // no text; one second more gives the clock time. The day before gives month and day, another
    // year the full date.
    Clock::stopAt(QDateTime({2026, 3, 7}, {9, 47}));
    const auto at = [](QDate day, QTime time) {
        return QString::number(QDateTime(day, time).toSecsSinceEpoch()) + ".900000";
    };
    QCOMPARE(ChatTime::rowText(at({2026, 3, 7}, {9, 40})), "");
    QCOMPARE(ChatTime::rowText(at({2026, 3, 7}, {9, 39, 59})), "09:39");
    QCOMPARE(ChatTime::rowText(at({2026, 3, 6}, {9, 47})), "03月06日");
    QCOMPARE(ChatTime::rowText(at({2013, 12, 24}, {9, 47})), "2013年12月24日");
    QCOMPARE(ZVMessageCenterModel::chatTime(at({2013, 12, 24}, {9, 47})), "2013-12-24 09:47:00");
    // Text that is no usable number must still give a date: "nan" falls back to the epoch, and a
    // huge value is held within year 9999.
    QCOMPARE(ChatTime::rowText("nan"), "1970年01月01日");
    QVERIFY(ChatTime::rowText("1e300").startsWith("9999"));
}

NEWS_TEST(TestChatStore)
#include "tst_chatstore.moc"
