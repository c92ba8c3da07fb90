/*
 * Checks the helpers that turn stored data into what a reader sees: date texts by age, colours
 * from hex digits, trimmed and measured texts, scaled pictures and two QML labels, and then the
 * size of the caches and the copying of a shipped file into them. Dates and colours run over
 * tables of rows, and the date table brings its own present, so its results don't hang on the real
 * time. The last two tests work on real files.
 */
#include "TestMain.h"

#include <QDir>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <core/files/CacheSize.h>
#include <core/files/FileManagement.h>
#include <core/formats/CommUtils.h>
#include <core/formats/DotNetDateFormat.h>
#include <core/formats/Globle.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Files.h>
#include <kit/web/WebProfile.h>

using namespace DotNetDateFormat;

// Dates, colours, texts and file places.
class TestTexts : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void datesAreToldByRule_data();
    void datesAreToldByRule();
    void dateTextsWithoutReading();
    void birthdayIsThatDayEverywhere();
    void coloursComeFromDigits_data();
    void coloursComeFromDigits();
    void textsAreTrimmedAndMeasured();
    void picturesAreStretched();
    void labelsFollowTheirText();
    void cacheSizeCountsEverythingBelow();
    void shippedFileIsCopiedOnce();
};

void TestTexts::datesAreToldByRule_data()
{
    QTest::addColumn<QString>("then");
    QTest::addColumn<QString>("now");
    QTest::addColumn<QString>("relative");
    QTest::addColumn<QString>("favourite");
    QTest::addColumn<QString>("month");
    const auto row = [](const char *then, const char *now, const char *relative, const char *favourite,
                        const char *month) {
        // The text goes through %s because addRow expects a printf format.
        QTest::addRow("%s", relative) << then << now << relative << favourite << month;
    };
    row("2014-10-16T12:00:59", "2014-10-16T12:09:58", "刚刚", "12:00", "10-16");
    // Only 9 minutes and 1 second have passed, yet 10 minutes are told, while the 8 minutes and 59
    // seconds above are still "just now". Elapsed minutes rounded down would fail here.
    row("2014-10-16T12:00:59", "2014-10-16T12:10:00", "10分钟前", "12:00", "10-16");
    row("2014-10-16T12:00:00", "2014-10-16T14:05:00", "2小时前", "12:00", "10-16");
    row("2014-10-16T12:00:00", "2014-10-17T11:59:59", "23小时前", "12:00", "10-16");
    // Exactly 24 hours: the relative text turns into a date, while the favourite one still gives
    // the time. With one minute more, in the next row, it gives the date as well.
    row("2014-10-15T12:00:00", "2014-10-16T12:00:00", "10-15", "12:00", "10-15");
    row("2014-10-14T12:00:00", "2014-10-15T12:01:00", "10-14", "10-14", "10-14");
    // Again exactly 24 hours, but over a change of month, so the favourite text is a full date and
    // not 12:00.
    row("2014-09-30T12:00:00", "2014-10-01T12:00:00", "09-30", "2014-09-30", "2014-09-30");
    row("2014-12-31T23:59:00", "2015-01-01T00:01:00", "2014-12-31", "2014-12-31", "2014-12-31");
    // A time still to come counts as just now.
    row("2014-10-16T13:00:00", "2014-10-16T12:00:00", "刚刚", "13:00", "10-16");
}

void TestTexts::datesAreToldByRule()
{
    QFETCH(QString, then);
    QFETCH(QString, now);
    // The rows name no zone, so Qt takes them as local time.
    const QDateTime instant = QDateTime::fromString(then, Qt::ISODate),
                    present = QDateTime::fromString(now, Qt::ISODate);
    const QString text = u"/Date(%1+0800)/"_s.arg(instant.toMSecsSinceEpoch());
    QTEST(dateDescriptionFromDotNetDateFormatString(text, present), "relative");
    QTEST(dataInMyCollectionData(text, present), "favourite");
    QTEST(dateIsInThisMonthsFromDotNetDateFormatString(text, present), "month");
    // Takes seconds, not milliseconds, and must tell the same as the relative text.
    QTEST(getTimeLineStringWithTimeInterval(double(instant.toSecsSinceEpoch()), present), "relative");
}

