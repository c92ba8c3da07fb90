/*
 * Checks the two pages about the app's publisher, the card with its web page of details and the
 * plain one, from the reply of the service to the call or address that leaves the app. Both pages
 * ask in two steps, first for the type of the owner and then for the organisation or the person,
 * and a test can make either step fail. The card's texts and heights are also checked without a
 * phone. What would be opened outside is only recorded, so nothing is really dialled.
 */
#include "AboutStand.h"
#include "TestMain.h"

#include <about/publisher/PublisherInformationViewController.h>
#include <about/publisher/ZVPINetEngine.h>
#include <about/publisher/ZVPublisherInformationViewController.h>
#include <kit/device/OutsideApps.h>

using platform::Failure;

namespace {

// The organisation's lookup serves both pages. For a person the card and the plain page each have
// a service of their own.
const QString ownerType = "GetAppOwnerType", byOrganisation = "GetOrgBaseInfoById",
              byPerson = "GetOrgInfoNewBySubId", plainByPerson = "GetOrgInfoBySubId";
const QString failureText = "获取发布者信息失败", anotherTry = "数据加载失败啦！点击页面刷新";

// The number that the reader is asked about after a tap so far below the middle of the thing.
QString askedAfterTap(AboutStand &phone, const QString &name, int below = 0)
{
    // The texts in brackets stand in for a number, so that a failed comparison names the step that
    // went wrong.
    if (!phone->holds(name)) return "(not seen)";
    const QQuickItem *thing = phone->item(name);
    const QPoint place = thing->mapToScene({20, thing->height() / 2 + below}).toPoint();
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, place);
    // Read before the question is cancelled. The question has to be gone before the number counts,
    // or it would catch the next tap.
    const QString number = Alert::current() ? Alert::current()->message() : "(no question)";
    return phone->tap("取消") && phone->losesSight("取消") ? number : "(no way out)";
}

bool showsLogo(AboutStand &phone)
{
    // The logo's place is there before its picture, so seeing it is not enough.
    return phone->sees("logo") &&
           Phone::waitFor([&] { return phone->item("logo")->property("loaded").toBool(); });
}

} // namespace

// The publisher's card with its detail page, and the plain page.
class TestPublisher : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { OutsideApps::recordOnly(); }

private Q_SLOTS:
    void cardTellsAbsentValuesApart();
    void cardGrowsWithItsTexts();
    void openingChecksItsValues();
    void organisationsCardDialsAndOpens();
    void doubleClickOpensTheHomePageOnce();
    void ownerTypeChoosesTheService_data();
    void ownerTypeChoosesTheService();
    void personHasNoDetailPage();
    void onlyAWebAddressLeavesTheApp();
    void failedLookupsLeaveTheWayBack();
    void detailPageNamesThePublisher();
    void plainPageShowsEitherOwner();
    void plainPageWantsTheId_data();
    void plainPageWantsTheId();
};

void TestPublisher::cardTellsAbsentValuesApart()
{
    // Puts the same value into five fields at once, so that one comparison of the joined texts
    // covers them.
    const auto cardWith = [](const QJsonValue &value) {
        QJsonObject reply;
        for (const char *key : {"Description", "DetailContent", "Telephone", "Address", "HomePage"})
            reply[key] = value;
        return PublisherCard::of(PublisherInfo(reply));
    };
    // Four ways in which a value can be absent. Each leaves the texts empty and the card at its
    // least heights, 80 for the introduction and 205 for the contacts.
    for (const QJsonValue &absent : QList<QJsonValue>{QJsonValue::Null, "", "(null)", "<null>"}) {
        const PublisherCard card = cardWith(absent);
        QCOMPARE(card.introduction + card.kefuStr + card.address + card.interString + card.logoAddress, "");
        QVERIFY(!card.hasDetail && card.introductionHeight == 80 && card.contactHeight() == 205);
    }
    // The bare word null is a text, but only for the introduction: the four joined fields give it
    // once, so the other three stay empty.
    const PublisherCard card = cardWith("null");
    QCOMPARE(card.introduction + card.kefuStr + card.address + card.interString, "null");
    QVERIFY(card.hasDetail && card.introduction == "null");
}

