/*
 * Drives the publish screen and its photo picker, preview, topic picker and viewer through a
 * simulated phone, down to the requests the service receives. PublishStand opens the screen with
 * ten photos in the album and collects the posts that its completion handler reports. A send
 * uploads the photos one after another and then makes one request for the post; tests break this
 * chain at different points and look at the toasts, the requests and what the screen kept. A
 * failure has to be scripted before the send, and forget() called before the requests of a second
 * try are read.
 */
#include "../../core/AlbumSupport.h"
#include "../../core/UploadSupport.h"
#include "../../session/SessionStand.h"
#include "Phone.h"

#include <QAbstractItemModelTester>
#include <QDir>
#include <QInputMethodEvent>
#include <core/doors/AccountDoors.h>
#include <kit/device/Camera.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>
#include <kit/screens/NavigationController.h>
#include <session/SilentLogin.h>
#include <square/HDSquare.h>
#include <square/publish/HDPublishViewController.h>
#include <square/publish/HDSeeUserPhotosViewController.h>
#include <square/publish/HDTopicPickerViewController.h>
#include <square/publish/HDUploadCenter.h>
#include <square/publish/PostSending.h>
#include <square/viewer/HDMicroPhotoViewController.h>

namespace {

// The screen's own words for a failed send, expected where the service gave no message that could
// be shown.
const QString wentWrong = u"发布广场内容异常，请稍后再试"_s;

// The publish screen over an empty one, with ten photos in the album.
class PublishStand : public SessionStand
{
public:
    PublishStand()
    {
        // Doors are shared by the whole program, so those opened by an earlier test are closed
        // before the screen can use one.
        Doors::closeAll();
        if (!launch()) qFatal("nobody is logged in");
        // Set before the push, so that no post can be missed. The flag is ignored: a test reads
        // success from posts being filled.
        screen->setPublishMessageComplete([this](bool, const HDNoticeMain &post) { posts += post; });
        navigation->push(screen, false);
    }
    // Alerts are shared too. The loop is needed because another one may be current after the first
    // is dismissed, and a leftover would cover the next test.
    ~PublishStand() override
    {
        while (Alert::current()) Alert::current()->dismiss();
    }

    // launch() is not yet the official login that sending requires; without this call a send asks
    // for a login. Returns once the login is official and the stand has settled.
    bool logIn()
    {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
        return Phone::waitFor([] { return session()->isUserOfficialLogin(); }) && settles();
    }
    // Taps in the given order and stops at the first name that cannot be tapped.
    bool taps(const QStringList &names)
    {
        return std::ranges::all_of(names, [this](const QString &name) { return phone.tap(name); });
    }
    // Hands photos to the screen directly, without the picker. Places count from 0, while the
    // picker's names count from 1: place 2 is "照片3".
    void give(const QList<int> &places)
    {
        ChosenPhotos photos;
        for (const int place : places) photos += HDSelectImage::fromAlbum(album[place]);
        screen->getUserSelectedPhotos(photos);
    }
    // By their places in the album, once the screen is on top again.
    QList<int> chosen()
    {
        QList<int> places;
        // -2 says that the screen never came back on top. It differs from -1, which indexOf gives
        // for a photo that is not in the album.
        if (!Phone::waitFor([this] { return screen->isOnTop(); })) return {-2};
        for (const HDSelectImage &photo : screen->userPhotos()) places += int(album.indexOf(photo.url));
        return places;
    }
    bool canSend() const { return screen->nav()->part(CustomNav::Right)->isEnabled(); }
    bool isPublished()
    {
        // The handler's report is the sign of success, so this also waits for the service's
        // answer, not just for the request.
        return Phone::waitFor([this] { return !posts.isEmpty(); });
    }
    QJsonValue sent() const
    {
        // Reads the first such request since the last forget(), and is undefined if there was
        // none. After a failed try, forget() has to come first or the old request is read again.
        return QJsonDocument::fromJson(platform.requests("AddKQSPicText").value(0).body)["dto"];
    }
    // The same, of the photos that the post names.
    QList<int> sentPhotos() const
    {
        QList<int> places;
        // An uploaded file no longer has its album address, so the photo is recognised by its
        // width: the one at place 2 is 398 wide, and 400 - 398 = 2.
        for (const QString &address : sent()["PhotoUrl"].toString().split(','))
            places += 400 - QImage::fromData(downloaded(address)).width();
        return places;
    }

