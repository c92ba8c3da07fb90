/*
 * Runs records through the share dispatcher and reads what reaches the client apps, then checks
 * where the links and the news records come from. Each test builds its own SharingStand first,
 * which supplies the screen, the phone and a platform whose answers can be replaced or made to
 * fail. Dispatcher tests call shareInSDKType and read back either the message received or the
 * alert shown. Link tests wait for one answer from ShareLinks and count the service calls behind
 * it. Installed apps, the clipboard and the last record are reached through static or shared
 * objects, not through the stand.
 */
#include "SharingStand.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QSignalSpy>
#include <core/state/UserControl.h>
#include <core/widgets/Pictures.h>
#include <kit/device/Device.h>
#include <kit/network/HttpClient.h>
#include <sharing/sending/NewsShare.h>
#include <sharing/sending/ShareLinks.h>

namespace {

// Alerts are compared as one string: title, text and buttons joined by bars.
const QString thanks = u"提示|分享成功,感谢您对ZenvorNews的支持,谢谢!|确定"_s;
const QString regret = u"提示|非常抱歉,分享失败,谢谢!|确定"_s;
// Every field has a value of its own, so a message that mixes up two fields fails its comparison.
const AppShareObject record{
    .shareContent = "正文", .shareTopic = "标题", .shareGotoUrl = "http://l/1", .shareIconData = "icon"};

// Turns the callback into a return value by waiting for it. An empty string is a real answer,
// meaning that no link could be had, so silence needs the separate value "no answer". The quotes
// in the content make the request prove its escaping.
QString linkFor(const ShareLinks &links, const QString &target, const QString &address)
{
    QObject context;
    std::optional<QString> link;
    links.forTarget(target, {address, "说\"好\"", "u1"}, &context,
                    [&](const QString &given) { link = given; });
    return Phone::waitFor([&] { return link.has_value(); }) ? *link : "no answer";
}

// The address at which a browser ends; its status when that is no page.
QString followed(const QString &link)
{
    QObject context;
    QString end;
    HttpClient::instance().send({"GET", link}, &context, [&](const HttpReply &reply) {
        end = reply.status == 200 ? reply.address : QString::number(reply.status);
    });
    // If no answer comes at all, the wait gives up and the result stays empty, which equals
    // neither an address nor a status.
    Phone::waitFor([&] { return !end.isEmpty(); });
    return end;
}

News bridge()
{
    News news;
    news.newsId = "n1";
    news.newsTitle = "大桥通车";
    news.content = "今晨六时";
    return news;
}

// The id is fixed to that of bridge(), so the result fits only news that keep the id n1.
QString linkOf(const QString &path)
{
    return Endpoints::base("news") + path + "?id=n1&appId=" + NetEngine::appId() + "&source=share";
}

} // namespace

