/*
 * Checks how text, JSON, property lists, settings and files are read and written, mostly by
 * sending awkward values out and back and by feeding in damaged input. The common rule is that bad
 * input yields an empty or invalid result, not a half-read one, and that existing data survives a
 * failed write. Tests share the settings store, the home folder, the device values and the
 * environment. Those that alter the device values, the bundle or the environment save the old
 * value first and put it back.
 */
#include "TestMain.h"

#include <QDir>
#include <QFileInfo>
#include <QJsonDocument>
#include <QJsonObject>
#include <kit/device/Device.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Base64.h>
#include <kit/text/JsonText.h>
#include <kit/text/RegularExpressions.h>
#include <kit/text/Values.h>
#include <unistd.h>

// A slot whose name ends in _data fills a table, and QtTest runs the slot of the same name without
// that ending once for each row. The remaining slots run once.
class TestValues : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void readingIsLenient_data();
    void readingIsLenient();
    void jsonTextKeepsOrderAndSurvivesEveryCharacter();
    void jsonTextWritesListsAndBareValues();
    void propertyListComesBackAsItWas();
    void foreignAndBrokenPropertyLists();
    void settingsOutliveTheAppButNotThoseKeptInMemory();
    void settingsAreWrittenAgainAfterAFailure();
    void unreadableSettingsAreKeptAside();
    void base64_data();
    void base64();
    void textPatterns_data();
    void textPatterns();
    void screenClasses();
    void identifiersDifferAndOutliveTheApp();
    void filesAreReplacedWholeOrNotAtAll();
    void damagedArchiveCountsAsNone();
    void fileNamesForAnyText();
    void homeBelongsToItsOwnerAlone();
    void eachBrandHasAHomeOfItsOwn();
    void brokenListOfABrandIsNamed();
};

// Each row holds a JSON value and what it must give as text, as whole number and as flag. The text
// "-" stands for the fallback passed by the test.
void TestValues::readingIsLenient_data()
{
    QTest::addColumn<QString>("json");
    QTest::addColumn<QString>("text");
    QTest::addColumn<qint64>("integer");
    QTest::addColumn<bool>("flag");
    QTest::newRow("null") << "null"
                          << "-" << qint64(0) << false;
    QTest::newRow("true") << "true"
                          << "1" << qint64(1) << true;
    QTest::newRow("number") << "1389"
                            << "1389" << qint64(1389) << true;
    // This is 2^53 + 1, the first whole number a double cannot hold. It comes back exact only if
    // no step on the way goes through a double.
    QTest::newRow("large number") << "9007199254740993"
                                  << "9007199254740993" << qint64(9007199254740993) << true;
    // As a number it is cut to 0, yet the flag is true: the flag must not be taken from the whole
    // number.
    QTest::newRow("fraction") << "0.1"
                              << "0.1" << qint64(0) << true;
    // Far outside qint64, where a plain cast would be undefined, so it is held at a bound. Too
    // many digits in a text end at the type's maximum instead.
    QTest::newRow("beyond all bounds") << "1e300"
                                       << "1e+300" << qint64(9'200'000'000'000'000'000) << true;
    // Leading space is skipped and reading stops at the point, which gives -12; the text itself is
    // returned untouched.
    QTest::newRow("digits in a text") << "\" -12.9元\""
                                      << " -12.9元" << qint64(-12) << true;
    QTest::newRow("too many digits") << "\"99999999999999999999\""
                                     << "99999999999999999999" << std::numeric_limits<qint64>::max() << true;
    // No digits, hence 0, but still true as a flag. A text of zeros is false.
    QTest::newRow("yes") << "\"YES\""
                         << "YES" << qint64(0) << true;
    QTest::newRow("zeros") << "\"000\""
                           << "000" << qint64(0) << false;
    QTest::newRow("empty") << "\"\""
                           << "" << qint64(0) << false;
    // A list has no text of its own and is treated like null, fallback included. The empty text
    // above is a value and does not get the fallback.
    QTest::newRow("list") << "[1]"
                          << "-" << qint64(0) << false;
}

void TestValues::readingIsLenient()
{
    QFETCH(QString, json);
    // QJsonDocument takes an object or a list at the top level, so the bare value is wrapped under
    // a key.
    const QJsonObject object = QJsonDocument::fromJson("{\"v\":" + json.toUtf8() + "}").object();
    // Without this, a row with faulty JSON would give an undefined value and could pass for null.
    QVERIFY(object.contains(u"v"_s));
    const QJsonValue value = object.value(u"v"_s);
    QTEST(Values::text(value, u"-"_s), "text");
    QTEST(Values::integer(value), "integer");
    QTEST(Values::flag(value), "flag");
}

