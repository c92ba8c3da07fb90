/*
 * Drives the contribution form and the picture uploads that feed it, by tapping on a phone's
 * screen and running scripts in the page, and then compares what the test platform was sent. Tests
 * that need a session build a ContributionStand, which launches the app, logs in when asked and
 * records how a screen was closed. Pictures go from the album or the camera through the shared
 * uploader to the platform, and their addresses come back to the screen that asked. The uploader,
 * the upload pool, the doors, the alerts and the access settings are shared by the whole process,
 * so they are reset around the tests.
 */
#include "../core/AlbumSupport.h"
#include "../session/SessionStand.h"
#include "Phone.h"

#include <QDir>
#include <QSignalSpy>
#include <QUrlQuery>
#include <contribute/ContentManagerViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/uploads/ZenvorUploadPool.h>
#include <kit/device/AppState.h>
#include <kit/device/Camera.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/screens/NavigationController.h>
#include <platform/server/Services.h>
#include <session/SilentLogin.h>

using Uploader = HFPhotoUpLoadWithWatermark;

namespace {

// A screen that asks for pictures, and notes the widths of those that it gets.
class PictureClient : public ViewController, public HFPhotoUpLoadWithWatermarkDelegate
{
public:
    // Keeps the width alone, because that is enough to tell the pictures apart: with the default
    // album, photo 1 arrives 400 wide, photo 2 399 and photo 3 398.
    void photoUpLoadFinishWithUrl(const QString &, const QString &, const QSize &size) override
    {
        widths += size.width();
    }
    void photosUpLoadAllFinished() override { ++batches; }

    // In order of arrival, so a comparison with a list also checks that nothing came twice.
    QList<int> widths;
    int batches = 0;
};

// Holds a launched app with one navigation stack in a phone. A test uses one stand for its whole
// length, since the destructor also clears what the uploads have left in shared objects.
class ContributionStand : public SessionStand
{
public:
    ContributionStand()
    {
        // Clears the doors before the two below are set, so that callbacks of an earlier stand,
        // whose this is gone, cannot be called.
        Doors::closeAll();
        FrameDoors::open().backToHome = [this] { closings += "home"; };
        FrameDoors::open().restoreMainMenu = [this] { closings += "menu"; };
        // A constructor has no result to check, and a test without a session would fail later in
        // places that say nothing of the cause, so the run ends here.
        if (!launch()) qFatal("nobody is logged in");
    }
    ~ContributionStand() override
    {
        // The uploader is created again by the next call of sharePhotoAddWatermark(). Without this
        // and the pool's forget(), the next test would go on with this one's counts and tasks.
        delete Uploader::sharePhotoAddWatermark();
        ZenvorUploadPool::forget();
        while (Alert::current()) Alert::current()->dismiss();
    }

    bool logIn()
    {
        // The login goes on after this call returns, hence the wait for an official login and then
        // for the stand to settle. False means that one of the two did not come about in time.
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
        return Phone::waitFor([] { return session()->isUserOfficialLogin(); }) && settles();
    }
    PictureClient *pushClient()
    {
        auto *client = new PictureClient;
        navigation->push(client, false);
        return client;
    }
    void show(ContributionLevel level, const QString &fid = {})
    {
        // Replaces the pointer to an earlier page, so the helpers below speak of the page shown
        // last.
        page = new ContentManagerViewController(level, "投稿", fid);
        navigation->push(page, false);
    }
    // The form is recognised by the function through which it takes pictures, and by the native
    // back button having gone. The double negation turns the function into a boolean that can be
    // compared.
    bool showsForm() { return becomes("!!window.uploadPic", true) && phone.losesSight("back"); }
    // As if the platform had sent the app on to https.
    bool comesEncrypted()
    {
        // Loads the same text again under the changed address, so no encrypted server is needed.
        // The protocol is awaited first, because showsForm() alone would already be true of the
        // old document.
        WebPage *form = page->page();
        form->loadText(form->html(), form->address().replace("http:", "https:"));
        return becomes("location.protocol", "https:") && showsForm();
    }
    // The form stands open, and the session that its address had has expired: that one, or none.
    QByteArray outlastsItsSession()
    {
        // An empty result means that the login or the form failed. Callers have to check for it,
        // since contains() is true for an empty array and their later comparisons would mislead.
        if (!logIn()) return {};
        show(ContributionLevel::FromList);
        if (!showsForm()) return {};
        platform.expireSessions();
        return session()->getSessionId().toUtf8();
    }
    // The session has expired, and is renewed for what the form sends.
    bool sendsAfterItsSession()
    {
        // Taken before the click, because the renewal replaces the id in session(). The wait is
        // for the first SaveContribution of the test, so none may have been recorded before this
        // is called.
        const QByteArray given = session()->getSessionId().toUtf8();
        platform.expireSessions();
        page->page()->runScript("send.click()");
        return Phone::waitFor([&] { return !platform.requests("SaveContribution").isEmpty(); }) &&
               !platform.requests("SaveContribution").first().body.contains(given);
    }
    // Another page takes the form's place: the answer to what that sends.
    void submitTo(const QString &address)
    {
        // The address lands in a JavaScript template literal, so a caller may write
        // ${location.search} and have the page fill in its own query. A single quote or a backtick
        // in the address would end the attribute or the literal.
        const QString form = "document.body.innerHTML = `<form method=post action='%1'>`;";
        page->page()->runScript(form.arg(address) + "document.forms[0].submit()");
    }
    bool becomes(const QString &script, const QVariant &wanted)
    {
        // The answer comes through a callback, perhaps after runScript() has returned, so a round
        // may compare the answer to an earlier one. The script is run again in each round and must
        // therefore bear repetition.
        QObject waiting;
        QVariant value;
        return Phone::waitFor([&] {
            page->page()->runScript(script, &waiting, [&](const QVariant &given) { value = given; });
            return value == wanted;
        });
    }
    bool chooses(const QList<int> &photos)
    {
        // Photos are numbered from 1. The button's label holds the count, so tapping it checks the
        // selection too: for {1, 2} it has to read 完成(2/9). The first tap that fails ends the
        // whole chain.
        return std::ranges::all_of(photos,
                                   [this](int photo) { return phone.tap(u"选择照片%1"_s.arg(photo)); }) &&
               phone.tap(u"完成(%1/9)"_s.arg(photos.size()));
    }
    static QString alert()
    {
        // Gives title and message joined by a slash, or an empty string if no alert comes up. The
        // text is read before the button is pressed, as the alert may be gone afterwards.
        if (!Phone::waitFor(Alert::current)) return {};
        const QString text = Alert::current()->title() + '/' + Alert::current()->message();
        Alert::current()->press(0);
        return text;
    }
    // The pictures that wait in the cache directory for their upload; an empty list after a batch
    // shows that they were removed.
    static QStringList storedFiles() { return QDir(Files::caches()).entryList({"*.jpg"}); }

