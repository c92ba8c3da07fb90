/*
 * Publishes a post with photos and follows it into the feed, past a login and a stopped platform.
 * Four photos are chosen and one is removed, and the remaining three must survive both
 * interruptions together with the text. The steps build on one another: the album and the camera
 * are filled before the app starts, and the final count of the album relies on that.
 */
#include "../../core/AlbumSupport.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <kit/device/Camera.h>
#include <kit/device/PhotoAlbum.h>

using namespace HomeStory;

namespace {

// Taps in the order of the list and stops at the first name that cannot be tapped.
bool tapsAll(Story &phone, const QStringList &names)
{
    return std::ranges::all_of(names, [&](const QString &name) { return phone->tap(name); });
}

} // namespace

// A reader publishes a post with photos in the square, and looks at them there.
class TestPublishStory : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void aPostOutlastsAFailureAndHeadsTheFeed();
};

void TestPublishStory::aPostOutlastsAFailureAndHeadsTheFeed()
{
    const QString words = u"江边的#晚霞#"_s;
    Story phone;
    Camera::playFile(fillAlbum(6, {1200, 900}).last());
    QVERIFY(startsAtHome(phone) && tapsAll(phone, {"menu:广场", "publish"}) && phone->holds("发送"));
    // With nothing written yet, the item around the send button must be disabled.
    QVERIFY(phone->losesSight("menu:首页") &&
            !phone->item("发送")->parentItem()->property("enabled").toBool());
    QVERIFY(phone->type("post text", words));
    QVERIFY(tapsAll(phone, {"添加照片", "从相册选择", "照片1", "照片2", "照片3", "(完成3/9)"}));
    QVERIFY(tapsAll(phone, {"添加照片", "拍照", "快门"}) && phone->sees("已选照片4"));
    // The photos behind the removed one move up. Of four the second goes, so the fourth is now the
    // third, and no fourth may be left.
    QVERIFY(tapsAll(phone, {"已选照片2", "删除照片"}) && Phone::waitFor([] { return !Alert::current(); }));
    QVERIFY(phone->tap("back") && phone->holds("已选照片3") && !phone->item("已选照片4"));
    QVERIFY(phone->tap("back") && phone->sees("退出此次编辑?") && phone->tap("取消"));
    // Sending while logged out only leads to the login, so the post has to be sent again below.
    QVERIFY(phone->tap("发送") && logsIn(phone));

    phone.platform.close();
    QVERIFY(phone->tap("发送") && phone->sees("当前网络未连接，您只能使用部分功能"));
    QVERIFY(phone->sees(words) && phone->sees("已选照片3"));
    phone->picture("publish-offline");
    // Listens on the same port as before, where the running app still looks for the platform.
    QVERIFY(phone.platform.listen(phone.platform.port()));
    QVERIFY(phone->tap("发送") && phone->losesSight("publish screen") && phone->holds("square feed"));

    phone->swipe({160, 120}, {160, 420});
    QVERIFY(phone->holds(words));
    phone->picture("publish-in-the-feed");
    // Climbs from the text to the item of the whole post, and ends with null if there is none.
    const QQuickItem *post = phone->item(words);
    while (post && !post->objectName().startsWith("post:")) post = post->parentItem();
    QVERIFY(post);
    QList<QQuickItem *> photos;
    // Searches level by level and does not look inside a photo. Photos on the same level keep
    // their order, so photos[1] is the second.
    for (QList<QQuickItem *> open = post->childItems(); !open.isEmpty();) {
        QQuickItem *item = open.takeFirst();
        item->objectName().startsWith("photo:") ? photos.append(item) : open.append(item->childItems());
    }
    QCOMPARE(photos.size(), 3);

    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, photos[1]->mapToScene({20, 20}).toPoint());
    QVERIFY(phone->holds("查看图片") && phone->holds("current picture"));
    QVERIFY(Phone::waitFor([&] { return phone->item("current picture")->property("loaded").toBool(); }));
    QVERIFY(tapsAll(phone, {"图片菜单", "保存到手机"}) && phone->sees("已保存"));
    // The saved picture is 640 wide, not 1200 as asked of fillAlbum().
    QCOMPARE(Photos::sizeOf(PhotoAlbum::pictures().first()).width(), 640);
    // Six from fillAlbum() and the one just saved. The camera's shot added none.
    QCOMPARE(PhotoAlbum::pictures().size(), 7);
}

NEWS_TEST(TestPublishStory)
#include "tst_publishstory.moc"