    QStringList album = fillAlbum(10);
    QList<HDNoticeMain> posts;
    // Has to stay above phone, whose initialiser uses it. The empty controller is what remains
    // when the publish screen closes.
    NavigationController *navigation = new NavigationController(new ViewController);
    // A QPointer, because the navigation can delete the screen while the stand still exists.
    QPointer<HDPublishViewController> screen = new HDPublishViewController;
    Phone phone{navigation};
};

} // namespace

// Writing and sending a post of the square, and the screens for its photos and topics.
class TestPublishing : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        // Access and camera file are global and are changed by some tests. Without a file the
        // camera fails to start, which noticesOfAlbumAndCameraCloseNothing relies on.
        PhotoAlbum::setAccess(Access::Authorized);
        Camera::playFile({});
    }

private Q_SLOTS:
    void topicsStandBetweenTwoSigns();
    void aFileGoesInBlocksEachTriedThreeTimes();
    void theTextDecidesAboutSendingAndLeaving();
    void whatIsBeingComposedIsSentToo();
    void aPostGoesOutOnceWithItsPhotosInOrder();
    void theCamerasPhotosEndWithTheApp();
    void aFailedSendKeepsEverything_data();
    void aFailedSendKeepsEverything();
    void aMissingPhotoIsSaid();
    void anExpiredSessionHoldsNothingUp();
    void photosOnTheirWayCanBeCalledBack();
    void aPostOnItsWayIsWaitedFor();
    void nobodyElsePublishesThePost();
    void thePickerCountsEarlierPhotosAndStopsAtNine();
    void noticesOfAlbumAndCameraCloseNothing();
    void thePreviewDeletesThePhotoOnDisplay();
    void topicsAreKeptSearchedAndPicked();
    void theViewerSavesOnlyWhatHasArrived();
};

void TestPublishing::topicsStandBetweenTwoSigns()
{
    // The signs are part of the topic, and a topic that occurs twice is listed twice.
    QCOMPARE(
        QJsonDocument(PostSending::splitTopics("#a#和#话题#\n#a#").toArray()).toJson(QJsonDocument::Compact),
        "[{\"Topic\":\"#a#\"},{\"Topic\":\"#话题#\"},{\"Topic\":\"#a#\"}]");
    // Nothing between the signs, a space, punctuation or an accented letter makes no topic, and
    // the result is then null, not an empty list.
    for (const char *text : {"", "##", "#a b#", "#你好，世界#", "#é#"})
        QVERIFY2(PostSending::splitTopics(text).isNull(), text);
}

