/*
 * Sends contributions with photos through a web form, and checks what becomes of a form that was
 * begun and then left, sent, closed or robbed of its process. ContributionForm reaches into the
 * page by script, while the albums, dialogs and menus around it are used through Story. Scripts
 * answer asynchronously, so each question to the page is a wait. The tests count the requests
 * named FromApp to tell a newly loaded form from one that was kept.
 */
#include "../../core/AlbumSupport.h"
#include "../HomeStory.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <kit/device/Camera.h>
#include <kit/web/WebPage.h>
#include <session/LoginAndRegister.h>
#include <session/SilentLogin.h>
#include <signal.h>

using namespace HomeStory;

namespace {

// The form for contributions, used as a person uses it.
class ContributionForm
{
public:
    explicit ContributionForm(Story &phone) : m_phone(phone) {}

    bool shows(const QString &script, const QVariant &wanted)
    {
        // The script runs anew at each look until the value fits, so it must bear being repeated.
        return Phone::waitFor([&] { return valueOf(script) == wanted; });
    }
    bool stands()
    {
        // The page may be in sight before its scripts have run. Its upload function shows that the
        // form can be used.
        return m_phone->holds("contribution page") && shows("!!window.uploadPic", true) &&
               m_phone->losesSight("back");
    }
    bool tap(const QString &id)
    {
        if (!m_phone->holds("contribution page")) return false;
        // The centre of the element in page coordinates: one at x 20, y 300 that is 100 wide and
        // 40 high gives [70, 320]. An unknown id makes the script fail, and the list then lacks
        // its two numbers.
        const QVariantList middle =
            valueOf(
                u"(r => [r.x + r.width / 2, r.y + r.height / 2])(document.getElementById('%1').getBoundingClientRect())"_s
                    .arg(id))
                .toList();
        if (middle.size() != 2) return false;
        const QPointF place =
            m_phone->item("contribution page")->mapToScene({middle[0].toDouble(), middle[1].toDouble()});
        // A real click, not a scripted one, so the page sees it as the user's own touch.
        QTest::mouseClick(m_phone->view(), Qt::LeftButton, {}, place.toPoint());
        return true;
    }
    bool write(const QString &id, const QString &text)
    {
        // An assignment has the assigned text as its value, which confirms the writing. The text
        // stands between single quotes in the script, so it must contain neither these nor a
        // backslash. No input event is raised; tests that need the form to count as touched tap
        // the field first.
        return valueOf(u"document.getElementById('%1').value = '%2'"_s.arg(id, text)) == text;
    }
    bool showsPictures(int count)
    {
        // An image has no natural width until it is loaded, so only pictures that really arrived
        // are counted.
        return shows("[...document.images].filter(image => image.naturalWidth).length", count);
    }
    WebPage *page()
    {
        // Looked up on each call, because the form may have been replaced in the meantime.
        const QQuickItem *host = m_phone->item("contribution page");
        return host ? host->property("controller").value<WebPage *>() : nullptr;
    }

private:
    QVariant valueOf(const QString &script)
    {
        if (!page()) return {};
        // The optional tells "no answer yet" from an answer without a value, such as that of a
        // script returning undefined.
        std::optional<QVariant> value;
        QObject waiting;
        page()->runScript(script, &waiting, [&](const QVariant &given) { value = given; });
        return Phone::waitFor([&] { return value.has_value(); }) ? *value : QVariant();
    }

    Story &m_phone;
};

} // namespace

// A reader sends the publisher a story with photos.
class TestContributing : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void aStoryWithPhotosArrivesFromAColumn();
    void anEntryOfTheBarAsksForTheLoginItself();
    void whatWasBegunInTheBarWaitsForItsWriter();
    void aFormWhoseProcessHasEndedComesAnew();
};

