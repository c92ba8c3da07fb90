/*
 * Taps through the share panel, the plain sheet, the page behind the top link and the two
 * invitation pages, and checks what reaches the client apps and the platform. A tap gives a
 * target's tag; the box or page then obtains a link, hands the message to the client and may post
 * to the square. Much of the code is about the time in between: waiting ends when the screen is
 * left or covered, or when the user changes, and late answers must then do nothing. Most tests
 * make the stand first, put their page on its navigation and let pending requests end before they
 * judge.
 */
#include "Elsewhere.h"
#include "SharingStand.h"
#include "TestMain.h"

#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/Pictures.h>
#include <sharing/invite/SAppShareViewController.h>
#include <sharing/invite/ShareAppViewController.h>
#include <sharing/panels/HFTopLinkWebViewController.h>
#include <sharing/panels/NewsShareBox.h>
#include <sharing/panels/SShareAppView.h>
#include <sharing/panels/ShareAppView.h>

namespace {

// The commas here are full-width, unlike those in the dispatcher's own failure alert, so a
// comparison can tell a missing link from a share that the client refused.
const QString noLink = u"提示|非常抱歉，分享失败，谢谢！|确定"_s;
const QString pageFailure = u"请检查您的网络，重新加载吧"_s;

// Row by row; "_" is an empty place before a target.
QString arrangement(TargetGrid &grid)
{
    QStringList cells;
    for (const TargetPlace &place : grid.places()->records()) {
        while (cells.size() < int(place.position.y() / 93) * 3 + int(place.position.x() / 104)) cells << "_";
        cells << place.title;
    }
    return cells.join(' ');
}

// The title has quotes, to pass through JSON, and the content stays empty.
News harbour(const QString &photo = {})
{
    News news;
    news.newsId = "n1";
    news.newsTitle = "港口\"开放日\"";
    news.newsPhoto = photo;
    return news;
}

// This waits rather than merely looks, and gives false if requests are still pending when the wait
// gives up.
bool isAllAnswered()
{
    return Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; });
}

// Pushes without animation and lets the page's first requests end, so that what it loads on
// opening is settled before a test taps. Null means that they did not end.
template <typename Page>
Page *opened(SharingStand &stand, Page *page)
{
    stand.navigation->push(page, false);
    return isAllAnswered() ? page : nullptr;
}

SAppShareViewController *invitation() { return new SAppShareViewController({}); }

} // namespace