void TestPublisher::cardGrowsWithItsTexts()
{
    const PublisherCard brief = PublisherCard::of(PublisherInfo(QJsonObject{{"Telephone", "1,2,3,4,5"}}));
    QVERIFY(brief.kefufloat > 45 && brief.contentHeight() == 668);
    // A tap is turned into a number by its height: the top gives the first, the middle the third
    // of five, and a place far below the end still gives the last.
    QCOMPARE(brief.serviceNumberAt(0) + brief.serviceNumberAt(brief.kefufloat / 2) +
                 brief.serviceNumberAt(999),
             "135");
    const PublisherCard tall =
        PublisherCard::of(PublisherInfo(QJsonObject{{"Address", QString(600, u'路')}}));
    QVERIFY(tall.addHight > 500);
    // The fixed parts come to 372 and the address adds more than 500, so the card outgrows the 668
    // that the brief one has.
    QCOMPARE(tall.contentHeight(), 72.5 + 80 + 10.5 + 45 + tall.addHight + 45 + 70 + 49);
}

void TestPublisher::openingChecksItsValues()
{
    AboutStand phone;
    ZVPublisherInfo library;
    // The second id is empty. The refusal comes before anything is stored or pushed, so the about
    // page stays on top and the app's id stays empty.
    library.showZVIHManageViewWithNav(phone.navigation, "app", "", "credential");
    QCOMPARE(phone.told(), "参数不正确，无法显示发布者信息界面");
    QVERIFY(phone.root->isOnTop() && library.ZVPI_APPID.isEmpty());

    // Neither a colour nor a title is given, so the bar takes red and its usual title.
    library.setZVPICustomColor({}, {});
    library.showZVIHManageViewWithNav(phone.navigation, "app", "sub", "credential");
    const CustomNav *bar =
        qobject_cast<ZVPublisherInformationViewController *>(phone.navigation->top())->nav();
    QVERIFY(bar->color() == Qt::red && bar->part(CustomNav::Title)->text() == "发布者信息");

    aboutViewController::tapCheckUpdates();
    QVERIFY(phone->sees("已是最新版本"));
}

void TestPublisher::organisationsCardDialsAndOpens()
{
    AboutStand phone;
    QVERIFY(phone->tap("发布者信息") && phone->sees("澜湾日报社") && phone->sees("detail arrow") &&
            showsLogo(phone));
    phone->picture("publisher-card");
    QCOMPARE(phone.sent(ownerType), {"{'appId':'APP'}"});
    QCOMPARE(phone.platform.requests(byOrganisation)[0].header("ApplicationContext"),
             UserControl::applicationContext());
    // The question shows bare digits, without the hyphen that the plain page prints in the same
    // number.
    QCOMPARE(askedAfterTap(phone, "company phone"), "05706021188");
    // Both service numbers are in one item, and the height of the tap chooses: 8 above the middle
    // is the first, 8 below it the second.
    QCOMPARE(askedAfterTap(phone, "service numbers", -8), "05706021100");
    QCOMPARE(askedAfterTap(phone, "service numbers", 8), "4000570110");
    // Two checks in one: the cancelled questions have opened nothing, so the address below is the
    // only one recorded.
    QVERIFY(OutsideApps::opened().isEmpty() && phone->tap("home page"));
    QCOMPARE(OutsideApps::opened(), {Endpoints::base("portal") + "/guide"});
}

void TestPublisher::doubleClickOpensTheHomePageOnce()
{
    AboutStand phone;
    QVERIFY(phone->tap("发布者信息") && phone->holds("home page"));
    // The second press arrives before the app has gone to the background, and it must not open the
    // address again.
    QTest::mouseDClick(phone->view(), Qt::LeftButton, {},
                       phone->item("home page")->mapToScene({20, 20}).toPoint());
    QCOMPARE(OutsideApps::opened().size(), 1);
}

