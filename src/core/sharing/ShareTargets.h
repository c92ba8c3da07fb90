#pragma once

#include <QList>
#include <QString>
#include <optional>

enum class ShareType { Weibo = 0, WeChatMoments = 1, WeChat = 2, TextMessage = 3, QQ = 4, Qzone = 5 };

// One of the places to which something can be shared.
struct ShareTarget
{
    int tag;     // of its button in every panel
    QString key; // its name for the share service
    ShareType type;
    QString title;
    QString icon; // the name of its picture
};

// The six targets, and whether this brand's app has the keys that the other apps ask for.
namespace ShareTargets {

enum Tag { WeChat = 1000, TextMessage, WeChatMoments, Weibo, Qzone, QQ };

// In the order of their tags.
const QList<ShareTarget> &all();
// A tag that nobody knows stands for QQ.
const ShareTarget &withTag(int tag);

// The URL schemes of the Info.plist that carry the keys.
struct Schemes
{
    QString weChat; // the application id, or the placeholder "WX_…"
    QString weibo;  // "wb" and the key, or "WB_…"
    QString qq;     // "tencent" and the application id, or "QQ_…"
};
// None when the app has fewer than three.
std::optional<Schemes> schemes();

// False while the target's scheme is still its placeholder. A text message needs no key.
bool isHaveLegalAppkey(ShareType type);

} // namespace ShareTargets
