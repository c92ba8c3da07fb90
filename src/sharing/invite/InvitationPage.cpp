#include "InvitationPage.h"

#include <core/sharing/ShareIcon.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <sharing/sending/ShareSDK.h>

InvitationPage::InvitationPage(const QString &viewFile, const TargetGridStyle &style, const QString &caption)
    : ViewController(viewFile), m_caption(caption + appName())
{
    const auto goBack = [this] {
        if (navigationController()) navigationController()->pop();
    };
    const auto chosen = [this](int tag) {
        if (!m_wait.isOn()) shareButtonClick(ShareTargets::withTag(tag));
    };
    setTitle(u"分享"_s);
    m_nav = CustomNav::moreDetailCustomNav(title(), this, u"top-fanhuinew"_s, goBack);
    m_grid = new TargetGrid(style, chosen, this);
}

void InvitationPage::handOver(ShareType type, const AppShareObject &record)
{
    const auto send = [this, type, record](const QByteArray &icon) {
        AppShareObject complete = record;
        complete.shareIconData = icon;
        if (m_wait.end()) ShareSDK::shareInSDKType(type, complete, this);
    };
    type == ShareType::TextMessage ? send({}) : ShareIcon().load(m_wait.context(), send);
}

QString InvitationPage::appName() { return Bundle::infoText(Bundle::displayName); }
