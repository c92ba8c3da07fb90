/*
 * Checks the layers between raw bytes and a message entity: packets are written and read, a stream
 * is cut into frames, stored packets are reached by number, and attributes become entities. A
 * frame is a four-byte length and a body; the body is a second length, the attribute text with a
 * closing zero, and free data. The helpers build such bytes by hand, so the tests can also offer
 * lengths that do not fit.
 */
#include "TestMain.h"

#include <QJsonArray>
#include <push/CCmdPacket.h>
#include <push/PacketRegistry.h>
#include <push/PushFrames.h>
#include <session/ZVMessageEntity.h>

using PushFrames::bytesOf;
using PushFrames::framed;

namespace {

// The inner length counts the closing zero: "<a=1>" has 5 bytes, so the length says 6 and the
// whole body takes 10.
QByteArray bodyOf(const QByteArray &text) { return bytesOf(quint32(text.size()) + 1) + text + '\0'; }

// What the splitter finds in a stream that comes in pieces of one size: texts, and signs for all else.
QByteArrayList found(const QByteArray &stream, qsizetype piece)
{
    using Found = FrameSplitter::Found;
    FrameSplitter splitter;
    QByteArrayList all;
    for (qsizetype at = 0; at < stream.size(); at += piece) {
        splitter.append(stream.mid(at, piece));
        // Takes out every frame that is complete so far before more bytes are added, as one piece
        // may finish several.
        for (Found next; (next = splitter.next()) != Found::Nothing;) {
            // After a length that cannot be right there is no telling where the next frame starts,
            // so reading ends here.
            if (next == Found::BrokenStream) return all << "broken";
            if (next == Found::Packet)
                all << CCmdPacket(splitter.body()).GetString();
            else
                all << (next == Found::Heartbeat ? "beat" : "bad");
        }
    }
    return all;
}

// The entity asks for its attributes by name; all but the one under test answer with a null
// string.
ZVMessageEntity entityOf(const QByteArray &attribute, const QString &text)
{
    return ZVMessageEntity::InitWithXns(
        [&](const char *name) { return name == attribute ? text : QString(); });
}

} // namespace

// From bytes to packets to messages and back, without any socket.
class TestPushBytes : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void packetTravelsSortedAndEscaped();
    void attributesAreReadAsFarAsTheyAreSound_data();
    void attributesAreReadAsFarAsTheyAreSound();
    void streamIsCutAlikeInPiecesOfAnySize_data();
    void streamIsCutAlikeInPiecesOfAnySize();
    void longestFrameIsTaken();
    void registryKeepsPacketsUnderTheirNumbers();
    void bodyOfAMessage_data();
    void bodyOfAMessage();
    void documentAndUsersOfAMessage();
};

void TestPushBytes::packetTravelsSortedAndEscaped()
{
    CCmdPacket packet("X", "C");
    packet.PutAttrib("msg", "a>>b");
    packet.PutAttrib("ProductType", "4");
    // The length is given because the data starts with a zero byte, which would otherwise end it.
    packet.PutAttribDT(QByteArray("\0\1", 2));
    const QByteArray text = "<ProductType=4><cmd=C><msg=a/:}/:}b><xns=X>";
    // Each '>' in a value becomes "/:}", so the text has 43 bytes. With its zero that makes 44,
    // hex 2c; the inner length adds 4 and the data 2, which gives 50, hex 32. The bytes at the end
    // are the closing zero and the data.
    QCOMPARE(framed(packet.GetData()),
             QByteArray::fromHex("000000320000002c") + text + QByteArray::fromHex("000001"));

    const CCmdPacket read(packet.GetData());
    QCOMPARE(read.GetAttrib("msg"), "a>>b");
    QCOMPARE(read.GetAttribUL("ProductType"), 4u);
    QCOMPARE(read.GetAttribDT(), QByteArray("\0\1", 2));
}

void TestPushBytes::attributesAreReadAsFarAsTheyAreSound_data()
{
    QTest::addColumn<QByteArray>("text");
    QTest::addColumn<QByteArray>("kept");
    const auto row = [](const char *name, const QByteArray &text, const QByteArray &kept) {
        QTest::newRow(name) << text << kept;
    };
    row("empty text changes nothing", "", "<old=1>");
    // The first '=' ends the name, so the value is "2=3".
    row("last value counts", "<a=1><a=2=3>", "<a=2=3>");
    // Reading stops at the space, and the sound attribute behind it is lost too.
    row("something between", "<a=1> <b=2>", "<a=1>");
    row("no value", "<a=1><b>", "<a=1>");
    row("not closed", "<a=1><b=2", "<a=1>");
}

void TestPushBytes::attributesAreReadAsFarAsTheyAreSound()
{
    QFETCH(QByteArray, text);
    CCmdPacket packet;
    // Shows whether SetString clears the packet: this attribute survives only the empty text.
    packet.PutAttrib("old", "1");
    packet.SetString(text);
    QTEST(packet.GetString(), "kept");
}