// The panel, the plain sheet, the page of the top link, and the pages that recommend the app.
class TestShareScreens : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void targetsWithoutKeysAreLeftOut()
    {
        // The panel and the sheet follow different rules. Without Weibo the panel closes the gap
        // while the sheet leaves an empty place. With "QQ1" the panel drops both QQ targets and
        // the sheet keeps them. Two schemes alone hide nothing, even when they end in an
        // underscore.
        const QList<std::tuple<QStringList, QString, QString>> cases{
            {{"WX_", "WB_"}, "短信 微信 朋友圈 新浪微博 QQ空间 QQ", "微信 短信 朋友圈 新浪微博 QQ空间 QQ"},
            {{"wx", "WB_", "tencent"}, "短信 微信 朋友圈 QQ空间 QQ", "微信 短信 朋友圈 _ QQ空间 QQ"},
            {{"wx", "wb", "QQ1"}, "短信 微信 朋友圈 新浪微博", "微信 短信 朋友圈 新浪微博 QQ空间 QQ"},
            {{"WX_", "WB_", "QQ_"}, "短信 微信 朋友圈", "微信 短信 朋友圈"}};
        for (const auto &[schemes, inPanel, inSheet] : cases) {
            useSchemes(schemes);
            const SShareAppView panel({}, nullptr);
            const ShareAppView sheet({}, {});
            QCOMPARE(arrangement(*panel.grid()), inPanel);
            QCOMPARE(arrangement(*sheet.grid()), inSheet);
            // One row of targets gives a height of 190.5 and two rows give 290.5. An arrangement
            // that ends with the third target is a single row.
            QCOMPARE(panel.faceHeight(), inPanel.endsWith("朋友圈") ? 190.5 : 290.5);
        }
    }

    void plainSheetOnlyReports()
    {
        SharingStand stand;
        useSchemes({"wx", "WB_", "QQ_"});
        QList<int> told;
        stand.screen->addChild(new ShareAppView([&](int tag) { told << tag; }, [&] { told << 0; }));
        stand.phone.picture("plain-sheet-short");
        // The sheet is still there after a choice and after cancelling: it only calls back, and
        // closing is left to its owner.
        QVERIFY(stand.phone.tap("share:短信") && stand.phone.tap("share:取消") &&
                stand.phone.sees("share:微信"));
        QCOMPARE(told, (QList<int>{ShareTargets::TextMessage, 0}));
    }

    void panelComesAndGoes()
    {
        SharingStand stand;
        QStringList told;
        auto *box = new PopShareBox(stand.screen, [&](int tag) { told << QString::number(tag); });
        NotificationCenter::instance().observe(Notifications::uploadLocationInfo, box,
                                               [&](const Notification &) { told << "places"; });
        // Closing is harmless before the panel has ever been shown, and a top link set that early
        // is not kept, as the check after the tap shows.
        box->close();
        box->setTopHyperlink("早了", "http://a/");
        box->show();
        QVERIFY(stand.phone.tap("share:QQ空间") && !stand.phone.item("top link"));
        // The tag is reported first and the notification follows it.
        QCOMPARE(told, (QStringList{"1004", "places"}));
        box->setTopHyperlink("规则", "");
        QVERIFY(!stand.phone.item("top link"));

        QVERIFY(stand.phone.tap("share:取消"));
        QVERIFY(Phone::waitFor([&] { return box->shareAppView()->isHidden(); }));
        // The bar joins the screen after the panel and covers the lowest 50 points, from 518 to
        // 568. The cancel button can be tapped again only if showing the box brings the panel back
        // to the front.
        auto *bar = new ViewController;
        bar->setFrame({0, 518, 320, 50});
        stand.screen->addChild(bar);
        box->show();
        QVERIFY(stand.phone.tap("share:取消") && stand.phone.losesSight("share:微信"));
        QCOMPARE(stand.screen->childControllers().size(), 2);
    }

    void linkTakesThePlaceOfTheAddress()
    {
        SharingStand stand;
        auto *box = new PopShareBox(stand.screen, {});
        stand.answer("ShareURL", "{\"Code\":0,\"Content\":\"http://l/9\"}");
        // Both occurrences of the address in the text are replaced by the counted link, while the
        // source tail is added once, at the end.
        box->share({.shareContent = "http://a/1 和 http://a/1", .shareGotoUrl = "http://a/1"},
                   ShareTargets::TextMessage);
        QCOMPARE(stand.received().text, "http://l/9 和 http://l/9&source=share");
        // Without an address a link is still requested and delivered. The tag 7 goes to the
        // service as "qq".
        box->share({.shareContent = "没有地址"}, 7);
        const ShareClients::Message message = stand.received();
        QCOMPARE(message.text + message.link, "没有地址http://l/9");
        QCOMPARE(stand.asked("ShareURL")["ShareTo"], "qq");

        stand.platform.heal();
        // With every service failing there is no link, so nothing may reach the client, and the
        // waiting notice must be gone as well.
        stand.platform.fail("*", {Failure::Status});
        box->share({.shareGotoUrl = "http://a/1"}, ShareTargets::WeChat);
        QCOMPARE(stand.nextAlert(), noLink);
        QVERIFY(!ShareClients::takeSent() && Hud::texts().isEmpty());
    }

    void newsArePostedAndShared()
    {
        SharingStand stand;
        const QString photo = Endpoints::base("file") + "/picture/sea-1/400x100.jpg";
        NewsShareBox::showOver(stand.screen, {harbour(photo), SharedKind::PhotoSet});
        QVERIFY(stand.phone.tap("share:朋友圈"));
        const QByteArray icon = stand.received().picture;
        // The photo measures 400 by 100, but the icon handed over is a square of 250.
        QCOMPARE(QImage::fromData(icon, "PNG").size(), QSize(250, 250));
        QJsonObject post = stand.asked("AddPicFromUrl");
        // These three keys are not checked here. The rest is compared as a whole, so an extra or
        // missing key fails.
        for (const char *key : {"KQSInfoId", "AppId", "AppName"}) post.remove(key);
        QCOMPARE(post, (QJsonObject{{"Title", "港口\"开放日\""},
                                    {"Content", ""},
                                    {"PhotoUrl", photo},
                                    {"SmPhotoUrl", photo},
                                    {"ShareUrl", Endpoints::base("news") + "/view/Index?id=n1"},
                                    {"Source", "3"},
                                    {"AppType", "1"},
                                    {"UserIcon", ""},
                                    {"UserName", "匿名"},
                                    {"UserId", UserControl::userId()}}));

        // The same box serves another item. Without a session nothing is posted; a lost icon stops nothing.
        stand.loseSession();
        // The second item is shared without the photo set kind, so its icon comes through the
        // thumbnail service. That is why this failure hits it, while the photo set above used its
        // photo directly.
        stand.platform.fail("GetImageThumbnail", {Failure::Html});
        NewsShareBox::showOver(stand.screen, {harbour(photo)});
        // The client's sheet from the first share must be gone before the panel beneath can take
        // the tap.
        QVERIFY(stand.phone.losesSight("复制") && stand.phone.tap("share:微信"));
        const ShareClients::Message message = stand.received();
        QVERIFY(message.picture.isEmpty() && message.link.contains("/l/"));
        QCOMPARE(stand.calls("AddPicFromUrl"), 1);
        QCOMPARE(stand.screen->childControllers().size(), 1);
    }

    void waitingShareIgnoresTapsAndEndsWithItsScreen_data()
    {
        QTest::addColumn<int>("leaving");
        QTest::newRow("at once") << 0;
        QTest::newRow("sliding out") << 1;
        QTest::newRow("covered") << 2;
    }
    void waitingShareIgnoresTapsAndEndsWithItsScreen()
    {
        QFETCH(int, leaving);
        SharingStand stand;
        int taps = 0;
        // The callback captures the pointer by reference because it is set only after the
        // constructor returns. That is early enough, as the callback runs on a tap.
        PopShareBox *box = new PopShareBox(stand.screen, [&](int tag) {
            ++taps;
            box->postToSquare({{"title", "t"}});
            box->share({.shareGotoUrl = "http://a/1"}, tag);
        });
        box->show();
        // The second tap comes while the first share still waits for its link, so it is dropped
        // before it reaches the callback.
        for (const int tag : {ShareTargets::WeChat, ShareTargets::QQ})
            box->shareAppView()->grid()->shareButtonClick(tag);
        QCOMPARE(taps, 1);
        QCOMPARE(Hud::texts(), QStringList{"请稍候..."});
        leaving == 2 ? stand.navigation->push(elsewhere("通知"), false) : stand.navigation->pop(leaving == 1);
        // The post to the square still goes out after the screen is left or covered. Only the
        // share itself ends, without a message or an alert.
        QCOMPARE(stand.asked("AddPicFromUrl")["Title"], "t");
        QVERIFY(isAllAnswered() && Phone::waitFor([] { return Hud::texts().isEmpty(); }));
        QVERIFY(!ShareClients::takeSent() && !Alert::current());
    }

    void topLinkOpensItsPage()
    {
        SharingStand stand;
        auto *box = new PopShareBox(stand.screen, {});
        int depthWhenTold = 0;
        // The depth is noted while the signal is being delivered, because after the return the
        // stack no longer shows at which moment it came.
        connect(box, &ShareBox::topLinkLeft, this,
                [&] { depthWhenTold = int(stand.navigation->screens().size()); });
        box->show();
        box->setNavColor(Qt::white);
        box->setTopHyperlinkWebControllerTitleColor(Qt::yellow);
        // The trailing ">>" belongs to the link's label; the page's title appears without it.
        box->setTopHyperlink("分享有分成规则说明>>",
                             Endpoints::base("api_host_wrc") + "/ShareRedEnvelope/ShowRuleDescription");
        stand.phone.picture("panel-top-link");
        QVERIFY(stand.phone.tap("top link") && stand.phone.sees("分享有分成规则说明"));
        const auto *page = qobject_cast<WebScreen *>(stand.navigation->top());
        QVERIFY(Phone::waitFor([&] { return page->page()->title() == "分享有分成" && !page->isWaiting(); }));
        // On a white bar the yellow asked for gives way to black. On the dark red bar of the next
        // test it is kept.
        QCOMPARE(page->nav()->titleInk(), QColor(Qt::black));
        stand.phone.picture("top-link-page");
        // The page does not follow a telephone link itself. It refuses it and asks by an alert
        // with an empty title.
        QVERIFY(!page->page()->allows({"tel:110", WebPage::Kind::Link}));
        QCOMPARE(stand.alert(), "|110|取消|呼叫");
        QVERIFY(stand.phone.tap("back") && stand.phone.sees("share:微信"));
        QCOMPARE(depthWhenTold, 3);
    }

    void topLinkPageWaitsForTheNetwork()
    {
        SharingStand stand;
        const QString address = Endpoints::base("portal") + "/guide";
        // The port is kept so that the platform can later listen at the same place; the page's
        // address contains it.
        const quint16 port = stand.platform.port();
        stand.platform.close();
        auto *page = new HFTopLinkWebViewController("规则", address, Qt::darkRed, Qt::yellow);
        QCOMPARE(page->nav()->titleInk(), QColor(Qt::yellow));
        stand.navigation->push(page, false);
        QVERIFY(stand.phone.sees("没有网络") && stand.phone.sees(pageFailure));
        // There are two messages: the notice about the network goes after three seconds of the
        // test clock, while the failure text with its reload button stays.
        Clock::advance(3'000);
        QVERIFY(stand.phone.losesSight("没有网络"));
        stand.phone.picture("top-link-offline");
        QVERIFY(stand.phone.tap("重新加载") && stand.phone.sees("加载中..."));
        // Time has to be moved on at every look, because the loading state is tied to the test
        // clock and would not end by itself.
        QVERIFY(Phone::waitFor([&] {
            Clock::advance(3'000);
            return !page->isWaiting();
        }));
        QVERIFY(page->hasFailed() && stand.platform.listen(port));

        stand.platform.fail("guide", {Failure::NoAnswer});
        QVERIFY(stand.phone.tap("重新加载"));
        // The count is needed beside isWaiting(), which alone could be false before the request
        // has even reached the platform.
        QVERIFY(Phone::waitFor([&] { return stand.calls("guide") > 0 && !page->isWaiting(); }) &&
                page->hasFailed());
        stand.platform.heal();
        QVERIFY(stand.phone.tap("重新加载") && stand.phone.losesSight(pageFailure));
        QCOMPARE(page->page()->address(), address);
    }

    void invitationKeepsALinkForEachTarget()
    {
        SharingStand stand;
        TargetGrid *grid = opened(stand, invitation())->grid();
        const QString words = "我在用澜湾新闻看身边的事，推荐给你。";
        grid->shareButtonClick(ShareTargets::WeChat);
        const ShareClients::Message first = stand.received();
        QCOMPARE(first.title + first.text, "澜湾新闻" + words);
        QCOMPARE(first.picture, Pictures::png("icon-57"));
        const QJsonObject post = stand.asked("AddPicFromUrl");
        QCOMPARE(post["Source"].toString() + post["Title"].toString(), "5澜湾新闻");
        // One tap asks for two counted links, one for the square and one for the chosen target, so
        // they must differ.
        QVERIFY(post["ShareUrl"].toString().contains("/l/") && post["ShareUrl"] != first.link);

        grid->shareButtonClick(ShareTargets::WeChat);
        QCOMPARE(stand.received().link, first.link);
        QCOMPARE(stand.asked("AddPicFromUrl", 2)["ShareUrl"], post["ShareUrl"]);
        // The second tap uses both kept links again: it posts once more but asks the share service
        // nothing.
        QCOMPARE(stand.calls("ShareURL"), 2);

        grid->shareButtonClick(ShareTargets::TextMessage);
        QVERIFY(stand.received().text.startsWith(words + "http://share."));
        // The link for the text message is requested with the WeChat link as its address, so links
        // can build on one another.
        QCOMPARE(stand.asked("ShareURL")["Url"], first.link);
        stand.platform.fail("*", {Failure::Status});
        grid->shareButtonClick(ShareTargets::QQ);
        QCOMPARE(stand.nextAlert(), noLink);
    }

    void invitationOutlastsTroubleWithTheService()
    {
        SharingStand stand;
        // Only the first fetch of the content fails. The page must get it on a later try without
        // being opened again, even though the sessions have expired by then.
        stand.platform.fail("GetAppShareContent", {Failure::Status}, 1);
        TargetGrid *grid = opened(stand, invitation())->grid();
        grid->shareButtonClick(ShareTargets::WeChat);
        QVERIFY(stand.alert().contains("分享内容获取失败") && isAllAnswered());
        stand.platform.expireSessions();
        grid->shareButtonClick(ShareTargets::WeChat);
        QVERIFY(stand.received().title == "澜湾新闻" && isAllAnswered());
        QTRY_VERIFY(stand.platform.console("shares").contains("\n  澜湾新闻")); // posted too
        QCOMPARE(stand.calls("AddPicFromUrl"), 1);                              // and nothing empty before
    }

    // The links name who shares, too: another user gets his own, from the platform's address on.
    void invitationIsThatOfWhoeverTaps()
    {
        SharingStand stand;
        TargetGrid *grid = opened(stand, invitation())->grid();
        const auto share = [&](int count) {
            grid->shareButtonClick(ShareTargets::WeChat);
            const QString link = stand.received().link;
            const QJsonObject post = stand.asked("AddPicFromUrl", count), counted = stand.asked("ShareURL");
            // The order matters to the checks below: poster's id and name, the id in the link
            // request, the address it was made for, and the link that was sent.
            return QStringList{post["UserId"].toString(), post["UserName"].toString(),
                               counted["UserId"].toString(), counted["Url"].toString(), link};
        };
        const QStringList guest = share(1);
        QCOMPARE(guest.mid(0, 3), (QStringList{UserControl::userId(), "匿名", UserControl::userId()}));
        stand.logIn();
        const QStringList user = share(2);
        QCOMPARE(user.mid(0, 4),
                 (QStringList{UserControl::userId(), "阿树", UserControl::userId(), guest[3]}));
        QVERIFY(user[0] != guest[0] && user[4] != guest[4]);
    }

    void aShareThatWaitsEndsWithItsUser()
    {
        SharingStand stand;
        TargetGrid *grid = opened(stand, invitation())->grid();
        stand.platform.fail("ShareURL", {Failure::Late});
        grid->shareButtonClick(ShareTargets::WeChat);
        // Both links, for the square and for the target, are on their way at this point. The post
        // needs its own link first, so the change of user stops it too and the count of posts
        // stays at zero.
        QVERIFY(Phone::waitFor([&] { return stand.calls("ShareURL") == 2; }));
        stand.logIn();
        QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
        stand.platform.sendLateAnswers();
        QVERIFY(isAllAnswered() && !ShareClients::takeSent());
        QCOMPARE(stand.calls("AddPicFromUrl"), 0);
    }

    // Such as the article of a message that arrives meanwhile.
    void aShareThatWaitsEndsUnderAnotherScreen()
    {
        SharingStand stand;
        TargetGrid *grid = opened(stand, invitation())->grid();
        stand.platform.fail("ShareURL", {Failure::Late});
        grid->shareButtonClick(ShareTargets::WeChat);
        QVERIFY(Phone::waitFor([&] { return stand.calls("ShareURL") == 2; }));
        // A new navigation is laid over the whole window, so the sharing page is covered without
        // leaving its own stack. The waiting notice must go at once; there is no wait before the
        // check.
        stand.phone.window()->lay(new NavigationController(elsewhere("message")));
        QVERIFY(Hud::texts().isEmpty());
        stand.platform.sendLateAnswers();
        QVERIFY(isAllAnswered() && !ShareClients::takeSent());
    }

    void silentServiceHoldsNobodyWhoShares()
    {
        SharingStand stand;
        TargetGrid *grid = opened(stand, invitation())->grid();
        stand.platform.fail("ShareURL", {Failure::Silence});
        grid->shareButtonClick(ShareTargets::WeChat);
        // The notice must not block the way back while the service keeps silent.
        QVERIFY(Hud::texts() == QStringList{"请稍候..."} && stand.phone.tap("back"));
        QVERIFY(stand.phone.sees("文章") && Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    }

    void anExpiredSessionTakesNothingFromAShare()
    {
        SharingStand stand;
        auto *box = new PopShareBox(stand.screen, {});
        stand.platform.expireSessions();
        box->postToSquare({{"title", "大桥通车"}});
        QTRY_VERIFY(stand.platform.console("shares").contains("posts to the square: 1"));
        // The sessions are made to expire a second time because the post before has already got
        // past the first expiry.
        stand.platform.expireSessions();
        box->share({.shareContent = "大桥", .shareGotoUrl = "http://a/1"}, ShareTargets::WeChat);
        QVERIFY(stand.received().link.contains("/l/")); // the counted link, which knows who shares
    }

    void invitationWithoutContentStillPosts()
    {
        SharingStand stand;
        const QString warning = "警告|分享内容获取失败|确定";
        // With this setting the invitation reads its content from GetAppShareContentInfos. It is
        // cleared right after the tap, so that the rest of the test runs without it.
        Bundle::setInfo("AuditStatus", "0");
        stand.answer("GetAppShareContentInfos",
                     "{\"IsSuccess\":0,\"ShareTopic\":\"t\",\"ShareGotoUrl\":\"ftp://a\"}");
        opened(stand, invitation())->grid()->shareButtonClick(ShareTargets::QQ);
        Bundle::setInfo("AuditStatus", {});
        QCOMPARE(stand.alert(), warning);
        stand.navigation->pop(false);
        // The content is marked as failed, yet its address is still posted, in the redirect form
        // with base64, and the post arrives although the page has been left.
        QCOMPARE(stand.asked("AddPicFromUrl")["ShareUrl"],
                 Endpoints::base("api_host_share") + "/s?link=ZnRwOi8vYQ==");

        stand.loseSession();
        opened(stand, invitation())->grid()->shareButtonClick(ShareTargets::QQ);
        QCOMPARE(stand.alert(), warning);
        // Without a session the warning comes straight away and the content is never requested.
        QCOMPARE(stand.calls("GetAppShareContent"), 0);
    }

    void compactInvitationSharesOneShortLink()
    {
        SharingStand stand;
        // Sixty characters are the limit of the text: the 61st, added in the answer below, must be
        // missing from the message.
        const QString sixty(60, u'字');
        stand.answer("GetAppShareContentInfos", "{\"IsSuccess\":1,\"ShareContent\":\"" + sixty +
                                                    "多\",\"ShareGotoUrl\":\"http://a/1\"}");
        // When no short link can be had, the share goes on with the original address and merely
        // says so.
        stand.answer("GenShortUrl", "\"<html>\"", 502);
        TargetGrid *grid = opened(stand, new ShareAppViewController)->grid();
        stand.phone.picture("invitation-compact");
        grid->shareButtonClick(ShareTargets::QQ);
        const ShareClients::Message message = stand.received();
        QCOMPARE(message.link, "http://a/1");
        QCOMPARE(message.title + message.text, "ZenvorNews" + sixty);
        QCOMPARE(Hud::texts(), QStringList{"返回短链接失败"});
        QCOMPARE(stand.asked("AddPicFromUrl")["ShareUrl"], "http://a/1");

        stand.answer("GenShortUrl", "\"http:\\/\\/s\\/1\"");
        grid->shareButtonClick(ShareTargets::Weibo);
        QCOMPARE(stand.received().text, "#ZenvorNews# " + sixty + " http://s/1");
        const QJsonObject post = stand.asked("AddPicFromUrl", 2);
        QCOMPARE(post["Source"].toString() + post["Content"].toString(),
                 "2#ZenvorNews# " + sixty + " http://s/1");
        grid->shareButtonClick(ShareTargets::TextMessage);
        QCOMPARE(stand.received().text,
                 "【ZenvorNews】这是通过泽沃 APP自助工厂创建的APP。快来下载体验下http://s/1");
        // Three shares make two requests: the failed one is not remembered, and the link obtained
        // for Weibo serves the text message too.
        QCOMPARE(stand.calls("GenShortUrl"), 2);
    }

    void compactInvitationWithoutContentSharesNothing()
    {
        SharingStand stand;
        stand.platform.fail("GetAppShareContentInfos", {Failure::Html});
        TargetGrid *grid = opened(stand, new ShareAppViewController)->grid();
        QCOMPARE(Hud::texts(), QStringList{"获取分享内容失败"});
        // Opening the page has already reported the failure. A tap then gives its own notice and
        // starts neither a post nor a request for a short link.
        grid->shareButtonClick(ShareTargets::WeChat);
        QCOMPARE(Hud::texts().last(), "暂无分享内容");
        QVERIFY(stand.phone.tap("back") && stand.phone.sees("文章"));
        QCOMPARE(stand.calls("AddPicFromUrl") + stand.calls("GenShortUrl"), 0);
    }
};

NEWS_TEST(TestShareScreens)
#include "tst_sharescreens.moc"
