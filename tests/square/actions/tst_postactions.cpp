/*
 * Drives PostActions with one stored post, "a", and checks what is sent, stored, shown and opened
 * in the manners of the feed, the detail page and a user's page. ActingStand stores the post,
 * pushes a screen and hands the actions a callback that reads the post afresh from the store.
 * Requests run under the PostService singleton, so they can outlive the screen, and a test waits
 * for isIdle() before it looks at the outcome. A reply has to be set up with accept, answer or
 * fail before the action that asks for it.
 */
#include "../SquareStand.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QSignalSpy>
#include <core/writing/KeptText.h>
#include <kit/device/OutsideApps.h>
#include <square/actions/PostActions.h>
#include <square/actions/PostService.h>
#include <square/writing/HDEmoticonsKeyboard.h>

namespace {

// A screen without rows that acts in some manner on the stored post "a".
class ActingStand : public SquareStand
{
public:
    explicit ActingStand(const PostManner &manner, const QJsonObject &more = {})
    {
        // The post goes through the store and is read back with value(), which throws if it was
        // not stored, so `post` is what a screen would hold. It stays a copy: later changes are
        // seen through current() or stored().
        postStore().handl_HTTP_API_GetKQSInfo({postObject("a", 0, more)}, SquareMode::Forum);
        post = current("a").value();
        navigation->push(screen, false);
        actIn(manner);
    }
    // Later helper calls go to the new actions, while the screen and the post stay the same. This
    // lets one test change its manner halfway.
    void actIn(const PostManner &manner) { actions = new PostActions(screen, manner, current); }

    // Gives nullopt once the post has left the store. Because PostActions gets this function and
    // not a copy, it can notice a deletion that happened after the screen took its post.
    static std::optional<HDNoticeMain> current(const QString &id)
    {
        return stored(id) ? std::optional(HDNoticeMain::HDNoticeMainWithHDCSquareMain(*stored(id)))
                          : std::nullopt;
    }

    // With the post's pop-up open, so that `canPraise` tells of its button.
    void praise(const char *issupport = "0")
    {
        // Asked first, so that a second praise() on the same stand does not toggle a pop-up that
        // is already open.
        if (actions->cells()->openPostId().isEmpty()) actions->cells()->togglePopUp(PostRow::inFeed(post));
        // With issupport "0" the tap asks for AddSupport, with "1" for DelSupport. "a's" is the id
        // of the post's author.
        actions->userPraise({.praiseid = "mine",
                             .noticeid = "a",
                             .userid = "reader",
                             .cometUserId = "a's",
                             .issupport = issupport},
                            post, {actions->cells(), "a"});
    }

    // Pops the keyboard up for post "a" each time, so reading its text also shows what was kept
    // for that post. The result is null if the screen has no child or the first one is of another
    // type.
    HDEmoticonsKeyboard *keyboard()
    {
        actions->popKeyBoard(post);
        return qobject_cast<HDEmoticonsKeyboard *>(screen->childControllers().value(0));
    }
    void comment(const QString &text)
    {
        HDEmoticonsKeyboard *bar = keyboard();
        bar->setText(text);
        bar->textView()->send();
    }

    // A request under way is a child of the PostService singleton, so an empty list means that
    // nothing is waiting for a reply. Checks of the store belong after this call.
    static bool isIdle()
    {
        return Phone::waitFor([] { return PostService::instance().children().isEmpty(); });
    }

    // Has to stand above `phone`: members are initialised in the order of their declaration, and
    // Phone is given this pointer.
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
    ViewController *screen = new ViewController;
    HDNoticeMain post;
    PostActions *actions;
};

// Any name other than "feed" and "detail" gives the user page, and that page belongs to "a's", the
// author of the test post.
PostManner mannerOf(const QString &page)
{
    if (page == "feed") return PostManner::feed();
    return page == "detail" ? PostManner::detailPage() : PostManner::userPage("a's");
}

} // namespace

