#include "ZVAdvertisementDetailsViewController.h"

#include "LandingAddresses.h"
#include "LandingRules.h"

#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/web/bridges/RedEnvelopeCommands.h>
#include <core/web/rules/OwnPages.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/PhoneWindow.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

namespace {

constexpr int clickReportDelay = 5'000;
constexpr int reloadPatience = 10'000;

QString titleOf(const Landing &landing)
{
    if (!landing.title.isEmpty()) return landing.title;
    return landing.isRedBonus ? u"红包"_s : u"推广"_s;
}

// Whoever opens the page may have put its reader into the address. His session can have expired by the time
// of the load; another reader gets his own page then, and a guest nobody's. None: it names nobody.
std::function<QString()> forPresentReader(const QString &url)
{
    const auto escaped = [](const QString &id) { return Address::filled(u"%@"_s, {id}); };
    const QString user = escaped(session()->getUserID()), former = escaped(session()->getSessionId());
    if (user.isEmpty() || former.isEmpty() || !url.contains(former)) return {};
    return [=] {
        const QString reader = escaped(session()->getUserID());
        const bool isNamed = session()->isUserOfficialLogin() || reader == user;
        return QString(url)
            .replace(user, isNamed ? reader : QString())
            .replace(former, isNamed ? escaped(session()->getSessionId()) : QString());
    };
}

} // namespace

ViewController *presentLandingPage(const Landing &landing, bool animated)
{
    auto *page = new ZVAdvertisementDetailsViewController(landing);
    PhoneWindow::key()->lay(new ZVADNavgationControllerViewController(page),
                            animated ? ScreenList::Slide::FromRight : ScreenList::Slide::None);
    return page;
}

ZVAdvertisementDetailsViewController::ZVAdvertisementDetailsViewController(const Landing &landing)
    : WebScreen(titleOf(landing)), m_landing(landing), m_ownAddress(forPresentReader(landing.url)),
      m_customer(UserControl::officialUserId()), m_handOver(this, Endpoints::environment()), m_sharing(this),
      m_ownerChat(this, [this](const QString &text) { showMessage(text); })
{
    describe({.nav = makeBar(),
              .color = landing.isWrc ? QColor(Qt::white) : landing.themeColor,
              .pageName = u"landing page"_s,
              .hostsWithCredential = {LandingAddresses::advertisingHost()},
              .rules = rules(),
              .backRules = backRules(),
              .afterLoad = [this](const QString &) { scheduleClickReport(); },
              .afterNoLoad = [this](const LoadEnd &end) { loadFailed(end); }});
    connect(&m_handOver, &SessionHandOver::loginLeft, this,
            &ZVAdvertisementDetailsViewController::ZVLoginViewBackToSuperView);
    connect(page(), &WebPage::loadFinished, this, [this] { m_loginIsDeclined = false; });
    PresentUser::follow(this, [this] { followReader(); });
}

void ZVAdvertisementDetailsViewController::viewDidLoad()
{
    if (!m_ownAddress) return load({m_landing.url});
    load([this] { return PageRequest{m_ownAddress()}; });
}

// Who logs in here goes on from the page on which he did.
void ZVAdvertisementDetailsViewController::followReader()
{
    const QString former = std::exchange(m_customer, UserControl::officialUserId());
    if (former.isEmpty() || former == m_customer) return;
    m_strUpURL.clear();
    OwnPages::forgetCookies();
    page()->forgetPages();
    waitForLoad();
    viewDidLoad();
}

CustomNav *ZVAdvertisementDetailsViewController::makeBar()
{
    CustomNav *bar = CustomNav::commonCustomNavWithClose(title(), this, {[this] { back(); }},
                                                         {[this] { close(); }}, true, true);
    bar->part(CustomNav::Close)->frame = {32, 20, 50, 44};
    bar->part(CustomNav::Title)->frame = {88, 20, 144, 44};
    NavPart *share = bar->part(CustomNav::Fourth);
    share->frame = {230, 20, 90, 44};
    share->setText(u"分享有分成"_s);
    share->action = [this] { m_sharing.shareBtnClick(); };
    return bar;
}

