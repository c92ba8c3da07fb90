#pragma once

#include "GoodsSharing.h"
#include "ShopBridge.h"

#include <core/web/screen/WebScreen.h>

// "我的订单": the shop's pages about the reader's orders, with the bridge that pays for them and a button
// that shares one. A screen of this kind derives from it and gives its values.
class OrderScreen : public WebScreen
{
    Q_OBJECT
public:
    enum class ShareButton {
        FollowsNavigations, // shown as soon as the page sets out for an order, hidden at any other address
        FollowsPages,       // shown when an order has come; other pages that can be shared leave it as it is
    };
    struct Manner
    {
        ShopAddresses addresses;
        std::function<QString()> startAddress; // the present user's list; is loaded with the credential
        QColor color = {};                     // none: the theme's
        ShareButton shareButton = ShareButton::FollowsPages;
        bool progressLine = false;
    };

    explicit OrderScreen(const Manner &manner);

    NavPart *shareBtn() const { return m_sharing.shareBtn(); }
    void commodityShare() { m_sharing.commodityShare(); }

    static bool isHaveLegalAppkeyWithShareType(ShareType type)
    {
        return ShareTargets::isHaveLegalAppkey(type);
    }
    // Where the file server has that picture, 250 pixels square.
    static QString getThumbnailImageWithImageURL(const QString &imageURL);

protected:
    void viewDidLoad() override { m_bridge.start(); }

private:
    AddressRule shareButtonRule();

    ShopBridge m_bridge;
    GoodsSharing m_sharing;
    bool m_showsOrder = false; // the last page that has come
};