void TestTexts::dateTextsWithoutReading()
{
    // None of these is a +0800 date in its wrapper; in the last one the plus even comes before the
    // bracket.
    for (const char *text : {"/Date(1413463878483-0800)/", "1413463878483+0800", "", "+("})
        QVERIFY2(dateDescriptionFromDotNetDateFormatString(text).isNull(), text);
    // With Zones::Any the offset is not added to the number: all three texts are the same instant.
    for (const char *text :
         {"/Date(1413463878483+0800)/", "/Date(1413463878483-0800)/", "/Date(1413463878483)/"})
        QCOMPARE(instant(text, Zones::Any), QDateTime::fromMSecsSinceEpoch(1413463878483));
    QVERIFY(!instant("soon", Zones::Any));
    QCOMPARE(dataInAuthor("/Date(1413463878483+0800)/"), "2014年10月16日");
    // With an offset other than +0800 the result is the first day of 1970, while an empty text
    // gives an empty one.
    QCOMPARE(dataInAuthor("/Date(1413463878483-0800)/"), "1970年01月01日");
    QCOMPARE(dataInAuthor({}), "");
}

void TestTexts::birthdayIsThatDayEverywhere()
{
    const auto phoneIsIn = [](const QByteArray &zone) {
        qputenv("TZ", zone);
        // Makes the C library take up the new TZ in the running process.
        tzset();
    };
    // Puts the earlier zone back even when a QCOMPARE fails and leaves the test early.
    const auto home = qScopeGuard([phoneIsIn, zone = qgetenv("TZ")] { phoneIsIn(zone); });
    for (const char *zone : {"America/Los_Angeles", "Europe/London", "Asia/Shanghai", "Pacific/Auckland"}) {
        phoneIsIn(zone);
        // 04:00 UTC on the 18th is still the evening of the 17th in Los Angeles, so the phone's
        // own zone must play no part.
        QCOMPARE(dataInAuthor("/Date(574660800000+0800)/"), "1988年03月18日");
        // 15:00 UTC on 31 May is 23:00 at +0800, but midnight of 1 June at the +0900 China kept
        // that summer. A fixed offset would give the day before.
        QCOMPARE(dataInAuthor("/Date(581094000000+0800)/"), "1988年06月01日"); // in summer time
        // Negative, as the day is before 1970: 16:00 UTC on 31 December 1959 is midnight at +0800.
        QCOMPARE(dataInAuthor("/Date(-315648000000+0800)/"), "1960年01月01日");
    }
}

void TestTexts::coloursComeFromDigits_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QColor>("color");
    QTest::newRow("six digits") << "39B359" << QColor(57, 179, 89);
    // Reading ends at the #, so only ff counts, as 0x0000FF.
    QTest::newRow("stops at others") << "ff#00" << QColor(0, 0, 255);
    QTest::newRow("no digits") << "red" << QColor(Qt::black);
    QTest::newRow("nothing") << QString() << QColor(Qt::black);
}

void TestTexts::coloursComeFromDigits()
{
    QFETCH(QString, text);
    QTEST(Globle::colorFromHexRGB(text), "color");
    // 0.5 * 255 is 127.5, which must round up to 128.
    QCOMPARE(Globle::colorFromHexRGB(text, 0.5F).alpha(), 128);
}