// From a record to the other app: the dispatcher, the links, and what news give.
class TestSending : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    // The parts are app and scene, then title, text, link, picture and media tag. Empty parts
    // count too: Weibo gets no title and no link, and a text message gets its text alone.
    void eachTargetGetsItsForm()
    {
        SharingStand stand;
        const auto got = [&](ShareType type) {
            ShareSDK::shareInSDKType(type, record, stand.screen);
            const ShareClients::Message m = stand.received();
            // The two numbers are filled in first and the five strings in a single call, so a
            // percent sign inside a string could not be taken for a place still to fill.
            return u"%1 %2|%3|%4|%5|%6|%7"_s.arg(int(m.app))
                .arg(int(m.scene))
                .arg(m.title, m.text, m.link, m.picture, m.mediaTag);
        };
        QCOMPARE(got(ShareType::WeChat), "0 0|标题|正文|http://l/1|icon|ZenVorAppInfo");
        QCOMPARE(got(ShareType::WeChatMoments), "0 1|标题|正文|http://l/1|icon|ZenVorAppInfo");
        QCOMPARE(got(ShareType::QQ), "1 0|标题|正文|http://l/1|icon|");
        QCOMPARE(got(ShareType::Qzone), "1 1|标题|正文|http://l/1|icon|");
        QCOMPARE(got(ShareType::Weibo), "2 0||正文||icon|");
        QCOMPARE(got(ShareType::TextMessage), "3 0||正文|||");
        // The value 6 has no form of its own: nothing is sent and no alert appears.
        ShareSDK::shareInSDKType(ShareType(6), record, stand.screen);
        QVERIFY(!ShareClients::takeSent() && !Alert::current());
    }

    void missingAppIsSaid()
    {
        SharingStand stand;
        for (const App app : {App::WeChat, App::QQ, App::Weibo, App::TextMessages})
            ShareClients::setInstalled(app, false);
        const auto said = [&](ShareType type) {
            ShareSDK::shareInSDKType(type, {.shareContent = "lost"}, stand.screen);
            // Joining two reads proves that there was one alert and no second, or none at all
            // where the expected text is empty.
            return stand.alert() + stand.alert();
        };
        QCOMPARE(said(ShareType::WeChatMoments), "提示|该手机没有安装微信,请您进行确认|确定");
        QCOMPARE(said(ShareType::Weibo), "提示|该手机没有安装微博,请您进行确认|确定");
        QCOMPARE(said(ShareType::TextMessage), "提示|该设备不支持发送短信|确定");
        // A share refused for want of its app must not replace the record that the shared instance
        // keeps. The three calls above all carried "lost".
        QVERIFY(ShareSDK::shareInstance().appShareObject().shareContent != "lost");
        QCOMPARE(said(ShareType::Qzone), "Error|未安装手Q|取消");
        QVERIFY(!ShareClients::takeSent());

        // With QQ installed, the code returned by its send call decides: 4 and -1 each have an
        // alert, while 7 passes without a word.
        ShareClients::setInstalled(App::QQ, true);
        for (const auto &[code, alert] :
             {std::pair{4, "Error|发送参数错误|取消"}, {-1, "Error|发送失败|取消"}, {7, ""}}) {
            ShareClients::setQQSendCode(code);
            QCOMPARE(said(ShareType::QQ), alert);
        }
    }

    void outcomeIsTold()
    {
        SharingStand stand;
        const QSignalSpy finished(&ShareSDK::shareInstance(), &ShareSDK::shareMessageFinish);
        // The codes differ by target. Zero is success for WeChat, Weibo and QQ, but for a text
        // message 1 is success and 0 ends in silence, as -3 does for QQ.
        const QList<std::tuple<ShareType, int, QString>> cases{{ShareType::WeChat, 0, thanks},
                                                               {ShareType::WeChat, -2, regret},
                                                               {ShareType::Weibo, 0, thanks},
                                                               {ShareType::Weibo, -1, regret},
                                                               {ShareType::QQ, 0, thanks},
                                                               {ShareType::QQ, -4, regret},
                                                               {ShareType::QQ, -3, {}},
                                                               {ShareType::TextMessage, 0, {}},
                                                               {ShareType::TextMessage, 1, thanks},
                                                               {ShareType::TextMessage, 2, regret}};
        for (const auto &[type, code, alert] : cases) {
            ShareSDK::shareInSDKType(type, record, stand.screen);
            ShareClients::answer(code);
            ShareClients::answer(code); // a sheet answers once
            QCOMPARE(stand.alert() + stand.alert(), alert);
        }
        // Ten shares leave three signals. False, true, false matches the three text message rows
        // with codes 0, 1 and 2; the other targets report by alert alone.
        QCOMPARE(QList<QVariantList>(finished), (QList<QVariantList>{{false}, {true}, {false}}));
    }

    void qqIsRegisteredBeforeItsShare()
    {
        SharingStand stand;
        // The key comes from the third scheme. One that begins with QQ_ is used whole, "tencent42"
        // gives "42", and a missing or different one registers an empty key, with which the share
        // still goes through. The expected key changes between rows, so one left over from an
        // earlier share would show.
        const QList<std::pair<QStringList, QString>> cases{{{"wx", "wb"}, ""},
                                                           {{"wx", "wb", "other"}, ""},
                                                           {{"wx", "wb", "QQ_x"}, "QQ_x"},
                                                           {{"wx", "wb", "tencent42"}, "42"}};
        for (const auto &[schemes, key] : cases) {
            useSchemes(schemes);
            ShareSDK::shareInSDKType(ShareType::Qzone, {}, stand.screen);
            QCOMPARE(ShareClients::registeredKey(App::QQ), key);
            ShareClients::answer(0);
            QCOMPARE(stand.alert(), thanks);
        }
    }

    void sheetShowsPlainWordsAndCopiesThem()
    {
        SharingStand stand;
        // Markup, right-to-left letters, a joined emoji and 500 line breaks: the sheet must show
        // the title literally, and its button must stay within reach of a tap.
        const QString title = "<b>مرحبا</b> 👨‍👩‍👧", text = "一" + QString(500, '\n') + "二";
        const AppShareObject odd{.shareContent = text,
                                 .shareTopic = title,
                                 .shareGotoUrl = "http://l/1",
                                 .shareIconData = Pictures::png("icon-57")};
        ShareSDK::shareInSDKType(ShareType::Qzone, odd, stand.screen);
        QVERIFY(stand.phone.sees("分享到QQ空间") && stand.phone.sees(title) &&
                stand.phone.sees("shared picture"));
        stand.phone.picture("sheet-odd");
        QVERIFY(stand.phone.tap("复制"));
        // The copy holds title, text and link, each starting on a new line, with all 500 line
        // breaks kept. Copying then counts as a successful share.
        QCOMPARE(QGuiApplication::clipboard()->text(), title + '\n' + text + "\nhttp://l/1");
        QCOMPARE(stand.alert(), thanks);

        // The sheet of the previous round must be gone before the next share, or the tap could
        // land on its button. The bytes "icon" are no image, so no picture may appear, and
        // cancelling counts as failure.
        for (const ShareType type : {ShareType::WeChat, ShareType::QQ, ShareType::Weibo}) {
            QVERIFY(stand.phone.losesSight("复制"));
            ShareSDK::shareInSDKType(type, record, stand.screen);
            QVERIFY(stand.phone.losesSight("shared picture") && stand.phone.tap("取消"));
            QCOMPARE(stand.alert(), regret);
        }
        QVERIFY(QGuiApplication::clipboard()->text().startsWith(title));
    }

    void shareServiceGetsItsBody()
    {
        SharingStand stand;
        // This answer has no Code, and its Content is accepted all the same; a Code of 1 is
        // refused in the next test.
        stand.answer("ShareURL", "{\"Content\":\"http://l/9\"}");
        QCOMPARE(linkFor(ShareLinks(ShareLinks::Memory::ByAddress), "qq", "http://a/b"), "http://l/9");
        const platform::Request request = stand.platform.requests("ShareURL").value(0);
        // The body is compared as text and not as parsed JSON, which also fixes the order of the
        // keys and the escaping of the quotes.
        QCOMPARE(
            QString::fromUtf8(request.body),
            QString(
                "{\"param\":{\"ClientType\":\"2\",\"ShareTo\":\"qq\",\"UserId\":\"u1\",\"AppId\":\"%1\",\"LocationId\":\"%2\","
                "\"Url\":\"http://a/b\",\"Content\":\"说\\\"好\\\"\"}}")
                .arg(NetEngine::appId(), Device::installationId()));
        QCOMPARE(request.hostName() + request.path, "share/zenvor.BZQ.SNS.SV.ShareSV.svc/ShareURL");
        QCOMPARE(request.header("ApplicationContext"), UserControl::applicationContext());
    }

    void onlyAWebAddressIsALink()
    {
        SharingStand stand;
        // Both services fail in a chosen way: ShareURL is asked first, and GenShortUrl is the
        // fallback. Healing comes first so that failures of the previous round do not add up.
        const auto link = [&](const Failure &first, const Failure &second) {
            stand.platform.heal();
            stand.platform.fail("ShareURL", first);
            stand.platform.fail("GenShortUrl", second);
            return linkFor(ShareLinks(ShareLinks::Memory::ByAddress), "qq", "http://a/b");
        };
        const auto body = [](const QString &text, int status = 200) {
            return Failure{Failure::Body, status, text};
        };
        const QString good = "\"http:\\/\\/s\\/1\"";
        // Each of these answers from ShareURL is unusable, even the one with a good body under
        // status 500, and each must lead on to the short link.
        for (const Failure &failure :
             {body("{\"Code\":1,\"Content\":\"http://l/9\"}"), body("{\"Content\":\"http://l/9\"}", 500),
              body("{\"Code\":0,\"Content\":\"file:///x\"}"), body("{}"), Failure{Failure::Html}})
            QCOMPARE(link(failure, body(good)), "http://s/1");
        // When the second service fails as well, the callback still comes, with an empty link. A
        // good body does not help under status 500, nor do two JSON strings in a row.
        for (const Failure &failure :
             {body(good, 500), body("\"出错了\""), body("x"), body(""), body(good + ',' + good),
              Failure{Failure::Refusal}, Failure{Failure::Html}, Failure{Failure::NoAnswer}})
            QCOMPARE(link({Failure::Status}, failure), "");
    }

    void linksAreKeptByAddressOrByTarget()
    {
        SharingStand stand;
        const ShareLinks panel(ShareLinks::Memory::ByAddress), page(ShareLinks::Memory::ByTarget);
        QVERIFY(linkFor(panel, "qq", "http://a/1") != linkFor(panel, "qq", "http://a/1"));
        const QString kept = linkFor(page, "qq", "http://a/1");
        QCOMPARE(linkFor(page, "qq", "http://a/2"), kept);
        // Two calls come from the panel, which asks anew for a counted link even at the same
        // address. The page adds one, since it keeps the link of a target whatever the address.
        QCOMPARE(stand.calls("ShareURL"), 3);

        stand.platform.fail("ShareURL", {Failure::Status});
        const QString first = linkFor(panel, "qq", "http://a/1");
        QCOMPARE(linkFor(panel, "qq", "http://a/1"), first);
        QCOMPARE(stand.calls("GenShortUrl"), 1);
        QVERIFY(linkFor(panel, "qq", "http://a/2") != first);
        // The page already holds a link for "qq" and would ask nothing, so another target is
        // needed to see it keep a short link. That makes three requests: two addresses from the
        // panel and one target from the page.
        const QString forWeChat = linkFor(page, "weixin", "http://a/1");
        QCOMPARE(linkFor(page, "weixin", "http://a/2"), forWeChat);
        QCOMPARE(stand.calls("GenShortUrl"), 3);
    }

    void everyLinkLeadsToItsAddress()
    {
        SharingStand stand;
        // The runs are chosen for their base64: three tildes give "fn5+" and three question marks
        // give "Pz8/". Six in a row contain an aligned group of three wherever the run starts, so
        // both special characters are certain to occur.
        const QString address = Endpoints::base("portal") + "/guide?a=~~~~~~&b=??????";
        const ShareLinks links(ShareLinks::Memory::ByAddress);
        const QString counted = linkFor(links, "mess", address);
        stand.platform.fail("ShareURL", {Failure::Status});
        const QString shortened = linkFor(links, "mess", address);
        const QString redirection = stand.asked("GenShortUrl")["longUrl"].toString();
        const QString encoded = redirection.section("/s?link=", 1);
        QVERIFY(encoded.contains('+') && encoded.contains('/'));
        // Senders append "&source=share" even to a link without a question mark, so each link must
        // lead to the bare address with that tail and without it.
        for (const QString &link : {counted, shortened, redirection})
            for (const char *tail : {"", "&source=share"}) QCOMPARE(followed(link + tail), address);

        // The redirect serves web addresses only. Any other scheme, and an unknown counted link,
        // ends in 404.
        QCOMPARE(
            followed(Endpoints::base("api_host_share") + "/s?link=" + QByteArray("file:///etc").toBase64()),
            "404");
        QCOMPARE(followed(Endpoints::base("api_host_share") + "/l/unknown"), "404");
        stand.platform.heal();
        QVERIFY(linkFor(links, "mess", "javascript:x").contains("/s/")); // refused by the share service
    }

    void squareKeepsAPostOnce()
    {
        SharingStand stand;
        int answers = 0;
        // The second post repeats the id 1 and the third has no title. All four are answered with
        // success, yet only two are kept, and the line break in the last title is printed as a
        // space.
        for (const auto &[id, title] : {std::pair{"1", "first"}, {"1", "again"}, {"2", ""}, {"3", "a\nb"}}) {
            const JsonText post = JsonText().add("KQSInfoId", id).add("Title", title).add("ShareUrl", "u");
            NetEngine::sharedInstance()->request(
                Endpoints::base("square"), "AddPicFromUrl", JsonText().add("dto", post), this,
                [&](const BSAPIResponse &reply) { answers += reply.retCode == BSAPIResponse::Success; });
            // Waiting after each post fixes the order in which they arrive, so "first" is certain
            // to come before "again".
            QVERIFY(Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; }));
        }
        QCOMPARE(answers, 4);
        const QString sharer = "guest-" + UserControl::userId().left(8);
        QCOMPARE(stand.platform.console("shares"),
                 "links: 0\nposts to the square: 2\n  first  " + sharer + "  u\n  a b  " + sharer + "  u");
    }

    void newsGiveEachTargetItsRecord()
    {
        SharingStand stand;
        const NewsShare article{bridge()}, set{bridge(), SharedKind::PhotoSet};
        const QString link = linkOf("/view/Index"), head = "#ZenvorNews#【大桥通车】";
        // The comparison covers the whole record, so fields not named here must be empty. The link
        // stands both in the text and in shareGotoUrl, which lets a later step replace it inside
        // the text.
        QCOMPARE(set.parcelFor(ShareType::TextMessage)->record,
                 (AppShareObject{.shareContent = head + linkOf("/AtlasBrowse"),
                                 .shareGotoUrl = linkOf("/AtlasBrowse")}));
        QVERIFY(!set.parcelFor(ShareType::TextMessage)->icon);
        QCOMPARE(set.squareEntries()["shareUrl"], Endpoints::base("news") + "/view/Index?id=n1");
        QCOMPARE(article.parcelFor(ShareType::Weibo)->record.shareContent, head + "  今晨六时  " + link);

        // The schemes change the parcels as well: Weibo loses the double spaces around the
        // summary, and neither QQ target gets a parcel.
        useSchemes({"WX_", "WB_", "QQ_"});
        QCOMPARE(
            article.parcelFor(ShareType::WeChat)->record,
            (AppShareObject{.shareContent = "今晨六时", .shareTopic = "大桥通车", .shareGotoUrl = link}));
        QCOMPARE(article.parcelFor(ShareType::Weibo)->record,
                 AppShareObject{.shareContent = head + "今晨六时" + link});
        QVERIFY(!article.parcelFor(ShareType::Weibo)->icon);
        QVERIFY(!article.parcelFor(ShareType::QQ) && !article.parcelFor(ShareType::Qzone));
    }

    // The phone would lay it out in the field of the text message, for minutes.
    void endlessTitleFillsNoMessage()
    {
        SharingStand stand;
        News news = bridge();
        // This makes 600,000 UTF-16 units, as each emoji takes two. The cut must fall between
        // whole emoji and touch the title alone, so that the closing bracket and the link survive.
        news.newsTitle = QString("😀").repeated(300'000);
        for (const ShareType type : {ShareType::TextMessage, ShareType::Weibo}) {
            const QString text = NewsShare{news, SharedKind::Article}.parcelFor(type)->record.shareContent;
            QVERIFY(text.size() < 400 && text.contains("😀...】") && text.endsWith("&source=share"));
        }
        const QString link = "http://l/1";
        // This record goes straight to the dispatcher, past NewsShare, so the dispatcher has to
        // shorten the text itself and keep the link and its tail at the end.
        const AppShareObject goods{.shareContent = news.newsTitle + link + "&source=share",
                                   .shareGotoUrl = link};
        ShareSDK::shareInSDKType(ShareType::TextMessage, goods, stand.screen);
        const QString text = stand.received().text;
        QVERIFY(text.size() < 600 && text.endsWith("😀...http://l/1&source=share"));
    }

    void weiboSummaryIsCutBetweenCharacters()
    {
        SharingStand stand;
        const QString link = linkOf("/view/Index");
        // Room is counted in UTF-16 units, of which the emoji takes two. With 4 units the summary
        // ends after it; with 3 it would be split, so only the two characters before it remain. No
        // room, or less than none, gives an empty summary.
        for (const auto &[room, summary] :
             {std::pair{7, "一二😀三四"}, {5, "一二😀三"}, {4, "一二😀"}, {3, "一二"}, {0, ""}, {-9, ""}}) {
            News news = bridge();
            news.content = "一二😀三四";
            // The title is sized so that frame, title and link leave exactly the wanted room out
            // of 140. The four spaces around the summary are not counted, and they stay even when
            // the summary is empty.
            news.newsTitle = QString(140 - u"#ZenvorNews#【】"_s.size() - link.size() - room, u'长');
            QCOMPARE(NewsShare{news}.parcelFor(ShareType::Weibo)->record.shareContent,
                     "#ZenvorNews#【" + news.newsTitle + "】  " + summary + "  " + link);
        }
    }

    void iconFollowsTheKind()
    {
        SharingStand stand;
        const auto icon = [](SharedKind kind, const QString &photo, const QJsonObject &photos) {
            News news = bridge();
            news.newsPhoto = photo;
            news.photos = photos;
            return *NewsShare{news, kind}.parcelFor(ShareType::WeChat)->icon;
        };
        const auto small = [](const QString &name) {
            return ShareIcon{Endpoints::base("file") +
                             "/Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetImageThumbnail?imgURL=" + name +
                             "&width=250&height=250"};
        };
        using enum SharedKind;
        // The file name is what follows the last "fileURL=", without the parameters after it:
        // these photos give b.jpg. An address that has no such part is passed on whole.
        const QJsonObject photos{{"PhotoAdress", "http://f/?fileURL=b.jpg&widht=3&height=4"}},
            null{{"PhotoAdress", "<null>"}};
        QCOMPARE(icon(Article, "http://f/?fileURL=x&fileURL=a.jpg", photos), small("a.jpg"));
        QCOMPARE(icon(Article, "http://f/a.jpg", {}), small("http://f/a.jpg"));
        QCOMPARE(icon(Article, "", photos), small("b.jpg"));
        QCOMPARE(icon(Article, "", {{"PhotoAdress", QJsonValue::Null}}), ShareIcon());
        // A photo set with a photo of its own uses that address directly, with a size of 250 by
        // 250, where an article asks the file server for a thumbnail.
        QCOMPARE(icon(PhotoSet, "http://f/a.jpg", photos), (ShareIcon{"http://f/a.jpg", {250, 250}}));
        QCOMPARE(icon(PhotoSet, "", photos), small("b.jpg"));
        QCOMPARE(icon(PhotoSet, "", null), ShareIcon());
        // Under these schemes the text "<null>" no longer counts as a missing photo but is used as
        // a file name.
        useSchemes({"WX_", "wb2", "tencent3"});
        QCOMPARE(icon(PhotoSet, "", null), small("<null>"));
    }
};

// The class with Q_OBJECT is declared in a .cpp file, so the moc output has to be included after
// it.
NEWS_TEST(TestSending)
#include "tst_sending.moc"
