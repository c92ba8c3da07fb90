/*
 * Drives the profile screen and its text editor on a simulated phone and checks how name,
 * signature, sex and photo are saved. An edit goes from the screen through the shared ProfileSaves
 * to the platform; what was accepted is then stored on the device and announced to listeners. The
 * tests compare all of these places, since a failed or late save must leave them in agreement.
 * Saves outlive the screen that began them, so a test has to wait for the queue before it looks at
 * the result.
 */
#include "CornerStand.h"
#include "TestMain.h"

#include <QJsonDocument>
#include <QPainter>
#include <core/database/DatabaseOperation.h>
#include <core/pictures/album/AlbumPicker.h>
#include <kit/device/Camera.h>
#include <kit/storage/Files.h>
#include <profile/editing/ProfileSaves.h>
#include <profile/editing/UserInfomationViewController.h>

using platform::Failure;

namespace {

// The first two pick out the platform's requests. The third is the toast that text, sex and photo
// share when there is no network.
const QString update = "UpDateUserInfo", upload = "SetUserPhotoBase64", offline = "网络中断，请检查网络";

// The profile screen, with all that it announces.
class ProfilePhone : public CornerStand
{
public:
    // ProfileSaves is one instance for the whole program. A save still running here would reach
    // into the next test, after this phone and its platform are gone.
    ~ProfilePhone() { settles(); }

    // Observes in the name of the screen and collects each announcement from then on. Finding the
    // photo's row tells that the screen is up.
    bool open()
    {
        navigation->push(screen = new UserInfomationViewController, false);
        NotificationCenter::instance().observe(
            Notifications::refreshUserInformation, screen,
            [this](const Notification &news) { announced << news.userInfo; });
        return (*this)->holds("头像");
    }
    // The toast after saving this text; the editor is open.
    QString save(const QString &field, const QString &text)
    {
        // A step that fails gives a text no toast has, so the comparison in the test shows that
        // the editor was not there.
        return enter(field, text) && (*this)->tap("保存") ? toast() : "(no editor)";
    }
    QString chooseSex(const QString &button)
    {
        // Waiting for "取消" makes sure the sheet is open before its button is tapped.
        return (*this)->tap("性别") && (*this)->holds("取消") && (*this)->tap(button) ? toast()
                                                                                      : "(no sheet)";
    }
    // As an input method does it.
    void compose(const QString &committed, const QString &composing = {})
    {
        // The event's own text is what is still being composed; the commit string is final. It
        // goes to whatever has the focus, so a field must be in editing. Events are handled before
        // returning, so the caller sees the effect.
        QInputMethodEvent event(composing, {});
        event.setCommitString(committed);
        QCoreApplication::sendEvent((*this)->view()->activeFocusItem(), &event);
        QCoreApplication::processEvents();
    }
    bool isEditing(const QString &field) const { return (*this)->item(field)->hasActiveFocus(); }
    static bool settles()
    {
        // True once no save is running or waiting.
        return Phone::waitFor([] { return !ProfileSaves::instance().isBusy(); });
    }
    QImage photoSent() const
    {
        // Decodes the latest upload the way the platform would: JSON, then base64, then JPEG. At
        // least one upload must have been sent.
        const QJsonDocument body = QJsonDocument::fromJson(platform.requests(upload).last().body);
        return QImage::fromData(QByteArray::fromBase64(body["userPhoto"].toString().toLatin1()), "JPEG");
    }

    UserInfomationViewController *screen = nullptr;
    QList<QVariantMap> announced;
};

// A wide photo of three squares: red, green, blue.
QString storeStripes(const QString &path)
{
    QImage photo(3000, 1000, QImage::Format_RGB32);
    QPainter painter(&photo);
    // std::exchange paints at the old edge and moves it on in the same step: red from 0, green
    // from 1000, blue from 2000.
    for (int left = 0; const QColor color : {Qt::red, Qt::green, Qt::blue})
        painter.fillRect(std::exchange(left, left + 1000), 0, 1000, 1000, color);
    // The painter has to let go of the image before it is saved.
    painter.end();
    return QDir().mkpath(QFileInfo(path).path()) && photo.save(path) ? path : QString();
}

// "rg": the strongest colour at the picture's left and right edge.
QString edgesOf(const QImage &picture)
{
    QString edges;
    for (const int x : {5, picture.width() - 5}) {
        const QColor color = picture.pixelColor(x, picture.height() / 2);
        // A channel counts as strong above 200; a blurred or mixed colour gives '?'. A cut half
        // over red and half over green reads "rg".
        edges += color.red() > 200 ? 'r' : color.green() > 200 ? 'g' : color.blue() > 200 ? 'b' : '?';
    }
    return edges;
}

} // namespace