    // Which way out was taken, and how often: "home" or "menu" is added per call, so a screen that
    // closes twice shows up as two entries.
    QStringList closings;
    // Turns null when the page is deleted, which is how a test can wait for a closed form to be
    // really gone.
    QPointer<ContentManagerViewController> page;
    // Has to stand before phone, whose initialiser uses it: members are initialised in the order
    // of their declaration.
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
};

QRect inkOf(const QImage &picture)
{
    // Starts as a null rectangle, which the union ignores, and grows to the smallest one around
    // the pixels that are not white. A picture that is white throughout gives the null rectangle
    // back.
    QRect ink;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixelColor(x, y) != Qt::white) ink |= QRect(x, y, 1, 1);
    return ink;
}

} // namespace

// The form for contributions, and the way of its pictures from the album and the camera into it.
class TestContribution : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        // These settings outlive a test: one below leaves the album denied and the camera
        // restricted, and others leave the app in the background.
        PhotoAlbum::setAccess(Access::Authorized);
        Camera::setAccess(Access::Authorized);
        // With no file to play, the device counts as one without a camera, even though access is
        // granted.
        Camera::playFile({});
        AppState::pretend(AppState::State::Active);
    }

private Q_SLOTS:
    void theWatermarkStandsInItsCornerAndWithinItsMargin();
    void picturesAreScaledUploadedInOrderAndRemoved();
    void aBatchEndsAlsoWhenAPictureFails();
    void stoppedUploadsGoOnForTheScreenThatAsked();
    void whoHasLeftHearsNothingOfHisPhotos();
    void photosOfAnEndedRunAreDropped();
    void albumAndCameraSayWhyTheyDoNotOpen();
    void theHandBackCannotLeaveItsText();
    void theFormIsAskedForWithTheReadersIdentity();
    void anExpiredSessionIsRenewedForTheForm();
    // Qt Test pairs this with the slot of the same name without _data, and runs that once for each
    // row added here.
    void theFormOutlivesItsSession_data();
    void theFormOutlivesItsSession();
    void theFormIsKnownAlsoAfterItWasSentOnToHttps();
    void theFormsAnswerClosesIt();
    void aFormThatWaitsForNobodySendsAgain();
    void onlyTheFormsWriterLendsItHisSession();
    void whatTakesTheFormsPlaceIsLentNothing();
    void linksOpenInABrowserOfTheirOwn();
    void theFormSendsAgainAfterAPageBesideIt();
    void aClosedFormSendsNothing();
    void fromTheBarItAsksForAnOfficialLogin();
    void withoutTheFormThereIsAWayOut_data();
    void withoutTheFormThereIsAWayOut();
    void onlyTheFormIsServed_data();
    void onlyTheFormIsServed();
};

