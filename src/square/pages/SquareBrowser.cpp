/*
 * Sets up a web screen for one address: a bar with back and close, rules through which a page can
 * hand over an envelope, and a back rule of its own. Sharing takes two steps: the envelope is kept
 * while the panel shows, then the chosen tag comes back through the virtual
 * `shareBtnClickedWithTag`. The subclasses supply the colour, and one logs the target before it
 * shares.
 */
#include "SquareBrowser.h"

#include <core/service/NetEngine.h>
#include <core/web/bridges/RedEnvelopeCommands.h>
#include <kit/Log.h>
#include <session/Endpoints.h>
#include <square/HDSquare.h>

namespace {

QString walletHost() { return Endpoints::host(u"api_host_wqv"_s); }

// The web view escapes other characters than the app does.
bool isSamePage(const QUrl &one, const QUrl &other)
{
    // Only the query is compared decoded: `?a=%2F` equals `?a=/`. The rest, fragment included, is
    // left to QUrl's own comparison.
    return one.adjusted(QUrl::RemoveQuery) == other.adjusted(QUrl::RemoveQuery) &&
           one.query(QUrl::FullyDecoded) == other.query(QUrl::FullyDecoded);
}

} // namespace

SquareBrowser::SquareBrowser(const QString &url, const QString &titleName, const QColor &navColor)
    : WebScreen(titleName), m_url(url), m_sharePanel(this, [this](int tag) { shareBtnClickedWithTag(tag); })
{
    CustomNav *bar =
        CustomNav::defaultCustomNav(titleName, this, [this] { back(); }, {[this] { close(); }, u"关闭"_s});
    // Comes before the two reads of `bar->color()` below, which would otherwise give the envelopes
    // and the screen the bar's earlier colour.
    bar->setColor(navColor);
    const RedEnvelopeCommands::Manner envelopes{
        .color = bar->color(),
        .share = [this](const AppShareObject &envelope) { onCommodityDoShare(envelope); },
        .leavesAnimated = false};
    describe({.nav = bar,
              .color = bar->color(),
              .pageName = u"square browser"_s,
              .start = PageRequest{url},
              .hostsWithCredential = {walletHost()},
              .waiting = {WebWaiting::EachLoad},
              .failure = {WebFailure::TapToRetry},
              .rules = RedEnvelopeCommands::rules(this, envelopes),
              .backRules = {{.action = [this] { popChatViewController(); }}},
              .afterLoad = [this](const QString &) { setTitle(page()->title()); }});
}

void SquareBrowser::popChatViewController()
{
    // `m_url` is the address the browser began with, not the one it shows now.
    const bool isWallet = m_url.contains(walletHost() + u"/Wallet/WalletList"_s);
    isWallet && !isSamePage(QUrl(page()->address()), QUrl(m_url)) ? load({m_url}) : close();
}

void SquareBrowser::onCommodityDoShare(const AppShareObject &envelope)
{
    // The panel later reports a tag and nothing else, so the envelope has to wait here.
    m_shareObject = envelope;
    m_sharePanel.show();
}

void SquareBrowser::shareBtnClickedWithTag(int tag)
{
    // Offline, the choice has no effect.
    if (APIRequest::isReachable()) m_sharePanel.shareEnvelope(m_shareObject, ShareTargets::withTag(tag).type);
}

HDSquareBrowserViewController::HDSquareBrowserViewController(const QString &url, const QString &titleName)
    : SquareBrowser(url, titleName, HDSquare::sharedHDSquare().getNavColor())
{
}

HPSquareBrowserViewController::HPSquareBrowserViewController(const QString &url, const QString &titleName,
                                                             const QColor &navColor)
    : SquareBrowser(url, titleName, navColor)
{
}

void HPSquareBrowserViewController::shareBtnClickedWithTag(int tag)
{
    const ShareTarget &target = ShareTargets::withTag(tag);
    // Logged even when offline, since reachability is tested in the base method called next.
    qCDebug(moduleLog, "%s", target.type == ShareType::QQ ? "QQ1005" : qUtf8Printable(target.title));
    SquareBrowser::shareBtnClickedWithTag(tag);
}
