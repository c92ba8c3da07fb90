/*
 * Matches the address of a loaded page to one of three kinds of shareable shop page, and has the
 * screen show or hide its share button accordingly. The parameters about the reader are removed
 * first, so the match and the shared link both use the cleaned text. Nothing is kept between
 * loads: each is judged from the page's present address.
 */
#include "ShopPage.h"

#include <QUrl>
#include <algorithm>
#include <core/web/rules/AddressTest.h>
#include <core/web/rules/OwnPages.h>
#include <session/Endpoints.h>

namespace {

bool tellsOfTheReader(const QString &parameter)
{
    // These names count anywhere in a parameter, so "zvUserId=5" goes; "user=" counts only at the
    // start, so "enduser=1" stays.
    const auto holds = [&](QStringView name) { return parameter.contains(name, Qt::CaseInsensitive); };
    constexpr QStringView names[]{u"userid=", u"sessionid=", u"srcappid=", u"source="};
    return parameter.startsWith(u"user=", Qt::CaseInsensitive) || std::ranges::any_of(names, holds);
}

} // namespace

QString ShopPage::cleanedAddress(const QString &address)
{
    QStringList parameters = Address::query(address).split(u'&');
    parameters.removeIf(tellsOfTheReader);
    const QUrl place =
        QUrl(address).adjusted(QUrl::RemoveUserInfo | QUrl::RemoveQuery | QUrl::RemoveFragment);
    return place.toString(QUrl::FullyEncoded) + u'?' + parameters.join(u'&');
}

std::optional<ShopPage> ShopPage::at(const QString &address)
{
    const QString cleaned = cleanedAddress(address);
    const QUrl place(cleaned);
    const QString host = Endpoints::bareHost(u"api_host_wrc"_s); // with the environment's prefix or without
    // The ending alone would also fit a foreign host whose name merely ends alike, so isOwn() has
    // to hold too.
    if (!OwnPages::isOwn(place) || !place.authority().endsWith(host, Qt::CaseInsensitive)) return {};
    const auto is = [&](const QString &path) { return place.path().startsWith(path, Qt::CaseInsensitive); };
    if (is(u"/setmobile/index"_s) || is(u"/setmobile/commoditylist"_s))
        return ShopPage{Wall, cleaned, u"你从没见过的低价"_s, u"厂家直营，绝对正品，绝对低价"_s};
    if (is(u"/mobile/myorderdetail"_s)) return ShopPage{OrderDetail, cleaned};
    if (is(u"/mobile/commoditydetail"_s)) return ShopPage{CommodityDetail, cleaned};
    return {};
}

ZVGWebViewDelegate::ZVGWebViewDelegate(WebPage *page, ZVGCallBackDelegate *zvgCallBackDelegate)
{
    connect(page, &WebPage::loadFinished, this, [page, screen = zvgCallBackDelegate](bool succeeded) {
        // A failed load leaves the share button as it was.
        if (!succeeded) return;
        const std::optional<ShopPage> shown = ShopPage::at(page->address());
        shown ? screen->showShareWithWebView(page, *shown) : screen->hiddenShareWithWebView(page);
    });
}