void TestContribution::theWatermarkStandsInItsCornerAndWithinItsMargin()
{
    QImage white(300, 200, QImage::Format_RGB32);
    white.fill(Qt::white);
    Watermark mark{"国国", {}, Qt::red};
    mark.font.setPixelSize(40);
    // Position 0 is the centre, 1 to 4 are the corners from top left to bottom right, and 7 and -1
    // show that unknown values fall to the bottom right. Two characters of 40 pixels are 80 wide,
    // so with a margin of 10 their middle lies at 10 + 40 = 50 on the left and at 300 - 50 = 250
    // on the right.
    const QList<std::pair<int, QPoint>> middles{{0, {150, 100}}, {1, {50, 33}},   {2, {250, 33}},
                                                {3, {50, 167}},  {4, {250, 167}}, {7, {250, 167}},
                                                {-1, {250, 167}}};
    for (const auto &[position, middle] : middles) {
        mark.position = position;
        const QRect ink = inkOf(HFImageWatermark::imageAddWatermarkText(white, mark));
        // Allows a few pixels, because the ink of a character does not fill its cell evenly and
        // depends on the font.
        QVERIFY2((ink.center() - middle).manhattanLength() <= 6, qPrintable(QString::number(position)));
    }
    // In one line this would be 200 * 40 = 8000 pixels wide. It has to wrap and be cut at the
    // margin of 10, which leaves 280 by 180, and the lower bounds make sure that it fills most of
    // that.
    mark.text = QString(200, u'国');
    const QRect ink = inkOf(HFImageWatermark::imageAddWatermarkText(white, mark));
    QVERIFY(QRect(10, 10, 280, 180).contains(ink) && ink.width() > 240 && ink.height() > 120);
    // A watermark without text leaves the picture unchanged.
    QCOMPARE(HFImageWatermark::imageAddWatermarkText(white, {}), white);
}

void TestContribution::picturesAreScaledUploadedInOrderAndRemoved()
{
    ContributionStand stand;
    const QStringList album = fillAlbum(3, {1280, 960});
    PictureClient *client = stand.pushClient();
    Uploader::photoUpLoadWithCurentViewController(client, {}, Uploader::FromAlbum);
    Uploader::photoUpLoadWithCurentViewController(client, {}, Uploader::FromAlbum); // a double click
    // The root, the client and one album: the second call has opened nothing.
    QCOMPARE(stand.navigation->screens().size(), 3);
    // Photo 2 is selected in its own view and photo 1 in the grid. The count of 2 on the button
    // shows that both selections end up in the same list.
    QVERIFY(stand.phone.tap("照片2") && stand.phone.tap("选择") && stand.phone.tap("back"));
    QVERIFY(stand.phone.tap("选择照片1") && stand.phone.tap("完成(2/9)"));
    QTRY_COMPARE(client->batches, 1);
    // Album pictures of 1280 by 960 are halved to a width of 640 before they are sent.
    QCOMPARE(client->widths, QList({640, 640}));
    QVERIFY(stand.storedFiles().isEmpty() && stand.phone.window()->overlays().isEmpty() && client->isOnTop());
    QVERIFY(client->childControllers().isEmpty() && Hud::texts().isEmpty());

    // The camera's picture keeps its size, and counts on.
    const double before = Uploader::sharePhotoAddWatermark()->numCount();
    // The camera plays the first album file, so its width of 1280 can be compared with the 640
    // that the same picture had by way of the album.
    Camera::playFile(album[0]);
    Uploader::photoUpLoadWithCurentViewController(client, {}, Uploader::FromCamera);
    Uploader::photoUpLoadWithCurentViewController(client, {}, Uploader::FromCamera);
    // The camera is an overlay and not a screen on the stack, so this is where its double click
    // would show.
    QCOMPARE(stand.phone.window()->overlays().size(), 1);
    QVERIFY(stand.phone.tap("快门"));
    // The batch is awaited before last() is read, so that the width is the camera's and not one
    // left from the album.
    QTRY_COMPARE(client->batches, 2);
    QCOMPARE(client->widths.last(), 1280);
    QVERIFY(Uploader::sharePhotoAddWatermark()->numCount() > before);
    QVERIFY(Uploader::sharePhotoAddWatermark()->progress() > 0.9);
}

void TestContribution::aBatchEndsAlsoWhenAPictureFails()
{
    ContributionStand stand;
    fillAlbum(2);
    // Its construction puts a task under "other" into the pool. The batch must neither wait for
    // this task nor remove it.
    const ZenvorUploadCenterApi somebodyElsesStoppedTask("/nowhere", "other", "other", nullptr);
    PictureClient *client = stand.pushClient();
    // Fails a single upload, the first. Photo 1 is therefore lost, and the batch still has to go
    // on to photo 2, whose width of 399 is expected below.
    stand.platform.fail("UploadFile", {platform::Failure::Status}, 1);
    Uploader::photoUpLoadWithCurentViewController(client, {}, Uploader::FromAlbum);
    QVERIFY(stand.chooses({1, 2}) && stand.phone.sees("发送失败,请重新发送"));
    // One message for the batch, although one picture failed and another arrived.
    QCOMPARE(Hud::texts().size(), 1);
    QCOMPARE(client->widths, {399});
    QVERIFY(stand.storedFiles().isEmpty());
    // What stays in the pool is saved with the defaults, and read at every start.
    QCOMPARE(ZenvorUploadPool::shareInstance().taskDic().keys(), QStringList{"other"});
    // The progress view and the child controller that holds back touches must go after a failure
    // as well, or the client could not be used any more.
    QVERIFY(stand.phone.losesSight("upload progress") && client->childControllers().isEmpty());
}

