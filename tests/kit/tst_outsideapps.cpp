/*
 * Checks that OutsideApps::open() and install() tell by their result and by a toast whether an
 * address could be handed to a program. initTestCase() sets up a desktop on which the schemes lead
 * to take(), and take() notes what arrives in m_taken. The data rows then compare the result, the
 * notes and the toast.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QDesktopServices>
#include <kit/device/OutsideApps.h>
#include <kit/storage/Files.h>

// A desktop whose opener takes every address, as real ones do, and whose only program is one for mail.
class TestOutsideApps : public NewsTest
{
    Q_OBJECT
public Q_SLOTS:
    void take(const QUrl &address);

private Q_SLOTS:
    void initTestCase();
    void cleanupTestCase();
    void whatIsNotOpenedIsSaid_data();
    void whatIsNotOpenedIsSaid();

private:
    // The schemes that are to be turned down have a handler here as well, so an empty m_taken
    // shows that the address was held back, not that nobody listened.
    const QStringList m_schemes{"http", "mailto", "tel", "file", "itms-services"};
    QStringList m_taken;
};

void TestOutsideApps::initTestCase()
{
    for (const char *name : {"XDG_CONFIG_HOME", "XDG_CONFIG_DIRS", "XDG_DATA_HOME", "XDG_DATA_DIRS"})
        qputenv(name, Files::home().toUtf8());
    QVERIFY(Files::replace(Files::home() + "/mimeapps.list", "x-scheme-handler/mailto=mail.desktop\n"));
    for (const QString &scheme : m_schemes) QDesktopServices::setUrlHandler(scheme, this, "take");
    OutsideApps::recordOnly(false);
}

void TestOutsideApps::take(const QUrl &address)
{
    QVERIFY(!qEnvironmentVariableIsSet("QML_DISK_CACHE_PATH")); // another app compiles its own
    m_taken << address.toString();
}

void TestOutsideApps::cleanupTestCase()
{
    for (const QString &scheme : m_schemes) QDesktopServices::unsetUrlHandler(scheme);
}

void TestOutsideApps::whatIsNotOpenedIsSaid_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<bool>("installs");
    QTest::addColumn<QString>("toast");
    const QString none = "没有可以打开此地址的应用\n", endless = "file:///" + QString(5'000, u'a');
    QTest::newRow("page") << "http://a.cn/" << false << "";
    QTest::newRow("mail") << "mailto:a@b.cn" << false << "";
    QTest::newRow("number") << "tel:+86139%23" << false << "没有可以拨打电话的应用\n+86139#";
    QTest::newRow("endless") << endless << false << (none + endless).left(160) + "…";
    QTest::newRow("install page") << "http://a.cn/" << true << "";
    QTest::newRow("install link") << "itms-services://a" << true << none + "itms-services://a";
    QTest::newRow("no install link") << "file:///a" << true << none + "file:///a";
}

void TestOutsideApps::whatIsNotOpenedIsSaid()
{
    QFETCH(QString, address);
    QFETCH(bool, installs);
    QFETCH(QString, toast);
    Phone phone(new ViewController);
    // std::exchange() empties the notes, so the second round shows that a repeated try has the
    // same result and again leaves one toast at most.
    for (int time = 0; time < 2; ++time) {
        QCOMPARE(installs ? OutsideApps::install(address) : OutsideApps::open(address), toast.isEmpty());
        QCOMPARE(std::exchange(m_taken, {}), toast.isEmpty() ? QStringList(address) : QStringList());
        QCOMPARE(Hud::texts(), toast.isEmpty() ? QStringList() : QStringList(toast));
    }
    if (address.startsWith("tel:")) phone.picture("no-telephone");
}

NEWS_TEST(TestOutsideApps)
#include "tst_outsideapps.moc"
