/*
 * Turns a shop page into a title, words, a link and a picture, and these into the records that the
 * share targets take. The wall brings its own texts and link, while an order or a commodity is
 * built from the facts of the page's script. The mark of a shared link is added only when a record
 * is made, so address stays bare, as squarePost() sends it.
 */
#include "SharedGoods.h"

#include <kit/text/Values.h>

namespace {

// Joins with "&", so the address must already have a query.
QString markedAsShared(const QString &address) { return address + u"&source=share"_s; }

} // namespace

std::optional<SharedGoods> SharedGoods::of(const ShopPage &page, const std::optional<QJsonObject> &facts,
                                           const ShopAddresses &addresses)
{
    if (page.kind == ShopPage::Wall)
        return SharedGoods{page.kind, page.shareTitle, page.shareContent, page.shareURL, {}};
    if (!facts) return {};
    const auto fact = [&](QStringView name) { return Values::text(facts->value(name)); };
    if (page.kind == ShopPage::OrderDetail)
        return SharedGoods{page.kind, u"我已经购买了这个商品，还不错哦，你也快去看看吧！"_s, u""_s,
                           addresses.order(fact(u"AppId"), fact(u"OrderId")), fact(u"Pic")};
    return SharedGoods{page.kind, fact(u"CommodityName"), u""_s,
                       addresses.commodity(fact(u"AppId"), fact(u"CommodityId")), fact(u"Pic")};
}

AppShareObject SharedGoods::wholeRecord() const
{
    const bool isWall = kind == ShopPage::Wall;
    const QString link = isWall ? address : markedAsShared(address);
    // An order or a commodity has no content, so its title stands before the link.
    return {
        .shareContent = (isWall ? content : title) + u' ' + link, .shareTopic = title, .shareGotoUrl = link};
}

AppShareObject SharedGoods::recordFor(ShareType type) const
{
    if (type == ShareType::TextMessage)
        return {.shareContent = wholeRecord().shareContent, .shareGotoUrl = markedAsShared(address)};
    return {.shareContent = content, .shareTopic = title, .shareGotoUrl = markedAsShared(address)};
}

QVariantMap SharedGoods::squarePost() const
{
    QVariantMap post{{u"shareUrl"_s, address}, {u"title"_s, title}, {u"content"_s, content}};
    post[u"source"_s] = kind == ShopPage::Wall ? u"18"_s : kind == ShopPage::OrderDetail ? u"7"_s : u"8"_s;
    if (kind != ShopPage::Wall) post[u"photoUrl"_s] = post[u"smPhotoUrl"_s] = picture;
    return post;
}