void TestValues::jsonTextKeepsOrderAndSurvivesEveryCharacter()
{
    QString every;
    // Takes in all control characters, the quote and the backslash; NUL is the first. The next
    // line adds a surrogate pair and a line separator.
    for (char16_t c = 0; c < 0x300; ++c) every += QChar(c);
    every += u"好😀\u2028</script>"_s;
    JsonText text;
    // A null string counts as not given and its key is left out, while an empty string is written
    // as "".
    text.add(u"z"_s, every).add(u"a"_s, 7).addIfGiven(u"none"_s, QString());
    text.addIfGiven(u"empty"_s, u""_s).add(u"list"_s, QList<JsonText>{JsonText(), JsonText()});
    // The key "a" follows "z", so the order is that of the calls. QJsonObject sorts its keys and
    // could not show this, hence the look at the raw text.
    QVERIFY(text.text().endsWith(u",\"a\":7,\"empty\":\"\",\"list\":[{},{}]}"_s));
    QJsonParseError error;
    const QJsonObject read = QJsonDocument::fromJson(text.utf8(), &error).object();
    QCOMPARE(error.error, QJsonParseError::NoError);
    QCOMPARE(read.value(u"z"_s).toString(), every);
    // The first argument contains the placeholder itself. It must stay as text, and "2" must still
    // go to "b": inserted text is not searched again.
    QCOMPARE(JsonText::filled(u"{\"a\": \"%@\", \"b\": \"%@\"}"_s, {u"%@\""_s, u"2"_s}),
             u"{\"a\": \"%@\\\"\", \"b\": \"2\"}"_s);
}

void TestValues::jsonTextWritesListsAndBareValues()
{
    // A trailing backslash, and a text full of JSON's own signs, would break a writer or formatter
    // that does not keep track of strings.
    const QStringList texts{u"a\\"_s, u"\"[b,:"_s};
    // addPretty sets each entry on a line of its own within otherwise compact text. An empty list
    // still gets its two line breaks.
    QCOMPARE(JsonText().addPretty(u"ids"_s, texts).addNull(u"n"_s).addPretty(u"none"_s, {}).text(),
             u"{\"ids\":[\n  \"a\\\\\",\n  \"\\\"[b,:\"\n],\"n\":null,\"none\":[\n\n]}"_s);
    // pretty() works on finished text: two spaces for each level and a space on both sides of the
    // colon. addBare writes its text without quotes.
    QCOMPARE(JsonText::pretty(JsonText().add(u"a"_s, QStringList{u"x"_s}).addBare(u"b"_s, u"1"_s).text()),
             u"{\n  \"a\" : [\n    \"x\"\n  ],\n  \"b\" : 1\n}"_s);
    // %$ inserts a number or null bare and quotes what is neither. "007" is no JSON number, "1\n"
    // has a character too many, and the text with a comma would otherwise add a second key. A null
    // string becomes null, an empty one "".
    QCOMPARE(JsonText::filled(u"%$ %$ %$ %$ %$ %$ %$ %@"_s, {u"-1.5"_s, u"null"_s, QString(), u""_s, u"007"_s,
                                                             u"1\n"_s, u"1,\"b\":2"_s, u"%$"_s}),
             u"-1.5 null null \"\" \"007\" \"1\\n\" \"1,\\\"b\\\":2\" %$"_s);
}

