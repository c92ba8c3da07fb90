/*
 * Fetches the app's share text and address when the screen loads, and turns a tap on a target into
 * a square post and a record for that target. Taps are refused until m_offer is filled. The first
 * accepted one asks for a short link, which m_shortUrl keeps for later taps on whatever target.
 * The paths with a remembered, a new and a failed short link meet in shareWithShortUrl.
 */
#include "ShareAppViewController.h"

#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>
#include <sharing/sending/ShareLinks.h>
#include <sharing/sending/SquareShare.h>

ShareAppViewController::ShareAppViewController()
    : InvitationPage(u"News/Sharing/CompactInvitationView.qml"_s, TargetGridStyle::fixed(),
                     u"扫一扫上面的二维码，加入"_s)
{
}

void ShareAppViewController::viewDidLoad()
{
    NetEngine::sharedInstance()->bpGetAppShareContentInfos(
        this, [this](const BSAPIResponse &response) { GetAppShareContentInfosCallback(response); });
}

void ShareAppViewController::GetAppShareContentInfosCallback(const BSAPIResponse &response)
{
    const QJsonValue &reply = response.jsonResponse;
    // On refusal m_offer stays empty, so later taps end at the notice in shareButtonClick.
    if (Values::integer(reply[u"IsSuccess"]) != 1) return Toasts::displayHudError(u"获取分享内容失败"_s);
    m_offer = {Values::text(reply[u"ShareContent"]), Values::text(reply[u"ShareGotoUrl"])};
}

void ShareAppViewController::shareButtonClick(const ShareTarget &target)
{
    if (!m_offer) return Toasts::displayHudError(u"暂无分享内容"_s);
    m_wait.begin();
    if (!m_shortUrl.isEmpty()) return shareWithShortUrl(target.type, m_shortUrl);
    const auto answered = [this, type = target.type](const BSAPIResponse &response) {
        // A failed request leaves m_shortUrl empty: this share goes out with the long address, and
        // the next tap asks again.
        m_shortUrl = ShareLinks::shortLinkIn(response);
        shareWithShortUrl(type, m_shortUrl.isEmpty() ? m_offer->longUrl : m_shortUrl);
        if (m_shortUrl.isEmpty()) Toasts::displayHudError(u"返回短链接失败"_s);
    };
    NetEngine::sharedInstance()->shortUrlGenForAddress(m_offer->longUrl, m_wait.context(), answered);
}

void ShareAppViewController::shareWithShortUrl(ShareType type, const QString &link)
{
    // The square post takes its text from this record, so what is posted varies with the target.
    const AppShareObject record = recordFor(type, link);
    NetEngine::sharedInstance()->shareToZVSquare(
        SquareShare::entries(SquareShare::sharer(SquareShare::Source::CompactInvitation),
                             {.title = appName(), .content = record.shareContent, .shareUrl = link}));
    handOver(type, record);
}

AppShareObject ShareAppViewController::recordFor(ShareType type, const QString &link) const
{
    constexpr int longestText = 60;
    if (type == ShareType::TextMessage)
        return {.shareContent =
                    u"【%1】这是通过泽沃 APP自助工厂创建的APP。快来下载体验下%2"_s.arg(appName(), link)};
    // Only the platform's text is cut: of 75 characters 60 stay, and name and link are added
    // whole. m_offer must be filled by now, which shareButtonClick checks.
    const QString text = TextCut::left(m_offer->content, longestText);
    return {.shareContent = type == ShareType::Weibo ? u"#%1# %2 %3"_s.arg(appName(), text, link) : text,
            .shareTopic = appName(),
            .shareGotoUrl = link};
}