void TestTexts::textsAreTrimmedAndMeasured()
{
    QCOMPARE(CommUtils::deleteStrSpace("  \u3000a c\t"), "a c");
    // Line ends are kept, unlike the spaces, tabs and wide space U+3000 at the edges above.
    QCOMPARE(CommUtils::deleteStrSpace("\nabc\n"), "\nabc\n");
    QCOMPARE(CommUtils::deleteStrSpace(" \t "), "");
    const QSizeF one = CommUtils::calculateSizeOfText("新闻", 15, 250);
    const QSizeF many = CommUtils::calculateSizeOfText(QString("新闻").repeated(20), 15, 250);
    QVERIFY(many.width() <= 250 && many.height() >= 2 * one.height());
    // 2000 lines at size 15 would need far more, so the height is capped at 10,000.
    QCOMPARE(CommUtils::calculateSizeOfText(QString("新闻\n").repeated(2000), 15, 250).height(), 10'000);
}

void TestTexts::picturesAreStretched()
{
    QImage picture(400, 300, QImage::Format_RGB32);
    picture.fill(Qt::red);
    picture.setDevicePixelRatio(2);
    // The source is 4:3 and has 2 pixels to the unit, yet the result must measure exactly 200 x
    // 200 units: neither the shape nor the ratio of the source may change that.
    const QImage small = CommUtils::imageWithImageSimple(picture, {200, 200});
    QCOMPARE(small.deviceIndependentSize(), QSizeF(200, 200));
    QCOMPARE(small.pixelColor(199, 199), QColor(Qt::red));
}

void TestTexts::labelsFollowTheirText()
{
    QQmlEngine engine;
    engine.addImportPath("qrc:/qml");
    QQmlComponent component(&engine);
    component.setData(R"(import QtQuick
                         import News.Core
                         Item {
                             property TopLabel plain: TopLabel { width: 100; text: "1" }
                             property UnderlineUILabel lined: UnderlineUILabel {
                                 width: 200; height: 40; horizontalAlignment: Text.AlignHCenter; text: "新闻"
                             }
                         })",
                      {});
    const std::unique_ptr<QObject> object(component.create());
    QVERIFY2(object, qPrintable(component.errorString()));
    // Both labels are property values of the root and not its children, so they are fetched
    // through the properties.
    auto *plain = object->property("plain").value<QQuickItem *>(),
         *lined = object->property("lined").value<QQuickItem *>();
    const double line = plain->height();
    QVERIFY(line > 0);
    plain->setProperty("text", "1\n2\n3");
    QCOMPARE(plain->height(), 3 * line);
    plain->setProperty("text", "1");
    QCOMPARE(plain->height(), line);

    const QQuickItem *stroke = lined->childItems().value(0);
    const double width = lined->property("contentWidth").toDouble(),
                 height = lined->property("contentHeight").toDouble();
    // 100 and 20 are the middle of the 200 x 40 label. The stroke is as wide as the text and 1
    // high, centred on the text's lower edge, hence the 0.5.
    QCOMPARE(QRectF(stroke->position(), stroke->size()),
             QRectF(100 - width / 2, 20 + height / 2 - 0.5, width, 1));
}

void TestTexts::cacheSizeCountsEverythingBelow()
{
    // Has to come before the files are written, as it expects caches that are still empty.
    QCOMPARE(CacheSize::checkTmpSize(), 0.0F);
    const QString videos = Files::caches() + "/Video", pictures = ImageStore::instance().folder();
    QVERIFY(QDir().mkpath(videos) && QDir().mkpath(pictures + "/deep"));
    QVERIFY(Files::replace(videos + "/one", QByteArray(1'048'576, 'x')));
    QVERIFY(Files::replace(pictures + "/deep/two", QByteArray(2'097'152, 'x')));
    QVERIFY(QDir().mkpath(WebProfile::storageFolder() + "/IndexedDB"));
    QVERIFY(Files::replace(WebProfile::storageFolder() + "/IndexedDB/three", QByteArray(3'145'728, 'x')));
    QCOMPARE(CacheSize::checkVideoSize(), 1.0F);
    // 1 + 2 + 3 MiB, with two of the files one folder deeper. Other files may add to the sum, so
    // it is a lower bound; the video size above counts its own folder alone.
    QVERIFY(CacheSize::checkTmpSize() >= 6.0F);
}

void TestTexts::shippedFileIsCopiedOnce()
{
    QVERIFY(!FileManagement::copyResourceFileToCachesDirectory({}));
    QVERIFY(!FileManagement::copyResourceFileToCachesDirectory("nothing.db"));
    QVERIFY(FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    const QString copy = FileManagement::getCachesDirectory() + "/ZenvorNews.db";
    // Marks the copy, so that a second copying would show: the next call must return false and
    // leave these bytes alone.
    QVERIFY(Files::replace(copy, "used"));
    QVERIFY(!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    QCOMPARE(Files::read(copy), "used");
}

NEWS_TEST(TestTexts)
#include "tst_texts.moc"