void TestValues::propertyListComesBackAsItWas()
{
    // Values that are easily lost: spaces at the edges, a raw carriage return that XML readers
    // turn into a line feed, a number beyond 32 bits, bytes that are no text, and empty containers
    // inside a list.
    const QVariantMap map{{u"text"_s, u" <&>\r\n\t\"好😀\" "_s},
                          {u"blank"_s, u"  "_s},
                          {u"empty"_s, u""_s},
                          {u"whole"_s, qint64(-5'000'000'000)},
                          {u"real"_s, 0.1},
                          {u"no"_s, false},
                          {u"bytes"_s, QByteArray("\0\xff", 2)},
                          {u"then"_s, QDateTime::fromString(u"2014-05-06T07:08:09Z"_s, Qt::ISODate)},
                          {u"list"_s, QVariantList{QVariantMap(), QVariantList(), u"x"_s}}};
    QCOMPARE(PropertyList::parse(PropertyList::text(map)).toMap(), map);

    // What XML has no place for costs that character, never the file.
    QString odd = u"a\x01\u000b"_s + QChar(0xffff) + QChar(0xfffe) + QChar(0xd83d) + u"z"_s;
    // The odd text serves as a value and as a key. Property lists know no null, so three of these
    // four entries come back.
    const QVariantMap faulty{{u"a"_s, odd}, {odd, 1}, {u"z"_s, 2}, {u"none"_s, QVariant()}};
    const QVariantMap read = PropertyList::parse(PropertyList::text(faulty)).toMap();
    QCOMPARE(read.size(), 3);
    // Just the ends are checked; what becomes of the characters between them is left open.
    QVERIFY(read.value(u"a"_s).toString().startsWith(u'a'));
    QVERIFY(read.value(u"a"_s).toString().endsWith(u'z'));
    QCOMPARE(read.value(u"z"_s).toInt(), 2);
}

void TestValues::foreignAndBrokenPropertyLists()
{
    // Written as other programs or people may do it: comments between elements, spaces around a
    // number, and data broken over lines. The two pieces of Base64 join to "abcdef".
    const QByteArray foreign = R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//X//DTD PLIST 1.0//EN" "http://localhost/PropertyList-1.0.dtd">
<!-- by hand --><plist version="1.0">
<dict><key>a</key><!-- here --><array><integer> 7 </integer><true/><data>
  YWJj
  ZGVm </data></array></dict></plist>)";
    const QVariantList list = PropertyList::parse(foreign).toMap().value(u"a"_s).toList();
    QCOMPARE(list, QVariantList({qint64(7), true, QByteArray("abcdef")}));
    // The last 30 characters are exactly the four closing tags. All values are complete, and the
    // list is refused nevertheless.
    QVERIFY(!PropertyList::parse(foreign.left(foreign.size() - 30)).isValid());
    // One unknown element spoils the whole list instead of being skipped.
    QVERIFY(!PropertyList::parse("<plist><dict><key>a</key><secret/></dict></plist>").isValid());
    QVERIFY(!PropertyList::parse("<html><dict/></html>").isValid());
    QVERIFY(!PropertyList::read(Files::home() + u"/missing.plist"_s).isValid());
}

void TestValues::settingsOutliveTheAppButNotThoseKeptInMemory()
{
    UserDefaults &defaults = UserDefaults::standard();
    const auto key = [](const char *name) { return QString::fromLatin1(name); };
    // Saved to the file first and declared memory-only afterwards, so the value already on disk
    // has to vanish too.
    defaults.set(key("old"), u"secret"_s);
    defaults.synchronize();
    defaults.keepInMemory(key("old"));
    defaults.keepInMemory(key("memory"));
    defaults.set(key("memory"), 1);
    // Stored as text and read as a flag and a number; the next line goes the other way, from
    // number to text.
    defaults.set(key("switch"), u"1"_s);
    defaults.set(key("count"), 12);
    defaults.set(key("gone"), 1);
    defaults.remove(key("gone"));
    QVERIFY(defaults.flag(key("switch")));
    QCOMPARE(defaults.text(key("count")), u"12"_s);
    QVERIFY(defaults.text(key("absent")).isNull());
    // No synchronize() since these changes: the store must write by itself once the event loop
    // runs.
    QTRY_VERIFY(Files::read(Files::preferences() + u"/UserDefaults.plist"_s).contains("switch"));
    defaults.reload(); // as a later start does
    QCOMPARE(defaults.integer(key("switch")), 1);
    QVERIFY(!defaults.has(key("memory")) && !defaults.has(key("old")) && !defaults.has(key("gone")));
}

// A failed write must not count as done, or "first" would be lost without notice.
void TestValues::settingsAreWrittenAgainAfterAFailure()
{
    UserDefaults &defaults = UserDefaults::standard();
    const QString path = Files::preferences() + u"/UserDefaults.plist"_s;
    QFile::remove(path);
    QVERIFY(QDir().mkdir(path)); // no file can take its place
    defaults.set(u"first"_s, 1);
    // Delivers the store's posted events now, so that the attempt to write falls into the time
    // when the folder blocks the path.
    QCoreApplication::sendPostedEvents(&defaults);
    QVERIFY(QDir().rmdir(path));
    // The next change brings the next attempt, and the file must then hold both values.
    defaults.set(u"second"_s, 2);
    QTRY_VERIFY(Files::read(path).contains("first") && Files::read(path).contains("second"));
}

// A settings file that cannot be parsed is moved out of the way before new settings are written,
// so its contents can still be recovered.
void TestValues::unreadableSettingsAreKeptAside()
{
    const QString path = Files::preferences() + u"/UserDefaults.plist"_s;
    Files::replace(path, "<plist><dict><key>draft</key>");
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"unreadable"_s));
    UserDefaults::standard().reload();
    UserDefaults::standard().set(u"new"_s, 1);
    QVERIFY(UserDefaults::standard().synchronize());
    QVERIFY(Files::read(path + u".unreadable"_s).contains("draft"));
}

