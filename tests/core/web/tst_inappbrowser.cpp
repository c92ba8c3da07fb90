/*
 * Drives the in-app browser on a simulated phone through going back, failing and retrying, pages
 * that do not finish, and addresses it must not open. One platform serves the whole class, and
 * address() builds its port into the links. Cases wait with arrives() for an exact address and a
 * complete load; where a load cannot complete, they look at the address alone.
 */
#include "../../kit/Peer.h"
#include "Elsewhere.h"
#include "Phone.h"
#include "TestMain.h"

#include <core/doors/Doors.h>
#include <core/web/InAppBrowser.h>
#include <kit/device/Device.h>
#include <kit/device/OutsideApps.h>
#include <kit/network/Reachability.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

// The app's own browser.
class TestInAppBrowser : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase() { QVERIFY(m_platform.listen()); }
    void backLeadsThroughThePagesAndOut();
    void failedPageIsTriedAgain();
    void unfinishedPageIsAPage();
    void onlyWebAddressesAreOpened();

private:
    QString address(const char *page) const
    {
        return u"http://portal.localhost:%1/%2"_s.arg(m_platform.port()).arg(page);
    }
    static bool arrives(ZVCommonLinkViewController *browser, const QString &address)
    {
        const WebPage *page = browser->page();
        const auto isThere = [&] {
            return page->progress() == 100 && !page->isLoading() && page->address() == address;
        };
        return Phone::waitFor(isThere);
    }
    static void follow(ZVCommonLinkViewController *browser, const QString &address)
    {
        browser->page()->runScript(u"location.assign('%1')"_s.arg(address));
    }

    platform::Platform m_platform{QString()};
    const QString m_failure = u"数据加载失败啦！点击页面刷新"_s;
};

void TestInAppBrowser::backLeadsThroughThePagesAndOut()
{
    Phone phone(elsewhere("首页"));
    // The QPointer turns null when the browser is deleted, which the last line waits for.
    const QPointer browser = ZVCommonLinkViewController::present(address("guide"), "办事指南");
    QVERIFY(arrives(browser, address("guide")) && phone.holds("browser page"));
    QTest::mouseClick(phone.view(), Qt::LeftButton, {},
                      {300, 90}); // pages that nobody touched are no way back
    follow(browser, address("weather"));
    QVERIFY(arrives(browser, address("weather")));

    browser->nav()->part(CustomNav::Fourth)->press();
    QVERIFY(phone.holds("刷新"));
    phone.picture("browser-sheet");
    QVERIFY(phone.tap("safari中打开") && phone.losesSight("刷新"));
    // What goes outside is the page now shown, not the one the browser was opened with.
    QCOMPARE(OutsideApps::opened(), QStringList(address("weather")));

    QVERIFY(phone.tap("back") && arrives(browser, address("guide")));
    QVERIFY(phone.tap("back"));
    QTRY_VERIFY(!browser);
}

void TestInAppBrowser::failedPageIsTriedAgain()
{
    Phone phone(elsewhere("首页"));
    auto *browser = ZVCommonLinkViewController::present(address("guide"));
    QVERIFY(arrives(browser, address("guide")));
    const QString weather = address("weather");
    // Noted before closing, because weather carries this port: the retry can succeed only if the
    // platform listens there again. Later cases use the same platform too.
    const quint16 port = m_platform.port();
    m_platform.close();
    follow(browser, weather);
    QVERIFY(phone.holds(m_failure));
    phone.picture("browser-failed");

    Device::values().connection = Device::Connection::None;
    QVERIFY(phone.tap(m_failure) && phone.sees("网络连接失败啦!请连接网络"));
    // Without a connection the tap brings the message and leaves nothing to wait for.
    QVERIFY(!browser->isWaiting());

    // The page that failed, not the first one.
    Device::values().connection = Device::Connection::WiFi;
    QVERIFY(m_platform.listen(port));
    Endpoints::setLocalPorts(port);
    // Drops what was found while the platform was away, so that the retry does not go by it.
    Reachability::instance().forget();
    QVERIFY(phone.tap(m_failure) && browser->isWaiting());
    QVERIFY(phone.losesSight(m_failure) && phone.losesSight("加载中..."));
    QCOMPARE(browser->page()->address(), weather);
}

// Its picture never comes: the reader is there all the same, and goes on from it.
void TestInAppBrowser::unfinishedPageIsAPage()
{
    Peer site([](const QByteArray &request) {
        // The space after the path makes the match exact, as the protocol version follows it in
        // the request line.
        if (request.contains("GET /first ")) return Peer::redirection("/second");
        return request.contains("GET /slow ") ? Peer::silence() : Peer::page("<p>text<img src=/slow>");
    });
    Phone phone(elsewhere("首页"));
    auto *browser = ZVCommonLinkViewController::present(site.address("first"));
    bool failed = false;
    // Collected at each change, since a failure that is soon over would not show at the end.
    connect(browser, &ZVCommonLinkViewController::stateChanged, [&] { failed |= browser->hasFailed(); });
    // arrives() would wait in vain here: with the picture outstanding, the load does not finish.
    const auto shows = [&](const char *page) {
        return Phone::waitFor([&] { return browser->page()->address() == site.address(page); });
    };
    QVERIFY(shows("second"));
    // Leaving cuts the unfinished load short, and that must not count as a failure.
    follow(browser, site.address("third"));
    QVERIFY(shows("third"));
    follow(browser, address("guide"));
    QVERIFY(arrives(browser, address("guide")));
    QVERIFY(!failed);
}

void TestInAppBrowser::onlyWebAddressesAreOpened()
{
    for (const char *foreign : {"file:///etc/hosts", "data:text/html,hello", ""}) {
        ZVCommonLinkViewController browser(foreign);
        // No phone shows this browser, so its view is loaded by hand. The failure is expected at
        // once, without a wait.
        browser.loadView();
        QVERIFY(browser.hasFailed() && browser.page()->address().isEmpty());
    }
}

NEWS_TEST(TestInAppBrowser)
#include "tst_inappbrowser.moc"