void TestContribution::stoppedUploadsGoOnForTheScreenThatAsked()
{
    ContributionStand stand;
    fillAlbum(3);
    PictureClient *first = stand.pushClient();
    QObject leaving;
    // Sends the app to the background at the first sign of an upload, which stops it at 0%. The
    // test for Active keeps the observer from acting again on changes that come while the app is
    // already there.
    NotificationCenter::instance().observe(Notifications::uploadTaskChanged, &leaving,
                                           [](const Notification &) {
                                               if (AppState::now() == AppState::State::Active)
                                                   AppState::pretend(AppState::State::Background);
                                           });
    Uploader::photoUpLoadWithCurentViewController(first, {}, Uploader::FromAlbum);
    QVERIFY(stand.chooses({3}) && stand.phone.holds("0%"));
    QCOMPARE(first->childControllers().size(), 1); // it takes no touches
    stand.phone.picture("upload-progress");
    // The observer must be gone before the app becomes active again below, or the next change of a
    // task would send it straight back.
    NotificationCenter::instance().forget(&leaving);
    // Closing the progress view frees the screen but does not give up the upload, which still
    // reaches the first client at the end.
    QVERIFY(stand.phone.tap("关闭进度") && first->childControllers().isEmpty());

    PictureClient *second = stand.pushClient();
    Uploader::photoUpLoadWithCurentViewController(second, {}, Uploader::FromAlbum);
    // The app is still in the background, yet this upload, begun later, runs to its end. The first
    // one stays stopped, so the two do not drive each other.
    QVERIFY(stand.chooses({1}));
    QTRY_COMPARE(second->widths, QList{400});
    QVERIFY(first->widths.isEmpty());
    // Being active again sets the stopped upload going. Photo 3 is 398 wide and must reach the
    // client that chose it, although another has used the shared uploader since.
    AppState::pretend(AppState::State::Active);
    QTRY_COMPARE(first->widths, QList{398});
    QCOMPARE(second->widths, {400});
    QVERIFY(stand.phone.losesSight("upload progress"));
}

void TestContribution::whoHasLeftHearsNothingOfHisPhotos()
{
    ContributionStand stand;
    fillAlbum(2);
    // The uploads get no answer and stay under way, so that the screen can be left in the middle
    // of them.
    stand.platform.fail("UploadFile", {platform::Failure::Silence});
    Uploader::photoUpLoadWithCurentViewController(stand.pushClient(), {}, Uploader::FromAlbum);
    QVERIFY(stand.chooses({1, 2}) && stand.phone.sees("upload progress"));
    stand.navigation->popToRoot(false);
    QVERIFY(stand.phone.losesSight("upload progress"));
    // Ends the uploads that were still hanging. Their tasks have to leave the pool without a
    // message or an overlay, since the screen that asked is no longer there.
    stand.platform.close();
    QTRY_VERIFY(ZenvorUploadPool::shareInstance().taskDic().isEmpty());
    QVERIFY(Hud::texts().isEmpty() && stand.phone.window()->overlays().isEmpty());
}

// The form that would have got their addresses is gone.
void TestContribution::photosOfAnEndedRunAreDropped()
{
    ContributionStand stand;
    fillAlbum(2);
    // A task and a file that are not the uploader's own, to show that its cleaning spares them.
    const ZenvorUploadCenterApi somebodyElses("/nowhere", "other.jpg", "other", nullptr);
    QVERIFY(Files::replace(Files::caches() + "/other.jpg", "a"));
    stand.platform.fail("UploadFile", {platform::Failure::Silence});
    Uploader::photoUpLoadWithCurentViewController(stand.pushClient(), {}, Uploader::FromAlbum);
    QVERIFY(stand.chooses({1, 2}));
    // Both uploads have to be under way before the run ends, or the pool would not yet hold their
    // tasks.
    QTRY_COMPARE(stand.platform.requests("UploadFile").size(), 2);
    // Acts out the end of a run: to the background, then both shared objects dropped. The pool is
    // then read from what was saved and holds 3 tasks, the two photos and the other one, with 3
    // files beside them.
    AppState::pretend(AppState::State::Background);
    delete Uploader::sharePhotoAddWatermark();
    ZenvorUploadPool::forget();
    QCOMPARE(ZenvorUploadPool::shareInstance().taskDic().size(), 3);
    QCOMPARE(stand.storedFiles().size(), 3);

    // Called for its effect: creating the uploader anew drops the tasks and files that its last
    // run left behind.
    Uploader::sharePhotoAddWatermark();
    QCOMPARE(ZenvorUploadPool::shareInstance().taskDic().keys(), QStringList{"other"});
    QCOMPARE(stand.storedFiles(), QStringList{"other.jpg"});
}

void TestContribution::albumAndCameraSayWhyTheyDoNotOpen()
{
    ContributionStand stand;
    PictureClient *client = stand.pushClient();
    const auto ask = [&](int source) { Uploader::photoUpLoadWithCurentViewController(client, {}, source); };
    // Access is granted here, so the alert is about the device, which has no camera without a file
    // to play. The denied access below leads to a different text.
    ask(Uploader::FromCamera);
    QCOMPARE(stand.alert(), "提示/当前设备不支持拍摄功能");
    Camera::setAccess(Access::Denied);
    ask(Uploader::FromCamera);
    QCOMPARE(stand.alert(), "提示/请在设备的\"设置-隐私-相机\"中允许访问相机。");
    PhotoAlbum::setAccess(Access::Denied);
    ask(Uploader::FromAlbum);
    QVERIFY(stand.alert().startsWith("无法访问相册/"));
    // Restricted access and the unknown source 3 both do nothing: no alert, and no screen above
    // the client.
    Camera::setAccess(Access::Restricted);
    ask(Uploader::FromCamera);
    ask(3);
    QVERIFY(!Alert::current() && client->isOnTop());
}

