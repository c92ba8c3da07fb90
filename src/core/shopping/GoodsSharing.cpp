/*
 * Carries a shop page from its arrival to the share. A page of a named kind is kept in m_page and
 * shows the button; commodityShare opens the panel, whose choice comes back as a tag. The page's
 * facts are then read, made into goods and handed to the panel as a record.
 */
#include "GoodsSharing.h"

#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/web/screen/WebScreen.h>
#include <core/widgets/Pictures.h>
#include <core/widgets/notices/Toasts.h>

GoodsSharing::GoodsSharing(WebScreen *screen, Manner manner)
    : m_screen(screen), m_manner(std::move(manner)),
      m_panel(screen, [this](int tag) { shareBtnClickedWithTag(tag); })
{
    // Without named pages nothing watches, and m_page keeps its initial OrderDetail.
    if (!m_manner.pages.isEmpty())
        m_pageWatcher.emplace(screen->page(), static_cast<ZVGCallBackDelegate *>(this));
    connect(screen->page(), &WebPage::pagesForgotten, this, [this] {
        shareBtn()->setHidden(true);
        m_panel.close();
    });
}

NavPart *GoodsSharing::shareBtn() const { return m_screen->nav()->part(m_manner.button); }

void GoodsSharing::showShareWithWebView(WebPage *, const ShopPage &page)
{
    // Another kind changes neither the button nor the page kept for sharing.
    if (!m_manner.pages.contains(page.kind)) return;
    m_page = page;
    shareBtn()->setHidden(false);
}

void GoodsSharing::hiddenShareWithWebView(WebPage *) { shareBtn()->setHidden(true); }

void GoodsSharing::commodityShare() { m_panel.showWithRules(m_manner.addresses.shareRules()); }

void GoodsSharing::shareBtnClickedWithTag(int tag)
{
    if (!APIRequest::isReachable()) return Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    // The facts come through a callback, and m_page is read only then, not at the tap.
    m_panel.readFacts([this, tag](const std::optional<QJsonObject> &facts) {
        const auto goods = SharedGoods::of(m_page, facts, m_manner.addresses);
        if (!goods) return Toasts::displayHudError(u"系统繁忙,请稍后再试"_s);
        if (m_manner.postsToSquare) shareToSquareNew(*goods);
        shareContent(*goods, tag);
    });
}

void GoodsSharing::shareToSquareNew(const SharedGoods &goods)
{
    // These two entries replace any of the same name in the goods' own post.
    QVariantMap post = goods.squarePost();
    post[u"userId"_s] = UserControl::userId();
    post[u"appType"_s] = u"4"_s;
    m_panel.postToSquare(post);
}

void GoodsSharing::shareContent(const SharedGoods &goods, int tag)
{
    const ShareType type = ShareTargets::withTag(tag).type;
    AppShareObject record = goods.recordFor(type);
    // A wall goes out with the app's icon, except in a text message.
    if (goods.kind == ShopPage::Wall && type != ShareType::TextMessage)
        record.shareIconData = Pictures::png(u"icon-57"_s);
    m_panel.share(record, goods.picture, tag);
}