void TestPublisher::ownerTypeChoosesTheService_data()
{
    QTest::addColumn<QString>("owner");
    QTest::addColumn<QString>("service");
    QTest::addColumn<QString>("body");
    // A person is looked up by the app's own id, so the OwnerId of the reply does not appear in
    // the body.
    const QString ofPerson = "{'SubId':'" + NetEngine::subId() + "'}";
    QTest::newRow("none") << "{}" << byPerson << ofPerson;
    // No type at all and a "0" given as text both mean a person. The numbers 1 and 2 mean an
    // organisation, whose id is sent as a text even if it came as a number, with its quotes
    // escaped.
    QTest::newRow("a text") << R"({"OwnerType":"0","OwnerId":"x"})" << byPerson << ofPerson;
    QTest::newRow("any other") << R"({"OwnerType":2,"OwnerId":42})" << byOrganisation << "{'orgId':'42'}";
    QTest::newRow("a quote") << R"({"OwnerType":1,"OwnerId":"a\"b"})" << byOrganisation
                             << R"({'orgId':'a\'b'})";
}

void TestPublisher::ownerTypeChoosesTheService()
{
    QFETCH(QString, owner);
    QFETCH(QString, service);
    AboutStand phone;
    phone.answer(ownerType, owner);
    QVERIFY(phone->tap("发布者信息") && phone->sees("简介"));
    // Joining the bodies makes a second request show up as a difference. QTEST compares with the
    // column "body" of the present row.
    QTEST(phone.sent(service).join('|'), "body");
}

void TestPublisher::personHasNoDetailPage()
{
    AboutStand phone;
    phone.platform.console("owner person");
    QVERIFY(phone->tap("发布者信息") && phone->sees("江予安") && showsLogo(phone) &&
            phone->tap("introduction"));
    phone->picture("publisher-person");
    // The about page and the card: the tap on the introduction has pushed nothing, as a person has
    // no details.
    QCOMPARE(phone.navigation->screens().size(), 2);
    QVERIFY(phone->item("客服") && !phone->item("service numbers") && !phone->item("detail arrow"));
}

void TestPublisher::onlyAWebAddressLeavesTheApp()
{
    AboutStand phone;
    // The address has a scheme that would dial, and the name has markup. The first is refused with
    // a message, the second is shown letter by letter.
    phone.answer(byOrganisation, R"({"HomePage":"tel:110","Name":"<b>x</b>"})");
    QVERIFY(phone->tap("发布者信息") && phone->sees("<b>x</b>") && phone->tap("home page"));
    QCOMPARE(phone.toast(), "无法打开该网址");
    QVERIFY(!OutsideApps::opened().contains("tel:110"));
}