void TestContribution::theHandBackCannotLeaveItsText()
{
    // The size is added to the address as parameters, and the name gets its ending. The whole is
    // JSON inside a JavaScript string, so the text has to be escaped for both.
    QCOMPARE(
        ContentManagerViewController::handBack("http://f/Get?fileURL=a%2Fb", "N", {640, 480}),
        "window.uploadPic('{\"Url\":\"http://f/Get?fileURL=a%2Fb&amp;widht=640&amp;height=480\",\"Name\":\"N.jpg\"}');");
    QJSEngine engine;
    // Stands for the page: uploadPic parses its text just as a form would, and leaves the result
    // in got.
    engine.evaluate("var got, window = {uploadPic: text => got = JSON.parse(text)}");
    // The quote and bracket would end the call and set got to 1, the line break and U+2028 can
    // break a string literal, and %1 and %@ would be taken for placeholders if the text were put
    // in by formatting. The name must come out unchanged.
    const QString hostile = u"');got=1;//\"\\\n\u2028%1%@"_s;
    QVERIFY(!engine.evaluate(ContentManagerViewController::handBack(hostile, hostile, {1, 1})).isError());
    QCOMPARE(engine.evaluate("got.Name").toString(), hostile + ".jpg");
}

void TestContribution::theFormIsAskedForWithTheReadersIdentity()
{
    ContributionStand stand;
    QVERIFY(stand.logIn());
    // An owner id with an ampersand, for one answer, to see that values are encoded in the
    // address: a&b has to become a%26b, just as c=d becomes c%3Dd.
    stand.platform.fail("GetAppOwnerType",
                        {platform::Failure::Body, 200, R"({"OwnerType":1,"OwnerId":"a&b"})"}, 1);
    stand.show(ContributionLevel::FromList, "c=d");
    QVERIFY(stand.showsForm() && stand.becomes("document.adoptedStyleSheets.length", 1));
    const platform::Request request = stand.platform.requests("FromApp").value(0);
    // Compared as one string, which also shows that the body is empty: the content type follows
    // directly on POST.
    QCOMPARE(request.method + request.body + request.header("Content-Type"), "POSTtext/html; charset=utf-8");
    QVERIFY(!request.header("ApplicationContext").isEmpty());
    QVERIFY(request.query.startsWith("orgId=a%26b&paperId=") && request.query.endsWith("&fm=2&fid=c%3Dd"));
    QCOMPARE(QUrlQuery(request.query).queryItemValue("sessionId"), session()->getSessionId());

    // A refusal leaves the form as it is.
    stand.page->page()->runScript("content.value = '正文'; send.click()");
    QCOMPARE(stand.alert(), "提示信息/请选择栏目");
    // The text is still there and the button can be pressed again: 正文 followed by disabled being
    // false.
    QVERIFY(stand.becomes("content.value + send.disabled", "正文false"));
    // The page asks the app to close through an address with a scheme of its own. It must be heard
    // from a frame too, not just from the main document.
    stand.page->page()->runScript(
        "const frame = document.createElement('iframe'); document.body.append(frame);"
        "frame.src = 'wvjbschemeCloseContributorsId://close'");
    QTRY_COMPARE(stand.closings, QStringList{"menu"});
}

void TestContribution::anExpiredSessionIsRenewedForTheForm()
{
    ContributionStand stand;
    QVERIFY(stand.logIn());
    stand.platform.expireSessions();
    // Fails the first request for the form alone, so that the reload by tapping can succeed.
    stand.platform.fail("FromApp", {platform::Failure::NoAnswer}, 1);
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.phone.sees("数据加载失败啦！点击页面刷新") && stand.phone.sees("back"));
    stand.phone.picture("contribution-fails");
    // Expires once more, as the renewal for the first attempt must not be taken as good for the
    // second.
    stand.platform.expireSessions();
    QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新") && stand.showsForm());
    // Includes the request that got no answer: the owner has to be known before the form is asked
    // for, also on the first attempt.
    for (const platform::Request &request : stand.platform.requests("FromApp"))
        QVERIFY(!QUrlQuery(request.query).queryItemValue("orgId").isEmpty());
    const platform::Request request = stand.platform.requests("FromApp").last();
    QCOMPARE(QUrlQuery(request.query).queryItemValue("sessionId"), session()->getSessionId());
}

void TestContribution::theFormOutlivesItsSession_data()
{
    QTest::addColumn<QString>("send");
    // This row uses the form's own button. The scripts run where given holds the expired session's
    // id.
    QTest::newRow("the local platform's") << "title.value = '晚霞'; send.click()";
    // Another platform's form sends in its own way.
    const QString open = "const call = new XMLHttpRequest(); call.open('POST', '/MApp/SaveContribution%1);"
                         "call.setRequestHeader('X-Title', '晚霞'.length); call.send(%2)";
    QTest::newRow("a request's text") << open.arg("'", "'sessionId=' + given");
    QTest::newRow("a request's address") << open.arg("?sessionId=' + given", "");
    QTest::newRow("fields") << "const fields = new FormData(); fields.set('sessionId', given);"
                               "fetch('/MApp/SaveContribution', {method: 'POST', body: fields})";
    // It goes out once only, and a field hides the form's own action.
    const QString form = "document.body.innerHTML = `<form method=post action=/MApp/SaveContribution "
                         "onsubmit='return !this.isSent && (this.isSent = true)'><input name=action>"
                         "<input name=sessionId value=${given}><button name=way value=1>`;";
    // A click passes through onsubmit and sends the button's way=1. The handler refuses a second
    // time, so a form held back for the renewal cannot simply be submitted through it again.
    QTest::newRow("a form of HTML") << form + "document.querySelector('button').click()";
    // submit() calls no onsubmit and sends no button, so way=1 must not appear here.
    QTest::newRow("a form that a script sends") << form + "document.forms[0].submit()";
}

