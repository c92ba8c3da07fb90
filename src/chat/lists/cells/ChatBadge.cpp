#include "ChatBadge.h"

ChatBadge ChatBadge::onPhoto(int count, Cap cap)
{
    if (count == 0) return {{}, {30, -5, 10, 10}};
    constexpr int end = 48; // a wide one grows to the left, for the name begins here
    const int width = count >= 100 ? 30 : count >= 10 ? 25 : 18;
    const QString text = count >= 100 && cap == Cap::At99 ? u"99+"_s : QString::number(count);
    return {text, QRectF(end - width, -5, width, 18)};
}

ChatBadge ChatBadge::onTab(int count)
{
    if (count == 0) return {};
    ChatBadge badge = onPhoto(count);
    badge.frame.moveTo(95, 10);
    return badge;
}
