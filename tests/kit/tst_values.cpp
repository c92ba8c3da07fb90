#include "TestMain.h"

#include <QDir>
#include <QFileInfo>
#include <QJsonDocument>
#include <QJsonObject>
#include <kit/Base64.h>
#include <kit/Device.h>
#include <kit/Files.h>
#include <kit/JsonText.h>
#include <kit/PropertyList.h>
#include <kit/RegularExpressions.h>
#include <kit/Secrets.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <unistd.h>

class TestValues : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void readingIsLenient_data();
    void readingIsLenient();
    void jsonTextKeepsOrderAndSurvivesEveryCharacter();
    void propertyListComesBackAsItWas();
    void foreignAndBrokenPropertyLists();
    void settingsOutliveTheAppButNotThoseKeptInMemory();
    void unreadableSettingsAreKeptAside();
    void base64_data();
    void base64();
    void textPatterns_data();
    void textPatterns();
    void screenClasses();
    void filesAreReplacedWholeOrNotAtAll();
    void fileNamesForAnyText();
    void secretsOpenWithTheirOwnKeyOnly();
};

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
    QTest::newRow("large number") << "9007199254740993"
                                  << "9007199254740993" << qint64(9007199254740993) << true;
    QTest::newRow("fraction") << "0.1"
                              << "0.1" << qint64(0) << true;
    QTest::newRow("beyond all bounds") << "1e300"
                                       << "1e+300" << qint64(9'200'000'000'000'000'000) << true;
    QTest::newRow("digits in a text") << "\" -12.9元\""
                                      << " -12.9元" << qint64(-12) << true;
    QTest::newRow("too many digits") << "\"99999999999999999999\""
                                     << "99999999999999999999" << std::numeric_limits<qint64>::max() << true;
    QTest::newRow("yes") << "\"YES\""
                         << "YES" << qint64(0) << true;
    QTest::newRow("zeros") << "\"000\""
                           << "000" << qint64(0) << false;
    QTest::newRow("empty") << "\"\""
                           << "" << qint64(0) << false;
    QTest::newRow("list") << "[1]"
                          << "-" << qint64(0) << false;
}

void TestValues::readingIsLenient()
{
    QFETCH(QString, json);
    const QJsonObject object = QJsonDocument::fromJson("{\"v\":" + json.toUtf8() + "}").object();
    QVERIFY(object.contains(QStringLiteral("v")));
    const QJsonValue value = object.value(QStringLiteral("v"));
    QTEST(Values::text(value, QStringLiteral("-")), "text");
    QTEST(Values::integer(value), "integer");
    QTEST(Values::flag(value), "flag");
}

void TestValues::jsonTextKeepsOrderAndSurvivesEveryCharacter()
{
    QString every;
    for (char16_t c = 0; c < 0x300; ++c) every += QChar(c);
    every += QStringLiteral("好😀\u2028</script>");
    JsonText text;
    text.add(QStringLiteral("z"), every)
        .add(QStringLiteral("a"), 7)
        .addIfGiven(QStringLiteral("none"), QString());
    text.addIfGiven(QStringLiteral("empty"), QStringLiteral(""))
        .add(QStringLiteral("list"), QList<JsonText>{JsonText(), JsonText()});
    QVERIFY(text.text().endsWith(QStringLiteral(",\"a\":7,\"empty\":\"\",\"list\":[{},{}]}")));
    QJsonParseError error;
    const QJsonObject read = QJsonDocument::fromJson(text.utf8(), &error).object();
    QCOMPARE(error.error, QJsonParseError::NoError);
    QCOMPARE(read.value(QStringLiteral("z")).toString(), every);
    QCOMPARE(JsonText::filled(QStringLiteral("{\"a\": \"%@\", \"b\": \"%@\"}"),
                              {QStringLiteral("%@\""), QStringLiteral("2")}),
             QStringLiteral("{\"a\": \"%@\\\"\", \"b\": \"2\"}"));
}

