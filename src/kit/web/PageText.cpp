#include "PageText.h"

#include <QStringDecoder>
#include <QUrl>
#include <kit/device/Device.h>
#include <kit/text/JsonText.h>

namespace {

// The phone's pages learn its size from the screen, and addresses that are no web addresses, or that QUrl
// cannot hold, are told as the page wrote them: "m" from the page, "f" from one of its frames. The
// console is taken before any page can replace it and learn the signature.
const QString script = uR"(
(() => {
    if (Object.hasOwn(screen, 'width')) return;
    for (const [name, value] of [['width', %2], ['height', %3]])
        Object.defineProperty(screen, name, {value, configurable: true});
    const foreign = /^(https?:\/\/[^\/]*(\*|\x252a)|(?!https?:|about:|data:|blob:|javascript:)[a-z][a-z0-9+.-]*:)/i;
    const say = console.info.bind(console);
    const tell = (place, address) => foreign.test(address)
        && !say('%1' + place + address.replace(/^https?:\/\/[^\/]*/i, host => host.replace(/\x252a/gi, '*')));
    if (window.navigation) navigation.addEventListener('navigate', e => {
        if (tell(window === top ? 'm' : 'f', e.destination.url) && e.cancelable) e.preventDefault();
    });
    if (window === top) document.addEventListener('DOMContentLoaded', () => say('%1p' + location.href));
    const source = Object.getOwnPropertyDescriptor(HTMLIFrameElement.prototype, 'src');
    Object.defineProperty(HTMLIFrameElement.prototype, 'src', {...source,
        set(address) { if (!tell('f', String(address))) source.set.call(this, address); }
    });
    const setAttribute = Element.prototype.setAttribute;
    HTMLIFrameElement.prototype.setAttribute = function (name, value) {
        if (!/^src$/i.test(name) || !tell('f', String(value))) setAttribute.call(this, name, value);
    };
})();
)"_s;

QByteArray charsetOf(const HttpReply &reply)
{
    for (const auto &[name, value] : reply.headers) {
        const qsizetype place = value.toLower().indexOf("charset=");
        if (name.toLower() != "content-type" || place < 0) continue;
        return value.mid(place + 8).split(';').first().replace('"', "").trimmed();
    }
    return {};
}

} // namespace

namespace PageText {

QString phoneScript(const QString &signature)
{
    const QSize screen = Device::values().screen;
    return script.arg(signature).arg(screen.width()).arg(screen.height());
}

bool isLong(const QString &html)
{
    constexpr qsizetype longest = 2'000'000, longestCharacter = 9;
    if (html.size() * longestCharacter <= longest) return false;
    return html.size() > longest || QUrl::toPercentEncoding(html).size() > longest;
}

QString placeholder(const QString &ticket)
{
    return u"<script>var awaited = '%1'; onload = () => console.info(awaited)</script>"_s.arg(ticket);
}

QString writingScript(const QString &html, const QString &ticket, const QString &startScripts,
                      const QString &signature)
{
    const QString opening = u"if (!'%1' || window.awaited === '%1') { document.open();\n"_s;
    const QString told =
        u"\n;window.addEventListener('load', (say => () => say('%1w%2'))(console.info.bind(console)));"_s;
    return opening.arg(ticket) + startScripts + told.arg(signature, ticket) + u"document.write(\""_s +
           JsonText::escaped(html) + u"\"); document.close() }"_s;
}

bool isWeb(const QUrl &address) { return address.scheme() == u"http" || address.scheme() == u"https"; }

bool isAddress(const QString &title, const QUrl &address)
{
    const QString withoutScheme = address.toString(QUrl::RemoveScheme | QUrl::StripTrailingSlash).mid(2);
    return title == withoutScheme || title == address.toString();
}

QString decoded(const HttpReply &reply)
{
    QStringDecoder decoder(charsetOf(reply).constData());
    if (!decoder.isValid()) decoder = QStringDecoder::decoderForHtml(reply.body);
    return decoder(reply.body);
}

} // namespace PageText
