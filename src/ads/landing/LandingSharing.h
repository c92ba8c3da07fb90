#pragma once

#include <core/shopping/SharedGoods.h>
#include <core/web/bridges/PageSharePanel.h>

class ZVAdvertisementDetailsViewController;

// How the landing page shares what it shows: the goods of a shop page, or a red envelope.
class LandingSharing : public QObject, public ZVGCallBackDelegate
{
public:
    explicit LandingSharing(ZVAdvertisementDetailsViewController *screen);

    void showShareWithWebView(WebPage *, const ShopPage &page) override;
    // The kind of the last shop page stays, and still decides what is posted to the square.
    void hiddenShareWithWebView(WebPage *) override;

    void shareBtnClick();
    // Opens the panel for this record.
    void onCommodityDoShare(const AppShareObject &record);
    // Closes it.
    void onCommodityDoShareDown();
    void shareBtnClickedWithTag(int tag);

private:
    using Goods = std::optional<SharedGoods>;

    void readGoods(std::function<void(const Goods &)> then);
    void shareToSquareNew(const Goods &goods);
    void shareTextWithShareType(const ShareTarget &target, const Goods &goods);

    ZVAdvertisementDetailsViewController *m_screen;
    ZVGWebViewDelegate m_watcher;
    std::optional<ShopPage> m_shopPage;
    AppShareObject m_shareObject;
    PageSharePanel m_panel;
};