void TestValues::propertyListComesBackAsItWas()
{
    const QVariantMap map{
        {QStringLiteral("text"), QStringLiteral(" <&>\r\n\t\"好😀\" ")},
        {QStringLiteral("blank"), QStringLiteral("  ")},
        {QStringLiteral("empty"), QStringLiteral("")},
        {QStringLiteral("whole"), qint64(-5'000'000'000)},
        {QStringLiteral("real"), 0.1},
        {QStringLiteral("no"), false},
        {QStringLiteral("bytes"), QByteArray("\0\xff", 2)},
        {QStringLiteral("then"), QDateTime::fromString(QStringLiteral("2014-05-06T07:08:09Z"), Qt::ISODate)},
        {QStringLiteral("list"), QVariantList{QVariantMap(), QVariantList(), QStringLiteral("x")}}};
    QCOMPARE(PropertyList::parse(PropertyList::text(map)).toMap(), map);

    // What XML has no place for costs that character, never the file.
    QString odd =
        QStringLiteral("a\x01\u000b") + QChar(0xffff) + QChar(0xfffe) + QChar(0xd83d) + QStringLiteral("z");
    const QVariantMap faulty{
        {QStringLiteral("a"), odd}, {odd, 1}, {QStringLiteral("z"), 2}, {QStringLiteral("none"), QVariant()}};
    const QVariantMap read = PropertyList::parse(PropertyList::text(faulty)).toMap();
    QCOMPARE(read.size(), 3);
    QVERIFY(read.value(QStringLiteral("a")).toString().startsWith(u'a'));
    QVERIFY(read.value(QStringLiteral("a")).toString().endsWith(u'z'));
    QCOMPARE(read.value(QStringLiteral("z")).toInt(), 2);
}

void TestValues::foreignAndBrokenPropertyLists()
{
    const QByteArray foreign = R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//X//DTD PLIST 1.0//EN" "http://localhost/PropertyList-1.0.dtd">
<!-- by hand --><plist version="1.0">
<dict><key>a</key><!-- here --><array><integer> 7 </integer><true/><data>
  YWJj
  ZGVm </data></array></dict></plist>)";
    const QVariantList list = PropertyList::parse(foreign).toMap().value(QStringLiteral("a")).toList();
    QCOMPARE(list, QVariantList({qint64(7), true, QByteArray("abcdef")}));
    QVERIFY(!PropertyList::parse(foreign.left(foreign.size() - 30)).isValid());
    QVERIFY(!PropertyList::parse("<plist><dict><key>a</key><secret/></dict></plist>").isValid());
    QVERIFY(!PropertyList::parse("<html><dict/></html>").isValid());
    QVERIFY(!PropertyList::read(Files::home() + QStringLiteral("/missing.plist")).isValid());
}

void TestValues::settingsOutliveTheAppButNotThoseKeptInMemory()
{
    UserDefaults &defaults = UserDefaults::standard();
    const auto key = [](const char *name) { return QString::fromLatin1(name); };
    defaults.set(key("old"), QStringLiteral("secret"));
    defaults.synchronize();
    defaults.keepInMemory(key("old"));
    defaults.keepInMemory(key("memory"));
    defaults.set(key("memory"), 1);
    defaults.set(key("switch"), QStringLiteral("1"));
    defaults.set(key("count"), 12);
    defaults.set(key("gone"), 1);
    defaults.remove(key("gone"));
    QVERIFY(defaults.flag(key("switch")));
    QCOMPARE(defaults.text(key("count")), QStringLiteral("12"));
    QVERIFY(defaults.text(key("absent")).isNull());
    QTRY_VERIFY(Files::read(Files::preferences() + QStringLiteral("/UserDefaults.plist")).contains("switch"));
    defaults.reload(); // as a later start does
    QCOMPARE(defaults.integer(key("switch")), 1);
    QVERIFY(!defaults.has(key("memory")) && !defaults.has(key("old")) && !defaults.has(key("gone")));
}

void TestValues::unreadableSettingsAreKeptAside()
{
    const QString path = Files::preferences() + QStringLiteral("/UserDefaults.plist");
    Files::replace(path, "<plist><dict><key>draft</key>");
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression(QStringLiteral("unreadable")));
    UserDefaults::standard().reload();
    UserDefaults::standard().set(QStringLiteral("new"), 1);
    QVERIFY(UserDefaults::standard().synchronize());
    QVERIFY(Files::read(path + QStringLiteral(".unreadable")).contains("draft"));
}