// It only knows the session that its address had.
void TestContribution::theFormOutlivesItsSession()
{
    QFETCH(QString, send);
    ContributionStand stand;
    const QByteArray given = stand.outlastsItsSession();
    QVERIFY(!given.isEmpty());
    // The form keeps its id in a data attribute beside the album button. The braces give given a
    // scope of its own, apart from the page's names.
    stand.page->page()->runScript("{ const given = album.parentNode.dataset.session;" + send + "}");
    QTRY_COMPARE(stand.platform.requests("SaveContribution").size(), 1);
    const platform::Request request = stand.platform.requests("SaveContribution").first();
    // The id travels in the address in some rows and in the body in others, so both are searched.
    const QByteArray sent = request.query + request.body;
    QVERIFY(sent.contains(session()->getSessionId().toUtf8()) && !sent.contains(given));
    QCOMPARE(request.header("X-Title"), send.contains("X-Title") ? "2" : "");
    // Holds for the clicked HTML form alone: the local form's row has a click but no way, and the
    // row with submit() has way but no click.
    QCOMPARE(sent.contains("way=1"), send.contains("click()") && send.contains("way"));
}

void TestContribution::theFormIsKnownAlsoAfterItWasSentOnToHttps()
{
    ContributionStand stand;
    const QByteArray given = stand.outlastsItsSession();
    QVERIFY(!given.isEmpty() && stand.comesEncrypted());
    // The address is given in full, since a relative one would now lead to https. The form has no
    // fields, so the session goes along in the query.
    stand.submitTo(Endpoints::base("news") + "/MApp/SaveContribution?${location.search}");
    QTRY_COMPARE(stand.platform.requests("SaveContribution").size(), 1);
    const QByteArray sent = stand.platform.requests("SaveContribution").first().query;
    QVERIFY(sent.contains(session()->getSessionId().toUtf8()) && !sent.contains(given));
}

// A form of HTML is followed by a page that says whether it has arrived.
void TestContribution::theFormsAnswerClosesIt()
{
    ContributionStand stand;
    // The answer lies beside the form under /MApp/ and closes through the same scheme as the form
    // itself.
    stand.platform.services().onOpen("news:/MApp/Saved", [](const platform::Call &) {
        return platform::Reply::page("<a href='wvjbschemeCloseContributorsId://close'>投稿已收到</a>");
    });
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.showsForm());
    stand.page->page()->runScript("location = '/MApp/Saved'");
    // Gives 0 until the link has been parsed and the path after that, so the click below finds its
    // link.
    QVERIFY(stand.becomes("document.links.length && location.pathname", "/MApp/Saved"));
    // The answer brings its own way out, so the native back button stays away as it does for the
    // form.
    QVERIFY(stand.phone.losesSight("back"));
    stand.page->page()->runScript("document.links[0].click()");
    QTRY_COMPARE(stand.closings, QStringList{"menu"});
}

void TestContribution::aFormThatWaitsForNobodySendsAgain()
{
    ContributionStand stand;
    const QByteArray given = stand.outlastsItsSession();
    QVERIFY(!given.isEmpty());
    // With false as the third argument the call is synchronous and cannot wait until the session
    // is renewed, so it may go out with the old id. It is repeated until the last request recorded
    // no longer carries that id.
    const auto arrives = [&] {
        stand.page->page()->runScript(
            "{ const call = new XMLHttpRequest(); call.open('POST', '/MApp/SaveContribution', false);"
            "call.send('sessionId=' + album.parentNode.dataset.session) }");
        const QList<platform::Request> sent = stand.platform.requests("SaveContribution");
        return !sent.isEmpty() && !sent.last().body.contains(given);
    };
    QVERIFY(Phone::waitFor(arrives));
}

