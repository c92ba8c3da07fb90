#pragma once

#include "ShopAddresses.h"

#include <QJsonObject>
#include <QVariantMap>
#include <core/sharing/AppShareObject.h>
#include <core/sharing/ShareTargets.h>
#include <core/web/bridges/ShopPage.h>

// What a page of the shop offers for sharing: the wall, an order or a commodity.
struct SharedGoods
{
    // `facts` is what the page's script has said. An order or a commodity without them offers nothing.
    static std::optional<SharedGoods> of(const ShopPage &page, const std::optional<QJsonObject> &facts,
                                         const ShopAddresses &addresses);

    // Both without the icon's bytes. The first has words and link together, as a text message does.
    AppShareObject wholeRecord() const;
    AppShareObject recordFor(ShareType type) const;
    QVariantMap squarePost() const;

    ShopPage::Kind kind;
    QString title;
    QString content;
    QString address;
    QString picture; // the wall has none, and shows the app's icon
};