void TestValues::base64_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QByteArray>("bytes");
    QTest::newRow("missing") << QString() << QByteArray();
    QTest::newRow("whole group") << "TWFu" << QByteArray("Man");
    QTest::newRow("two equal signs") << "TQ==" << QByteArray("M");
    QTest::newRow("one equal sign") << "TWE=" << QByteArray("Ma");
    QTest::newRow("ends at the first equal sign") << "TQ==TWFu" << QByteArray("M");
    QTest::newRow("equal sign on a group's border") << "TWFu=TWFu" << QByteArray("Man");
    QTest::newRow("foreign characters are skipped") << "T W\nF-u" << QByteArray("Man");
    QTest::newRow("a lone last character is dropped") << "TWFuT" << QByteArray("Man");
    QTest::newRow("an unpadded rest is dropped") << "TWFuTWE" << QByteArray("Man");
    QTest::newRow("plus and slash") << "+/+/" << QByteArray("\xfb\xff\xbf");
}

void TestValues::base64()
{
    QFETCH(QString, text);
    QTEST(BASE64::base64Decode(text), "bytes");
    QCOMPARE(BASE64::base64Encode("M"), QStringLiteral("TQ=="));
    QCOMPARE(BASE64::base64Decode(QStringLiteral("TWFuT=")).size(), 4); // one value makes one byte
    QCOMPARE(BASE64::base64Encode(QByteArray(100, 'x')).size(), 136);   // no line breaks
}

void TestValues::textPatterns_data()
{
    using Check = bool (*)(const QString &);
    QTest::addColumn<void *>("check");
    QTest::addColumn<QStringList>("right");
    QTest::addColumn<QStringList>("wrong");
    const auto row = [](const char *name, Check check, const QStringList &right, const QStringList &wrong) {
        QTest::newRow(name) << reinterpret_cast<void *>(check) << right << wrong;
    };
    namespace Util = RegularExpressionsUtil;
    row("e-mail", Util::validateEmail, {"a.b+c%1@x-y.example.com", "a@b.cn"},
        {"a@b.local", "a@b", "a b@c.cn", "a@b.cn\n"});
    row("mobile", Util::validateMobile, {"13912345678", "18000000000"},
        {"12912345678", "1391234567", "139123456789"});
    row("password", Util::validatePassword, {"abc123", "abcdefgh12345678"},
        {"abc12", "abcdefgh123456789", "abc 123", "abc12好"});
    row("code", Util::validateAutoCode, {"000000"}, {"12345", "1234567", "１２３４５６"});
    row("car number", Util::validateCarNo, {"京A12345", "京a_2_4挂"}, {"A京12345", "京A1234", "京A123456"});
    row("car type", Util::validateCarType, {"小轿车", "鿿"}, {"小轿车1"});
    row("user name", Util::validateUserName, {"abcdef", "A1234567890123456789"}, {"abcde", "ab_def"});
    row("nickname", Util::validateNickname, {"山高水长"}, {"山高水", "山高水长a"});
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
    QVERIFY(!valid(QString()) && !valid(QStringLiteral("")));
}

