#include "../../article/PageReader.h"
#include "../../core/AlbumSupport.h"
#include "../AdvertisingStory.h"
#include "../HomeStory.h"
#include "../WebPageReader.h"
#include "TestMain.h"

#include <QLoggingCategory>
#include <core/formats/Money.h>
#include <core/lists/RefreshList.h>
#include <kit/device/Camera.h>
#include <square/feed/HDMicroshareViewController.h>

using namespace AccountStory;

namespace {

const QString account = u"ye@example.com"_s, password = u"lanwan2"_s, tradePassword = u"123456"_s,
              priced = u"存定期还是买国债：一位退休教师的账本"_s, answerer = u"周未央"_s;

// 叶清欢 goes through the whole app in one sitting. Her coins are at every step those of the platform's
// books.
class Sitter : public WebPageReader
{
public:
    bool starts()
    {
        Camera::playFile(fillAlbum(6, {1200, 900}).last());
        offerAdvertisements(*this);
        start();
        return taps({"跳过广告>>", "close envelope"}) && phone().losesSight("red envelope") &&
               phone().sees(HomeStory::homeHeadline);
    }
    bool readsForCoinsAndShares()
    {
        if (!phone().tap("search") || !phone().type("search field", "存定期") || !phone().tap("搜索") ||
            !phone().tap("news:" + priced) || !logIn(*this, account, password) || !isQuiet())
            return false;
        // What the advertisements have paid to the guest comes along.
        if (!Phone::waitFor([&] { return platform.console("gold " + account).contains("登录前"); }))
            return false;
        const int before = coins();
        return phone().tap("news:" + priced) && taps({"确定"}) && enter("alertField0", tradePassword) &&
               phone().tap("确定") && PageReader(&phone()).stands() && coins() == before - 8 &&
               taps({"share", "share:微信", "复制", "确定", "share:取消"}) && leave("article") &&
               phone().tap("back") && phone().losesSight("search field");
    }
    bool isAnsweredInTheSquare()
    {
        if (!taps({"menu:广场"}) || !findsPost(priced) || !phone().tap("bubble:" + m_post) ||
            !phone().tap("评论") || !phone().type("emoticon keyboard", "值得一读"))
            return false;
        phone().press(Qt::Key_Return);
        if (!phone().sees("叶清欢:值得一读")) return false;
        platform.console("push square comment 说得对");
        return phone().tap("1条新消息") && phone().holds("post detail") &&
               phone().holds(answerer + ":说得对") && phone().tap("back");
    }
    bool writesToWhoAnswered()
    {
        if (!findsPost(answerer) || !phone().tap("icon:" + answerer) || !phone().holds("Ta的个人主页") ||
            !phone().tap("发消息") || !phone().type("message field", "谢谢你的回复"))
            return false;
        phone().press(Qt::Key_Return);
        return phone().sees("谢谢你的回复") && phone().tap("back") && phone().tap("Ta的个人主页") &&
               phone().losesSight("Ta的个人主页");
    }
    bool contributesAPhoto()
    {
        pageName = "contribution page";
        if (!taps({"menu:更多", "menu:我要投稿"}) || !reads("我要投稿") || !phone().losesSight("back") ||
            !follows("album") || !phone().tap("选择照片1") || !phone().tap("完成(1/9)") ||
            !Phone::waitFor([&] { return ask("document.images.length") == 1; }))
            return false;
        ask("document.querySelector('#columns input').click();"
            "document.getElementById('title').value = '晚霞';"
            "document.getElementById('content').value = '江边'");
        return phone().losesSight("upload progress") && follows("send") &&
               phone().sees("投稿已收到，谢谢！") && phone().tap("确定") &&
               platform.console("contributions").contains("晚霞: 江边");
    }
    bool writesToThePublisher()
    {
        return taps({"menu:我的", "关于", "意见反馈"}) && phone().holds("feedback field") && isQuiet() &&
               phone().type("feedback field", "很好用") && phone().tap("send") &&
               showsBriefly("感谢您的反馈") && isQuiet() && leave("feedback") && leave("about page");
    }
    bool earnsCoins()
    {
        const int before = coins();
        pageName = "task page";
        return taps({"menu:更多", "menu:我的金币"}) && seesCoins(before) && phone().tap("赚金币") &&
               phone().tap("task:刮刮乐") && follows("card") && reads("明天再来") && phone().tap("back") &&
               coins() > before && seesCoins(coins()) && phone().tap("back");
    }
    bool bindsAPhone()
    {
        if (!taps({"menu:首页", "menu:我的"}) || !openMyAccount(*this) || !phone().tap("手机帐号") ||
            !enter("phone", "13912345678") || answerTo("code button") != "验证码已发送，请注意查收")
            return false;
        keyIn(lastSent("sms"));
        return phone().tap("bind button") && phone().losesSight("bind button") &&
               phone().sees("13912345678") && isQuiet() && leave("logout button") && leave("账号管理");
    }
    bool buysInTheShop()
    {
        const int before = coins();
        pageName = "shop page";
        return taps({"menu:更多", "menu:商城"}) && follows("goods1008") && follows("buy") &&
               follows("place") && reads("待付款") && follows("coins") &&
               phone().type("password", tradePassword) && phone().tap("pay button") &&
               phone().tap("confirm button") && reads("已付款") && coins() == before - 12'000 &&
               phone().tap("back");
    }
    // The shop has a link to a site that asks for all that it could use.
    bool isAskedByStrangers()
    {
        return follows("partner") && reads("什么也没有得到") && phone().tap("back") && reads("友情链接") &&
               phone().tap("back");
    }
    bool isCertified()
    {
        if (!taps({"menu:我的金币"}) || !seesCoins(coins()) || !phone().tap("提现") ||
            !phone().sees("您当前的操作需要先进行实名认证!") || !phone().tap("确定") ||
            !clickOnPage("certification page", "name"))
            return false;
        keyIn("ye");
        phone().press(Qt::Key_Tab);
        keyIn("330102");
        phone().press(Qt::Key_Return);
        pageName = "certification page";
        return reads("您已通过实名认证") && phone().tap("关闭") && phone().losesSight("关闭");
    }
    bool cashesOut()
    {
        const int before = coins();
        return phone().tap("提现") && enter("开户名称", "叶清欢") && enter("开户银行", "江南银行") &&
               enter("账 号", "6217880200157711") && taps({"next button", "确定"}) &&
               phone().losesSight("账 号") && // whose page is called 提现, too
               taps({"提现", "next button"}) && enter("提现金币数", "120") && enter("提款方名称", "叶清欢") &&
               enter("联系电话", "13800000") && taps({"next button", "next button"}) &&
               enter("请输入交易密码", tradePassword) && phone().tap("next button") &&
               phone().sees("提现成功") && phone().tap("back") && seesCoins(before - 120'000);
    }
    bool buysCoins()
    {
        const int before = coins();
        const QString page = "recharge page";
        return phone().tap("充值") && clickOnPage(page, "yuan200") && clickOnPage(page, "pay") &&
               clickOnPage(page, "merchant") &&
               Phone::waitFor([&] { return this->page(page)->address().contains("Callback"); }) &&
               phone().tap("back") && seesCoins(before + 200'000) && phone().tap("back");
    }
    bool logsOut()
    {
        return taps({"menu:首页", "menu:我的"}) && openMyAccount(*this) && phone().tap("logout button") &&
               phone().sees("login button");
    }

private:
    Phone &phone() { return *operator->(); }
    bool taps(const QStringList &names)
    {
        return std::ranges::all_of(names, [&](auto &name) { return isQuiet() && phone().tap(name); });
    }

    int coins() { return platform.console("gold " + account).section(' ', 2, 2).toInt(); }
    bool seesCoins(int expected)
    {
        return coins() == expected &&
               phone().sees(expected < 100'000 ? QLocale(QLocale::English).toString(expected)
                                               : u"%1万+"_s.arg(expected / 10'000));
    }

    // Scrolls the square to the first post with these words, or of this writer.
    bool findsPost(const QString &words)
    {
        return Phone::waitFor([&] {
            QQuickItem *list = phone().item("square feed");
            if (!list || list->property("refresh").value<RefreshList *>()->isBusy()) return false;
            const auto *rows = list->property("model").value<QAbstractItemModel *>();
            for (int row = 0; row < rows->rowCount(); ++row) {
                const HDNoticeMain post = rows->index(row, 0).data(Qt::UserRole).value<PostRow>().post;
                if (!(post.userinfo.name + post.content + post.data.title).contains(words)) continue;
                m_post = post.noticeid;
                return QMetaObject::invokeMethod(list, "positionViewAtIndex", Q_ARG(int, row), Q_ARG(int, 0));
            }
            return false;
        });
    }

    QString m_post;
};

QString logFiles()
{
    QString lines = logged;
    for (QDirIterator files(qEnvironmentVariable("ZENVORNEWS_HOME"), {"*.log"}, QDir::Files,
                            QDirIterator::Subdirectories);
         files.hasNext();)
        lines += QString::fromUtf8(Files::read(files.next()));
    return lines;
}

} // namespace

class TestSitting : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase()
    {
        keepTheLog();
        QLoggingCategory::setFilterRules(u"news.*=true"_s);
    }
    void oneSittingGoesThroughTheWholeAppAndLeavesNoSecrets();
};

void TestSitting::oneSittingGoesThroughTheWholeAppAndLeavesNoSecrets()
{
    Sitter reader;
    const auto lastLook = qScopeGuard([&] {
        if (QTest::currentTestFailed()) reader->picture("sitting-ended-here");
    });
    QVERIFY(reader.starts());
    QVERIFY(reader.readsForCoinsAndShares());
    QVERIFY(reader.isAnsweredInTheSquare());
    QVERIFY(reader.writesToWhoAnswered());
    QVERIFY(reader.contributesAPhoto());
    QVERIFY(reader.writesToThePublisher());
    QVERIFY(reader.earnsCoins());
    QVERIFY(reader.bindsAPhone());
    QVERIFY(reader.buysInTheShop());
    QVERIFY(reader.isAskedByStrangers());
    QVERIFY(reader.isCertified());
    QVERIFY(reader.cashesOut());
    QVERIFY(reader.buysCoins());
    QVERIFY(reader.logsOut());

    const QString written = everythingWritten(), logs = logFiles();
    for (const QString &secret :
         {password, Money::md5HexDigest(password), Money::md5HexDigest(tradePassword)})
        QVERIFY(!written.contains(secret, Qt::CaseInsensitive));
    QSet<QString> credentials; // and the sessions in them
    QByteArray toldToStrangers;
    for (const platform::Request &request : reader.platform.requests()) {
        if (!request.sessionId().isEmpty())
            credentials += {request.sessionId(), QString::fromUtf8(request.header("ApplicationContext"))};
        if (request.hostName() != "partner" && request.hostName() != "cashier") continue;
        toldToStrangers += request.path.toUtf8() + request.query + request.body;
        for (const auto &[name, value] : request.headers) toldToStrangers += value;
    }
    QVERIFY(!logs.isEmpty() && !credentials.isEmpty() && !toldToStrangers.isEmpty());
    for (const QString &secret : std::as_const(credentials))
        QVERIFY(!secret.isEmpty() && !logs.contains(secret) && !toldToStrangers.contains(secret.toUtf8()));
}

NEWS_TEST(TestSitting)
#include "tst_sitting.moc"