void TestPushBytes::streamIsCutAlikeInPiecesOfAnySize_data()
{
    QTest::addColumn<QByteArray>("front");
    QTest::addColumn<QByteArrayList>("frames");
    const auto row = [](const char *name, const QByteArray &front, const QByteArrayList &frames) {
        QTest::newRow(name) << front << frames;
    };
    row("packet", framed(bodyOf("<a=1>") + "data"), {"<a=1>", "<z=9>"});
    // A body of a single byte is a heartbeat, whatever the byte is.
    row("heartbeat with any byte", framed("x"), {"beat", "<z=9>"});
    row("too short for an inner length", framed("abc"), {"bad", "<z=9>"});
    row("inner length beyond the frame", framed(bytesOf(9) + "<a=1>"), {"bad", "<z=9>"});
    // Three bytes would end the text at its '=' instead of at a zero.
    row("inner length too small", framed(bytesOf(3) + "<a=1>" + '\0'), {"bad", "<z=9>"});
    row("inner length 0", framed(bytesOf(0) + '\0'), {"bad", "<z=9>"});
    row("zero within the text", framed(bodyOf(QByteArray("<a=\0>", 5))), {"bad", "<z=9>"});
    // A bad frame costs only itself, since its outer length still leads to the next one. A bad
    // outer length costs the rest, so "<z=9>" is not found.
    row("length 0", bytesOf(0), {"broken"});
    row("length beyond the limit", bytesOf(10'485'761), {"broken"});
}

void TestPushBytes::streamIsCutAlikeInPiecesOfAnySize()
{
    QFETCH(QByteArray, front);
    const QByteArray stream = front + framed(bodyOf("<z=9>"));
    // From single bytes up to the whole stream at once, so each length and text gets split at
    // every place.
    for (qsizetype piece = 1; piece <= stream.size(); ++piece) QTEST(found(stream, piece), "frames");
}

void TestPushBytes::longestFrameIsTaken()
{
    // Exactly the longest body allowed, one byte less than the length refused above. The padding
    // lies behind the closing zero and so counts as data, not text.
    const QByteArray body = bodyOf("<a=1>").leftJustified(10'485'760, 'x');
    QCOMPARE(found(framed(body), 65'536), QByteArrayList{"<a=1>"});
}

void TestPushBytes::registryKeepsPacketsUnderTheirNumbers()
{
    using namespace PacketRegistry;
    const quint64 named = set_packet(bodyOf("<a=1>")), bare = set_packet(bodyOf("") + "raw");
    QCOMPARE(get_data_from_packet(named), bodyOf("<a=1>"));
    // The packet has no such attribute; it answers with the low 32 bits of its number.
    QCOMPARE(GetCommand(bare, "packid"), QByteArray::number(quint32(bare)));
    QByteArray data;
    // The result is the number of data bytes, or -1 for a number that is not in use.
    QCOMPARE(GetData(bare, &data), 3);
    QCOMPARE(SetData(named, data), 0);
    QCOMPARE(get_data_from_packet(named), bodyOf("<a=1>") + "raw");

    DestroyPacket(named);
    // Destroying a number twice must do no harm, and the other packet has to stay.
    DestroyPacket(named);
    QCOMPARE(SetCommand(named, "a", "2"), -1);
    QCOMPARE(SetData(named, data), -1);
    QCOMPARE(GetData(named, &data), -1);
    QVERIFY(GetCommand(named, "a").isEmpty() && get_data_from_packet(named).isEmpty());
    QVERIFY(holds(bare));
}

void TestPushBytes::bodyOfAMessage_data()
{
    QTest::addColumn<QString>("sent");
    QTest::addColumn<QString>("msg");
    QTest::addColumn<QJsonValue>("body");
    const auto row = [](const char *name, const QString &sent, const QJsonValue &body,
                        const QString &msg = {}) {
        // Without a msg of its own, a row expects the text to come through unchanged.
        QTest::newRow(name) << sent << (msg.isNull() ? sent : msg) << body;
    };
    row("first inner list", R"([["a"],["b"]])", QJsonArray{"a"});
    row("object", R"({"num":3})", QJsonObject{{"num", 3}});
    row("empty list", "[]", QJsonValue::Undefined);
    row("no JSON", "hello\n", QJsonValue::Undefined);
    row("word for nothing", "(null)", QJsonValue::Undefined);
    // A raw line feed inside a string is not valid JSON, so it is escaped before parsing, and msg
    // keeps the escaped form.
    row("raw line feed beside an escaped one", "[[\"a\\nb\nc\"]]", QJsonArray{"a\nb\nc"},
        "[[\"a\\nb\\nc\"]]");
    // Line feeds outside strings stay as they are. The string contains an escaped quote and ends
    // in an escaped backslash, so its end is found only if escapes are skipped in pairs.
    row("line feeds between tokens", "[\n[\"\\\"\\\\\"\n]]", QJsonArray{"\"\\"});
}

void TestPushBytes::bodyOfAMessage()
{
    QFETCH(QString, sent);
    const ZVMessageEntity message = entityOf("msg", sent);
    QTEST(message.msg, "msg");
    QTEST(message.msgBodyArr, "body");
}

void TestPushBytes::documentAndUsersOfAMessage()
{
    // Escaped once only, so the inner document gets it raw.
    QCOMPARE(entityOf("msg", "[[\"{\\\"Message\\\":\\\"a\\nb\\\"}\"]]").document()[u"Message"].toString(),
             "a\nb");
    // The inner element has to be a string with a document in it; a number gives none.
    QVERIFY(entityOf("msg", "[[1]]").document().isUndefined());
    QCOMPARE(entityOf("userids", R"(["u","v"])").userids, QJsonValue(QJsonArray{"u", "v"}));
    QVERIFY(entityOf("userids", "").userids.isUndefined());
}

NEWS_TEST(TestPushBytes)
#include "tst_pushbytes.moc"
