#pragma once

#include "SharedGoods.h"

#include <QColor>
#include <QPointer>

class ShareBox;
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
    void onCommodityDoShareDown();
    void shareBtnClickedWithTag(int tag);

private:
    using Goods = std::optional<SharedGoods>;

    ShareBox *popShareBox();
    void readGoods(std::function<void(const Goods &)> then);
    void shareToSquareNew(const Goods &goods);
    void shareTextWithShareType(const ShareTarget &target, const Goods &goods);
    void shareEnvelope(ShareType type);
    void withIcon(AppShareObject record, const QString &picture,
                  std::function<void(const AppShareObject &)> then);

    ZVAdvertisementDetailsViewController *m_screen;
    ZVGWebViewDelegate m_watcher;
    std::optional<ShopPage> m_shopPage;
    AppShareObject m_shareObject;
    QPointer<ShareBox> m_popShareBox;
    bool m_isPreparing = false; // a target has been chosen, and its record is not ready yet
};
