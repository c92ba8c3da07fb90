/*
 * Translates navigations into wishes without carrying them out. read() first tries call(), which
 * knows the addresses by which a page calls the app, then mail, then links that lead away from the
 * article. What remains is left to the web view as Load.
 */
#include "PageBridge.h"

#include <QUrl>
#include <kit/network/WebAddress.h>
#include <kit/text/TextCoding.h>
#include <kit/text/Values.h>

namespace {

using Kind = PageWish::Kind;

// What follows the last separator.
QString payload(const QString &address) { return address.section(u"*_*"_s, -1); }

QString scheme(const QString &address) { return address.section(u':', 0, 0).toLower(); }

// Escapes that are not UTF-8 cannot be undone without loss: such an address is handed on raw.
QString handedOn(const QString &raw)
{
    const QByteArray clear = QByteArray::fromPercentEncoding(raw.toUtf8());
    return TextCoding::isUtf8(clear) ? QString::fromUtf8(clear) : raw;
}

// The sound's address stands between the first two apostrophes.
PageWish audio(QString raw)
{
    // From play('X') comes X. Escaped apostrophes are undone beforehand, because handedOn() may
    // return the address raw, and the cut would then find none.
    const QString address = payload(handedOn(raw.replace(u"%27"_s, u"'"_s))).section(u'\'', 1, 1);
    return WebAddress::isWeb(address) ? PageWish{Kind::Link, address} : PageWish{Kind::Nothing};
}

PageWish verdict(const QString &type)
{
    return type == u"1" || type == u"2" ? PageWish{Kind::Verdict, {}, type.toInt()} : PageWish{Kind::Nothing};
}

} // namespace

// None for an ordinary address.
std::optional<PageWish> PageBridge::call(const QString &raw) const
{
    const QString clear = QUrl::fromPercentEncoding(raw.toUtf8());
    // The prefix contains spaces, which an address carries escaped; so it is compared with the
    // decoded text.
    const QString prefix = newsBase + u"/zvIframe.src = wvjbscheme%1://__WVJB_QUEUE_MESSAGE__*_*"_s;
    if (clear.contains(u"zvphone://")) return PageWish{Kind::Phone, payload(clear)};
    if (clear.startsWith(prefix.arg(u"tages"))) return PageWish{Kind::Tag, payload(clear)};
    if (clear.startsWith(prefix.arg(u"audio"))) return audio(raw);
    // Taken from the raw address and in lower case, so that capitals in the scheme make no
    // difference.
    const QString name = scheme(raw);
    if (name == u"wvjbschemezv") return PageWish{Kind::Nothing};
    if (name == u"wvjbschemeimgs") return PageWish{Kind::Picture, {}, int(Values::integer(payload(raw)))};
    if (name == u"wvjbschemepraisesandstep") return verdict(payload(raw));
    return {};
}

PageWish PageBridge::link(const QString &raw) const
{
    const QString address = handedOn(raw);
    const bool isGoods =
        address.startsWith(shopBase + u"/mobile/commodityview?commodityids="_s, Qt::CaseInsensitive);
    return {isGoods ? Kind::ShopLink : Kind::Link, address};
}

PageWish PageBridge::read(const WebPage::Navigation &navigation, bool pageStands) const
{
    const QString &raw = navigation.address;
    const bool isOwn = navigation.origin == WebAddress::origin(newsBase);
    // A call from a foreign document is dropped, not loaded: its address is meant for the app and
    // leads the web view nowhere.
    if (const auto wish = call(raw)) return isOwn ? *wish : PageWish{Kind::Nothing};
    if (scheme(raw) == u"mailto")
        return navigation.tapped ? PageWish{Kind::Mail, raw} : PageWish{Kind::Nothing};

    // What a frame loads by itself belongs to the page.
    const bool leads = navigation.kind == WebPage::Kind::Link ||
                       (navigation.kind == WebPage::Kind::Other && navigation.mainFrame);
    // Until the page stands, its own loading passes through here and has to go on in the web view.
    // Afterwards a link in any frame leads away, but other navigations only in the main frame.
    return pageStands && leads && WebAddress::isWeb(raw) ? link(raw) : PageWish();
}