QList<AddressRule> ZVAdvertisementDetailsViewController::rules()
{
    const RedEnvelopeCommands::Manner envelopes{
        .color = m_landing.themeColor,
        .share = [this](const AppShareObject &envelope) { m_sharing.onCommodityDoShare(envelope); },
        .namesTheUser = true};
    const LandingActions actions{
        .allowed = [this](const QString &address) { m_strUpURL = address; },
        .allowedDownload = [this](const QString &address) { m_strUpURL = m_appScanDownloadURL = address; },
        .load = [this](const QString &address) { load({address}); },
        .contactOwner = [this](const QString &appId) { contactOwner(appId); },
        .loginIsDeclined = {[this](const PageNavigation &) { return m_loginIsDeclined; }}};
    return RedEnvelopeCommands::rules(this, envelopes) + landingRules(m_handOver, actions);
}

QList<BackRule> ZVAdvertisementDetailsViewController::backRules()
{
    using namespace LandingAddresses;
    const AddressTest isLastStop = Address::beginsWith(advertisingHost()) ||
                                   Address::contains(inShop(u"/Mobile/MyOrderList?user="_s)) ||
                                   Address::contains(u"://%1/Wallet/RemindWallet"_s.arg(advertisingHost()));
    return {{isLastStop, [this] { close(); }},
            {Address::contains(inShop(u"/Mobile/Payment?appId="_s)), [this] { askBeforeLeavingPayment(); }}};
}

void ZVAdvertisementDetailsViewController::askBeforeLeavingPayment()
{
    Alert::show(u"提示"_s, u"是否确认放弃支付？"_s, {u"否"_s, u"是"_s}, this, [this](int button) {
        if (button == 1) succeedPay();
    });
}

void ZVAdvertisementDetailsViewController::succeedPay()
{
    load({.address = LandingAddresses::orderList(session()->getUserID()),
          .withCredential = true,
          .ignoresCache = true,
          .timeout = reloadPatience});
}

void ZVAdvertisementDetailsViewController::showMessage(const QString &text)
{
    Toasts::showFadingLabel(text, this, {.top = 60});
}

// The window keeps the report, which is due also when this page has gone.
void ZVAdvertisementDetailsViewController::scheduleClickReport()
{
    if (std::exchange(m_isTwo, true) || !m_landing.reportClick) return;
    Clock::after(clickReportDelay, PhoneWindow::key(),
                 [page = QPointer(this), report = m_landing.reportClick] { report(page); });
}

void ZVAdvertisementDetailsViewController::loadFailed(const LoadEnd &end)
{
    if (end.reason == LoadEnd::Refused) return;
    const QString current = page()->address().toLower();
    if (std::exchange(m_tempURL, current) == current) return;
    if (end.reason == LoadEnd::Cancelled) load({.address = end.address, .withCredential = true});
    if (current.contains(LandingAddresses::inDownloads(u"/phone/app-"_s))) load({m_appScanDownloadURL});
    if (end.reason != LoadEnd::UnknownHost) return;
    m_tempURL.clear(); // another page is shown from now on
    page()->loadText(u"找不到网页"_s);
}

void ZVAdvertisementDetailsViewController::contactOwner(const QString &appId)
{
    m_ownerChat.open(appId, m_landing.themeColor == Qt::white ? QColor(Qt::red) : m_landing.themeColor);
}

// The page that comes back may be the very one that asks for the login. Offered again at once, the form would
// leave the reader no way out.
void ZVAdvertisementDetailsViewController::ZVLoginViewBackToSuperView()
{
    if (session()->isUserOfficialLogin()) return;
    m_loginIsDeclined = true;
    const QString first = m_ownAddress ? m_ownAddress() : m_landing.url;
    load({.address = m_strUpURL.isEmpty() ? first : m_strUpURL,
          .ignoresCache = true,
          .timeout = reloadPatience});
}
