/*
 * Plays picture and voice messages through the chat against a simulated platform, first on one
 * phone and then between two users. Each helper carries out a piece of user behaviour and gives
 * false when a step fails, so the tests can chain them with && inside QVERIFY. A voice message
 * takes a pair of calls: speaks() stops the clock and leaves the mouse pressed, and letsGo() ends
 * both. The two-user test keeps a single Story and switches the home directory between the users,
 * so a name that the other side needs is read before the switch.
 */
#include "../../core/AlbumSupport.h"
#include "ChatStory.h"
#include "TestMain.h"

#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatNames.h>
#include <kit/Clock.h>
#include <kit/device/Microphone.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/UserDefaults.h>

using namespace ChatStory;

namespace {

constexpr QPoint onTheBar{150, 543};
constexpr int overlayExit = 300;

bool startsWithTheWriter(Story &phone)
{
    if (!startsInChat(phone)) return false;
    fillAlbum(2, {1200, 900});
    // This message is the first row of the conversation, and the tests count it: greeting, own
    // message and answer make 3 rows, and one more exchange makes 5.
    phone.platform.console("push chat 给我看看江边");
    return opensConversation(phone, "林晚舟");
}

bool choosesPhoto(Story &phone)
{
    // The row of attachments may still be open, so "expand" is tapped only when the photo entry is
    // not there.
    return (phone->item("照片") || phone->tap("expand")) && phone->tap("照片") && phone->tap("照片1") &&
           phone->holds("发送");
}

bool showsRows(qsizetype count)
{
    return Phone::waitFor([=] { return conversation()->dataArry().size() == count; });
}

bool hasLoaded(const MessageModel &picture)
{
    return Phone::waitFor([&] { return ImageStore::instance().has(picture.chatUrl); });
}

// The clock stands, and the finger stays on the bar.
bool speaks(Story &phone, int seconds)
{
    const QString hum = Files::home() + "/hum.wav";
    if (!Files::replace(hum, Speech::toWave(Speech::Samples(Speech::rate, 3000))) ||
        !Microphone::playFile(hum))
        return false;
    if (!phone->item("按住说话") && !phone->tap("voice")) return false;
    if (!phone->holds("按住说话")) return false;
    // For 2 seconds held is 2600 ms and the clock is set back by 2900 ms. The 2600 pass here and
    // the remaining 300 in letsGo(), which brings the clock to the moment it was set from.
    const int held = 600 + 1000 * seconds;
    Clock::stopAt(Clock::now().addMSecs(-held - overlayExit)); // so that it ends in the present
    QTest::mousePress(phone->view(), Qt::LeftButton, {}, onTheBar);
    Clock::advance(held);
    return true;
}

// Must follow speaks(). A point away from the bar drags the finger there before the release, which
// drops the recording instead of sending it.
bool letsGo(Story &phone, const QPoint &at = onTheBar)
{
    QTest::mouseMove(phone->view(), at);
    phone->release(at);
    Clock::advance(overlayExit);
    Clock::stopAt({});
    return phone->losesSight("recorder");
}

// On the bubble of the last row, when the rows have come to rest and their picture is taken.
bool tapsLast(Story &phone, const QString &pictureName)
{
    phone->picture(pictureName);
    const int last = int(conversation()->dataArry().size()) - 1;
    // The cell knows where the bubble lies within its row, and the list item knows where the row
    // lies in the scene. The click needs both.
    const MessageCell cell = conversation()->myTableViwe()->cellForRow(last);
    QQuickItem *row = nullptr;
    QMetaObject::invokeMethod(phone->item("conversation"), "itemAtIndex", Q_RETURN_ARG(QQuickItem *, row),
                              Q_ARG(int, last));
    if (row)
        QTest::mouseClick(phone->view(), Qt::LeftButton, {}, row->mapToScene(cell.bubble.center()).toPoint());
    return row;
}

// Waits on the last row, which must therefore stay the user's own. An answer would take its place,
// so the test turns the answers off beforehand.
bool sendsPictureAndVoice(Story &phone)
{
    fillAlbum(1, {1200, 900});
    const auto hasLeft = [](bool (MessageModel::*isOfKind)() const) {
        return Phone::waitFor([=] { return (lastRow().*isOfKind)() && lastRow().isSendScuess; });
    };
    return choosesPhoto(phone) && phone->tap("发送") && hasLeft(&MessageModel::isPicture) &&
           speaks(phone, 2) && letsGo(phone) && hasLeft(&MessageModel::isVoice);
}

// Expects the order in which sendsPictureAndVoice() sends: the picture last but one, the voice
// last. The size and the 2 seconds are those used there, and at least two rows must have arrived
// before the call.
bool hasPictureAndVoice(Story &phone, const QString &pictureName)
{
    const MessageModel picture = conversation()->dataArry().last(2).first();
    return hasLoaded(picture) && ImageStore::instance().storedSize(picture.chatUrl) == QSize(1200, 900) &&
           phone->sees("2\"") && tapsLast(phone, pictureName) && phone->sees("playing voice");
}

} // namespace

class TestChatMedia : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void picturesGoToAndFro();
    void voicesGoToAndFro();
    void failedPictureOutlastsARestart();
    void secondPhoneGetsPicturesAndVoices();
};