// Valid Base64 and the odd cases the decoder must treat in a fixed way: where it stops, what it
// skips and what it drops.
void TestValues::base64_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QByteArray>("bytes");
    QTest::newRow("missing") << QString() << QByteArray();
    QTest::newRow("whole group") << "TWFu" << QByteArray("Man");
    QTest::newRow("two equal signs") << "TQ==" << QByteArray("M");
    QTest::newRow("one equal sign") << "TWE=" << QByteArray("Ma");
    // Nothing after the first equal sign is read, even if a complete group follows.
    QTest::newRow("ends at the first equal sign") << "TQ==TWFu" << QByteArray("M");
    QTest::newRow("equal sign on a group's border") << "TWFu=TWFu" << QByteArray("Man");
    QTest::newRow("foreign characters are skipped") << "T W\nF-u" << QByteArray("Man");
    QTest::newRow("a lone last character is dropped") << "TWFuT" << QByteArray("Man");
    // The rest would hold the bytes of "Ma", but without an equal sign to close it the group is
    // discarded.
    QTest::newRow("an unpadded rest is dropped") << "TWFuTWE" << QByteArray("Man");
    // The values 62, 63, 62, 63 give the bits 111110 111111 111110 111111, which regroup to FB FF
    // BF.
    QTest::newRow("plus and slash") << "+/+/" << QByteArray("\xfb\xff\xbf");
}

void TestValues::base64()
{
    QFETCH(QString, text);
    QTEST(BASE64::base64Decode(text), "bytes");
    QCOMPARE(BASE64::base64Encode("M"), u"TQ=="_s);
    // The equal sign closes a group even after a single character: 3 bytes from TWFu and 1 from
    // the rest. Without the sign that character is dropped, as the table shows.
    QCOMPARE(BASE64::base64Decode(u"TWFuT="_s).size(), 4);            // one value makes one byte
    // 100 bytes make 33 full groups and one padded group, and 34 * 4 = 136.
    QCOMPARE(BASE64::base64Encode(QByteArray(100, 'x')).size(), 136); // no line breaks
}

void TestValues::textPatterns_data()
{
    using Check = bool (*)(const QString &);
    // QtTest columns need a type known to the meta-object system. The function pointer travels as
    // void * and is cast back to exactly the same type before the call.
    QTest::addColumn<void *>("check");
    QTest::addColumn<QStringList>("right");
    QTest::addColumn<QStringList>("wrong");
    const auto row = [](const char *name, Check check, const QStringList &right, const QStringList &wrong) {
        QTest::newRow(name) << reinterpret_cast<void *>(check) << right << wrong;
    };
    namespace Util = RegularExpressionsUtil;
    // The last wrong address ends in a line break. A pattern closed with a plain $ would let it
    // through, because $ also matches before a final line break.
    row("e-mail", Util::validateEmail, {"a.b+c%1@x-y.example.com", "a@b.cn"},
        {"a@b.local", "a@b", "a b@c.cn", "a@b.cn\n"});
    row("mobile", Util::validateMobile, {"13912345678", "18000000000"},
        {"12912345678", "1391234567", "139123456789"});
    // The right ones have 6 and 16 characters, the wrong ones 5 and 17, so both limits are tested
    // from either side.
    row("password", Util::validatePassword, {"abc123", "abcdefgh12345678"},
        {"abc12", "abcdefgh123456789", "abc 123", "abc12好"});
    // Full-width digits are digits to Unicode but must not pass here.
    row("code", Util::validateAutoCode, {"000000"}, {"12345", "1234567", "１２３４５６"});
    // Seven characters in all; the last may be a Chinese one.
    row("car number", Util::validateCarNo, {"京A12345", "京a_2_4挂"}, {"A京12345", "京A1234", "京A123456"});
    // The second text is U+9FFF, the end of the CJK Unified Ideographs block, and tests the upper
    // limit of the range.
    row("car type", Util::validateCarType, {"小轿车", "鿿"}, {"小轿车1"});
    row("user name", Util::validateUserName, {"abcdef", "A1234567890123456789"}, {"abcde", "ab_def"});
    row("nickname", Util::validateNickname, {"山高水长"}, {"山高水", "山高水长a"});
    // Lengths 15 and 18 pass and 16 does not. An x of either case may stand in the last place
    // alone.
    row("identity card", Util::validateIdentityCard, {"12345678901234x", "12345678901234567X"},
        {"1234567890123456", "x2345678901234567X"});
    row("number", Util::validateNumber, {"12345"}, {"01234", "1234"});
}