void TestContributing::aStoryWithPhotosArrivesFromAColumn()
{
    Story phone;
    ContributionForm form(phone);
    // The camera is fed with the last picture of the album, since a test has no real one.
    Camera::playFile(fillAlbum(6, {1200, 900}).last());
    QVERIFY(startsAtHome(phone) && phone->tap("segment:本地") && phone->tap("contribute") && logsIn(phone));
    QVERIFY(phone->tap("contribute") && form.stands());
    QVERIFY(form.shows("document.querySelector('.chosen').textContent", "今日"));
    QVERIFY(form.write("title", "江边的晚霞") && form.write("content", "昨天傍晚在望潮大桥拍的。"));
    phone.platform.console("expire"); // the reader has taken his time

    // Two photos are ticked in the grid; the third is opened in the viewer and chosen there after
    // a swipe. Together they make the 3 of 9.
    QVERIFY(form.tap("album") && phone->tap("选择照片1") && phone->tap("选择照片2") && phone->tap("照片3"));
    QVERIFY(phone->holds("current picture"));
    phone->swipe(-220, 0);
    QVERIFY(phone->holds("current picture"));
    phone->turnWheel(-3);
    QVERIFY(phone->tap("选择") && phone->tap("back") && phone->sees("完成(3/9)"));
    phone->picture("contribution-album");
    QVERIFY(phone->tap("完成(3/9)") && form.showsPictures(3) && phone->losesSight("upload progress"));
    QVERIFY(form.tap("camera") && phone->tap("快门") && form.showsPictures(4) &&
            phone->losesSight("upload progress"));
    phone->picture("contribution-form");

    // The login runs out a second time, now between the uploads and the sending, and the form must
    // go through all the same.
    phone.platform.console("expire");
    QVERIFY(form.tap("send") && phone->sees("提示信息") && phone->tap("确定"));
    QVERIFY(phone->losesSight("contribution page") && phone->sees("contribute"));
    const QString listed = phone.platform.console("contributions");
    // Three pictures from the album and one from the camera make four GetFile entries.
    QVERIFY2(listed.contains("ashu [今日] 江边的晚霞: 昨天傍晚在望潮大桥拍的。") &&
                 listed.count("GetFile") == 4,
             qPrintable(listed));

    QVERIFY(phone->tap("menu:更多") && phone->tap("menu:我要投稿") && form.stands() &&
            !phone->item("menu:首页"));
    QVERIFY(form.tap("close") && phone->sees("menu:我要投稿") && phone->tap("menu:首页") &&
            phone->sees("segment:本地"));
}

void TestContributing::anEntryOfTheBarAsksForTheLoginItself()
{
    Story phone;
    ContributionForm form(phone);
    useMenu({{{"type", 7}, {"title", "投稿"}}});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:投稿"));
    QVERIFY(phone->holds("login button") && phone->tap("back") && phone->sees(homeHeadline));
    // Whoever turns back at the login has not caused the form to be loaded.
    QVERIFY(phone.platform.requests("FromApp").isEmpty());

    QVERIFY(phone->tap("menu:投稿") && logsIn(phone) && form.stands() && phone->sees("menu:首页"));
    phone->picture("contribution-in-the-bar");
    QVERIFY(form.tap("close") && phone->sees(homeHeadline));
}