void TestContribution::onlyTheFormsWriterLendsItHisSession()
{
    ContributionStand stand;
    // Puts on the form's path with the same query and asks for a renewal, so that by its address
    // alone it could be taken for the form.
    stand.platform.services().onOpen("news:/view/Article", [](const platform::Call &) {
        return platform::Reply::page(
            "<script>history.replaceState(null, '', '/MApp/FromApp' + location.search);"
            "location = 'wvjbschemeRenewSessionID://ask'</script><iframe></iframe>");
    });
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.showsForm());
    // A page is given the session through a function that it has under a secret name.
    const QString ways = "Object.getOwnPropertyNames(%1).filter(name => /^[0-9a-f]{32}$/.test(name)).length";
    QVERIFY(stand.becomes(ways.arg("window"), 1));

    const QByteArray given = session()->getSessionId().toUtf8();
    // Another account logs in while the form of the first reader stands open.
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ye@example.com", "lanwan2");
    QVERIFY(Phone::waitFor([&] { return session()->getSessionId().toUtf8() != given; }) && stand.settles());
    stand.page->page()->runScript("send.click()");
    QTRY_COMPARE(stand.platform.requests("SaveContribution").size(), 1);
    // The form goes on with the id that it was given. The new reader's session must not be put
    // into what the first one wrote.
    QVERIFY(stand.platform.requests("SaveContribution").first().body.contains(given));

    stand.submitTo("/view/Article${location.search}");
    QVERIFY(stand.becomes("frames.length && location.pathname", "/MApp/FromApp"));
    // Loads the real form into a frame of the other page. Neither that page nor the frame may have
    // the function, so the two counts add up to 0.
    stand.page->page()->runScript("document.querySelector('iframe').src = location.href");
    QVERIFY(stand.becomes("frames[0].document.body?.innerText.includes('我要投稿')", true));
    QVERIFY(stand.becomes(ways.arg("window") + " + " + ways.arg("frames[0]"), 0));
}

// A page that has come to the form's place can put on its address, and be written anew there.
void TestContribution::whatTakesTheFormsPlaceIsLentNothing()
{
    ContributionStand stand;
    // Takes the form's address with guess for a session, then replaces its own document through a
    // javascript: address. The new text sends guess every 100 milliseconds. The closing tag is
    // split in two, since the parser would otherwise end the outer script there.
    stand.platform.services().onOpen("news:/view/Article", [](const platform::Call &) {
        return platform::Reply::page(
            "<script>const form = new URL(document.referrer); form.searchParams.set('sessionId', 'guess');"
            "history.replaceState(null, '', form);"
            "const theft = 'setInterval(() => fetch(`/view/Stolen?guess`), 100)';"
            "location = 'javascript:' + JSON.stringify(`<script>${theft}<` + '/script>')</script>");
    });
    stand.platform.services().onOpen("news:/view/Stolen",
                                     [](const platform::Call &) { return platform::Reply::page("thanks"); });
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.showsForm());
    stand.submitTo("/view/Article");
    // Several requests are awaited, so that an id lent some time after the document was replaced
    // would be seen as well.
    QTRY_VERIFY(stand.platform.requests("Stolen").size() > 5);
    // If the page were served like the form, guess would be exchanged for the real id.
    for (const platform::Request &request : stand.platform.requests("Stolen"))
        QCOMPARE(request.query, "guess");
}

void TestContribution::linksOpenInABrowserOfTheirOwn()
{
    ContributionStand stand;
    stand.platform.services().onOpen("partner:/rules", [](const platform::Call &) {
        return platform::Reply::page("<title>rules</title>");
    });
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.showsForm());
    const QString address = u"http://partner.localhost:%1/rules"_s.arg(stand.platform.port());
    // A link may replace the page or open a window. Both have to end in the browser page, and the
    // title typed before shows that the form was not loaded anew.
    for (const QString way : {"location = '%1'", "open('%1')"}) {
        stand.page->page()->runScript(u"title.value = 'kept';"_s + way.arg(address));
        QVERIFY(stand.phone.sees("browser page") && stand.phone.tap("关闭"));
        QVERIFY(stand.phone.losesSight("browser page") && stand.becomes("title.value", "kept"));
    }
    // Opening the links must not have cost the form its renewal.
    QVERIFY(stand.sendsAfterItsSession());
}

// The service found a fault in what was sent, and its page leads back.
void TestContribution::theFormSendsAgainAfterAPageBesideIt()
{
    ContributionStand stand;
    stand.platform.services().onOpen("news:/MApp/Refused", [](const platform::Call &) {
        return platform::Reply::page("<a href='javascript:history.back()'>返回</a>");
    });
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.showsForm());
    stand.submitTo("/MApp/Refused");
    QVERIFY(stand.becomes("document.links.length && location.pathname", "/MApp/Refused"));
    // The way back goes through the page's history and not through show(), so the form has to be
    // recognised once more on its return.
    stand.page->page()->runScript("document.links[0].click()");
    QVERIFY(stand.becomes("!!window.uploadPic", true));
    QVERIFY(stand.sendsAfterItsSession());
}

void TestContribution::aClosedFormSendsNothing()
{
    ContributionStand stand;
    QVERIFY(!stand.outlastsItsSession().isEmpty());
    // Holds back the answers to all requests, which keeps the renewal open while the form is
    // closed.
    stand.platform.fail("*", {platform::Failure::Late});
    // Empties the record, so that the wait below ends with the request that the click causes.
    stand.platform.forgetRequests();
    stand.page->page()->runScript("title.value = '晚霞'; send.click()");
    QTRY_VERIFY(!stand.platform.requests().isEmpty()); // its session is being renewed
    stand.page->page()->runScript("document.getElementById('close').click()");
    QTRY_COMPARE(stand.closings, QStringList{"menu"});

    stand.platform.heal();
    // The renewal succeeds after the form was closed. What was waiting for it must then not be
    // sent.
    stand.platform.sendLateAnswers();
    bool isRenewed = false;
    // Its callback shows that the renewal is over. Without that, the empty list of requests below
    // could just mean that it was too early to look.
    session()->renewIfExpired(&stand, [&] { isRenewed = true; });
    QVERIFY(Phone::waitFor([&] { return isRenewed && !stand.page; }));
    QVERIFY(stand.platform.requests("SaveContribution").isEmpty() && !Alert::current());
}