// What a reader does with a post, in the manners of the three screens that show posts.
class TestPostActions : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void praiseIsGivenAndWithdrawn_data()
    {
        // Holds just the part of the request in which the manners differ: the detail page spells
        // cometUserId with a small c, and the user page sends an empty name and icon.
        QTest::addColumn<QJsonObject>("differing");
        QTest::newRow("feed") << QJsonObject{
            {"UserName", "阿树"}, {"UserIcon", "icon"}, {"CometUserId", "a's"}};
        QTest::newRow("detail") << QJsonObject{
            {"UserName", "阿树"}, {"UserIcon", "icon"}, {"cometUserId", "a's"}};
        QTest::newRow("user") << QJsonObject{{"UserName", ""}, {"UserIcon", ""}, {"CometUserId", "a's"}};
    }
    void praiseIsGivenAndWithdrawn()
    {
        QFETCH(QJsonObject, differing);
        const QString page = QTest::currentDataTag();
        ActingStand stand(mannerOf(page));
        stand.logIn();
        QList<qsizetype> announced;
        // Notes how many praises each notification carries, so that both the number of
        // notifications and their contents can be compared at the end.
        NotificationCenter::instance().observe(
            NotificationName("HDRefreshPraiseStateNotification"), stand.screen,
            [&](const Notification &told) {
                announced += told.userInfo["parses"].value<QList<HDNoticePraise>>().size();
            });
        for (int time = 0; time < 2; ++time) { // the second reply finds its praise stored already
            stand.accept("AddSupport");
            stand.praise();
            // Looked at before the reply is in: the button is blocked while the request runs,
            // except on the user page. Once idle, it works again in every manner.
            QCOMPARE(stand.actions->cells()->canPraise(), page == "user");
            QVERIFY(stand.isIdle() && stand.actions->cells()->canPraise());
        }
        // take() removes the fields that all manners share, so the comparison with `differing`
        // also fails on a key that nobody expected.
        QJsonObject dto = stand.asked("AddSupport")["dto"].toObject();
        QVERIFY(dto.take("UserId") == "reader" && dto.take("Id") == "mine" && dto.take("KQSInfoId") == "a" &&
                dto.take("AppId") == HDUserDefault::appId());
        QCOMPARE(dto, differing);
        // Two accepted requests leave one praise, so a repeated one is not stored twice. Its name
        // is the reader's even on the user page, which sent an empty one.
        QCOMPARE(stand.stored("a")->supports.size(), 1);
        QCOMPARE(stand.stored("a")->supports.first().userName, "阿树");

        stand.accept("DelSupport");
        stand.praise("1");
        // A withdrawal sends its three values directly, without the "dto" object around them that
        // AddSupport uses.
        QCOMPARE(stand.asked("DelSupport"),
                 QJsonObject({{"userId", "reader"}, {"supportId", "mine"}, {"KQSInfoId", "a"}}));
        QTRY_VERIFY(stand.stored("a")->supports.isEmpty());
        // The detail page alone announces praises: one after the first reply, still one after the
        // repeated praise, none after the withdrawal.
        QCOMPARE(announced, page == "detail" ? QList<qsizetype>({1, 1, 0}) : QList<qsizetype>());
    }

    void failedPraiseLeavesThePost()
    {
        using enum platform::Failure::Kind;
        const QString error = R"({"Message":"An error has occurred."})";
        // The last value tells whether the button works again after the failure. It stays blocked
        // in one case, a refusal with a message on the detail page.
        const std::tuple<QString, platform::Failure, bool> cases[] = {
            {"feed", {RefusalWithMessage, 200, "不行"}, true},
            {"feed", {Refusal}, true},
            {"feed", {Html}, true},
            {"detail", {RefusalWithMessage, 200, "不行"}, false},
            {"detail", {Body, 401, error}, true},
            {"detail", {NoAnswer}, true}};
        for (const auto &[page, failure, isEnabled] : cases) {
            ActingStand stand(mannerOf(page));
            stand.logIn();
            stand.platform.fail("AddSupport", failure);
            stand.praise();
            QVERIFY(stand.isIdle() && stand.stored("a")->supports.isEmpty() && Hud::texts().isEmpty());
            QCOMPARE(stand.actions->cells()->canPraise(), isEnabled);
            // Alerts read as "title|message". Kinds that are not listed here give an empty string,
            // which stands for no alert at all.
            const QHash<int, QString> told{{RefusalWithMessage, "提示|不行"}, {Refusal, "提示|网络错误"}};
            QCOMPARE(Alert::current() ? stand.alert() : "", told.value(failure.kind));
        }
    }

    void userPageAsksForLoginAndNetworkItself()
    {
        ActingStand stand(mannerOf("user"));
        // Nobody is logged in yet, so both the praise and the comment ask for a login and send
        // nothing. The typed words must be back in the keyboard afterwards.
        stand.praise();
        stand.comment("等我登录");
        QCOMPARE(stand.logins, 2);
        QCOMPARE(stand.keyboard()->text(), "等我登录");
        QVERIFY(PostService::instance().children().isEmpty());

        stand.logIn();
        stand.comment(" ");
        QCOMPARE(stand.alert(), "提示|对不起，您的内容不能为空");
        // Going offline comes after the login, since a guest would be asked to log in instead.
        // Praise and comment each have their own words for the missing network.
        QVERIFY(stand.goOffline());
        stand.praise();
        QVERIFY(stand.says("您的网络出错，请您再试试"));
        stand.comment("好");
        QVERIFY(stand.says("您的网络不太好哦！"));
    }

    void commentTravelsWithStoredCodes()
    {
        // The stored comment is dated an hour ahead, so the new one has the earlier time and is
        // expected in front of it.
        ActingStand stand(mannerOf("feed"),
                          {{"Comment", QJsonArray{QJsonObject{{"SubTime", minutesAgo(-60)}}}}});
        stand.logIn();
        stand.comment("  ");
        QCOMPARE(stand.alert(), "提示|内容不能为空");

        QSignalSpy changes(&PostService::instance(), &PostService::changed);
        stand.accept("AddComment");
        // The spaces at both ends are dropped, "<" travels unescaped and the face's name turns
        // into its code, so "x<y[express_2]" is both sent and stored.
        stand.comment(" x<y[大笑] ");
        QJsonObject dto = stand.asked("AddComment")["dto"].toObject();
        // The id is checked by its length alone and taken out, which leaves the other keys for an
        // exact comparison.
        QCOMPARE(dto.take("Id").toString().size(), 36);
        QCOMPARE(dto, QJsonObject({{"UserId", "reader"},
                                   {"UserIcon", "icon"},
                                   {"UserName", "阿树"},
                                   {"AppId", HDUserDefault::appId()},
                                   {"CometContent", "x<y[express_2]"},
                                   {"CometUserId", "a's"},
                                   {"KQSInfoId", "a"},
                                   {"CometAudio", ""}}));
        QVERIFY(stand.isIdle());
        const HDNoticeComment top = stand.current("a")->comments.first();
        QCOMPARE(QStringList({top.content, top.noticeid, top.replyuid}),
                 QStringList({"x<y[express_2]", "a", "reader"}));
        QCOMPARE(stand.keyboard()->text(), "");

        // A copy with five comments and a limit of five: the new one would make six, so the list
        // must come back with five and hasMoreComment must say that there are others.
        HDNoticeMain copy{.comments = QList<HDNoticeComment>(5)};
        changes.value(0).value(0).value<PostChange>().applyTo(copy, 5);
        QVERIFY(copy.comments.size() == 5 && copy.hasMoreComment == "1");
        QCOMPARE(copy.comments.last().time, "2014-12-10 12:40:00.000");
    }

    void wordsThatDidNotArriveWaitForTheirPost()
    {
        ActingStand stand(mannerOf("feed"));
        stand.logIn();
        for (const auto failure :
             {platform::Failure::Refusal, platform::Failure::Html, platform::Failure::NoAnswer}) {
            // Each failure gets words of its own, so text left over from the round before cannot
            // pass for the right one. The face has to come back by its name, as it was typed, and
            // not as a code.
            const QString words = "第" + QString::number(failure) + "句[大笑]";
            stand.platform.fail("AddComment", {failure}, 1);
            stand.comment(words);
            QCOMPARE(stand.keyboard()->text(), ""); // still on its way
            QVERIFY(stand.isIdle() && stand.stored("a")->comments.isEmpty());
            QCOMPARE(stand.keyboard()->text(), words);
        }
        // The same notice twice for three failures: one of the three adds none.
        QCOMPARE(Hud::texts(), QStringList(2, "您的网络不太好哦！"));
        stand.keyboard()->setText("写了一半");
        // Unsent words belong to one post: the keyboard for "b" starts empty, and the half-written
        // text for "a" is still there after the change.
        stand.actions->popKeyBoard({.noticeid = "b"});
        QCOMPARE(qobject_cast<HDEmoticonsKeyboard *>(stand.screen->childControllers().last())->text(), "");
        QCOMPARE(stand.keyboard()->text(), "写了一半");

        // With the post gone from the store, neither the comment nor the deletion sends a request.
        // This is checked at once, without waiting, and the words are kept all the same.
        postStore().deleteObject("a");
        stand.comment("来晚了");
        stand.actions->deleteTableViewCellWithRow(stand.post);
        QVERIFY(PostService::instance().children().isEmpty());
        QCOMPARE(stand.keyboard()->text(), "来晚了");
    }

    void halfTypedCommentOutlastsTheApp()
    {
        ActingStand stand(mannerOf("feed"));
        stand.keyboard()->setText("写了一半");
        // The signal is raised by name because its private parameter bars a direct emit. Its
        // handlers run while the application goes on, so the kept text can still be read.
        QMetaObject::invokeMethod(qGuiApp, "aboutToQuit"); // after this, no screen is deleted any more
        UserDefaults::standard().reload();
        QCOMPARE(KeptText().take(PostService::keptTextKey("a")), "写了一半");
    }

    void keptBookShowsItsBeginningAndStaysWhole()
    {
        ActingStand stand(mannerOf("feed"));
        // The keyboard gets less than 5,000 of these 100,000 characters. Closing it untouched must
        // not write that shortened text over the whole one.
        const QString book = QString("字").repeated(100'000), key = PostService::keptTextKey("a");
        KeptText().keep(key, book);
        QVERIFY(!stand.keyboard()->text().isEmpty() && stand.keyboard()->text().size() < 5'000);
        stand.actions->closeKeyboard();
        QVERIFY(KeptText().take(key) == book);
    }

    void deletionIsToldInThePagesWords_data()
    {
        QTest::addColumn<QString>("refusal");
        // What the page says when the server refuses with "(null)" as its message: the placeholder
        // counts as no message, so the page falls back on its own words.
        QTest::addColumn<QString>("withoutAWord");
        QTest::addColumn<QStringList>("labels");
        QTest::newRow("feed") << "提示|不行"
                              << "提示|网络错误" << QStringList{"已删除"};
        QTest::newRow("detail") << "提示|删除分享操作失败 - 不行"
                                << "提示|删除分享操作失败 - 网络错误" << QStringList();
        QTest::newRow("user") << "提示|不行"
                              << "提示|您的网络不太好哦！"
                              << QStringList{"您的网络不太好哦！", "您已经删除成功"};
    }
    void deletionIsToldInThePagesWords()
    {
        QFETCH(QString, refusal);
        QFETCH(QStringList, labels);
        ActingStand stand(mannerOf(QTest::currentDataTag()));
        for (const auto failure : {platform::Failure::RefusalWithMessage, platform::Failure::NoAnswer}) {
            stand.platform.fail("DelKQSInfo", {failure, 200, "不行"}, 1);
            stand.actions->deleteTableViewCellWithRow(stand.post);
            QVERIFY(stand.isIdle() && stand.stored("a"));
        }
        // Read after both failures, yet the words of the first one are expected, so the missing
        // answer must not have put an alert of its own in their place.
        QCOMPARE(stand.alert(), refusal);
        stand.answer("DelKQSInfo", {{"IsSuccess", false}, {"Message", "(null)"}});
        stand.actions->deleteTableViewCellWithRow(stand.post);
        QTEST(stand.alert(), "withoutAWord");
        stand.accept("DelKQSInfo");
        stand.actions->deleteTableViewCellWithRow(stand.post);
        QVERIFY(stand.isIdle() && !stand.stored("a"));
        // No one is logged in here, so the UserId is that of the post's author.
        QCOMPARE(stand.asked("DelKQSInfo"), QJsonObject({{"UserId", "a's"}, {"KQSInfoId", "a"}}));
        QCOMPARE(Hud::texts(), labels);
    }

    void storeFollowsWhenTheScreenHasGone()
    {
        ActingStand stand(mannerOf("feed"));
        stand.logIn();
        for (const char *function : {"AddSupport", "AddComment"}) stand.accept(function);
        // Holds both requests back until release(), so that the screen can go while they are under
        // way.
        stand.holdsRequests = true;
        stand.praise();
        stand.comment("好");
        const QPointer<PostActions> actions = stand.actions;
        stand.navigation->pop(false);
        // A QPointer turns null when its object is deleted. From here on stand.actions points to a
        // deleted object, so the rest of the test looks at the service and the store alone.
        QTRY_VERIFY(!actions);
        for (int request = 0; request < 2; ++request) stand.release();
        QVERIFY(stand.isIdle());
        QVERIFY(stand.stored("a")->supports.size() == 1 && stand.stored("a")->comments.size() == 1);
    }

    void longTextsAreCopiedWhole()
    {
        const QString words = QString("话").repeated(20'000),
                      link = QString::fromUtf8(QJsonDocument(QJsonObject{{"Content", words}}).toJson());
        // The same words in two places: as the post's own content, and inside the JSON text in
        // Data of a post whose Content is null. Both must reach the clipboard uncut.
        for (const QJsonObject &post :
             {QJsonObject{{"Content", words}},
              QJsonObject{{"Content", QJsonValue::Null}, {"Source", 3}, {"Data", link}}}) {
            ActingStand stand(mannerOf("feed"), post);
            stand.actions->copyViewIsShow(stand.post);
            stand.actions->clickOK();
            QVERIFY(QGuiApplication::clipboard()->text() == words);
            QVERIFY(stand.says("复制成功") && !stand.actions->isCopyLabelShown());
        }
    }

    void identityGoesToOwnPagesOnly()
    {
        ActingStand stand(mannerOf("feed"), {{"Source", 8}, {"Data", R"({"Title": "米糕"})"}});
        const QString shop = "http://" + Endpoints::host("api_host_wrc");
        const QString own = shop + "/a?b=1", upload = Endpoints::base("file") + "/a?b=1",
                      article = Endpoints::base("news") + "/a?b=1";
        // Gives the opened pages as "title|address" and empties the list, so each check sees just
        // its own tap. An empty result means that no page was opened.
        const auto opened = [&](const QString &address) {
            stand.actions->pushToNewsViewController(address, stand.post);
            return std::exchange(stand.landingPages, {}).join("\n");
        };
        const auto directSale = [&] {
            stand.actions->HDAdvHotTableViewCellDelegateAction({.linkUrl = "http://other/", .source = 17});
            return std::exchange(stand.landingPages, {}).join("\n");
        };
        // The address is built from the shop's host, not from the entry's linkUrl. A guest leaves
        // both values empty, while the parameters themselves stay.
        const QString sale = "厂家直营|" + shop + "/SetMobile/Index?srcAppId=" + HDUserDefault::appId() +
                             "&userId=%1&sessionId=%2&changeOrg=00000000-0000-0000-0000-000000000000";
        QCOMPARE(opened(own), "米糕|" + own);
        QCOMPARE(directSale(), sale.arg("", ""));

        stand.logIn();
        const QString identity = "&userId=reader&sessionId=s1";
        QCOMPARE(opened(own), "米糕|" + own + identity);
        // The identity has to go before the "#", as what follows it is not sent to a server. An
        // address without a query first gets a "?".
        QCOMPARE(opened(own + "#top"), "米糕|" + own + identity + "#top");
        QCOMPARE(opened(shop), "米糕|" + shop + '?' + identity);
        QCOMPARE(directSale(), sale.arg("reader", "s1"));
        // Being a known host is not enough: the upload and news addresses get no identity either,
        // just like a foreign one.
        for (const QString &foreign : {upload, article, u"https://example.com/?a"_s})
            QCOMPARE(opened(foreign), "米糕|" + foreign);
        for (const char *noPage : {"file:///etc/passwd", "javascript:1", "米糕"})
            QCOMPARE(opened(noPage), "");
        // The identity depends on the post's source too: with "3" the same address stays bare. The
        // detail page adds neither identity nor title, even for source "8".
        stand.post.source = "3";
        QCOMPARE(opened(own), "米糕|" + own);

        stand.actIn(mannerOf("detail"));
        stand.post.source = "8";
        QCOMPARE(opened(own), "|" + own);
    }

    void numberIsCalledAfterAQuestion()
    {
        ActingStand stand(mannerOf("feed"));
        // Digits, plus, brackets and hyphen stay, while spaces, letters, "*" and "#" are dropped.
        // The alert has no title, hence the leading bar.
        stand.actions->makeCall("+86 (0570) 6021-1660 ext*#");
        QCOMPARE(stand.alert(), "|+86(0570)6021-1660");
    }

    void someTapsLeadNowhere()
    {
        ActingStand stand(mannerOf("feed"), {{"AppId", "file"}, {"AppDownloadUrl", "file:///etc"}});
        stand.logIn();
        // The post has no photos, so index 0 is already out of range.
        stand.actions->pushToSeePhotoViewController(0, stand.post);
        stand.actions->appSourcesClick(stand.post);
        stand.actions->HDAdvHotTableViewCellDelegateAction({.linkUrl = "tel:110"});
        stand.actions->pushtoUserFromComment({.userid = "reader"});
        stand.actIn(mannerOf("user"));
        stand.actions->pushtoUserShare({.userid = "a's"});
        QVERIFY(stand.screen->isOnTop() && stand.landingPages.isEmpty() && OutsideApps::opened().isEmpty());

        // Here the reader's page does open, as the manner is now that of another user's page. The
        // stack held the root and the screen, so three means that the second tap added nothing.
        for (int click = 0; click < 2; ++click) stand.actions->pushtoUserFromComment({.userid = "reader"});
        QCOMPARE(stand.navigation->screens().size(), 3);
    }
};

NEWS_TEST(TestPostActions)
#include "tst_postactions.moc"
