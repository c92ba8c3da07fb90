#include "PageBridge.h"

#include <QUrl>
#include <kit/text/TextCoding.h>
#include <kit/text/Values.h>

namespace {

using Kind = PageWish::Kind;

// What follows the last separator.
QString payload(const QString &address) { return address.section(u"*_*"_s, -1); }

QString scheme(const QString &address) { return address.section(u':', 0, 0).toLower(); }

bool isWeb(const QString &address) { return scheme(address) == u"http" || scheme(address) == u"https"; }

// Escapes that are not UTF-8 cannot be undone without loss: such an address is handed on raw.
QString handedOn(const QString &raw)
{
    const QByteArray clear = QByteArray::fromPercentEncoding(raw.toUtf8());
    return TextCoding::isUtf8(clear) ? QString::fromUtf8(clear) : raw;
}

// The sound's address stands between the first two apostrophes.
PageWish audio(QString raw)
{
    const QString address = payload(handedOn(raw.replace(u"%27"_s, u"'"_s))).section(u'\'', 1, 1);
    return isWeb(address) ? PageWish{Kind::Link, address} : PageWish{Kind::Nothing};
}

PageWish verdict(const QString &type)
{
    return type == u"1" || type == u"2" ? PageWish{Kind::Verdict, {}, type.toInt()} : PageWish{Kind::Nothing};
}

} // namespace

PageWish PageBridge::link(const WebPage::Navigation &navigation) const
{
    if (!isWeb(navigation.address)) return {Kind::Mail, navigation.address};
    const QString address = handedOn(navigation.address);
    const bool isGoods =
        address.startsWith(shopBase + u"/mobile/commodityview?commodityids="_s, Qt::CaseInsensitive);
    return {isGoods ? Kind::ShopLink : Kind::Link, address};
}

PageWish PageBridge::read(const WebPage::Navigation &navigation, bool pageStands) const
{
    const QString &raw = navigation.address;
    const QString clear = QUrl::fromPercentEncoding(raw.toUtf8());
    const QString call = newsBase + u"/zvIframe.src = wvjbscheme%1://__WVJB_QUEUE_MESSAGE__*_*"_s;
    if (clear.contains(u"zvphone://")) return {Kind::Phone, payload(clear)};
    if (clear.startsWith(call.arg(u"tages"))) return {Kind::Tag, payload(clear)};
    if (clear.startsWith(call.arg(u"audio"))) return audio(raw);

    // What a frame loads by itself belongs to the page.
    const bool tapped = navigation.kind == WebPage::Kind::Link;
    const bool leads = tapped || (navigation.kind == WebPage::Kind::Other && navigation.mainFrame);
    const QString name = scheme(raw);
    if (pageStands && leads && (isWeb(raw) || name == u"mailto")) return link(navigation);
    if (name == u"wvjbschemezv") return {Kind::Nothing};
    if (name == u"wvjbschemeimgs") return {Kind::Picture, {}, int(Values::integer(payload(raw)))};
    if (name == u"wvjbschemepraisesandstep") return verdict(payload(raw));
    return {};
}
