/*
 * Holds the table of targets and judges from the app's URL schemes whether a target's key is
 * filled in.
 */
#include "ShareTargets.h"

#include <kit/storage/Bundle.h>

namespace ShareTargets {

const QList<ShareTarget> &all()
{
    static const QList<ShareTarget> targets{
        {WeChat, u"weixin"_s, ShareType::WeChat, u"微信"_s, u"share-weixin"_s},
        {TextMessage, u"mess"_s, ShareType::TextMessage, u"短信"_s, u"share-duanxin"_s},
        {WeChatMoments, u"friend"_s, ShareType::WeChatMoments, u"朋友圈"_s, u"share-pengyouquan"_s},
        {Weibo, u"sinaweibo"_s, ShareType::Weibo, u"新浪微博"_s, u"share-xinlang"_s},
        {Qzone, u"qqzone"_s, ShareType::Qzone, u"QQ空间"_s, u"share-qqkongjian"_s},
        {QQ, u"qq"_s, ShareType::QQ, u"QQ"_s, u"share-qq"_s}};
    return targets;
}

const ShareTarget &withTag(int tag)
{
    // Tags count from 1000, so 1003 is row 3, Weibo; the rows must keep the order of the enum. QQ
    // takes the fallback too and must stay last.
    return tag >= WeChat && tag < QQ ? all().at(tag - WeChat) : all().last();
}

std::optional<Schemes> schemes()
{
    // Only the first URL type is read; if it is missing, the list is empty.
    const QVariantMap firstType = Bundle::info(u"CFBundleURLTypes"_s).toList().value(0).toMap();
    const QStringList names = firstType.value(u"CFBundleURLSchemes"_s).toStringList();
    if (names.size() < 3) return {};
    return Schemes{names[0], names[1], names[2]};
}

bool isHaveLegalAppkey(ShareType type)
{
    const std::optional<Schemes> configured = schemes();
    // Without the three schemes there is no placeholder to find, so the answer is true for every
    // target.
    if (!configured || type == ShareType::TextMessage) return true;
    if (type == ShareType::WeChat || type == ShareType::WeChatMoments)
        return !configured->weChat.startsWith(u"WX_");
    if (type == ShareType::Weibo) return !configured->weibo.startsWith(u"WB_");
    // QQ and Qzone share one scheme.
    return !configured->qq.startsWith(u"QQ_");
}

} // namespace ShareTargets
