/*
 * Shares an article and the app from the panel, then hands the app the addresses with which other
 * apps return to it. With no messenger on the computer, shares end on the clipboard, and pasted()
 * opens the copied link as a browser would, to prove that it leads to the right page. The failure
 * test takes the platform's services away one after another. The last two tests are tables of
 * addresses run through UrlReturns, where an alert, a stored setting or a notification shows the
 * outcome.
 */
#include "HomeStory.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <app/UrlReturns.h>
#include <core/doors/SharingDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <kit/device/sharing/ShareClients.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>

namespace {

using HomeStory::homeHeadline;

const QString thanks = u"分享成功,感谢您对ZenvorNews的支持,谢谢!"_s;

bool opensThePanel(Story &phone)
{
    return HomeStory::startsAtHome(phone) && phone->tap("news:" + homeHeadline) && phone->tap("share") &&
           phone->holds("share:微信");
}

// Starts where the copy dialog is open and ends with it closed, so the next entry of the panel can
// be tapped at once.
bool copiesAndIsThanked(Story &phone)
{
    return phone->tap("复制") && phone->sees(thanks) && phone->tap("确定") && phone->losesSight("复制");
}

// The page that a browser shows for the link at the end of what was copied.
QString pasted()
{
    const QString copied = QGuiApplication::clipboard()->text();
    QObject browser;
    std::optional<QString> page;
    HttpClient::instance().send({"GET", copied.mid(copied.lastIndexOf("http://"))}, &browser,
                                [&](const HttpReply &reply) { page = QString::fromUtf8(reply.body); });
    Phone::waitFor([&] { return page.has_value(); });
    return page.value_or(QString());
}

QString alipayReturn(int status, const QString &result, const QString &host = "safepay")
{
    // The whole JSON object is percent-encoded behind the question mark. The & and = inside the
    // result therefore cannot be mistaken for separators of the address.
    const QByteArray query = QJsonDocument(QJsonObject{{"statusCode", status}, {"result", result}}).toJson();
    return "app://" + host + "/?" + query.toPercentEncoding();
}

} // namespace

// A reader shares an article and the app itself, and other apps return.
class TestSharing : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // servicesFailOneByOne() declares URL schemes for the whole process; left in place they would
    // change the panel in the tests after it.
    void cleanup() { Bundle::setInfo("CFBundleURLTypes", {}); }
    void articleIsShared();
    void servicesFailOneByOne();
    void appIsRecommended();
    void otherAppsReturn();
    void paymentReturnIsNoted();
};