void TestValues::textPatterns()
{
    QFETCH(void *, check);
    QFETCH(QStringList, right);
    QFETCH(QStringList, wrong);
    const auto valid = reinterpret_cast<bool (*)(const QString &)>(check);
    for (const QString &text : right) QVERIFY2(valid(text), qPrintable(text));
    for (const QString &text : wrong) QVERIFY2(!valid(text), qPrintable(text));
    // Holds for each pattern, so a form field left blank does not pass any of them.
    QVERIFY(!valid(QString()) && !valid(u""_s));
}

void TestValues::screenClasses()
{
    const Device::Values before = Device::values();
    // Writes into the shared device values and returns the class that results. The braced list
    // below is evaluated from left to right, so the calls do not mix.
    const auto classOf = [](int height, int scale, bool hasScale = true, bool isPhone = true) {
        Device::values().screen = QSize(320, height);
        Device::values().scale = scale;
        Device::values().hasScale = hasScale;
        Device::values().isPhone = isPhone;
        return DeviceUtil::currentResolution();
    };
    const QList<int> classes{classOf(568, 2),
                             classOf(480, 2),
                             classOf(480, 1),
                             classOf(568, 1, false),
                             classOf(1024, 1, false, false),
                             classOf(1024, 2, true, false)};
    // Put back before the first comparison, because a failing QCOMPARE leaves the function at
    // once.
    Device::values() = before;
    // A phone without a known scale falls into class 1 despite its height of 568. Among the larger
    // devices the scale alone separates 4 from 5.
    QCOMPARE(classes, QList<int>({3, 2, 1, 1, 4, 5}));
    QVERIFY(DeviceUtil::isRunningOniPhone5());
    QCOMPARE(Device::identifierForVendor(), Device::identifierForVendor());
}

void TestValues::identifiersDifferAndOutliveTheApp()
{
    const auto identifiers = [] {
        return QSet{Device::identifierForVendor(), Device::advertisingId(), Device::installationId()};
    };
    // A set of three entries means that no two identifiers are equal.
    const QSet<QString> first = identifiers();
    QCOMPARE(first.size(), 3);
    // Nothing is synchronized by hand before this, so the identifiers must already be saved or
    // survive the reload in another way.
    UserDefaults::standard().reload();
    QCOMPARE(identifiers(), first);
    QCOMPARE(UserDefaults::standard().text(u"APP_INSTANCE_ID"_s), Device::installationId());
}

void TestValues::damagedArchiveCountsAsNone()
{
    // Damage has to be answered with an invalid value and without a warning; any warning fails the
    // test.
    QTest::failOnWarning(QRegularExpression(u".*"_s));
    const QString path = Files::documents() + u"/damaged"_s;
    QVERIFY(Files::archive(path, QVariantList{QVariantMap{{u"a"_s, 1}}, u"好"_s}));
    const QByteArray sound = Files::read(path);
    for (qsizetype at = 0; at < sound.size(); ++at) {
        QByteArray damaged = sound;
        // Turns all eight bits of one byte. The copy is fresh in each round, so exactly one byte
        // is wrong, and every position in the archive takes its turn.
        damaged[at] = char(~damaged[at]);
        QVERIFY(Files::replace(path, damaged));
        QVERIFY2(!Files::unarchive(path).isValid(), QByteArray::number(at));
    }
}

