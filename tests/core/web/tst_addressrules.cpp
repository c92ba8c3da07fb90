/*
 * Checks the decisions taken on an address alone, without loading a page: what it names, who asked
 * for it, which rules act and with what verdict. Single address tests come first, then askers and
 * rule lists, and at last the readers of shop pages and shared envelopes. The expected addresses
 * spell out port 81, so they depend on initTestCase() having set it.
 */
#include "TestMain.h"

#include <core/web/bridges/RedEnvelopeCommands.h>
#include <core/web/bridges/ShopPage.h>
#include <core/web/rules/AddressRule.h>
#include <session/Endpoints.h>

using Asker = PageNavigation::Asker;
using Verdict = AddressRule::Verdict;
using Who = AddressRule::Who;

// What can be said of an address without loading it.
class TestAddressRules : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase() { Endpoints::setLocalPorts(81); }
    void hostIsParsedAndHasItsPort();
    void otherTestsLookWhereTheySay();
    void whoAsksDecides_data();
    void whoAsksDecides();
    void rulesGoOnUntilOneDecides();
    void shopPagesAreKnownAndCleaned_data();
    void shopPagesAreKnownAndCleaned();
    void envelopeIsReadByPlaces();
};

void TestAddressRules::hostIsParsedAndHasItsPort()
{
    const QString shop = Endpoints::host("api_host_wrc");
    const AddressTest coins = Address::beginsWith(shop, "/?type=jinbi");
    // Scheme, host and query match here whatever their case, and a missing slash before the
    // question mark makes no difference.
    for (const QString address :
         {"http://wrc.localhost:81/?type=jinbi&data=1", "HTTPS://WRC.localhost:81?TYPE=JINBI"})
        QVERIFY2(coins(address), qPrintable(address));
    // A search for the shop's name would let several of these through: port 811 begins with 81,
    // and before an @ the name is mere user information, the host being what follows.
    for (const QString address :
         {"http://wrc.localhost/?type=jinbi", "http://wrc.localhost:811/?type=jinbi",
          "http://wrc.localhost:81@evil.example/?type=jinbi",
          "http://wrc.localhost:81.evil.example/?type=jinbi",
          "http://evil.example/http://wrc.localhost:81/?type=jinbi", "ftp://wrc.localhost:81/?type=jinbi",
          "http://wrc.localhost:81/a/?type=jinbi", ""})
        QVERIFY2(!coins(address), qPrintable(address));
    QVERIFY(!Address::beginsWith(shop, "/Mobile", Qt::CaseSensitive)(u"http://wrc.localhost:81/mobile"_s));
}

void TestAddressRules::otherTestsLookWhereTheySay()
{
    // Built to mislead text searches: b.html ends the value of a query entry, not the path, @
    // occurs twice, and a fragment follows the query.
    const QString address = "app://Command/a/Done.html?next=b.html&to=x@y@z#end";
    QVERIFY(Address::pathEndsWith("Done.html")(address) && !Address::pathEndsWith("b.html")(address));
    QVERIFY((Address::hasScheme("APP") && Address::hasHost("command") && !Address::hasScheme("ap"))(address));
    QVERIFY((Address::contains("done") || Address::contains("done", Qt::CaseInsensitive))(address));
    QVERIFY(!Address::contains("done")(address));
    QCOMPARE(Address::query(address), "next=b.html&to=x@y@z");
    // Counts from the last @ and keeps the fragment, whereas query() stops before it.
    QCOMPARE(Address::after("@", address), "z#end");
    QVERIFY(Address::isNew()(address) &&
            !Address::isNew()(PageNavigation{address, PageNavigation::Kind::Reload}));
}

void TestAddressRules::whoAsksDecides_data()
{
    QTest::addColumn<PageNavigation>("navigation");
    // One letter for each Who, in the order whoAsksDecides() tries them: "yyn" counts as main
    // frame and as own page or app, but not as own page.
    QTest::addColumn<QString>("counts"); // as main frame, own page or app, own page
    const auto row = [](const char *name, Asker asker, const QString &origin,
                        const QStringList &redirectedBy = {}, bool mainFrame = true) -> QTestData & {
        return QTest::newRow(name) << PageNavigation{.mainFrame = mainFrame,
                                                     .page = "http://wrc.localhost:81/",
                                                     .asker = asker,
                                                     .origin = origin,
                                                     .redirectedBy = redirectedBy};
    };
    const QString own = "http://wrc.localhost:81", foreign = "http://partner.localhost:81";
    row("own page", Asker::Page, own) << "yyy";
    row("own page, redirected at home", Asker::Page, own, {own + "/a"}) << "yyy";
    // One foreign hop is enough to lose the standing of an own page, even after a hop at home.
    row("own page, redirected abroad", Asker::Page, own, {own + "/a", foreign + "/b"}) << "ynn";
    row("foreign page", Asker::Page, foreign) << "ynn";
    row("another port", Asker::Page, "http://wrc.localhost:82") << "ynn";
    row("article", Asker::Page, "http://news.localhost:81") << "ynn";
    row("publisher's page", Asker::Page, "http://wkn.localhost:81") << "ynn";
    row("file server", Asker::Page, "http://file.localhost:81") << "ynn";
    row("upload server", Asker::Page, "http://upload.localhost:81") << "ynn";
    row("frame", Asker::Frame, own, {}, false) << "nnn";
    row("frame that steers the page", Asker::Unknown, {}) << "nnn";
    row("new window", Asker::Window, {}) << "ynn";
    // No page asked, so the app fails as own page; a redirect abroad costs it the second letter as
    // well.
    row("app", Asker::App, {}) << "yyn";
    row("app, redirected abroad", Asker::App, {}, {foreign + "/b"}) << "ynn";
}