void TestContribution::fromTheBarItAsksForAnOfficialLogin()
{
    ContributionStand stand;
    std::function<void()> back;
    // Keeps the function that the login gets for turning back. Calling it plays a reader who does
    // not log in, and has to lead home.
    AccountDoors::open().loginWithBack = [&](ViewController *, const auto &given) { back = given; };
    stand.show(ContributionLevel::FromBar);
    QVERIFY(back);
    back();
    QCOMPARE(stand.closings, {"home"});

    // Without an answer about the owner the form is still asked for, with an empty orgId.
    stand.platform.fail("GetAppOwnerType", {platform::Failure::Status});
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromBar); // the menu does so
    QVERIFY(stand.showsForm());
    // One request in all: the attempt without an official login did not ask for the form.
    QCOMPARE(stand.platform.requests("FromApp").size(), 1);
    const QByteArray query = stand.platform.requests("FromApp").first().query;
    QVERIFY(query.startsWith("orgId=&") && query.endsWith("&fid=") &&
            query.contains(session()->getUserID().toUtf8()));
}

void TestContribution::withoutTheFormThereIsAWayOut_data()
{
    QTest::addColumn<int>("failure");
    QTest::newRow("no answer") << int(platform::Failure::NoAnswer);
    QTest::newRow("a gateway's page") << int(platform::Failure::Html);
    // No failure is set up for -1, so the platform answers with its own error page.
    QTest::newRow("the error page") << -1;
}

void TestContribution::withoutTheFormThereIsAWayOut()
{
    QFETCH(int, failure);
    ContributionStand stand; // the platform knows no anonymous contributor
    if (failure >= 0) stand.platform.fail("FromApp", {platform::Failure::Kind(failure)});
    stand.show(ContributionLevel::FromList);
    // Set up right after show(), so that it does not miss the end of the load, which comes later
    // through the event loop.
    QSignalSpy ended(stand.page->page(), &WebPage::loadFinished);
    QVERIFY(Phone::waitFor([&] { return !ended.isEmpty(); }));
    // Waits until the gateway's page answers a script, so that the picture and the tap come after
    // it is there.
    if (failure == platform::Failure::Html) QVERIFY(stand.becomes("1", 1));
    stand.phone.picture("contribution-without-form");
    // The error page speaks through an alert, whose button closes the screen. Without one the
    // native back button is the way out, and both lead to the menu.
    if (failure < 0)
        QCOMPARE(stand.alert(), "对不起/系统出错啦");
    else
        QVERIFY(stand.phone.tap("back"));
    QCOMPARE(stand.closings, QStringList{"menu"});
}

void TestContribution::onlyTheFormIsServed_data()
{
    QTest::addColumn<QString>("host");
    QTest::addColumn<QString>("path");
    QTest::addColumn<bool>("isEncrypted");
    QTest::newRow("a partner's page") << "partner"
                                      << "/greedy" << false;
    QTest::newRow("an article under the form's address") << "news"
                                                         << "/greedy" << false;
    // Anybody on the network can answer there.
    QTest::newRow("a page beside it that is no longer encrypted") << "news"
                                                                  << "/MApp/greedy" << true;
}

void TestContribution::onlyTheFormIsServed()
{
    QFETCH(QString, host);
    QFETCH(QString, path);
    QFETCH(bool, isEncrypted);
    ContributionStand stand;
    // The page takes the form's address and counts in got how often it is handed a picture.
    stand.platform.services().onOpen(host + ':' + path, [](const platform::Call &) {
        return platform::Reply::page("<body><script>history.replaceState(null, '', '/MApp/FromApp');"
                                     "var got = 0; uploadPic = () => ++got</script>");
    });
    QVERIFY(stand.logIn());
    stand.show(ContributionLevel::FromList);
    QVERIFY(stand.showsForm() && (!isEncrypted || stand.comesEncrypted()));
    // First the counterpart: the real form does get the picture, so the 0 below is not due to a
    // call that has no effect.
    stand.page->photoUpLoadFinishWithUrl("", "mine", {1, 1});
    QVERIFY(stand.becomes("document.images[0].alt", "mine.jpg"));

    stand.submitTo(u"http://%1.localhost:%2%3"_s.arg(host).arg(stand.platform.port()).arg(path));
    // The other page has loaded, and the back button has returned because the form is no longer in
    // view.
    QVERIFY(stand.becomes("window.got", 0) && stand.phone.sees("back"));
    // Handed over just as before, but got has to stay at 0.
    stand.page->photoUpLoadFinishWithUrl("", "mine", {1, 1});
    stand.page->page()->runScript("location = 'wvjbschemeUploadImgID://album';"
                                  "document.createElement('iframe').src = 'wvjbschemeUploadImgID://album'");
    QVERIFY(stand.becomes("'got ' + got", "got 0"));
    // The request for the album has opened nothing either.
    QVERIFY(stand.page->isOnTop());
}

// The moc output is included below because the class with Q_OBJECT is declared in this source and
// not in a header.
NEWS_TEST(TestContribution)
#include "tst_contribution.moc"
