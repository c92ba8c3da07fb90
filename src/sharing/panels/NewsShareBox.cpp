/*
 * Keeps one box for each screen and gives it the item to share. A tap posts the item to the square
 * and then, if there is a parcel for the target, shares that through PopShareBox.
 */
#include "NewsShareBox.h"

#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>

NewsShareBox::NewsShareBox(ViewController *screen)
    : PopShareBox(screen, [this](int tag) { shareBtnClicked(tag); })
{
}

void NewsShareBox::showOver(ViewController *screen, const NewsShare &item)
{
    // Direct children only, so that the box of a screen nested in this one is not taken.
    auto *box = screen->findChild<NewsShareBox *>(QString(), Qt::FindDirectChildrenOnly);
    if (!box) box = new NewsShareBox(screen);
    box->m_item = item;
    box->show();
    box->setNavColor(UserControl::themeColor());
}

void NewsShareBox::shareBtnClicked(int tag)
{
    if (!APIRequest::isReachable()) return Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    // Comes before the parcel is looked up, so a target without one still leads to a post.
    postToSquare(m_item.squareEntries());
    if (const auto parcel = m_item.parcelFor(ShareTargets::withTag(tag).type))
        shareWithIcon(parcel->record, parcel->icon, tag);
}