void TestValues::screenClasses()
{
    const Device::Values before = Device::values();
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
    Device::values() = before;
    QCOMPARE(classes, QList<int>({3, 2, 1, 1, 4, 5}));
    QVERIFY(DeviceUtil::isRunningOniPhone5());
    QCOMPARE(Device::identifierForVendor(), Device::identifierForVendor());
}

void TestValues::filesAreReplacedWholeOrNotAtAll()
{
    const QString folder = Files::documents() + QStringLiteral("/locked"),
                  path = folder + QStringLiteral("/a");
    QVERIFY(QDir().mkpath(folder));
    QVERIFY(Files::replace(path, "first", true));
    QCOMPARE(QFileInfo(path).permissions() & 0x0077, QFile::Permissions());
    const QVariantList archived{QVariantMap{{QStringLiteral("a"), 1}}, QStringLiteral("好")};
    QVERIFY(Files::archive(folder + QStringLiteral("/b"), archived));
    QCOMPARE(Files::unarchive(folder + QStringLiteral("/b")).toList(), archived);
    Files::replace(folder + QStringLiteral("/b"), Files::read(folder + QStringLiteral("/b")).chopped(3));
    QVERIFY(!Files::unarchive(folder + QStringLiteral("/b")).isValid());

    // Root may write everywhere, except in the place of a folder.
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression(QStringLiteral("could not write")));
    QVERIFY(!Files::replace(folder, "no"));
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression(QStringLiteral("could not write")));
    QVERIFY(!Files::replace(folder + QStringLiteral("/missing/a"), "no"));
    QCOMPARE(Files::read(path), QByteArray("first"));
    QCOMPARE(QDir(folder).entryList(QDir::Files), QStringList({"a", "b"}));
}

void TestValues::fileNamesForAnyText()
{
    QSet<QString> names;
    const QString longText = QString(300, QChar(u'好'));
    for (const QString &text : {QStringLiteral(""), QStringLiteral("."), QStringLiteral(".."),
                                QStringLiteral("%2E"), QStringLiteral("a/../b"), QStringLiteral("a\\b:c"),
                                QStringLiteral("_"), longText, longText + u'a'}) {
        const QString name = Files::safeName(text);
        QVERIFY2(!name.contains(u'/') && !name.startsWith(u'.'), qPrintable(name));
        QVERIFY2(Files::replace(Files::caches() + u'/' + name, "x"), qPrintable(name));
        names.insert(name);
    }
    QCOMPARE(names.size(), 9);
    QCOMPARE(Files::safeName(QStringLiteral("user-1_a.txt")), QStringLiteral("user-1_a.txt"));
}

void TestValues::secretsOpenWithTheirOwnKeyOnly()
{
    Secrets &secrets = Secrets::instance();
    int ready = 0;
    secrets.open(this, [&] { ++ready; });
    QTRY_COMPARE(ready, 1);
    const QString plain = QStringLiteral("密码 sealed:1");
    const QString sealed = secrets.seal(plain);
    QVERIFY(!sealed.contains(QStringLiteral("密码")) && sealed != secrets.seal(plain));
    QCOMPARE(secrets.unseal(sealed), plain);
    QCOMPARE(secrets.unseal(plain), plain);
    QVERIFY(secrets.unseal(sealed.left(sealed.size() - 8) + QStringLiteral("AAAAAAA=")).isNull());
    QVERIFY(secrets.unseal(QStringLiteral("sealed:")).isNull());

    const QString keyFile = Files::preferences() + QStringLiteral("/session.key");
    QCOMPARE(QFileInfo(keyFile).permissions() & 0x0077, QFile::Permissions());
    QFile::remove(keyFile); // another installation
    Secrets other;
    other.useKeyFileOnly();
    other.open(this, [&] { ++ready; });
    QTRY_COMPARE(ready, 2);
    QVERIFY(other.unseal(sealed).isNull());
    QCOMPARE(other.unseal(other.seal(plain)), plain);
}

NEWS_TEST(TestValues)
#include "tst_values.moc"