// The profile screen and its editor.
class TestProfileEditing : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Camera::playFile({}); }

private Q_SLOTS:
    void nicknameAndSignatureAreSaved();
    void refusedTextStaysAsTyped();
    void limitsSplitNoCharacterAndWaitForTheInputMethod();
    void refusedSexStaysOnScreenButGoesOutNoMore();
    void unknownFieldsStayOutOfTheRecord();
    void savesOutlastTheirScreenAndGoInTurn();
    void nothingIsStoredForAUserWhoHasLeft();
    void photoIsCutFromAlbumOrCamera();
    void onlyAnAddressCountsAsThePhoto();
};

// Follows three saves that succeed, each building on the one before, and compares the exact bodies
// sent.
void TestProfileEditing::nicknameAndSignatureAreSaved()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn() && phone.open() && phone->sees("女"));
    phone->picture("profile");
    QVERIFY(phone->tap("昵称"));
    QCOMPARE(phone.textOf("nickname"), "叶清欢");
    phone->picture("edit-nickname");
    // Blanks alone are no name and are refused before anything is sent; blanks around a name are
    // cut off.
    QCOMPARE(phone.save("nickname", "   "), "昵称不可为空");
    QCOMPARE(phone.save("nickname", "  小叶 "), "昵称保存成功");
    QVERIFY(phone->losesSight("nickname") && phone->sees("小叶"));
    const QString photo = UserControl::profileOfCurrentUser().userHeadUrl;
    // One announcement per save, with the whole profile and not just the changed field.
    QCOMPARE(phone.announced, QList<QVariantMap>({{{"Name", "小叶"},
                                                   {"HeadIcon", photo},
                                                   {"Description", "读书，种花，偶尔写信"},
                                                   {"UserSex", "女"}}}));

    QVERIFY(phone->tap("signature box"));
    // The signature has 10 characters of the 70 allowed, so 60 are left.
    QCOMPARE(phone.textOf("room"), "60");
    phone->picture("edit-signature");
    // Unlike the nickname, the signature may be empty; its box on the screen then still keeps a
    // height of 40.
    QCOMPARE(phone.save("signature", ""), "个性签名保存成功");
    QVERIFY(phone->losesSight("signature") && phone->holds("signature box"));
    QCOMPARE(phone->item("signature box")->height(), 40);
    QCOMPARE(phone.chooseSex("男"), "性别保存成功");
    QCOMPARE(phone.announced.last()["UserSex"], "男");
    // Each body repeats the fields already known, so a later save does not undo an earlier one:
    // the new name is in all three. The signature's body goes without "Sex".
    QCOMPARE(
        phone.sent(update),
        QStringList(
            {"{'userInfoDTO':{'UserName':'小叶','Sex':1,'Personalized':'读书，种花，偶尔写信','UserId':'USER'}}",
             "{'userInfoDTO':{'UserName':'小叶','Personalized':'','UserId':'USER'}}",
             "{'userInfoDTO':{'UserName':'小叶','Sex':2,'Personalized':'','UserId':'USER'}}"}));
}