void TestPublisher::failedLookupsLeaveTheWayBack()
{
    AboutStand phone;
    // The first of the two steps fails, and below it the second. After either the sign goes within
    // a second, no half-filled card shows, and the words for another try remain.
    phone.platform.fail(ownerType, {Failure::Html}, 1);
    QVERIFY(phone->tap("发布者信息") && phone->sees(failureText));
    phone->picture("publisher-failure");
    Clock::advance(1'000);
    QVERIFY(phone->losesSight(failureText) && !phone->item("简介"));
    phone.platform.fail(byOrganisation, {Failure::Status}, 1);
    QVERIFY(phone->tap(anotherTry) && phone->sees(failureText));
    Clock::advance(1'000);
    phone->picture("publisher-another-try");
    QVERIFY(phone->tap(anotherTry) && phone->sees("简介") && !phone->item(anotherTry));
    QVERIFY(phone.leave("publisher card"));

    // Here the reader leaves while the sign is still up.
    for (const Failure::Kind failure : {Failure::Status, Failure::Refusal}) {
        phone.platform.fail(byOrganisation, {failure}, 1);
        QVERIFY(phone->tap("发布者信息") && phone->sees(failureText));
        QVERIFY(!phone->item("简介") && phone.leave("publisher card"));
    }

    // A lookup that never ends must not hold the reader either.
    phone.platform.fail(ownerType, {Failure::Silence}, 1);
    QVERIFY(phone->tap("发布者信息") && phone->sees("加载中...") && phone.leave("publisher card"));
}

void TestPublisher::detailPageNamesThePublisher()
{
    AboutStand phone;
    // The id goes into the query of an address, so characters with a meaning there are encoded:
    // a&b=%@# becomes a%26b%3D%25%40%23.
    QVERIFY(ZVPIFileUtil::detailAddress("user", "a&b=%@#").endsWith("?type=user&id=a%26b%3D%25%40%23"));
    QVERIFY(phone->tap("发布者信息") && phone->sees("detail arrow") && phone->tap("introduction"));
    WebPage *page = phone.page("publisher detail");
    QVERIFY(page && phone->sees("详细信息") && Phone::waitFor([&] { return page->title() == "澜湾日报社"; }));
    QVERIFY(phone->losesSight("加载中..."));
    phone->picture("publisher-detail");
    QCOMPARE(phone.platform.requests("DetailContent")[0].header("ApplicationContext"),
             UserControl::applicationContext());

    // Gives the page a history of its own. Leaving has to close it and return to the card, not to
    // step back within the web page.
    page->load(Endpoints::base("portal") + "/guide");
    QVERIFY(Phone::waitFor([&] { return page->canGoBack(); }) && phone.leave("publisher detail"));
    QVERIFY(phone->sees("简介"));
}

void TestPublisher::plainPageShowsEitherOwner()
{
    AboutStand phone;
    phone.navigation->push(new PublisherInformationViewController);
    QVERIFY(phone->sees("联系电话：0570-6021188") && phone->sees("澜湾日报社") && showsLogo(phone));
    phone->picture("publisher-plain");
    QVERIFY(phone.leave("publisher page"));

    // An owner whose type cannot be had is a person.
    phone.platform.console("owner person");
    // Only the question for the type fails. The page goes on with the person's service, as the one
    // request below shows.
    phone.platform.fail(ownerType, {Failure::Status}, 1);
    phone.navigation->push(new PublisherInformationViewController);
    QVERIFY(phone->sees("江予安") && phone->sees("地址："));
    QCOMPARE(phone.sent(plainByPerson).size(), 1);
}

// Each reply carries a name but the id of the other kind, OrgId for a person and SubId for an
// organisation.
void TestPublisher::plainPageWantsTheId_data()
{
    QTest::addColumn<QString>("owner");
    QTest::addColumn<QString>("service");
    QTest::addColumn<QString>("reply");
    QTest::newRow("person") << "person" << plainByPerson << R"({"Name":"x","OrgId":"1"})";
    QTest::newRow("organisation") << "organisation" << byOrganisation << R"({"Name":"x","SubId":"1"})";
}

void TestPublisher::plainPageWantsTheId()
{
    QFETCH(QString, owner);
    QFETCH(QString, service);
    QFETCH(QString, reply);
    AboutStand phone;
    phone.platform.console("owner " + owner);
    // The reply is well formed and has a name, but without the id that belongs to its owner it
    // counts as a failure, and no contacts are shown.
    phone.answer(service, reply);
    phone.navigation->push(new PublisherInformationViewController, false);
    QCOMPARE(phone.toast(), failureText);
    QVERIFY(phone->sees("publisher page") && !phone->item("contacts"));
    // The second lookup brings the contacts, and the words for another try must go with it.
    QVERIFY(phone->tap(anotherTry) && phone->sees("contacts") && !phone->item(anotherTry));
}

NEWS_TEST(TestPublisher)
#include "tst_publisher.moc"
