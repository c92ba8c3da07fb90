/*
 * Tests the way of pictures and voices from album, camera or microphone through the outbox into a
 * stored row, up to the upload service and out as a letter, and also how received ones are viewed,
 * played and kept. A test typically scripts the server's answers on a FileStand, acts through the
 * phone or directly on outbox(), and then checks rows, upload bodies and letters. Encoding runs on
 * the thread pool and reports back through queued calls, so tests either wait for an outcome or
 * drain both. Camera file and album access are shared by all tests and are reset after each one.
 */
#include "TalkStand.h"
#include "TestMain.h"

#include <QDir>
#include <QThreadPool>
#include <chat/pictures/CaptureViewController2.h>
#include <chat/pictures/NRTPhoto.h>
#include <chat/pictures/SeePhotosViewController.h>
#include <chat/voice/AVPlay.h>
#include <chat/voice/Amr.h>
#include <kit/device/Camera.h>
#include <kit/device/Microphone.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <platform/painters/Pictures.h>

namespace {

using platform::Failure;

// A JSON string with escaped slashes; once decoded it reads /a/b.jpg, the path the tests expect
// back.
const QByteArray escapedPath = "\"\\/a\\/b.jpg\"";

// Tests compare encoded bytes of separate calls, so the same size has to give the same pixels each
// time.
QImage scene(const QSize &size = {400, 300}) { return platform::Pictures::paint("sea-1", size); }

// The length is a whole number of seconds, which lets the tests compare it with `soundtime`
// exactly.
QByteArray humOf(int seconds) { return Speech::toWave(Speech::Samples(seconds * Speech::rate, 900)); }

QByteArray voiceOf(int seconds) { return Amr::fromWave(humOf(seconds)); }

class FileStand : public TalkStand
{
public:
    // Builds the partner from a record, so a test can send to a conversation that is not on
    // screen; partner() takes the one that is.
    static Outbox::Partner partnerOf(const SMEncUser &record)
    {
        return ChatPartner::of(ConversationSettings::of(record));
    }
    Outbox::Partner partner() const { return ChatPartner::of(top()->settings()); }
    // Until it is stored.
    static void sendImage(const Outbox::Partner &to)
    {
        outbox().sendImage(to, [] { return scene(); });
        finishBackgroundWork();
    }
    static void finishBackgroundWork()
    {
        // Both steps are needed, in this order: the pool finishes its work first, then the calls
        // it queued for this thread are delivered. Only queued calls are run here, not timers.
        QThreadPool::globalInstance()->waitForDone();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall);
    }
    static QString putIntoAlbum(const QByteArray &file)
    {
        // The name is fixed, so a second call replaces the photo of the first. An empty result
        // means that the file could not be written.
        const QString path = Files::album() + "/photo.png";
        return Files::replace(path, file) ? path : QString();
    }
    bool hasSent(int count) const
    {
        // Returns as soon as the count is reached; a letter that follows later is not noticed
        // here.
        return Phone::waitFor([&] { return sent.size() == count; });
    }
    // What the server got last.
    QByteArray uploaded() const
    {
        // Needs at least one upload, because it reads the last request. The file is taken out of
        // the JSON body and decoded from base64.
        const QJsonDocument body = QJsonDocument::fromJson(platform.requests("UploadFile").last().body);
        return QByteArray::fromBase64(body["fileDTO"]["FileDataFromPhone"].toString().toLatin1());
    }
    // Holds the bar for 2.5 seconds.
    bool speak()
    {
        const QString hum = Files::home() + "/hum.wav";
        if (!Files::replace(hum, humOf(1)) || !Microphone::playFile(hum)) return false;
        if (!phone.tap("voice") || !phone.holds("按住说话")) return false;
        // The press is left standing. The test releases it at the same point when it chooses, and
        // can leave the screen in between.
        QTest::mousePress(phone.view(), Qt::LeftButton, {}, {150, 543});
        Clock::advance(3000);
        return true;
    }
    // In an empty conversation the index is -1, for which value() gives a default row.
    MessageModel lastRow() const { return top()->dataArry().value(top()->dataArry().size() - 1); }
    bool hasFailed() const
    {
        // Waits for the attempt to end first, so that a message still on its way is not taken for
        // a failed one.
        return Phone::waitFor([this] { return !lastRow().isUnderWay; }) && !lastRow().isSendScuess;
    }
    static QString onServer(const QString &name) { return ZVContactsUtil::getDownLoadUrl() + name; }
};

} // namespace

