/*
 * Carries a share from the tap to the dispatcher. The panel is made at the first show and reused;
 * a tap goes to m_chosen, whose owner answers with share or shareWithIcon, and from there the
 * record gets its icon, then its link, and goes to ShareSDK. m_wait is on from shareWithIcon until
 * the link is answered.
 */
#include "PopShareBox.h"

#include "HFTopLinkWebViewController.h"
#include "SShareAppView.h"

#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/device/Keyboard.h>
#include <kit/screens/NavigationController.h>
#include <sharing/sending/ShareSDK.h>
#include <sharing/sending/SquareShare.h>

namespace {

AppShareObject withLink(AppShareObject record, const QString &link, ShareType type)
{
    // Must run before the address is overwritten, since the old one is searched for. The check
    // matters because QString::replace with an empty search text would put the link between all
    // characters. Content "Look A" with address A and link B becomes "Look B".
    if (!record.shareGotoUrl.isEmpty()) record.shareContent.replace(record.shareGotoUrl, link);
    record.shareGotoUrl = link;
    if (type == ShareType::TextMessage) record.shareContent += u"&source=share";
    return record;
}

} // namespace

PopShareBox::PopShareBox(ViewController *owner, SharingDoors::Chosen chosen)
    : ShareBox(owner), m_owner(owner), m_chosen(std::move(chosen)), m_wait(owner)
{
}

void PopShareBox::show()
{
    if (!m_shareAppView) {
        m_shareAppView = new SShareAppView([this](int tag) { shareAppConfirmClick(tag); }, this);
        connect(m_shareAppView->topHyperlink(), &HFHyperlinksButton::pressed, this,
                &PopShareBox::shareTopHyperlinkClick);
    }
    Keyboard::instance().dismiss();
    m_shareAppView->slideUp(m_owner);
}

void PopShareBox::close()
{
    if (m_shareAppView) m_shareAppView->slideDown();
}

void PopShareBox::setTopHyperlink(const QString &text, const QString &address)
{
    if (m_shareAppView) m_shareAppView->topHyperlink()->set(text, address);
}

void PopShareBox::shareAppConfirmClick(int tag)
{
    if (m_wait.isOn()) return;
    if (m_chosen) m_chosen(tag);
    NotificationCenter::instance().post(Notifications::uploadLocationInfo);
}

void PopShareBox::shareWithIcon(const AppShareObject &record, const std::optional<ShareIcon> &icon, int tag)
{
    if (m_wait.isOn()) return;
    // Begun before anything is asked, since ShareLinks can answer at once from memory and the
    // answer ends the wait.
    m_wait.begin();
    if (!icon) return shareThroughLink(record, ShareTargets::withTag(tag));
    icon->load(m_wait.context(), [this, record, tag](const QByteArray &png) {
        AppShareObject complete = record;
        complete.shareIconData = png;
        shareThroughLink(complete, ShareTargets::withTag(tag));
    });
}

void PopShareBox::shareThroughLink(const AppShareObject &record, const ShareTarget &target)
{
    const ShareLinks::Subject subject{record.shareGotoUrl, record.shareContent, UserControl::userId()};
    m_links.forTarget(target.key, subject, m_wait.context(),
                      [this, record, type = target.type](const QString &link) {
                          // Ends the wait before the link is looked at, so a missing link also
                          // frees the panel for the next tap. If end returns false, the answer is
                          // dropped.
                          if (!m_wait.end()) return;
                          if (link.isEmpty()) return ShareLinks::sayNoLink();
                          ShareSDK::shareInSDKType(type, withLink(record, link, type), m_owner);
                      });
}

void PopShareBox::postToSquare(const QVariantMap &entries) { SquareShare::post(entries); }

void PopShareBox::shareTopHyperlinkClick()
{
    // m_shareAppView is set here, because the signal comes from its own link.
    const HFHyperlinksButton *link = m_shareAppView->topHyperlink();
    auto *page =
        new HFTopLinkWebViewController(link->text().remove(u">>"_s), link->url(), m_navColor, m_titleColor);
    connect(page, &HFTopLinkWebViewController::willPop, this, &ShareBox::topLinkLeft);
    if (NavigationController *navigation = m_owner->navigationController())
        navigation->push(page);
    else
        m_owner->addChild(page, ScreenList::Slide::FromRight);
}
