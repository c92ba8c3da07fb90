/*
 * Loads the contribution form into a web page and deals with it through links of special schemes
 * and through scripts. When the screen appears without a page, it asks for the login or for the
 * owner type; the latter's answer goes into the form's address and starts the load. offerWayOut()
 * then asks the page whether it can close itself, and sets m_isEmpty and m_hasForm accordingly. On
 * these two depend the arrow, a new load at the next appearance and whether a form in the bar is
 * kept when it goes out of sight. Commands and pictures pass through m_formSession, which first
 * asks whether the form is still there.
 */
#include "ContentManagerViewController.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/web/InAppBrowser.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/OnDisplay.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr QLatin1StringView closeScheme{"wvjbschemeCloseContributorsId"},
    albumScheme{"wvjbschemeUploadImgID"}, cameraScheme{"wvjbschemeUploadPhoID"};

void backHome() { FrameDoors::open().backToHome(); }

QString formAddress() { return Endpoints::base(u"news"_s) + u"/MApp/FromApp"_s; }

// What the form sends, the pages beside it and the service's word about an error take its place; no link
// does.
const AddressTest leadsAway{[](const PageNavigation &navigation) {
    // A link to /MApp/List on the news host is left to this page, one to /Topic/5 on the same host
    // leads away. What loads in a frame within the page is not judged here.
    const QString news = Endpoints::host(u"news"_s);
    const auto staysBeside =
        Address::beginsWith(news, u"/MApp/"_s) || Address::beginsWith(news, u"/error/"_s);
    return navigation.mainFrame && navigation.kind != PageNavigation::Kind::Form &&
           WebAddress::isWeb(QUrl(navigation.address)) && !staysBeside(navigation);
}};

QString singleQuoted(QString text)
{
    // Backslashes come first; otherwise those put before the quotes would be doubled as well. The
    // text it's becomes 'it\'s'.
    return u'\'' + text.replace(u'\\', uR"(\\)"_s).replace(u'\'', uR"(\')"_s) + u'\'';
}

} // namespace

ContentManagerViewController::ContentManagerViewController(ContributionLevel level, const QString &titleName,
                                                           const QString &fid)
    : WebScreen(titleName), m_level(level), m_fid(fid), m_formSession(page(), formAddress())
{
    describe({.bar = WebBar::None,
              .bottomRoom = level == ContributionLevel::FromBar ? MenuPlace::menuHeight : 0,
              .pageName = u"contribution page"_s,
              .rules = bridge(),
              .afterLoad = [this](const QString &address) { webViewDidFinishLoad(address); },
              .afterNoLoad = [this](const LoadEnd &end) { webViewDidNotLoad(end); },
              .close = [this] { closeByLevel(); }});
    addChild(m_wayOut);
    connect(m_wayOut, &WayOutArrow::tapped, this, &WebScreen::close);
    // Until the new page has answered, it is not known whether it has a way out of its own, so the
    // arrow is there from the start of the load.
    connect(page(), &WebPage::loadStarted, this, [this] { m_wayOut->setHidden(false); });
    connect(page(), &WebPage::parsed, this, &ContentManagerViewController::offerWayOut);
}

QList<AddressRule> ContentManagerViewController::bridge()
{
    const auto command = [this](const QString &scheme, const std::function<void()> &action) {
        // The link itself starts nothing yet: the action runs only after the page has answered
        // that it is the form, and so a little later than the tap.
        const auto serve = [this, action](const PageNavigation &) { m_formSession.ifFormIsShown(action); };
        return AddressRule{Address::hasScheme(scheme), AddressRule::Who::Anybody, serve};
    };
    const auto browse = [this](const PageNavigation &link) {
        if (isOnDisplay(this)) ZVCommonLinkViewController::present(link.address);
    };
    return {{leadsAway, AddressRule::Who::Anybody, browse},
            command(closeScheme, [this] { close(); }),
            command(albumScheme, [this] { askForPictures(HFPhotoUpLoadWithWatermark::FromAlbum, 9); }),
            command(cameraScheme, [this] { askForPictures(HFPhotoUpLoadWithWatermark::FromCamera, 1); })};
}

// What was out of sight may have lost its page, when the system was short of memory.
void ContentManagerViewController::viewWillAppear()
{
    // Coming back, from the choice of pictures for instance, must not load the form again and lose
    // what was written. Only a first appearance or a failed load finds the flag set.
    if (!std::exchange(m_isEmpty, false)) return;
    const bool waitsForLogin = m_level == ContributionLevel::FromBar && UserControl::needsLogin();
    waitsForLogin ? askForLogin() : showContentManagerWebView();
}

// Kept for its writer, a form costs a web page: not worth it where he has touched nothing.
void ContentManagerViewController::viewDidDisappear()
{
    if (m_level != ContributionLevel::FromBar) return;
    if (!m_hasForm) return finish();
    // hasBeenActive turns true with the first tap or key in the page and stays so. The answer
    // comes later, when the screen may have appeared again, hence the second check. A page that is
    // not the form gives no value, which counts as untouched.
    m_formSession.runInForm(u"navigator.userActivation.hasBeenActive"_s, [this](const QVariant &isTouched) {
        if (!isTouched.toBool() && !hasAppeared()) finish();
    });
}

void ContentManagerViewController::askForLogin()
{
    AccountDoors::open().loginWithBack(nullptr, [screen = QPointer(this)] {
        if (screen) backHome();
    });
}

