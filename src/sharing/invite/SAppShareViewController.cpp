#include "SAppShareViewController.h"

#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <kit/dialogs/Alert.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <sharing/sending/SquareShare.h>

namespace {

QString shareInfoService()
{
    const QString host = Endpoints::propertyList(u"hostFile.plist"_s).value(u"appinfo"_s).toString();
    return Endpoints::address(host + u"/Zenvor.BZQ.App.SV.ShareInfoSV.svc"_s);
}

// Only the text counts here, no number and no boolean.
QString shareInfoFunction()
{
    const QVariant status = Bundle::info(u"AuditStatus"_s);
    const bool isZero = status.typeId() == QMetaType::QString && status.toString() == u"0";
    return isZero ? u"GetAppShareContentInfos"_s : u"GetAppShareContent"_s;
}

} // namespace

SAppShareViewController::SAppShareViewController(const QColor &navColor)
    : InvitationPage(u"News/Sharing/InvitationView.qml"_s, TargetGridStyle::closedUp(),
                     u"扫一扫上面的二维码,加入"_s)
{
    nav()->setColor(navColor);
}

void SAppShareViewController::viewDidLoad() { askForContent(); }

void SAppShareViewController::askForContent()
{
    session()->whenCredentialIsReady(this, [this](const QString &credential) {
        if (credential.isEmpty()) return;
        NetEngine::sharedInstance()->request(
            shareInfoService(), shareInfoFunction(), JsonText().add("appId", NetEngine::appId()), this,
            [this](const BSAPIResponse &response) { m_reply = response.jsonResponse.toObject(); });
    });
}

void SAppShareViewController::beginAnewForAnotherUser()
{
    const QString sharer = UserControl::userId();
    if (std::exchange(m_sharer, sharer) == sharer) return;
    m_links = ShareLinks(ShareLinks::Memory::ByTarget);
    m_sharedLink.clear();
}

void SAppShareViewController::shareButtonClick(const ShareTarget &target)
{
    beginAnewForAnotherUser();
    shareAppToSquare();
    if (Values::integer(m_reply.value(u"IsSuccess")) != 1) {
        Alert::show(u"警告"_s, u"分享内容获取失败"_s, {u"确定"_s});
        return askForContent(); // for the next tap
    }
    m_wait.begin();
    m_links.forTarget(target.key, subject(), m_wait.context(),
                      [this, type = target.type](const QString &link) {
                          if (!link.isEmpty()) return shareWithLink(type, link);
                          if (m_wait.end()) ShareLinks::sayNoLink();
                      });
}

void SAppShareViewController::shareWithLink(ShareType type, const QString &link)
{
    m_sharedLink = link;
    AppShareObject record{.shareContent = told(u"ShareContent"_s), .shareTopic = told(u"ShareTopic"_s)};
    if (type == ShareType::TextMessage)
        record.shareContent += link;
    else
        record.shareGotoUrl = link;
    handOver(type, record);
}

// The post does not need the page any more. Without anything to tell there is none.
void SAppShareViewController::shareAppToSquare()
{
    SquareShare::Item item{told(u"ShareTopic"_s), told(u"ShareContent"_s), told(u"Icon"_s)};
    if (item.title.isEmpty() && item.content.isEmpty()) return;
    m_links.forSquare(
        subject(), NetEngine::sharedInstance(),
        [sharer = SquareShare::sharer(SquareShare::Source::Invitation), item](const QString &link) mutable {
            item.shareUrl = link;
            SquareShare::post(SquareShare::entries(sharer, item));
        });
}

QString SAppShareViewController::told(const QString &key) const { return Values::text(m_reply.value(key)); }

ShareLinks::Subject SAppShareViewController::subject() const
{
    return {m_sharedLink.isEmpty() ? told(u"ShareGotoUrl"_s) : m_sharedLink, told(u"ShareContent"_s),
            m_sharer};
}