void TestPublishing::aFileGoesInBlocksEachTriedThreeTimes()
{
    SessionStand stand;
    QString address;
    // Gives the outcome with the number of upload requests it took, such as "ok after 2", or an
    // empty string if no answer comes. The address is kept outside for the checks that follow.
    const auto upload = [&](const std::optional<QByteArray> &bytes, double step) {
        QString outcome;
        stand.forget();
        HDUploadCenter::uploadWithFileData(
            bytes, {}, step, &stand, [&](bool ok, const QString &, const QString &at) {
                address = at;
                outcome = u"%1 after %2"_s.arg(ok ? "ok" : "failed")
                              .arg(stand.platform.requests("UploadFile").size());
            });
        return Phone::waitFor([&] { return !outcome.isEmpty(); }) ? outcome : QString();
    };
    // These steps are unusable as block sizes and are replaced. 51,201 bytes then take two
    // requests, so the substitute is at most 51,200 bytes.
    for (const double step : {0.0, 0.5, -5.0, 2e6}) QCOMPARE(upload(noise(51'201), step), "ok after 2");
    // The step is cut to 100 whole bytes, so 201 bytes go as 100 + 100 + 1.
    QCOMPARE(upload(noise(201), 100.9), "ok after 3");
    QVERIFY(stand.platform.requests("UploadFile").first().body.endsWith("\"UploadFileName\":\"undefine\"}}"));
    // An empty file succeeds without a request and its address is the bare download service;
    // missing bytes, further down, fail without a request.
    QCOMPARE(upload(QByteArray(), 100), "ok after 0");
    QCOMPARE(address, FileServer::downloadService());
    QCOMPARE(upload(std::nullopt, 100), "failed after 0");
    // 200 bytes are two blocks. The first fails twice and passes at its third try, the second
    // passes at once: 3 + 1 = 4.
    stand.platform.fail("UploadFile", {platform::Failure::Status}, 2);
    QCOMPARE(upload(noise(200), 100), "ok after 4");
    QCOMPARE(downloaded(address), noise(200));
    stand.platform.fail("UploadFile", {platform::Failure::Html});
    // The first block uses up its three tries, and the second is not begun.
    QCOMPARE(upload(noise(200), 100), "failed after 3");
}

void TestPublishing::theTextDecidesAboutSendingAndLeaving()
{
    PublishStand stand;
    Phone &phone = stand.phone;
    GrowingField *field = stand.screen->inputView();
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    QVERIFY(phone.sees("这一刻的想法...") && !stand.canSend());
    phone.picture("publish-empty");
    QVERIFY(phone.type("post text", "  ") && !stand.canSend());
    // Spaces alone are no post, so Return must not even ask for a login.
    phone.press(Qt::Key_Return);
    QCOMPARE(logins, 0);
    QVERIFY(phone.type("post text", "晚霞") && stand.canSend());
    QCOMPARE(field->height(), 30);
    // With real text Return sends, which leads to the login because nobody is officially logged
    // in. It must leave no line break in the field.
    phone.press(Qt::Key_Return);
    QCOMPARE(logins, 1);
    QVERIFY(!field->text().contains('\n'));

    const QString family = u"👨‍👩‍👧"_s;
    QVERIFY(phone.tap("post text"));
    // The family is one visible sign of eight UTF-16 units, three pairs and two joiners, so the
    // text has 498 + 8 = 506. A cut at 500 would split it; the sign goes as a whole and 498 units
    // remain.
    field->edited(QString(498, u'江') + family, 506);
    QVERIFY(phone.sees("分享内容最多500个字") && phone.tap("确定") && !field->isFirstResponder());
    QCOMPARE(field->text(), QString(498, u'江'));
    QCOMPARE(field->height(), 94);
    stand.give({0, 1, 2, 3, 4, 5, 6});
    phone.picture("publish-full");

    // Leaving with something written asks first: cancelling stays on the screen, confirming closes
    // it.
    QVERIFY(stand.taps({"back", "取消"}) && stand.screen->isOnTop());
    QVERIFY(stand.taps({"back", "确认"}) && phone.losesSight("publish screen"));
}

void TestPublishing::whatIsBeingComposedIsSentToo()
{
    PublishStand stand;
    QVERIFY(stand.logIn() && stand.phone.tap("post text"));
    // The words are still being composed and not yet part of the field's text. They are sent as an
    // event to the focused item, as an input method would do, and the send button has to take them
    // over.
    QInputMethodEvent composing("晚霞", {});
    QCoreApplication::sendEvent(stand.phone.view()->activeFocusItem(), &composing);
    QVERIFY(stand.phone.tap("发送") && stand.isPublished());
    QCOMPARE(stand.sent()["Content"], "晚霞");
    QCOMPARE(stand.sent()["PhotoUrl"], "");
    QVERIFY(stand.sent()["Topic"].isNull());
}

void TestPublishing::aPostGoesOutOnceWithItsPhotosInOrder()
{
    PublishStand stand;
    const QAbstractItemModelTester tester(stand.screen->photos());
    Camera::playFile(stand.album[9]);
    QVERIFY(stand.logIn() && stand.taps({"添加照片", "从相册选择", "照片3", "照片1", "(完成2/9)"}));
    // The photos stand in the order of the taps, not of the album.
    QCOMPARE(stand.chosen(), QList({2, 0}));
    // With two photos the tile for adding is third in its row; the third photo moves it to the
    // start of the next row, at 10 + 90 + 5 = 105.
    QCOMPARE(stand.screen->addTile(), QRectF(205, 10, 90, 90));
    QVERIFY(stand.screen->userPhotos()[0].localPath.contains("/Files/" + session()->getUserID() + "/image/"));
    QVERIFY(stand.taps({"添加照片", "拍照", "快门"}) && stand.phone.sees("已选照片3"));
    QCOMPARE(stand.screen->addTile(), QRectF(10, 105, 90, 90));
    QCOMPARE(stand.screen->photoScrollViewHight(), 210);

    QVERIFY(stand.phone.tap("post text"));
    stand.phone.press(Qt::Key_Return); // photos alone are a post
    // A second send while the first is on its way has to do nothing: three uploads and one post
    // are counted below.
    stand.screen->clcikSend();
    QVERIFY(stand.isPublished() && Hud::texts().isEmpty());
    QCOMPARE(stand.navigation->screens().size(), 1);
    QVERIFY(!stand.posts[0].noticeid.isEmpty() && !stand.posts[0].sendtime.isEmpty());
    // The camera played the file at place 9, so its photo has that width and is recognised as 9.
    QCOMPARE(stand.sentPhotos(), QList({2, 0, 9}));
    QCOMPARE(stand.sent()["SmPhotoUrl"], stand.sent()["PhotoUrl"]);
    QCOMPARE(stand.sent()["Source"], 9);
    QCOMPARE(stand.platform.requests("UploadFile").size(), 3);
    QCOMPARE(stand.platform.requests("AddKQSPicText").size(), 1);
}

void TestPublishing::theCamerasPhotosEndWithTheApp()
{
    PublishStand stand;
    // Counts the entries in the cache whose names begin with "shots"; one is there after the first
    // photo.
    const auto kept = [] { return QDir(Files::caches()).entryList({"shots*"}).size(); };
    Camera::playFile(stand.album[9]);
    QVERIFY(stand.taps({"添加照片", "拍照", "快门"}) && stand.phone.sees("已选照片1"));
    QCOMPARE(kept(), 1);
    // Emits the signal by name, so the clearing runs while the program goes on.
    QMetaObject::invokeMethod(qApp, "aboutToQuit"); // the screen is open, and nobody deletes it
    QCOMPARE(kept(), 0);
}

void TestPublishing::aFailedSendKeepsEverything_data()
{
    using platform::Failure;
    QTest::addColumn<QString>("function");
    QTest::addColumn<int>("failure");
    QTest::addColumn<QStringList>("toasts");
    // An empty function name means that the whole service is closed, not that one function fails.
    // The list has to match the toasts exactly, so the last row demands that none appears.
    QTest::newRow("offline") << "" << 0 << QStringList{"当前网络未连接，您只能使用部分功能"};
    QTest::newRow("no photo arrives") << "UploadFile" << int(Failure::Status) << QStringList{wentWrong};
    QTest::newRow("refused") << "AddKQSPicText" << int(Failure::RefusalWithMessage) << QStringList{"不行"};
    QTest::newRow("refused without a word")
        << "AddKQSPicText" << int(Failure::Refusal) << QStringList{wentWrong};
    QTest::newRow("a gateway's page") << "AddKQSPicText" << int(Failure::Html) << QStringList{wentWrong};
    QTest::newRow("no answer") << "AddKQSPicText" << int(Failure::NoAnswer) << QStringList();
}

void TestPublishing::aFailedSendKeepsEverything()
{
    QFETCH(QString, function);
    QFETCH(int, failure);
    PublishStand stand;
    QVERIFY(stand.logIn() && stand.phone.type("post text", " 江边 "));
    stand.give({1});
    // Status and text go along with every kind of failure; "不行" becomes a toast where the refusal
    // carries a message.
    function.isEmpty() ? stand.platform.close()
                       : stand.platform.fail(function, {platform::Failure::Kind(failure), 500, "不行"});
    stand.screen->clcikSend();
    // The PostSending object is a child of the screen for as long as a send runs. Its end is the
    // one sign common to these cases, as some give no toast.
    QVERIFY(Phone::waitFor([&] { return !stand.screen->findChild<PostSending *>(); }));
    QTEST(Hud::texts(), "toasts");
    QVERIFY(stand.posts.isEmpty() && stand.screen->isOnTop());

    stand.platform.heal();
    stand.forget();
    // The address of the service is unchanged, so it has to listen on the same port again.
    if (function.isEmpty()) QVERIFY(stand.platform.listen(stand.platform.port()));
    QVERIFY(stand.phone.tap("发送") && stand.isPublished());
    // The spaces around the words are kept, and the photo is still there without being chosen
    // again.
    QCOMPARE(stand.sent()["Content"], " 江边 ");
    QCOMPARE(stand.sentPhotos(), {1});
}

void TestPublishing::aMissingPhotoIsSaid()
{
    PublishStand stand;
    QVERIFY(stand.logIn());
    stand.give({0, 1, 2});
    // Three failures are the three tries of the first photo. The others arrive, and the post goes
    // out with places 1 and 2 and a notice about the missing one.
    stand.platform.fail("UploadFile", {platform::Failure::Status}, 3);
    QVERIFY(stand.phone.tap("发送") && stand.isPublished() && stand.phone.sees("部分图片上传失败"));
    QCOMPARE(stand.sentPhotos(), QList({1, 2}));
}

void TestPublishing::anExpiredSessionHoldsNothingUp()
{
    PublishStand stand;
    QVERIFY(stand.logIn() && stand.phone.type("post text", "晚霞"));
    // The user does nothing about it: the same tap still has to publish the post.
    stand.platform.expireSessions();
    QVERIFY(stand.phone.tap("发送") && stand.isPublished());
}

void TestPublishing::photosOnTheirWayCanBeCalledBack()
{
    PublishStand stand;
    QVERIFY(stand.logIn() && stand.phone.type("post text", "晚霞"));
    stand.give({1, 2});
    stand.platform.fail("UploadFile", {platform::Failure::Silence});
    QVERIFY(stand.phone.tap("发送"));
    // Two photos were given but one request is out, because the second waits for the first.
    QTRY_COMPARE(stand.platform.requests("UploadFile").size(), 1);
    // While photos are going up, "back" stops the send and frees the button. It neither leaves the
    // screen nor asks.
    QVERIFY(stand.phone.tap("back") && Phone::waitFor([&] { return stand.canSend(); }));
    QVERIFY(stand.screen->isOnTop() && !stand.screen->findChild<PostSending *>() && !Alert::current());
    stand.phone.picture("publish-called-back");

    stand.platform.heal();
    QVERIFY(stand.phone.tap("发送") && stand.isPublished());
    QCOMPARE(stand.sent()["Content"], "晚霞");
    QCOMPARE(stand.sentPhotos(), QList({1, 2}));
    QCOMPARE(stand.platform.requests("AddKQSPicText").size(), 1);
}

// A second try would publish it twice.
void TestPublishing::aPostOnItsWayIsWaitedFor()
{
    PublishStand stand;
    QVERIFY(stand.logIn() && stand.phone.type("post text", "晚霞"));
    stand.platform.fail("AddKQSPicText", {platform::Failure::Late});
    QVERIFY(stand.phone.tap("发送"));
    // Once this request is out the post may already exist, so "back" no longer stops the send, and
    // a further send is ignored.
    QTRY_COMPARE(stand.platform.requests("AddKQSPicText").size(), 1);
    QVERIFY(stand.phone.tap("back") && !Alert::current());
    stand.screen->clcikSend();
    stand.platform.sendLateAnswers();
    QVERIFY(stand.isPublished());
    QCOMPARE(stand.platform.requests("AddKQSPicText").size(), 1);
}

void TestPublishing::nobodyElsePublishesThePost()
{
    PublishStand stand;
    QVERIFY(stand.logIn() && stand.phone.type("post text", "晚霞"));
    stand.give({1});
    stand.platform.fail("UploadFile", {platform::Failure::Late}, 1);
    QVERIFY(stand.phone.tap("发送"));
    QTRY_COMPARE(stand.platform.requests("UploadFile").size(), 1);
    // The logout comes while the photo's answer is outstanding. When that arrives, the post must
    // not go out under whatever session follows.
    QVERIFY(session()->endOfficialLogin(false)); // the account was used elsewhere
    NotificationCenter::instance().post(Notifications::loginOut);
    stand.platform.sendLateAnswers();
    QVERIFY(Phone::waitFor([&] { return !stand.screen->findChild<PostSending *>(); }));
    QVERIFY(stand.posts.isEmpty() && stand.platform.requests("AddKQSPicText").isEmpty());
    QVERIFY(Hud::texts() == QStringList{wentWrong} && stand.screen->isOnTop());
}

void TestPublishing::thePickerCountsEarlierPhotosAndStopsAtNine()
{
    PublishStand stand;
    const QStringList toAlbum{"添加照片", "从相册选择"};
    QVERIFY(stand.taps(toAlbum + QStringList{"照片1", "back"}));
    // Leaving the picker with "back" adds nothing here, although a photo was tapped.
    QCOMPARE(stand.chosen(), {});

    stand.give({3, 4, 5, 6, 7, 8, 9});
    QVERIFY(stand.taps(toAlbum + QStringList{"照片4", "照片1", "照片2"}) && stand.phone.sees("(完成9/9)"));
    stand.phone.picture("publish-picker");
    QVERIFY(Hud::texts().isEmpty() && stand.taps({"照片4", "back"}));
    QCOMPARE(stand.chosen(), QList({4, 5, 6, 7, 8, 9, 0}));

    QVERIFY(stand.phone.sees("已选照片6"));
    // Place 9 is sixth in the list above. Its picture has to be loaded before the file is deleted,
    // so that the tile on display gives no hint of the loss.
    QTRY_VERIFY(stand.phone.item("已选照片6")->childItems().last()->property("loaded").toBool());
    QFile::remove(stand.album[9]);
    // The picker counts 7 + 2 = 9, but the photo whose file is gone is dropped at the end, which
    // leaves eight.
    QVERIFY(stand.taps(toAlbum + QStringList{"照片2", "照片3", "(完成9/9)"}));
    QCOMPARE(stand.chosen(), QList({4, 5, 6, 7, 8, 0, 1, 2}));
    stand.give({0, 1, 2, 3, 4, 5, 6, 7, 8});
    // Nine is the limit, so the tile for adding disappears.
    QVERIFY(stand.phone.sees("已选照片9") && !stand.phone.item("添加照片"));
}

void TestPublishing::noticesOfAlbumAndCameraCloseNothing()
{
    PublishStand stand;
    PhotoAlbum::setAccess(Access::Denied);
    QVERIFY(stand.taps({"添加照片", "从相册选择"}) && stand.phone.sees("无法发问相册") &&
            stand.phone.tap("OK"));
    QVERIFY(stand.taps({"添加照片", "拍照"}) && stand.phone.sees("启动相机失败") && stand.phone.tap("取消"));
    // Nothing was written or chosen, so "back" closes the screen without a question.
    QVERIFY(stand.screen->isOnTop() && stand.phone.tap("back") && stand.phone.losesSight("publish screen"));
}

void TestPublishing::thePreviewDeletesThePhotoOnDisplay()
{
    PublishStand stand;
    Phone &phone = stand.phone;
    stand.give({0, 1, 2});
    QVERIFY(phone.tap("已选照片1") && phone.holds("current picture"));
    // The pager belongs to the preview and may be used while that is open.
    const PicturePager *pager =
        qobject_cast<HDSeeUserPhotosViewController *>(stand.navigation->top())->pager();
    phone.picture("publish-preview");
    phone.swipe(-220, 0);
    QTRY_COMPARE(pager->currentIndex(), 1);
    // The notice goes away without a tap. The next step has to wait for that, as the alert would
    // take the tap.
    const auto deletes = [&] {
        return phone.tap("删除照片") && Alert::current() && phone.losesSight("图片已删除") &&
               Phone::waitFor([] { return !Alert::current(); });
    };
    QVERIFY(deletes());
    // From the middle of three, the preview steps back to the photo before; places 0 and 2 remain.
    QCOMPARE(pager->currentIndex(), 0);
    QVERIFY(phone.tap("back"));
    QCOMPARE(stand.chosen(), QList({0, 2}));
    // Deleting the last photo closes the preview, since chosen() finds the publish screen on top
    // with no tap on "back".
    QVERIFY(phone.tap("已选照片2") && deletes() && deletes());
    QCOMPARE(stand.chosen(), {});
    QVERIFY(!stand.canSend());
}

void TestPublishing::topicsAreKeptSearchedAndPicked()
{
    PublishStand stand;
    Phone &phone = stand.phone;
    // heal() removes the previous script, which was set without a count and would otherwise go on
    // answering.
    const auto answer = [&](const QString &body) {
        stand.platform.heal();
        stand.platform.fail("GetHotTopic", {platform::Failure::Body, 200, body});
    };
    answer("[{\"Topic\":\"#晚霞#\",\"TopicId\":null},{\"Topic\":\"#Ábc#\"},{\"Topic\":\"<b>#cab#\\n\\n\"}]");
    stand.screen->insertTopic();
    QVERIFY(phone.sees("热门") && phone.sees("#晚霞#") && phone.tap("back") && stand.chosen().isEmpty());
    // Written out and read back, so that the topics below must come from the stored settings and
    // not from memory.
    QVERIFY(!stand.canSend() && UserDefaults::standard().synchronize());
    UserDefaults::standard().reload();

    // Neither a list without topics nor the later null may replace the topics that were kept.
    answer("[1]");
    stand.screen->inputView()->setText("看");
    stand.screen->insertTopic();
    auto *picker = qobject_cast<HDTopicPickerViewController *>(stand.navigation->top());
    const QAbstractItemModelTester tester(picker->dataSource());
    // A request seen by the service is not yet an answer handled by the picker, so this also waits
    // until no HDHttpRequest child is left.
    const auto hasHeard = [&](int answers) {
        return Phone::waitFor([&] {
            const bool waits = std::ranges::any_of(
                picker->children(), [](QObject *child) { return child->inherits("HDHttpRequest"); });
            return !waits && stand.platform.requests("GetHotTopic").size() == answers;
        });
    };
    // One request from the first picker and one from this one; loadRequest() makes the third.
    QVERIFY(hasHeard(2));
    answer("null");
    picker->loadRequest();
    QVERIFY(hasHeard(3));
    // "AB" finds "#Ábc#", so neither case nor accent counts in the search.
    QVERIFY(phone.sees("#晚霞#") && phone.type("topic search", "AB") && phone.losesSight("#晚霞#") &&
            phone.sees("新建"));
    QCOMPARE(picker->dataSource()->count(), 2);
    phone.picture("topic-picker");
    QVERIFY(phone.tap("#Ábc#") && phone.losesSight("topic picker"));
    QCOMPARE(stand.screen->inputView()->text(), "看#Ábc#");

    stand.platform.heal();
    HDSquare::sharedHDSquare().pushTopicPickerController(stand.navigation);
    // Three topics were kept before, so more than three shows that a good answer has replaced
    // them.
    QTRY_VERIFY(HDTopicPickerViewController::readCatchTopicArray().size() > 3);
}

void TestPublishing::theViewerSavesOnlyWhatHasArrived()
{
    PublishStand stand;
    Phone &phone = stand.phone;
    const QString sea = Endpoints::base("file") + "/picture/sea-1/640x480.jpg";
    HDNoticeMain post;
    // The text "(null)" counts as no address, so the viewer turns to the small pictures.
    post.photourl = "(null)";
    post.smphoto_url =
        QStringList{stand.album[0], Endpoints::base("file") + "/picture/city-2/640x480.jpg", sea}.join(',');
    stand.forget();
    auto *viewer = new HDMicroPhotoViewController(post, 7);
    // Place 7 is beyond the three pictures and becomes the last one, 2.
    QCOMPARE(viewer->pager()->currentIndex(), 2);
    viewer->clickAddButton(); // too early: it only counts
    QVERIFY(!viewer->isMenuOpen());
    stand.navigation->push(viewer, false);
    QTRY_VERIFY(ImageStore::instance().has(sea));
    // Clicks on the menu alternate. The early one was the first, this is the second and closes,
    // and the third opens the menu now that the picture is there.
    QVERIFY(phone.tap("图片菜单") && !viewer->isMenuOpen() && phone.tap("图片菜单") &&
            phone.sees("保存到手机"));
    phone.picture("post-photos");
    // The picture on display is the one request made; its neighbour is not loaded ahead.
    QCOMPARE(stand.platform.requests().size(), 1);
    QVERIFY(phone.tap("保存到手机") && phone.sees("已保存") && !viewer->isMenuOpen());
    // Ten photos from the stand and the saved one.
    QCOMPARE(PhotoAlbum::pictures().size(), 11);

    viewer->pager()->scrollTo(0);
    viewer->clickTabMenu();
    QVERIFY(phone.sees("保存失败"));
    // A save that fails must add nothing to the album.
    QCOMPARE(PhotoAlbum::pictures().size(), 11);
    QVERIFY(phone.tap("back") && phone.losesSight("post photos"));
}

NEWS_TEST(TestPublishing)
#include "tst_publishing.moc"