class TestChatFiles : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup()
    {
        // Runs after failed tests too. Both settings are static and would otherwise reach into the
        // next test.
        PhotoAlbum::setAccess(Access::Authorized);
        Camera::playFile({});
    }

    void uploaderWritesItsBodiesAndTellsEveryEnd()
    {
        FileStand stand;
        ZVPostMessageApi api;
        QStringList told;
        // Successes and failures end up in one list: a success as id, type and path, such as
        // "m2/a/b.jpg", a failure as the notification's name followed by the message id.
        connect(&api, &ZVPostMessageApi::downImageWithUrl,
                [&](const QString &path, int type, const QString &id) {
                    told << id + QString::number(type) + path;
                });
        for (const NotificationName &name : {Notifications::chatUploadFailed, Notifications::adReplyFailed})
            NotificationCenter::instance().observe(name, &api, [&](const Notification &posted) {
                told << posted.name.text + posted.userInfo["messageId"].toString();
            });
        // Takes the oldest outcome. After a timeout it gives an empty text, which then fails the
        // comparison.
        const auto next = [&] {
            return Phone::waitFor([&] { return !told.isEmpty(); }) ? told.takeFirst() : "";
        };

        const QString path = stand.putIntoAlbum("abcd");
        stand.answer("UploadFile", escapedPath);
        // The start position 7 goes into the body as it is, and 4 is the length of "abcd". The
        // type 2 is not in the body; it comes back with the signal.
        api.ZVPostMessageData(path, 7, 2, "m");
        QCOMPARE(next(), "m2/a/b.jpg");
        QCOMPARE(
            stand.platform.requests("UploadFile").last().body,
            R"({"fileDTO": {"StartPosition" : 7,"FileSize" : 4,"IsClient" : 1 ,"FileDataFromPhone" : "YWJjZA==","UploadFileName" : "nob"}})");
        api.ZVPostMessageData(path + ".gone", 0, 1, "m");
        // Nothing may be told during the call itself: the failure of a missing file is reported
        // only after the method has returned.
        QVERIFY(told.isEmpty() && next() == "postDataFailedm");

        // The server answers both replies with a failing status. The name told next reads like a
        // success, but it is the text of the failure notification observed above.
        stand.platform.fail("GetReply", {Failure::Status});
        api.ZvPostAdMessageText("words", "2", "m", "me", "P");
        QCOMPARE(next(), "SendAdMessageScussm");
        api.ZvPostAdMessageText("%@\n", "1", "m", "me", "P");
        QCOMPARE(next(), "SendAdMessageScussm");
        // With type 2 the content stays empty, although "words" was passed.
        QCOMPARE(stand.platform.requests("GetReply")[0].body,
                 R"({"dto": {"UserId" : "me","MsgId" : "m","Pic" : "P","Content" : "","MsgType" : 2}})");
        // The text has to arrive as typed: the placeholder is not filled in, and the newline is
        // escaped as JSON requires.
        QCOMPARE(stand.platform.requests("GetReply")[1].body,
                 R"({"dto": {"UserId" : "me","MsgId" : "m","Content" : "%@\n","MsgType" : 1}})");
    }

    void storedQualityFollowsTheSetting()
    {
        FileStand stand;
        QCOMPARE(NRTPhoto::image2String(scene()), Photos::jpeg(scene(), 0.1).toBase64());
        // Three of the sizes have a quality of their own; the fourth gives 0.1, the same as no
        // setting at all.
        for (const auto &[size, quality] : {std::pair{"小", 0.2}, {"中", 0.5}, {"大", 0.7}, {"巨", 0.1}}) {
            // The file is rewritten within one run, so a quality remembered from an earlier call
            // would fail the next comparison.
            QVERIFY(
                PropertyList::write(Files::documents() + "/systeminfo", QVariantMap{{"imagesize", size}}));
            QCOMPARE(NRTPhoto::image2String(scene()), Photos::jpeg(scene(), quality).toBase64());
        }
        QCOMPARE(NRTPhoto::string2Image(NRTPhoto::image2String(scene())).size(), scene().size());
        QCOMPARE(NRTPhoto::image2String({}), "");
    }

    void albumPhotoIsShownAndThenSentOnWhite()
    {
        FileStand stand;
        QImage clear(1000, 3000, QImage::Format_ARGB32);
        // JPEG has no transparency, so see-through pixels need a ground. The pixel check below
        // expects it to be white.
        clear.fill(Qt::transparent);
        const QString path = stand.putIntoAlbum(Photos::png(clear));
        // Both sides are scaled by 0.15, from 1000 x 3000 to 150 x 450, so the proportions stay 1
        // to 3.
        QCOMPARE(CaptureViewController2(path).shownSize(520), QSizeF(150, 450));
        stand.open(stand.person());
        QVERIFY(stand.phone.tap("expand") && stand.phone.tap("照片") && stand.phone.tap("照片1"));
        // A photo picked from the album is only previewed at first; no row may exist before the
        // send button is tapped.
        QVERIFY(stand.phone.holds("发送") && stand.shown().isEmpty());
        stand.answer("UploadFile", escapedPath);
        QVERIFY(stand.phone.tap("发送") && stand.hasSent(1));
        QCOMPARE(Photos::decoded(stand.uploaded()).pixelColor(9, 9), QColor(Qt::white));
        QCOMPARE(stand.sent[0].way(), "chat reader>ann@" + ChatOwner::appId());
        QCOMPARE(stand.sent[0].document()["message"], stand.onServer("/a/b.jpg"));
        QVERIFY(stand.sent[0].document()["type"] == 3 && stand.lastRow().isSendScuess && stand.isSaved());
        // Encoding the uploaded picture again at the stored quality must give exactly the row's
        // text, which ties what was sent to what is kept.
        QCOMPARE(stand.rows("ann").last().msgContent,
                 "[image]" + NRTPhoto::image2String(Photos::decoded(stand.uploaded())));
        QCOMPARE(stand.conversation("ann").lastChatContent, "[图片]");
    }

    void cameraOrItsStandInSendsWithoutALook()
    {
        FileStand stand;
        const QString path = stand.putIntoAlbum(Photos::png(scene()));
        Camera::playFile(path);
        stand.open(stand.person());
        QVERIFY(stand.phone.tap("expand") && stand.phone.tap("拍照") && stand.phone.tap("快门") &&
                stand.hasSent(1));
        // With no file to play, the same button opens the album instead. A tap on the photo then
        // sends it at once, without the preview that the album button gives.
        Camera::playFile({});
        QVERIFY(stand.phone.losesSight("camera") && stand.phone.tap("拍照") && stand.phone.tap("照片1") &&
                stand.hasSent(2));
        QVERIFY(stand.phone.tap("拍照") && stand.phone.holds("照片1"));
        // The album was opened for the former user's conversation, so a change of user has to
        // close it.
        stand.logIn("ashu");
        QVERIFY(stand.phone.losesSight("album"));
    }

    void whatCannotBeSentGivesNoRow()
    {
        FileStand stand;
        stand.open(stand.person());
        outbox().sendImage(stand.partner(), [] { return QImage(); });
        QVERIFY(stand.phone.sees("图片选择失败"));
        // No one has logged in on this stand. A group refuses the file for that reason, while a
        // person can be written to.
        stand.sendImage(stand.partnerOf(Conversations::group("club", "夜话", GroupStates::sameApp)));
        QCOMPARE(stand.alerts(), {"请登录后发布信息"});

        // Saves what is pending first, so that the trigger below meets only the picture's own row.
        // It aborts every insert into the table and is dropped as soon as the failure has been
        // seen.
        QVERIFY(chatStore().saveContext());
        Database file(SMCoreDataUtile::persistentStoreCoordinator());
        QVERIFY(file.execute(
            "create trigger full before insert on objects begin select raise(abort, 'full'); end"));
        stand.sendImage(stand.partner());
        QVERIFY(stand.phone.sees("保存失败") && file.execute("drop trigger full"));

        QVERIFY(stand.goOffline());
        outbox().sendAudio(stand.partner(), voiceOf(2));
        QCOMPARE(stand.alerts(), {"请检查网络"});
        // Neither the missing picture, the failed save nor the lost network may leave a row for
        // ann, and none of the attempts may reach the upload service.
        QVERIFY(stand.rows("ann").isEmpty() && stand.platform.requests("UploadFile").isEmpty());
    }

    void fileUnderWayIsNeitherDeliveredNorFailed()
    {
        FileStand stand;
        // The server takes the request and never answers, which holds the message between stored
        // and delivered for as long as the test needs.
        stand.platform.fail("UploadFile", {Failure::Silence});
        stand.sendImage(stand.partnerOf(stand.person()));
        stand.open(stand.person());
        QVERIFY(stand.phone.holds("图片") && !stand.phone.item("发送失败"));
        QVERIFY(stand.isSaved() && !stand.rows("ann").last().resultTag);
        QVERIFY(Phone::waitFor([&] { return !stand.platform.requests("UploadFile").isEmpty(); }));
        // Closing the server breaks the waiting request. Only now does the row count as failed,
        // and without an upload no letter may leave.
        stand.platform.close();
        QVERIFY(stand.phone.sees("发送失败") && stand.sent.isEmpty());
    }

    void failedPictureIsResentOnceFromItsStoredText()
    {
        FileStand stand;
        stand.open(stand.person());
        // The failure holds for one request, so the second upload gets through.
        stand.platform.fail("UploadFile", {Failure::Html}, 1);
        stand.sendImage(stand.partner());
        QVERIFY(stand.hasFailed() && stand.sent.isEmpty());

        const MessageModel row = stand.lastRow();
        // The resent file is uploaded, but the channel refuses its letter. The row therefore fails
        // again, although `sent` has recorded one letter.
        stand.writes = false;
        // The second call comes while the first is under way and must do nothing: two uploads in
        // all are the failed one and a single resend.
        for (int tap = 0; tap < 2; ++tap) outbox().sendImageAgain(stand.partner(), row.messageGid);
        QVERIFY(stand.lastRow().isUnderWay && stand.hasFailed() && stand.sent.size() == 1);
        QCOMPARE(stand.platform.requests("UploadFile").size(), 2);
        // The resend works from the picture stored in the row, decoding it and encoding it again
        // at quality 1.
        QCOMPARE(stand.uploaded(), Photos::jpeg(Photos::decoded(row.imagePhoto), 1));

        stand.writes = true;
        QVERIFY(stand.phone.tap("发送失败") && stand.phone.tap("重新发送") && stand.hasSent(2));
        // The letter carries the id of the existing row, so a resend completes that row instead of
        // adding another.
        QVERIFY(stand.sent[1].letter.messageId == row.messageGid && stand.lastRow().isSendScuess);
    }

    void everyVoiceKeepsItsBytesItsLengthAndItsPeople()
    {
        FileStand stand;
        const Outbox::Partner ann = stand.partnerOf(stand.person()),
                              bob = stand.partnerOf(stand.person("bob"));
        stand.platform.fail("UploadFile", {Failure::Status}, 1);
        outbox().sendAudio(ann, voiceOf(2));
        const SMEncChat first = stand.rows("ann").last();
        // The first voice has to be over before the second one starts. Its later resend must still
        // carry its own 2 seconds and its own receiver, not the 5 seconds sent to bob in between.
        QVERIFY(first.msgType == "22" && Phone::waitFor([&] { return !outbox().isUnderWay(first.msgGuid); }));
        outbox().sendAudio(bob, voiceOf(5));
        QVERIFY(stand.hasSent(1) && stand.sent[0].document()["soundtime"] == 5);

        NotificationCenter::instance().post(Notifications::pushEnded);
        const SMEncChat second = stand.rows("bob").last();
        // Leaves only the mark that stands before the voice data, so the row no longer holds any
        // sound.
        chatStore().change<SMEncChat>(second.id, [](SMEncChat &voice) { voice.msgContent = "base64"; });
        outbox().sendImageAgain(bob, second.msgGuid); // there is nothing to send
        QVERIFY(!outbox().isUnderWay(second.msgGuid) && !bob->row(second.msgGuid)->isSendScuess);

        outbox().sendImageAgain(ann, first.msgGuid);
        // The user changes while the resend is under way; the letter must still come from
        // "reader", who recorded the voice.
        stand.logIn("ashu");
        QVERIFY(stand.hasSent(2));
        QCOMPARE(stand.uploaded(), voiceOf(2));
        QCOMPARE(stand.sent[1].way(), "chat reader>ann@" + ChatOwner::appId());
        QVERIFY(stand.sent[1].document()["soundtime"] == 2 && stand.sent[1].document()["fromid"] == "reader");
    }

    void someFilesGoNowhere()
    {
        FileStand stand;
        // The received message creates the conversation and takes row 0, so the picture sent below
        // becomes row 1.
        stand.chat({{"sceneType", "system_msg"}});
        const Outbox::Partner system = stand.partnerOf(stand.conversation("system_msg"));
        // This scene holds back voices only: its voice is marked delivered without an upload,
        // while its picture is uploaded further down.
        const Outbox::Partner exempt = stand.partnerOf(stand.person("ann", ChatScenes::withoutVoices));
        stand.sendImage(system);
        for (const Outbox::Partner &partner : {system, exempt}) outbox().sendAudio(partner, voiceOf(1));
        for (const SMEncChat &message : stand.rows("system_msg") + stand.rows("ann"))
            QVERIFY(message.resultTag);
        const SMEncChat picture = stand.rows("system_msg").value(1);
        // Puts the picture back to undelivered, as if it had been interrupted. Sending it again
        // must mark it delivered, still without an upload.
        chatStore().change<SMEncChat>(picture.id, [](SMEncChat &cutOff) { cutOff.resultTag = false; });
        outbox().sendImageAgain(system, picture.msgGuid);
        QVERIFY(picture.msgContent.startsWith("[image]") && stand.rows("system_msg")[1].resultTag);
        stand.sendImage(exempt);
        QVERIFY(stand.hasSent(1) && stand.platform.requests("UploadFile").size() == 1);
        // One received message, two pictures and two voices make five; the repeated picture adds
        // no row.
        QCOMPARE(stand.savedMessages(), 5);
    }

    void groupFileCarriesTheRecordsApp()
    {
        FileStand stand;
        stand.logIn("ashu");
        const qint64 club = Conversations::group("club", "夜话", GroupStates::sameApp).id;
        // The group's app is made to differ from the owner's, so the checks can tell them apart:
        // the letter goes to "theirs", while the document names the owner's app.
        const auto record =
            chatStore().change<SMEncUser>(club, [](SMEncUser &group) { group.userAppId = "theirs"; });
        stand.sendImage(stand.partnerOf(*record));
        QVERIFY(stand.hasSent(1));
        QCOMPARE(stand.sent[0].way(), "group ashu>club@theirs");
        QCOMPARE(stand.sent[0].document()["squareAppid"], ChatOwner::appId());
    }

    void pictureForAnAdvertiserWaitsForAnAgent()
    {
        FileStand stand;
        stand.push(advertisement({{"text", "新茶"}}));
        // The first answer assigns no one, so the advertiser has no receiver when the picture is
        // taken.
        stand.offer("AssignServiceUser", QJsonValue::Null);
        stand.open(ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), false));
        // Makes sure that the opening request has arrived before the offer changes; otherwise it
        // could already be answered with the seller.
        QVERIFY(Phone::waitFor([&] { return !stand.platform.requests("AssignServiceUser").isEmpty(); }));
        stand.offer("AssignServiceUser", QJsonObject{{"UserId", "seller"}});
        Camera::playFile(stand.putIntoAlbum(Photos::png(scene())));
        QVERIFY(stand.phone.tap("expand") && stand.phone.tap("拍照") && stand.phone.tap("快门"));
        QVERIFY(stand.phone.sees("在线红包客服数据异常，请检查网络") && stand.phone.tap("确认") &&
                stand.hasFailed());
        // The failed row keeps its picture at the stored quality, which is what the resend starts
        // from.
        QCOMPARE(stand.lastRow().imagePhoto, Photos::jpeg(scene(), 0.1));
        QCOMPARE(SMCoreDataUtile::AllAdUsers().last().chatLastContent, "[图片]");

        // The agent is remembered under the advertisement's id and the scene. The resend needs a
        // receiver, so the test waits for this entry before tapping.
        QVERIFY(
            Phone::waitFor([] { return UserDefaults::standard().has("tea" + ChatScenes::advertisement); }));
        QVERIFY(stand.phone.tap("发送失败") && stand.phone.tap("重新发送") && stand.hasSent(1));
        QCOMPARE(stand.sent[0].way(), "ad reader>seller@" + ChatOwner::appId());
        QVERIFY(stand.sent[0].document()["Id"] == "tea" && stand.sent[0].document()["type"] == 3);
        QVERIFY(stand.lastRow().isSendScuess);
    }

    void viewerPagesThroughThePicturesAtHand()
    {
        FileStand stand;
        ChatViewController *talk = stand.open(stand.person());
        const QString address = stand.onServer("sea-12_640x480.jpg");
        stand.sendImage(stand.partner());
        // Puts time between the own picture and the received ones, so their order does not hang on
        // equal times.
        Clock::advance(1000);
        // The local file address must not become a page: the viewer counts two pictures, the own
        // one and the one from the server, not three.
        for (const QString &picture : {u"file:///etc/hostname"_s, address})
            stand.chat({{"type", 3}, {"message", picture}});
        QVERIFY(Phone::waitFor([&] { return ImageStore::instance().has(address); }));
        Q_EMIT talk->myTableViwe()->onClickImage(stand.lastRow().messageGid);
        QVERIFY(stand.phone.holds("查看图片(2/2)") && stand.phone.holds("current picture"));
        stand.phone.swipe(200, 0);
        QVERIFY(stand.phone.sees("查看图片(1/2)") && stand.phone.tap("保存图片") &&
                stand.phone.sees("图片已保存到相册"));
        // The album gets the bytes of the message unchanged, not a new encoding of the picture
        // shown.
        QCOMPARE(Files::read(PhotoAlbum::pictures().value(0)), talk->dataArry().first().imagePhoto);

        PhotoAlbum::setAccess(Access::Denied);
        QVERIFY(stand.phone.tap("确认") && stand.phone.tap("保存图片") && stand.phone.sees("保存至图库失败"));
        QVERIFY(stand.alerts().isEmpty() && stand.phone.tap("back"));
        // The viewer's files under the caches last only as long as the viewer, which may be
        // deleted a little after it has left the screen.
        QVERIFY(Phone::waitFor([] { return QDir(Files::caches()).entryList({"ChatPictures*"}).isEmpty(); }));
    }

    void pictureInAMessageItselfIsDistrustedToo()
    {
        FileStand stand;
        // Only the header of a bitmap, 15 bytes that claim 900 million pixels. The viewer has to
        // drop it and keep the other picture, and the bubble gives it an empty size.
        const QByteArray huge = "P4 30000 30000\n";
        const SeePhotosViewController viewer({{.imagePhoto = huge}, {.imagePhoto = Photos::png(scene())}},
                                             {});
        QCOMPARE(viewer.picArray().size(), 1);
        QVERIFY(BubblePhoto::ofBytes(huge).size.isEmpty());
    }

    void viewerLeavesNoFilesWhenTheAppEnds()
    {
        FileStand stand;
        stand.navigation->push(new SeePhotosViewController({{.imagePhoto = Photos::png(scene())}}, {}),
                               false);
        QVERIFY(stand.phone.holds("current picture"));
        // Called by name, because Qt lets no other class emit this signal. The next check does not
        // wait: the files have to be gone when the call returns, as no event loop would follow in
        // an app that ends.
        QMetaObject::invokeMethod(qApp, "aboutToQuit");
        QCOMPARE(QDir(Files::caches()).entryList({"ChatPictures*"}), QStringList());
    }

    void tappedVoiceIsHeardAndKept_data()
    {
        QTest::addColumn<QString>("kind");
        for (const char *kind : {"person", "group", "advertisement"}) QTest::newRow(kind) << kind;
    }
    void tappedVoiceIsHeardAndKept()
    {
        QFETCH(QString, kind);
        FileStand stand;
        const QJsonObject voice{
            {"type", 2}, {"soundtime", 9}, {"message", stand.onServer("chime.amr")}, {"Source", "1"}};
        // This message states no length, unlike the voice used for the other kinds, so a voice
        // without `soundtime` has to be playable too.
        if (kind == "person") stand.chat({{"type", 2}, {"message", voice["message"]}});
        if (kind == "group") stand.group(voice);
        if (kind == "advertisement") stand.push(adReply(voice));
        const ConversationSettings settings =
            kind == "advertisement"
                ? ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), true)
                : ConversationSettings::of(stand.conversation(kind == "group" ? "club" : "ann"));
        stand.open(settings);
        stand.push({{"cmd", "JOIN_SQUARE"}, {"ret", "1"}, {"squareid", "club"}});
        QVERIFY(stand.phone.sees("未读") && stand.phone.tap("语音") && stand.phone.sees("playing voice"));
        QVERIFY(!stand.phone.item("未读") && stand.isSaved());
        stand.navigation->pop(false);
        // Leaving the conversation stops the voice, so no message counts as playing any more.
        QVERIFY(AVPlay::sharedInstance()->playingId().isEmpty());

        stand.open(settings);
        QVERIFY(stand.phone.holds("语音") && !stand.phone.item("未读"));
        QVERIFY(stand.phone.tap("语音") && stand.phone.sees("playing voice"));
        // Two playings with one download: the second, on a newly opened screen, uses what the
        // first one kept.
        QCOMPARE(stand.platform.requests("GetFile").size(), 1);
    }

    void voiceSpokenJustBeforeLeavingIsSent()
    {
        FileStand stand;
        // The first round leaves with the bar still held and must give no row; the second lets go
        // just before leaving and must give one.
        for (const bool letsGo : {false, true}) {
            const QPointer screen = stand.open(stand.person());
            QVERIFY(stand.speak());
            if (letsGo) stand.phone.release({150, 543});
            stand.navigation->pop(false);
            // The pointer turns null when the screen is deleted, so the late release of the first
            // round comes after the screen is gone.
            QVERIFY(Phone::waitFor([&] { return !screen; }));
            if (!letsGo) stand.phone.release({150, 543});
            // Time and background work run on in both rounds, so that a message wrongly sent in
            // the first would show up in the count.
            Clock::advance(300);
            stand.finishBackgroundWork();
            QCOMPARE(stand.rows("ann").size(), letsGo ? 1 : 0);
        }
        QVERIFY(stand.hasSent(1) && stand.sent[0].document()["soundtime"] == 2);
        QCOMPARE(stand.conversation("ann").lastChatContent, "[语音]");
    }

    void whatIsNotYetEncodedIsKeptWhenTheAppEnds()
    {
        FileStand stand;
        stand.platform.fail("UploadFile", {Failure::Silence});
        stand.open(stand.person());
        QVERIFY(stand.speak());
        outbox().sendImage(stand.partner(), [] { return scene(); });
        stand.phone.release({150, 543});
        // Neither the picture nor the voice has been waited for, so the handlers of this signal
        // have to finish and store both before they return.
        QMetaObject::invokeMethod(qApp, "aboutToQuit");
        QStringList kept;
        for (const SMEncChat &row : stand.rows("ann"))
            kept << row.msgContent.left(7) + row.msgType + (row.resultTag ? "" : " not delivered");
        QCOMPARE(kept, QStringList({"[image]2 not delivered", "base64I22 not delivered"}));
        QVERIFY(stand.isSaved());
        // Work that ends late must not store either message a second time.
        stand.finishBackgroundWork();
        QCOMPARE(stand.rows("ann").size(), 2);
    }
};

NEWS_TEST(TestChatFiles)
#include "tst_chatfiles.moc"
