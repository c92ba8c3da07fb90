#pragma once

#include <core/lists/RefreshList.h>
#include <core/widgets/notices/Toasts.h>

// What both lists of the personal page say when they have nothing to show, or get nothing.
namespace PersonalFaces {

// Without a text, an empty list shows nothing at all.
inline void showEmpty(RefreshList *list, const QString &text = {}, const QString &picture = {})
{
    list->setEmptyText(text);
    list->setEmptyPicture(picture);
    list->setEmptyAction({});
}

inline void showOffline(RefreshList *list, std::function<void()> reload)
{
    list->setEmptyText(u"获取失败啦，点击页面刷新"_s);
    list->setEmptyPicture(u"connect_lost"_s);
    list->setEmptyAction(std::move(reload));
}

inline void tellNoNetwork() { Toasts::displayHudError(u"网络连接失败啦！请连接网络"_s); }

} // namespace PersonalFaces