void TestProfileEditing::refusedTextStaysAsTyped()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn() && phone.open() && phone->tap("昵称"));
    phone.setOnline(false);
    QCOMPARE(phone.save("nickname", "小叶"), offline);
    phone.setOnline(true);
    // Each kind of failure hits one save. The editor stays open with the text as typed, the
    // leading blank included.
    for (const Failure::Kind failure : {Failure::Refusal, Failure::Html, Failure::NoAnswer}) {
        phone.platform.fail(update, {failure}, 1);
        QCOMPARE(phone.save("nickname", " 小叶"), "昵称保存失败");
        QCOMPARE(phone.textOf("nickname"), " 小叶");
    }
    phone.answer(update, "true", 500);
    QCOMPARE(phone.save("nickname", "小叶"), "昵称保存失败");
    // From here on the device's database rejects every new profile record, so a save cannot be
    // stored.
    QVERIFY(DatabaseOperation::db().execute("create trigger full before insert on UserMessage "
                                            "begin select raise(abort, 'full'); end"));
    QCOMPARE(phone.save("nickname", "小叶"), "昵称保存失败");
    // After all the failures the screen still has the old name and nobody was told of a change.
    QVERIFY(phone.leave("nickname") && phone->sees("叶清欢") && phone.announced.isEmpty());
}

void TestProfileEditing::limitsSplitNoCharacterAndWaitForTheInputMethod()
{
    ProfilePhone phone;
    const QString twenty = u"叶"_s.repeated(20), family = "👨‍👩‍👧"; // of eight units
    QVERIFY(phone.logIn() && phone.open() && phone->tap("昵称") && phone.enter("nickname", twenty));
    // Text in composition must not be measured yet. With "子" committed there are 21 characters,
    // one too many, but "men" is still open, so neither a message nor a loss of focus may come.
    phone.compose({}, "zi");
    phone.compose("子", "men");
    QVERIFY(phone.isEditing("nickname") && Hud::texts().isEmpty());
    // Ends the composition at 22 characters; only now does the editor speak and give up the focus.
    // The surplus stays, and saving refuses it.
    phone.compose("们");
    QCOMPARE(phone.toast(), "不能超过20个字");
    QVERIFY(!phone.isEditing("nickname") && phone->tap("保存"));
    QCOMPARE(phone.toast(), "昵称不能超过20字");
    QVERIFY(phone->tap("nickname"));
    // Removes the two surplus characters, which brings the name to exactly 20.
    for (int unit = 0; unit < 2; ++unit) phone->press(Qt::Key_Backspace);
    phone->picture("edit-nickname-longest");
    phone->press(Qt::Key_Return);
    QCOMPARE(phone.toast(), "昵称保存成功");

    QVERIFY(phone->losesSight("nickname") && phone->tap("昵称") && phone.enter("nickname", ""));
    phone.compose("a\nb" + family.repeated(20));
    QCOMPARE(phone.toast(), "不能超过20个字");
    // The line break turns into a blank. Of the twenty families eight stay: 3 + 8 × 8 = 67 units,
    // and a ninth would make 75. The cut falls between whole families, never inside one.
    QCOMPARE(phone.textOf("nickname"), "a b" + family.repeated(8));

    QVERIFY(phone.leave("nickname") && phone->tap("signature box") &&
            phone.enter("signature", twenty.repeated(3)));
    // Sixty characters and one family make 68 units. The long composition does not count while it
    // is open.
    phone.compose(family, "a long composition");
    QVERIFY(phone.isEditing("signature") && Hud::texts().isEmpty());
    // A second family would need 76 units, so it is dropped as a whole rather than cut to the two
    // that fit.
    phone.compose(family);
    QCOMPARE(phone.toast(), "个性签名不能超过70字");
    QCOMPARE(phone.textOf("signature"), twenty.repeated(3) + family);
    QVERIFY(!phone.isEditing("signature") && phone->type("signature", "ab"));
    QCOMPARE(phone.toast(), "个性签名不能超过70字");
    // 68 units and "ab" make 70, which leaves no room but may still be saved.
    QCOMPARE(phone.textOf("room"), "0");
    QVERIFY(phone->tap("保存"));
    QCOMPARE(phone.toast(), "个性签名保存成功");
    QVERIFY(phone->losesSight("signature"));
    phone->picture("profile-longest");
}