void TestSharing::articleIsShared()
{
    Story phone;
    QVERIFY(opensThePanel(phone));
    phone->picture("share-panel");
    QVERIFY(phone->tap("share:微信") && phone->sees("这台电脑上没有微信，内容将改为复制到剪贴板"));
    // The picture has to be fully loaded before the screenshot is taken, or its content would
    // depend on timing.
    QVERIFY(Phone::waitFor([&] {
        return phone->item("shared picture") && phone->item("shared picture")->property("progress") == 1;
    }));
    phone->picture("share-weixin");
    QVERIFY(copiesAndIsThanked(phone));
    QVERIFY(QGuiApplication::clipboard()->text().startsWith(homeHeadline + '\n'));
    QVERIFY(pasted().contains(homeHeadline));

    QVERIFY(phone->tap("share:短信") && phone->sees("message text"));
    QVERIFY(phone->item("message text")
                ->property("text")
                .toString()
                .startsWith("#ZenvorNews#【" + homeHeadline + "】http"));
    phone->picture("share-message");
    // Cancelling a message closes it without a word, unlike the cancelled post to 新浪微博 below,
    // which is reported as a failed share.
    QVERIFY(phone->tap("取消") && phone->losesSight("message text") && !Alert::current());
    QVERIFY(phone->tap("share:短信") && phone->holds("message text"));
    // Clicks 3 pixels above the lower edge of the field, then moves to the start of the text with
    // Ctrl+Home. The typed x must come first in what is copied, which shows that the reader's
    // edited text is shared and not the original one.
    const QQuickItem *field = phone->item("message text");
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, // its lowest edge, too, takes the tap
                      field->mapToScene({field->width() / 2, field->height() - 3}).toPoint());
    QTest::keyClick(phone->view(), Qt::Key_Home, Qt::ControlModifier);
    phone->press(Qt::Key_X);
    QVERIFY(copiesAndIsThanked(phone));
    QVERIFY(QGuiApplication::clipboard()->text().startsWith("x#ZenvorNews#"));
    QVERIFY(QGuiApplication::clipboard()->text().endsWith("&source=share") &&
            pasted().contains(homeHeadline));

    QVERIFY(phone->tap("share:新浪微博") && phone->sees("分享到新浪微博") && phone->holds("shared text"));
    // Between the bracket and the link there may be no full stop, so the summary must have been
    // cut inside its first sentence.
    QVERIFY(
        phone->item("shared text")
            ->property("text")
            .toString()
            .contains(QRegularExpression("】  历时三年建设的[^。]+  http://share"))); // cut before its end
    phone->picture("share-weibo");
    QVERIFY(phone->tap("取消") && phone->sees("非常抱歉,分享失败,谢谢!") && phone->tap("确定"));
    QVERIFY(phone->losesSight("复制") && phone->tap("share:QQ") && copiesAndIsThanked(phone));
    // Five entries were tapped: 微信, 短信 twice, 新浪微博 and QQ. The two that were cancelled count as
    // well, as a link is made for each. The first belongs to a guest because nobody has logged in.
    QTRY_VERIFY(phone.platform.console("shares").contains("posts to the square: 5"));
    QVERIFY(phone.platform.console("shares").startsWith("links: 5\n  weixin  guest-"));
    QVERIFY(phone->tap("share:取消") && phone->losesSight("share:微信") && phone->tap("more"));
}

void TestSharing::servicesFailOneByOne()
{
    Story phone;
    const QStringList schemes{"wx1", "WB_", "tencent3"};
    // Set before the panel opens. With these schemes the panel leaves out 新浪微博, and the equal x
    // below shows QQ空间 and 短信 standing in one column.
    Bundle::setInfo("CFBundleURLTypes", QVariantList{QVariantMap{{"CFBundleURLSchemes", schemes}}});
    QVERIFY(opensThePanel(phone) && !phone->item("share:新浪微博"));
    QCOMPARE(phone->item("share:QQ空间")->x(), phone->item("share:短信")->x());
    // Failures add up from here. Without ShareURL the copied link still leads to the article;
    // without GenShortUrl as well, copying still works but 朋友圈 reports a failure.
    phone.platform.console("fail ShareURL 500");
    QVERIFY(phone->tap("share:微信") && copiesAndIsThanked(phone) && pasted().contains(homeHeadline));
    phone.platform.console("fail GenShortUrl 500");
    QVERIFY(phone->tap("share:微信") && copiesAndIsThanked(phone));
    QVERIFY(phone->tap("share:朋友圈") && phone->sees("非常抱歉，分享失败，谢谢！") && phone->tap("确定"));

    phone.platform.close();
    // Closing the platform is not noticed by itself at this point, so the reachability is asked
    // for anew and its change awaited before the next tap.
    Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
    QVERIFY(Phone::waitFor([] { return !APIRequest::isReachable(); }));
    QVERIFY(phone->tap("share:微信") && phone->sees("网络连接失败啦!请连接网络"));
    // Neither the waiting message nor the copy dialog may be left behind when the share is given
    // up.
    QVERIFY(!Hud::texts().contains("请稍候...") && !phone->item("复制"));
}

