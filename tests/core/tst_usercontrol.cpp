/*
 * Pins down how user state behaves when stored values are missing, odd or read under another
 * locale. Cases write to the same defaults, bundle entries and files that UserControl reads, then
 * look at its answers. The theme stays settled in memory once read, so the theme case forgets it
 * both before and after.
 */
#include "TestMain.h"

#include <QScopeGuard>
#include <core/state/UserControl.h>
#include <core/widgets/Pictures.h>
#include <kit/Clock.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>

class TestUserControl : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void themeIsSettledOnce_data();
    void themeIsSettledOnce();
    void lastUpdateTimeIsReadInAnyLocale();
    void unreadableRedPointsAreNone();
};

void TestUserControl::themeIsSettledOnce_data()
{
    QTest::addColumn<QVariant>("stored");
    QTest::addColumn<QString>("shipped");
    QTest::addColumn<QString>("colors");
    QTest::newRow("stored") << QVariant("2") << "3"
                            << "#39b359 #39b359";
    QTest::newRow("shipped") << QVariant() << "4"
                             << "#3c3c3c #3c3c3c";
    // The shipped 3 does not step in for the unknown 7: the colours are those of the row with
    // nothing at all.
    QTest::newRow("unknown") << QVariant("7") << "3"
                             << "#b10900 #9f0004";
    QTest::newRow("none") << QVariant() << ""
                          << "#b10900 #9f0004";
}

void TestUserControl::themeIsSettledOnce()
{
    QFETCH(QVariant, stored);
    QFETCH(QString, shipped);
    UserDefaults::standard().set("ThemeType", stored);
    Bundle::setInfo("DefaultSkin", shipped);
    UserControl::forgetTheme();
    // This read settles the theme. setTheme(3) after it leaves the colours below as they were and
    // takes effect once the theme is forgotten.
    UserControl::themeType();
    UserControl::setTheme(3);
    QTEST(UserControl::themeColor().name() + ' ' + UserControl::themePartSelectedColor().name(), "colors");
    // The app's own sign, and what sends a comment.
    for (const char *name : {"icon-57", "InputText_revocation-ico"})
        QCOMPARE(Pictures::color(name), UserControl::themeColor());
    UserControl::forgetTheme();
    QCOMPARE(UserControl::themeType(), 3);
}

void TestUserControl::lastUpdateTimeIsReadInAnyLocale()
{
    // QCOMPARE returns from the function when it fails, so a guard puts back the locale and the
    // clock.
    const auto restore = qScopeGuard([locale = QLocale()] {
        QLocale::setDefault(locale);
        Clock::stopAt({});
    });
    const QDateTime first(QDate(2015, 2, 3), QTime(16, 5, 9));
    QLocale::setDefault(QLocale(QLocale::Arabic, QLocale::Egypt)); // with digits of its own
    Clock::stopAt(first);
    QCOMPARE(UserControl::lastUpdateTime(), first);
    Clock::advance(60'000);
    // A minute later the answer is still the first time, which the first call stored as text in
    // plain digits.
    QCOMPARE(UserControl::lastUpdateTime(), first);
    QCOMPARE(UserDefaults::standard().text("LastUpdateTime"), "2015-02-03 16:05:09");
}

void TestUserControl::unreadableRedPointsAreNone()
{
    QVERIFY(!UserControl::getAddRedNoti());
    QVERIFY(UserControl::saveUserInfoToFile({}));
    // A saved empty map is a value, unlike none; a list in its place counts as none.
    QCOMPARE(UserControl::getAddRedNoti(), QVariantMap());
    QVERIFY(Files::replace(Files::documents() + "/redNotiLLNew.plist", "<plist><array/></plist>"));
    QVERIFY(!UserControl::getAddRedNoti());
}

NEWS_TEST(TestUserControl)
#include "tst_usercontrol.moc"