void ContentManagerViewController::showContentManagerWebView()
{
    NetEngine::sharedInstance()->getAppOwnerType(
        this, [this](const BSAPIResponse &response) { getAppOwnerTypeCallback(response); });
}

void ContentManagerViewController::getAppOwnerTypeCallback(const BSAPIResponse &response)
{
    const QJsonValue &owner = response.jsonResponse;
    // A failed request does not keep the writer from the form: like an OwnerType of 0, it leads to
    // an empty orgId.
    const bool isOrganisation = response.resStatusCode == 200 && Values::integer(owner[u"OwnerType"]) != 0;
    loadHtmlDataForWebViewWithOrgId(isOrganisation ? Values::text(owner[u"OwnerId"]) : QString());
}

void ContentManagerViewController::loadHtmlDataForWebViewWithOrgId(const QString &orgId)
{
    // The request is put together only when it is called for, with the user and session of that
    // moment. The names userId and sessionId must stay as they are, since FormSession reads them
    // back from the page's address. The path must stay the one given to m_formSession, whose
    // script compares it.
    load([this, orgId] {
        const QString query = Address::filled(u"?orgId=%@&paperId=%@&userId=%@&sessionId=%@&fm=2&fid=%@"_s,
                                              {orgId, Bundle::infoText(Bundle::appId), UserControl::userId(),
                                               session()->getSessionId(), m_fid});
        return PageRequest{.address = formAddress() + query,
                           .body = QByteArray(),
                           .headers = {{"Content-Type", "text/html; charset=utf-8"}},
                           .withCredential = true};
    });
}

void ContentManagerViewController::webViewDidFinishLoad(const QString &address)
{
    offerWayOut();
    if (address.contains(u"error/error.html", Qt::CaseInsensitive))
        Alert::show(u"对不起"_s, u"系统出错啦"_s, {u"关闭"_s}, this, [this](int) { close(); });
    else if (const QByteArray script = Files::read(Files::bundle() + u"/MenuCommon.js.txt"_s);
             !script.isEmpty())
        page()->runScript(QString::fromUtf8(script));
}

// A page whose process has ended answers nothing any more.
void ContentManagerViewController::webViewDidNotLoad(const LoadEnd &end)
{
    if (end.failed()) {
        // Set before the page is asked: if one still stands here, its answer clears the flag
        // again. If none answers, the flag remains, the next appearance loads the form anew, and
        // the arrow is already visible.
        m_isEmpty = true;
        m_wayOut->setHidden(false);
    }
    offerWayOut();
}

// What a server or a gateway answers in the form's place has the form's address too, but no way out.
void ContentManagerViewController::offerWayOut()
{
    m_formSession.runInForm(u"/%1/i.test(document.documentElement.outerHTML)"_s.arg(closeScheme),
                            [this](const QVariant &closes) {
                                // An answer of whatever kind shows that a live page stands here.
                                // If it is not the form, the guard in runInForm() yields no value,
                                // which reads as false, and the arrow stays.
                                m_isEmpty = false;
                                m_hasForm = closes.toBool();
                                m_wayOut->setHidden(m_hasForm);
                            });
}

void ContentManagerViewController::askForPictures(HFPhotoUpLoadWithWatermark::Source source, int most)
{
    page()->runScript(u"document.activeElement.blur()"_s);
    Watermark mark{.text = u""_s, .color = Qt::red};
    mark.font.setPixelSize(40);
    HFPhotoUpLoadWithWatermark::photoUpLoadWithCurentViewController(this, mark, source);
    HFPhotoUpLoadWithWatermark::setNavColor(UserControl::themeColor(), {}, most);
}

QString ContentManagerViewController::handBack(const QString &url, const QString &name, const QSize &size)
{
    // The size travels within the address: U, 800 by 600 and the name a give
    // {"Url":"U&amp;widht=800&amp;height=600","Name":"a.jpg"}. The script receives this as one
    // string, not as an object, hence the quoting below.
    const QString picture =
        JsonText::filled(uR"({"Url":"%@&amp;widht=%@&amp;height=%@","Name":"%@.jpg"})"_s,
                         {url, QString::number(size.width()), QString::number(size.height()), name});
    return u"window.uploadPic(%1);"_s.arg(singleQuoted(picture));
}

void ContentManagerViewController::photoUpLoadFinishWithUrl(const QString &url, const QString &name,
                                                            const QSize &size)
{
    // The upload takes time; if the form has been left meanwhile, the picture is handed to nobody.
    m_formSession.runInForm(handBack(url, name, size));
}

void ContentManagerViewController::closeByLevel()
{
    switch (m_level) {
    case ContributionLevel::FromBar:
        return closeInBar();
    case ContributionLevel::FromList:
        FrameDoors::open().restoreMainMenu();
        return leave(false); // below the menu, it would still send
    case ContributionLevel::FromColumn:
        return leave();
    }
}

// Its answer may come when the writer has gone on: he stays where he is, and finds a new form below.
void ContentManagerViewController::closeInBar()
{
    const bool isCovered = isHosted() && !isOnDisplay(this);
    if (isCovered) return showContentManagerWebView();
    // Without a host the screen is not part of what the user sees, so the frame is not sent home
    // and the screen just ends.
    if (isHosted()) backHome();
    finish();
}