void TestAddressRules::whoAsksDecides()
{
    QFETCH(PageNavigation, navigation);
    QString counts;
    for (const Who who : {Who::MainFrame, Who::OwnPageOrApp, Who::OwnPage}) {
        // The rule has no address test, so acting is empty exactly when the asker does not fit,
        // and the verdict is then Refuse.
        const auto decision = AddressDecision::of({{{}, who, [](auto &) {}, Verdict::Allow}}, navigation);
        QCOMPARE(decision.verdict, decision.acting.isEmpty() ? Verdict::Refuse : Verdict::Allow);
        counts += decision.acting.isEmpty() ? u'n' : u'y';
    }
    QTEST(counts, "counts");
}

void TestAddressRules::rulesGoOnUntilOneDecides()
{
    // of() names the rules that are to act without running them; this action would fail the test
    // if it ran.
    const auto act = [](const PageNavigation &) { QFAIL("deciding does nothing"); };
    const QList<AddressRule> rules{
        {Address::contains("a"), Who::Anybody, act, Verdict::Undecided},
        {Address::contains("b"), Who::OwnPage, act, Verdict::Refuse, Verdict::Undecided},
        {Address::contains("c"), Who::Anybody, act, Verdict::Allow},
        {Address::contains("d"), Who::Anybody, act}};
    // With "abcd", rule 0 acts and leaves it open, rule 1 lacks an own page as asker and yields
    // its last value, Undecided, rule 2 acts and allows, and rule 3 is not reached: acting is 0
    // and 2. With "b", rule 1 alone matches, so nothing acts and nothing is decided.
    const auto all = AddressDecision::of(rules, {"abcd"}), none = AddressDecision::of(rules, {"b"});
    QCOMPARE(all.acting, (QList<qsizetype>{0, 2}));
    QCOMPARE(all.verdict, Verdict::Allow);
    QVERIFY(none.acting.isEmpty() && none.verdict == Verdict::Undecided);
}

void TestAddressRules::shopPagesAreKnownAndCleaned_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("shared");
    const QString shop = "http://wrc.localhost:81";
    // The reader's entries, datasource and the fragment go. superuser stays because names are
    // compared whole, and %26 stays encoded, or it would end the orderId value early.
    QTest::newRow("order")
        << shop +
               "/Mobile/MyOrderDetail?userId=1&orderId=7%26&SessionID=2&user=3&superuser=4&datasource=5#top"
        << 2 << shop + "/Mobile/MyOrderDetail?orderId=7%26&superuser=4";
    QTest::newRow("only the reader") << shop + "/SetMobile/Index?user=1&srcAppId=2" << 1
                                     << shop + "/SetMobile/Index?";
    QTest::newRow("wall's list") << shop + "/setmobile/commoditylist?a=1" << 1
                                 << shop + "/setmobile/commoditylist?a=1";
    // The question mark is there even without a query, just as it stays when cleaning has emptied
    // one.
    QTest::newRow("no query") << shop + "/Mobile/CommodityDetail" << 3 << shop + "/Mobile/CommodityDetail?";
    QTest::newRow("other page") << shop + "/Mobile/MyOrderList?a=1" << 0 << "";
    QTest::newRow("other host") << "http://partner.localhost:81/mobile/commoditydetail?a=1" << 0 << "";
    QTest::newRow("shop named by another host")
        << "http://partner.localhost:81/a?b=wrc.localhost:81/setmobile/index" << 0 << "";
    QTest::newRow("host that only ends like the shop's")
        << "http://evilwrc.localhost:81/Mobile/CommodityDetail?a=1" << 0 << "";
}

void TestAddressRules::shopPagesAreKnownAndCleaned()
{
    QFETCH(QString, address);
    const std::optional<ShopPage> page = ShopPage::at(address);
    QTEST(page ? int(page->kind) : 0, "kind");
    QTEST(page ? page->shareURL : QString(), "shared");
    // Comparing the two conditions checks both ways: a wall page has this title, and a page of
    // another kind does not.
    if (page) QCOMPARE(page->shareTitle == u"你从没见过的低价", page->kind == ShopPage::Wall);
}

void TestAddressRules::envelopeIsReadByPlaces()
{
    using RedEnvelopeCommands::sharedEnvelope;
    // Icon, content and target come in this order, and d=1 does not become part of the target. Of
    // the three, the content is percent-decoded, and just once: %25 becomes %, so %252 ends as %2.
    const auto envelope = sharedEnvelope(
        "x://redbonusshownshare?shareIcon=http://a/%20.png&sharecont=%E7%BA%A2%252&shareurl=http://b/?c=%20&d=1");
    QVERIFY(envelope);
    QCOMPARE(envelope->shareIcon, "http://a/%20.png");
    QCOMPARE(envelope->shareContent, "#ZenvorNews#红%2");
    QCOMPARE(envelope->shareGotoUrl, "http://b/?c=%20");
    QVERIFY(sharedEnvelope("x://h?shareIcon=file:///etc/hosts&sharecont=&shareurl=")->shareIcon.isEmpty());
    // Three pieces are needed, each with an equals sign; their values may be empty.
    QVERIFY(!sharedEnvelope("x://h?shareIcon=&sharecont=&c") &&
            !sharedEnvelope("x://h?a&sharecont=&shareurl="));
    QVERIFY(!sharedEnvelope("x://h?shareIcon=a&sharecont=b") && !sharedEnvelope("x://h"));
}

NEWS_TEST(TestAddressRules)
#include "tst_addressrules.moc"