void TestSharing::appIsRecommended()
{
    Story phone;
    QVERIFY(HomeStory::startsAtHome(phone));
    // Lays the page on the window directly instead of going through the menus.
    phone->window()->lay(new NavigationController(SharingDoors::open().shareAppPage()));
    QVERIFY(phone->sees("QR code") && phone->sees("扫一扫上面的二维码,加入ZenvorNews"));
    // Both conditions are needed: right after the start nothing may be pending simply because the
    // question has not been sent yet.
    QVERIFY(Phone::waitFor([&] {
        return !phone.platform.requests("GetAppShareContent").isEmpty() &&
               NetEngine::sharedInstance()->pendingRequests() == 0;
    }));
    phone->picture("share-app");
    QVERIFY(phone->tap("share:朋友圈") && phone->sees("澜湾新闻"));
    phone->picture("share-app-moments");
    QVERIFY(copiesAndIsThanked(phone) && pasted().contains("下载 ZenvorNews"));
    QTRY_VERIFY(phone.platform.console("shares").contains("posts to the square: 1\n  澜湾新闻"));
}

void TestSharing::otherAppsReturn()
{
    Story phone;
    // These keys decide which schemes are answered below: wx1, wb2 and tencent3. An address with
    // wx9 belongs to no registered app.
    SharingDoors::open().registerShareKeys("wx1", "2");
    ShareClients::registerApp(ShareClients::App::QQ, "3");
    // Turns one call into a word that can be compared: the returned value, with " alert" added if
    // an alert has come up. The alert is dismissed so that it is not counted for the next address.
    const auto outcome = [](bool (*entry)(const QString &), const QString &address) {
        const QString answer = entry(address) ? "true" : "false";
        if (!Alert::current()) return answer;
        Alert::current()->dismiss();
        return QString(answer + " alert");
    };
    const QList<std::array<QString, 3>> cases{{"wx1://response?code=0", "true alert", "true alert"},
                                              {"wb2://response?code=-1", "true", "true alert"},
                                              {"tencent3://response?code=0", "true alert", "true alert"},
                                              {"wx1://response?code=", "false", "false"},
                                              {"wx9://response?code=0", "false", "false"},
                                              {"wb2://authorize?code=0", "true", "false"},
                                              {"tel:123", "true", "true"},
                                              {"", "true", "true"}};
    for (const auto &[address, older, newer] : cases) {
        QCOMPARE(outcome(UrlReturns::handleOpenURL, address), older);
        QCOMPARE(outcome(UrlReturns::openURL, address), newer);
    }
}

void TestSharing::paymentReturnIsNoted()
{
    Story phone;
    // Holds a space and the object of the notification, or stays empty if none is posted. Joined
    // to the stored setting, "1 true" thus means that 1 was stored and true was posted, while a
    // bare "0" means that nothing was posted.
    QString posted;
    QObject listener;
    NotificationCenter::instance().observe(
        Notifications::alipayCenter, &listener,
        [&](const Notification &note) { posted = ' ' + note.object.toString(); });
    // Has a value with an equals sign in it, an empty value and a quoted one; success must still
    // be read as true.
    const QString paid = "a=b=c&empty=&success=\"true\"";
    // The word "before" is the value set ahead of each call, so it marks the returns that must
    // change nothing: a result without success, success given twice or with a second equals sign,
    // a host in other letters or with an ending, an empty object, and bytes that are not complete
    // UTF-8. The scheme is free, as the tencent3 row shows.
    const QList<std::pair<QString, QString>> cases{
        {alipayReturn(9000, paid), "1 true"},
        {alipayReturn(9000, paid).replace("app:", "tencent3:"), "1 true"},
        {alipayReturn(6001, paid), "0"},
        {alipayReturn(9000, "(null)"), "before"},
        {alipayReturn(9000, paid + "&success=false"), "before"},
        {alipayReturn(9000, "success=true=true"), "before"},
        {alipayReturn(9000, paid, "SafePay"), "before"},
        {alipayReturn(9000, paid, "safepay.example"), "before"},
        {"app://safepay/?%7B%7D", "before"},
        {"app://safepay/?%E4", "before"}};
    for (const auto &[address, noted] : cases) {
        posted.clear();
        UserDefaults::standard().set("alipayDef", "before");
        // True for every row, also for those that are not noted, so the returned value does not
        // tell whether a payment was recorded.
        QVERIFY(UrlReturns::openURL(address));
        QCOMPARE(UserDefaults::standard().text("alipayDef") + posted, noted);
    }
}

NEWS_TEST(TestSharing)
#include "tst_sharing.moc"
