#pragma once

#include "SharedGoods.h"

#include <core/web/bridges/PageSharePanel.h>
#include <core/widgets/bar/CustomNav.h>

// The button with which a shop's container shares what it shows, and the way from there to the other app. The
// screen keeps it as a member, and puts the button in its bar.
class GoodsSharing : public QObject, private ZVGCallBackDelegate
{
public:
    struct Manner
    {
        ShopAddresses addresses;
        // The pages that bring the button; one that can be shared but is not named here leaves it as it is.
        // None: the screen shows and hides it itself, and what is shared is an order.
        QList<ShopPage::Kind> pages;
        CustomNav::Tag button = CustomNav::Right;
        bool postsToSquare = false; // before each share
    };

    GoodsSharing(WebScreen *screen, Manner manner);

    NavPart *shareBtn() const;
    void commodityShare();
    void shareBtnClickedWithTag(int tag);

private:
    void showShareWithWebView(WebPage *, const ShopPage &page) override;
    void hiddenShareWithWebView(WebPage *) override;
    void shareToSquareNew(const SharedGoods &goods);
    void shareContent(const SharedGoods &goods, int tag);

    WebScreen *m_screen;
    Manner m_manner;
    PageSharePanel m_panel;
    std::optional<ZVGWebViewDelegate> m_pageWatcher;
    ShopPage m_page{ShopPage::OrderDetail, {}};
};