void TestContributing::whatWasBegunInTheBarWaitsForItsWriter()
{
    Story phone;
    ContributionForm form(phone);
    const auto logIn = [&](const QString &account, const QString &password) {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, account, password);
        return Phone::waitFor([&] { return session()->getUserAccount() == account; });
    };
    const auto hasTitle = [&](const QString &title) {
        return form.stands() && phone->sees("menu:首页") && form.shows("title.value", title);
    };
    fillAlbum(1);
    useMenu({{{"type", 7}, {"title", "投稿"}},
             {{"type", 6}, {"title", "更多"}},
             {{"type", 2}, {"title", "聊天"}, {"level", 1}}});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:投稿") && logsIn(phone) && hasTitle(""));
    QVERIFY(form.tap("title") && form.write("title", "江边的晚霞") &&
            form.shows("document.querySelector('#columns input').click()", {}) && form.tap("album"));
    QVERIFY(phone->tap("选择照片1") && phone->tap("完成(1/9)") && form.showsPictures(1));
    QVERIFY(phone->losesSight("upload progress"));
    // Each way round must lead back to the same form, including a tap on the entry that is already
    // open.
    for (const QString tab : {"menu:投稿", "menu:首页", "menu:更多"})
        QVERIFY(phone->tap(tab) && phone->tap("menu:投稿") && hasTitle("江边的晚霞") &&
                form.showsPictures(1));

    // Forms belong to their writers: another account gets an empty one, and the first writer finds
    // his own again after logging back in.
    QVERIFY(logIn("ye@example.com", "lanwan2") && hasTitle("") && phone->tap("menu:首页"));
    phone.platform.console("expire");
    QVERIFY(logIn("ashu", "lanwan3") && phone->tap("menu:投稿") && hasTitle("江边的晚霞"));
    phone->picture("contribution-begun-in-the-bar");

    // The answer comes when he has gone on.
    phone.platform.fail("SaveContribution", {platform::Failure::Late});
    // The request has to be on its way before the tab is changed, so that its answer finds the
    // form in the background.
    QVERIFY(form.tap("send") &&
            Phone::waitFor([&] { return !phone.platform.requests("SaveContribution").isEmpty(); }));
    QVERIFY(phone->tap("menu:更多") && phone->sees("menu:聊天"));
    phone.platform.heal();
    phone.platform.sendLateAnswers();
    // The confirmation shows over the tab the writer has moved to, and leaves him there.
    QVERIFY(phone->tap("确定") && phone->sees("menu:聊天"));
    QVERIFY(phone.platform.console("contributions").contains("江边的晚霞"));
    QVERIFY(phone->tap("menu:投稿") && hasTitle(""));

    // Closing gives up what was written, unlike going to another tab.
    QVERIFY(form.tap("title") && form.write("title", "旧") && form.tap("close"));
    QVERIFY(phone->sees(homeHeadline) && phone->tap("menu:投稿") && hasTitle(""));
    const qsizetype forms = phone.platform.requests("FromApp").size();
    QVERIFY(phone->tap("menu:首页") && phone->sees(homeHeadline));
    QVERIFY(phone->tap("menu:投稿") && hasTitle(""));
    QCOMPARE(phone.platform.requests("FromApp").size(), forms + 1); // one that nobody has touched is let go
}

// The system takes it when memory is short.
void TestContributing::aFormWhoseProcessHasEndedComesAnew()
{
    Story phone;
    ContributionForm form(phone);
    const auto losesProcess = [](WebPage *page) {
        const int process = page->existingItem()->property("renderProcessPid").toInt();
        // The spy exists before the process is killed, so the signal cannot slip by unseen.
        QSignalSpy told(page, &WebPage::loadFinished);
        // The test for a positive number comes first because kill() with 0 would strike the test's
        // own process group.
        return process > 0 && kill(process, SIGKILL) == 0 && Phone::waitFor([&] { return !told.isEmpty(); });
    };
    useMenu({{{"type", 7}, {"title", "投稿"}}});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:投稿") && logsIn(phone) && form.stands());
    WebPage *page = form.page();
    // The tap makes the form count as begun, so it is kept in the background, where its process
    // then ends.
    QVERIFY(form.tap("title") && phone->tap("menu:首页") && phone->sees(homeHeadline));
    QVERIFY(losesProcess(page) && phone->tap("menu:投稿") && form.stands());

    // This time the form is on the screen when the process ends. The same WebPage serves again, so
    // the form has come back in the object it had before.
    QVERIFY(losesProcess(page) && phone->tap("back") && phone->sees(homeHeadline));
    QVERIFY(phone->tap("menu:投稿") && form.stands());
}

NEWS_TEST(TestContributing)
#include "tst_contributing.moc"