void TestChatMedia::picturesGoToAndFro()
{
    Story phone;
    QVERIFY(startsWithTheWriter(phone) && choosesPhoto(phone));
    phone->picture("chat-picture-chosen");
    QVERIFY(phone->tap("发送") && showsRows(3) && lastRow().isPicture() && hasLoaded(lastRow()));
    // The viewer counts the pictures of the conversation: the user's own is the first and the
    // answer the second, so the last row opens as 2/2 and a swipe to the right leads to 1/2.
    QVERIFY(tapsLast(phone, "chat-pictures") && phone->holds("查看图片(2/2)"));
    phone->picture("chat-picture-viewer");
    phone->swipe(200, 0);
    QVERIFY(phone->sees("查看图片(1/2)") && phone->holds("current picture"));
    phone->turnWheel(-3);
    QVERIFY(Phone::waitFor([&] { return phone->item("current picture")->parentItem()->scale() > 1; }));
    phone->picture("chat-picture-enlarged");
    QVERIFY(phone->tap("保存图片") && phone->sees("图片已保存到相册") && phone->tap("确认"));
    // Two pictures from fillAlbum() and the one just saved.
    QCOMPARE(PhotoAlbum::pictures().size(), 3);

    QVERIFY(phone->tap("back") && phone->holds("message field") && choosesPhoto(phone) && phone->tap("发送"));
    // The conversation is left right after sending, so the answer comes while nobody looks at it
    // and has to raise the badge.
    conversation()->retuUpView();
    QVERIFY(phone->sees("badge:林晚舟") && opensConversation(phone, "林晚舟") && showsRows(5));
    QVERIFY(!phone->item("发送失败"));
}

void TestChatMedia::voicesGoToAndFro()
{
    Story phone;
    QVERIFY(startsWithTheWriter(phone) && speaks(phone, 4) && phone->sees("录音剩下:56秒"));
    phone->picture("chat-speaking");
    QVERIFY(letsGo(phone) && phone->sees("4\"") && showsRows(3) && phone->sees("未读"));
    QVERIFY(tapsLast(phone, "chat-voices") && phone->sees("playing voice") && !phone->item("未读"));

    // A new recording silences the voice that is playing. This one is released at y 400 instead of
    // 543 and never sent, which is why three recordings make two uploads and five rows.
    QVERIFY(speaks(phone, 2) && phone->losesSight("playing voice") && letsGo(phone, {150, 400}));
    QVERIFY(speaks(phone, 3) && letsGo(phone) && phone->sees("3\"") && showsRows(5));
    QCOMPARE(phone.platform.requests("UploadFile").size(), 2);
}

void TestChatMedia::failedPictureOutlastsARestart()
{
    Story phone;
    QVERIFY(startsWithTheWriter(phone));
    phone.platform.console("fail UploadFile 500");
    QVERIFY(choosesPhoto(phone) && phone->tap("发送") && phone->holds("发送失败"));
    phone->picture("chat-picture-failed");

    phone.platform.console("heal");
    QVERIFY(startsInChat(phone) && Phone::waitFor(ZVCommunicationApi::isNetworkEnabled));
    QVERIFY(opensConversation(phone, "林晚舟") && phone->tap("发送失败") && phone->tap("重新发送"));
    QVERIFY(showsRows(3) && lastRow().isPicture() && !phone->item("发送失败"));
    // The upload comes before the message, so the failed attempt sent no SEND_MSG, and the one
    // counted here belongs to the second try.
    QCOMPARE(phone.platform.push().received("SEND_MSG").size(), 1);
}

void TestChatMedia::secondPhoneGetsPicturesAndVoices()
{
    const QTemporaryDir otherHome;
    Story phone;
    const QByteArray first = qgetenv("ZENVORNEWS_HOME"), second = otherHome.path().toUtf8();
    const auto entersGroup = [&] {
        return opensConversation(phone, "江边夜话") && Phone::waitFor([] { return Hud::texts().isEmpty(); });
    };
    phone.platform.console("answers off");
    QVERIFY(startsInChat(phone) && entersGroup());

    putAsideFor(phone, second);
    QVERIFY(startsInChatAs(phone, "ashu", "lanwan3") && entersGroup());
    // Read while the second home is in force; after the switch the defaults would give the other
    // user's name.
    const QString member = UserDefaults::standard().text(DefaultsKeys::chatName);
    QVERIFY(sendsPictureAndVoice(phone));

    putAsideFor(phone, first);
    QVERIFY(startsInChat(phone) && phone->sees("[语音]") && entersGroup() && showsRows(3));
    QVERIFY(hasPictureAndVoice(phone, "chat-group-media"));
    QVERIFY(phone->tap("头像") && phone->losesSight("group menu") && phone->holds("message field"));
    QVERIFY(conversation()->title() == member && sendsPictureAndVoice(phone));
    const QString guest = UserDefaults::standard().text(DefaultsKeys::chatName);

    putAsideFor(phone, second);
    // The private conversation holds just the picture and the voice, while the group had one row
    // before them.
    QVERIFY(startsInChat(phone) && opensConversation(phone, guest) && showsRows(2));
    QVERIFY(hasPictureAndVoice(phone, "chat-private-media"));
}

NEWS_TEST(TestChatMedia)
#include "tst_chatmedia.moc"