void TestProfileEditing::refusedSexStaysOnScreenButGoesOutNoMore()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn("ashu", "lanwan3") && phone.open() && phone->sees("男")); // it was never set
    phone.setOnline(false);
    // The offline toast comes although the sheet is closed by "取消".
    QCOMPARE(phone.chooseSex("取消"), offline);
    phone.setOnline(true);
    phone.platform.fail(update, {Failure::Refusal}, 1);
    // The refused choice stays visible on the screen, but must not slip out with the next save:
    // after the new name is saved, the platform's value is still 0 and the announcement says the
    // sex is not set.
    QCOMPARE(phone.chooseSex("女"), "性别保存失败");
    QVERIFY(phone->tap("昵称"));
    QCOMPARE(phone.save("nickname", "大树"), "昵称保存成功");
    QVERIFY(phone->sees("大树") && phone->sees("女"));
    QCOMPARE(phone.profileAtPlatform().sexNum, 0);
    QCOMPARE(phone.announced.last()["UserSex"], "未设置性别");
}

void TestProfileEditing::unknownFieldsStayOutOfTheRecord()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn("13800000001", "lanwan1") && phone.logInOnly() && phone.open() &&
            !phone->item("江予安"));
    QCOMPARE(phone.chooseSex("女"), "性别保存成功");
    QVERIFY(phone->tap("昵称"));
    QCOMPARE(phone.save("nickname", "小叶"), "昵称保存成功");
    QVERIFY(phone->losesSight("nickname") && phone->sees("小叶"));
    // A field the device does not know is left out of the body instead of being sent empty, which
    // could wipe it at the platform. The first body has only the sex; the second adds the name
    // just entered.
    QCOMPARE(phone.sent(update),
             QStringList({"{'userInfoDTO':{'Sex':1,'UserId':'USER'}}",
                          "{'userInfoDTO':{'UserName':'小叶','Sex':1,'UserId':'USER'}}"}));
}

void TestProfileEditing::savesOutlastTheirScreenAndGoInTurn()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn() && phone.open() && phone->tap("昵称") && phone.enter("nickname", "小叶"));
    // All this before any answer can come.
    phone->press(Qt::Key_Return);
    // A second press on the editor's save button while the save from the return key is under way.
    // Two requests in total, one for the name and one for the sex, show that it adds none.
    phone.navigation->top()->property("nav").value<CustomNav *>()->part(CustomNav::Right)->press();
    phone.navigation->pop(false);
    phone.screen->selectUserSex();
    Alert::current()->press(0);

    QVERIFY(phone.settles() && phone->sees("小叶"));
    // The editor was already popped by hand, so the finished save must not pop the profile screen
    // as well.
    QCOMPARE(phone.navigation->top(), phone.screen);
    QCOMPARE(phone.announced.size(), 2);
    QCOMPARE(phone.sent(update).size(), 2);
    const UserMessage atPlatform = phone.profileAtPlatform();
    // Name and sex both arrive: the second save, begun before the first was answered, did not
    // bring back the old name.
    QCOMPARE(atPlatform.userName + QString::number(atPlatform.sexNum), "小叶2");
}

void TestProfileEditing::nothingIsStoredForAUserWhoHasLeft()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn() && phone.open() && phone->tap("昵称") && phone.enter("nickname", "小叶"));
    phone->press(Qt::Key_Return);
    // The photo lines up behind the running name save, then the user leaves. The upload must not
    // be sent, and the late answer for the name must neither be stored nor announced.
    phone.screen->selectPicture(QImage(storeStripes(Files::caches() + "/stripes.png")));
    phone.logOut();
    QVERIFY(phone.settles() && Hud::texts().isEmpty() && phone.announced.isEmpty() &&
            phone.sent(upload).isEmpty());
    QCOMPARE(DatabaseOperation::currentUserMessage()->userName, "叶清欢");
    // The screen is still there for a moment but no longer shows the name; it goes once the clock
    // has moved on.
    QVERIFY(phone->holds("头像") && !phone->item("叶清欢"));
    Clock::advance(200);
    QVERIFY(phone->losesSight("头像") && phone->sees("未登陆"));
}

