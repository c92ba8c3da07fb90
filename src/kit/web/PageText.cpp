#include "PageText.h"

#include <QStringDecoder>
#include <QUrl>
#include <kit/device/Device.h>
#include <kit/text/JsonText.h>

namespace {

// The phone's pages learn its size from the screen. All that the script relies on is taken before any page
// can replace it, and in strict mode no page can reach its functions and read the signature.
const QString script = uR"(
(() => {
    'use strict';
    if (Object.hasOwn(screen, 'width')) return;
    for (const [name, value] of [['width', %2], ['height', %3]])
        Object.defineProperty(screen, name, {value, configurable: true});
    const foreign = /^(https?:\/\/[^\/]*(\*|\x252a)|(?!https?:|about:|data:|blob:|javascript:)[a-z][a-z0-9+.-]*:)/i;
    const say = console.info.bind(console, '%1'), home = self.origin, isTop = window === top;
    const tell = (place, address, tapped) => foreign.test(address) && !say(place, home, tapped,
        '' + address.replace(/^https?:\/\/[^\/]*/i, host => host.replace(/\x252a/gi, '*')));
    if (window.navigation) {
        const isTapped = Function.call.bind(
            Object.getOwnPropertyDescriptor(NavigateEvent.prototype, 'userInitiated').get);
        const listen = addEventListener.bind(window), leaving = e => { if (e.isTrusted) say('leaving'); };
        navigation.addEventListener('navigate', e => {
            if (!e.isTrusted) return;
            if (tell(isTop ? 'page' : 'frame', e.destination.url, isTapped(e))) return e.preventDefault();
            if (!isTop || e.destination.sameDocument) return;
            const way = e.navigationType === 'reload' ? 'reloads' : e.navigationType === 'traverse' ? 'steps' : 'goes';
            say(way, home, isTapped(e), '' + e.destination.url);
            listen('beforeunload', leaving, true);
        });
    }
    if (isTop) {
        say('arrived');
        document.addEventListener('DOMContentLoaded', () => say('parsed', home, false, location.href));
    }
    const source = Object.getOwnPropertyDescriptor(HTMLIFrameElement.prototype, 'src');
    Object.defineProperty(HTMLIFrameElement.prototype, 'src', {...source,
        set(address) { if (!tell('frame', String(address), false)) source.set.call(this, address); }
    });
    const setAttribute = Element.prototype.setAttribute;
    HTMLIFrameElement.prototype.setAttribute = function (name, value) {
        if (!/^src$/i.test(name) || !tell('frame', String(value), false)) setAttribute.call(this, name, value);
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

std::optional<Word> word(const QString &consoleLine, const QString &signature)
{
    if (!consoleLine.startsWith(signature)) return {};
    const auto part = [&](int first, int last) { return consoleLine.section(u' ', first, last); };
    return Word{part(1, 1), isWeb(part(2, 2)) ? part(2, 2) : QString(), part(3, 3) == u"true", part(4, -1)};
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
        u"\n;window.addEventListener('load', (say => () => say('%1 written - - %2'))(console.info.bind(console)));"_s;
    return opening.arg(ticket) + startScripts + told.arg(signature, ticket) + u"document.write(\""_s +
           JsonText::escaped(html) + u"\"); document.close() }"_s;
}

bool isWeb(const QUrl &address) { return address.scheme() == u"http" || address.scheme() == u"https"; }

QString origin(const QUrl &address)
{
    if (!isWeb(address)) return {};
    QUrl place = address.adjusted(QUrl::RemoveUserInfo);
    if (place.port() == (place.scheme() == u"http" ? 80 : 443)) place.setPort(-1);
    return place.scheme() + u"://"_s + place.authority(QUrl::FullyEncoded);
}

bool isSamePage(const QUrl &a, const QUrl &b)
{
    const auto path = [](const QUrl &url) {
        return url.path().isEmpty() ? u"/"_s : url.adjusted(QUrl::NormalizePathSegments).path();
    };
    return a.scheme() == b.scheme() && origin(a) == origin(b) && path(a) == path(b);
}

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