// Covers private files, archives cut short and writes that must fail without a trace.
void TestValues::filesAreReplacedWholeOrNotAtAll()
{
    const QString folder = Files::documents() + u"/locked"_s, path = folder + u"/a"_s;
    QVERIFY(QDir().mkpath(folder));
    QVERIFY(Files::replace(path, "first", true));
    // In Qt's permission flags 0x0077 covers group and others, so none of their rights may be set.
    QCOMPARE(QFileInfo(path).permissions() & 0x0077, QFile::Permissions());
    const QVariantList archived{QVariantMap{{u"a"_s, 1}}, u"好"_s};
    QVERIFY(Files::archive(folder + u"/b"_s, archived));
    QCOMPARE(Files::unarchive(folder + u"/b"_s).toList(), archived);
    // Three missing bytes at the end are enough to make the archive invalid.
    Files::replace(folder + u"/b"_s, Files::read(folder + u"/b"_s).chopped(3));
    QVERIFY(!Files::unarchive(folder + u"/b"_s).isValid());

    // Root may write everywhere, except in the place of a folder.
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"could not write"_s));
    QVERIFY(!Files::replace(folder, "no"));
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"could not write"_s));
    // A missing parent folder is not created on the way; the write fails.
    QVERIFY(!Files::replace(folder + u"/missing/a"_s, "no"));
    QCOMPARE(Files::read(path), QByteArray("first"));
    // Neither failed write has left a partial file beside the two good ones.
    QCOMPARE(QDir(folder).entryList(QDir::Files), QStringList({"a", "b"}));
}

void TestValues::fileNamesForAnyText()
{
    QSet<QString> names;
    const QString longText = QString(300, QChar(u'好'));
    // Texts that could fall together or leave the folder. "%2E" would meet "." if the escape sign
    // were not escaped itself, and the two long ones differ in their last character, which plain
    // cutting would lose.
    for (const QString &text :
         {u""_s, u"."_s, u".."_s, u"%2E"_s, u"a/../b"_s, u"a\\b:c"_s, u"_"_s, longText, longText + u'a'}) {
        const QString name = Files::safeName(text);
        QVERIFY2(!name.contains(u'/') && !name.startsWith(u'.'), qPrintable(name));
        // Really writes the file, so the file system judges the name: 300 of these characters take
        // 900 bytes in UTF-8, while common Linux file systems allow 255.
        QVERIFY2(Files::replace(Files::caches() + u'/' + name, "x"), qPrintable(name));
        names.insert(name);
    }
    QCOMPARE(names.size(), 9);
    QCOMPARE(Files::safeName(u"user-1_a.txt"_s), u"user-1_a.txt"_s);
}

void TestValues::homeBelongsToItsOwnerAlone()
{
    const QByteArray before = qgetenv("ZENVORNEWS_HOME");
    const QString home = Files::home() + u"/new/home"_s;
    qputenv("ZENVORNEWS_HOME", home.toUtf8());
    const QFile::Permissions others(0x0077), everybody(0x7777);
    // In the first round the folder does not exist and closeHome() has to make it. In the second
    // it exists with rights for everybody, and these must be taken away.
    for (const char *maker : {"the app", "somebody else"}) {
        Files::closeHome();
        QVERIFY2(QFileInfo(home).isWritable() && !(QFile::permissions(home) & others), maker);
        QFile::setPermissions(home, everybody);
    }
    qputenv("ZENVORNEWS_HOME", before);
}

void TestValues::eachBrandHasAHomeOfItsOwn()
{
    const QByteArray before = qgetenv("ZENVORNEWS_HOME");
    // With the variable set, it would decide the home; without it the brand's folder name does.
    qunsetenv("ZENVORNEWS_HOME");
    const auto home = [](const QVariant &name) {
        Bundle::setInfo(Bundle::dataFolder, name);
        return QFileInfo(Files::home());
    };
    const QFileInfo without = home({}), other = home("LanwanDaily"), wayUp = home("../ZenvorNews");
    // Both settings are restored before any comparison can end the test early.
    Bundle::setInfo(Bundle::dataFolder, {});
    qputenv("ZENVORNEWS_HOME", before);
    QCOMPARE(without.fileName(), "ZenvorNews"); // where readers have their data
    QCOMPARE(other.filePath(), without.path() + "/LanwanDaily");
    // A name that climbs out of its folder must still give a folder beside the others, and not the
    // default one that it points to.
    QVERIFY(wayUp.path() == without.path() && wayUp.fileName() != without.fileName());
}

void TestValues::brokenListOfABrandIsNamed()
{
    // The file is there but is no property list. The warning has to name it, so that whoever
    // prepares a brand can find it.
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("zenvorQR.png"));
    QVERIFY(Bundle::propertyList("zenvorQR.png").isEmpty());
    // From here on a warning is a failure: an absent list is ordinary and yields an empty result
    // in silence.
    QTest::failOnWarning(QRegularExpression("."));
    QVERIFY(Bundle::propertyList("absent.plist").isEmpty());
}

NEWS_TEST(TestValues)
#include "tst_values.moc"