void TestProfileEditing::photoIsCutFromAlbumOrCamera()
{
    ProfilePhone phone;
    const QString stripes = storeStripes(Files::album() + "/stripes.png");
    QVERIFY(phone.logIn() && phone.open());
    // Confirms the cut, waits for the toast and the profile screen, then reads the colours from
    // what was really uploaded.
    const auto choose = [&] {
        const bool chosen = phone->tap("选取") && phone.toast() == "头像上传成功" && phone->holds("头像");
        return chosen ? edgesOf(phone.photoSent()) : "(not sent)";
    };
    QVERIFY(phone->tap("头像") && phone->tap("拍照") && phone.leave("album")); // there is no camera
    QVERIFY(phone->tap("头像") && phone->tap("从相册选取") && phone->tap("照片1") && phone->holds("选取"));
    // Cancelling the cut leads back to the album, where the same photo can be chosen again.
    QVERIFY(phone->tap("取消") && phone->losesSight("square cut") && phone->tap("照片1") &&
            phone->holds("选取"));
    // Moves the photo to the right, which brings red in at the left edge while green stays at the
    // right.
    phone->swipe(160, 0);
    phone->picture("square-cut");
    QCOMPARE(choose(), "rg");
    QCOMPARE(phone.photoSent().size(), QSize(200, 200));
    QCOMPARE(phone.announced.last()["HeadIcon"], phone.profileAtPlatform().userHeadUrl);
    phone->picture("profile-new-photo");

    Camera::playFile(stripes);
    QVERIFY(phone->tap("头像") && phone->tap("拍照") && phone->tap("快门") && phone->holds("选取"));
    phone->swipe(160, 0);
    phone->turnWheel(-30, {310, 260}); // as far as it goes, into the green half
    QCOMPARE(choose(), "gg");
    QVERIFY(phone->tap("头像") && phone->tap("拍照") && phone->tap("快门") && phone->holds("选取"));
    phone->turnWheel(5); // never smaller than the opening, and never beyond the photo's edge
    for (int swipe = 0; swipe < 2; ++swipe) phone->swipe(-300, 100);
    QCOMPARE(choose(), "bb");

    QVERIFY(phone->tap("头像") && phone->tap("从相册选取") && phone->holds("照片1"));
    // The controller is called directly because the file has just been spoiled while the album
    // still lists it. Choosing it must end with a toast on the profile screen.
    auto *album = phone->item("album")->property("controller").value<AlbumPicker *>();
    QVERIFY(Files::replace(stripes, "no picture any more"));
    album->tap(stripes); // before the album has noticed
    QCOMPARE(phone.toast(), "图片选择失败");
    QVERIFY(phone->holds("头像"));
}

void TestProfileEditing::onlyAnAddressCountsAsThePhoto()
{
    ProfilePhone phone;
    QVERIFY(phone.logIn() && phone.open());
    const QImage picture(storeStripes(Files::caches() + "/stripes.png"));
    const QString before = UserControl::profileOfCurrentUser().userHeadUrl;
    const QString address = Endpoints::base("file") + "/picture/a/20x20.jpg";
    // Reply, status and the address expected afterwards. An address is taken bare or as a JSON
    // string with escaped slashes; one inside a page, one that is no web address, or one sent with
    // status 500 is not. Rejected replies must come first, since "before" is read once and no
    // longer holds after a success.
    const std::tuple<QString, int, QString> replies[] = {
        {"", 200, before},
        {"<html>http://somewhere/</html>", 200, before},
        {R"({"IsSuccess":false})", 200, before},
        {"file:///etc/passwd", 200, before},
        {address, 500, before},
        {address + "?bare", 200, address + "?bare"},
        {'"' + QString(address).replace("/", "\\/") + '"', 200, address}};
    for (const auto &[reply, status, stored] : replies) {
        phone.answer(upload, reply, status);
        phone.screen->selectPicture(picture);
        QCOMPARE(phone.toast(), stored == before ? "头像上传失败" : "头像上传成功");
        QCOMPARE(UserControl::profileOfCurrentUser().userHeadUrl, stored);
    }
    phone.setOnline(false);
    phone.screen->selectPicture(picture);
    QCOMPARE(phone.toast(), offline);
}

NEWS_TEST(TestProfileEditing)
#include "tst_profileediting.moc"
