/*
 * Builds the scripts that go into a page, reads what they report, and decodes replies into text.
 * Reports travel over the console: the witness script starts its lines with a signature, and
 * word() takes only lines that begin with it. A text that isLong() finds too long goes another
 * way: the placeholder says its ticket once loaded, and writingScript() then replaces that
 * document with the text.
 */
#include "PageText.h"

#include <QStringDecoder>
#include <QUrl>
#include <kit/device/Device.h>
#include <kit/network/WebAddress.h>
#include <kit/text/JsonText.h>

namespace {

// The phone's pages learn its size from the screen. An address for a frame is shown to the witness first. The
// mouse is the finger: it scrolls, and marks words in fields only.
const QString phone = uR"(
(() => {
    'use strict';
    if (Object.hasOwn(screen, 'width')) return;
    for (const [name, value] of [['width', %1], ['height', %2]])
        Object.defineProperty(screen, name, {value, configurable: true});
    const witness = window.navigation ?? window, Wish = CustomEvent;
    const mayLoad = address =>
        witness.dispatchEvent(new Wish('framesource', {detail: String(address), cancelable: true}));
    const source = Object.getOwnPropertyDescriptor(HTMLIFrameElement.prototype, 'src');
    Object.defineProperty(HTMLIFrameElement.prototype, 'src', {...source,
        set(address) { if (mayLoad(address)) source.set.call(this, address); }
    });
    const setAttribute = Element.prototype.setAttribute;
    HTMLIFrameElement.prototype.setAttribute = function (name, value) {
        if (!/^src$/i.test(name) || mayLoad(value)) setAttribute.call(this, name, value);
    };

    let finger = null;
    const scroll = (place, way, size, length) => {
        const root = document.documentElement, rule = box => getComputedStyle(box)['overflow' + way];
        const page = rule(root) === 'visible' ? document.body : root; // whose rule is the window's
        const scrolls = box => /auto|scroll/.test(rule(box)) && box['scroll' + size] > box['client' + size];
        let box = place;
        while (box !== page && box !== root && !scrolls(box)) box = box.parentElement;
        if (rule(box) === 'hidden') return;
        (box === page ? root : box).scrollBy({[way === 'X' ? 'left' : 'top']: length, behavior: 'instant'});
    };
    addEventListener('mousedown', e => {
        const isFree = !e.button && !e.defaultPrevented && !e.target.closest('input, textarea, select, [contenteditable]');
        finger = isFree && {place: e.target, x: e.clientX, y: e.clientY};
    });
    addEventListener('mousemove', e => {
        if (!finger || !(e.buttons & 1)) return;
        const x = finger.x - e.clientX, y = finger.y - e.clientY;
        if (!finger.moves && Math.hypot(x, y) < 10) return;
        scroll(finger.place, 'X', 'Width', x);
        scroll(finger.place, 'Y', 'Height', y);
        finger = {place: finger.place, x: e.clientX, y: e.clientY, moves: true};
    });
    for (const kind of ['selectstart', 'dragstart'])
        addEventListener(kind, e => {
            if (!finger) return;
            e.preventDefault();
            getSelection().empty();
        });
    addEventListener('click', e => {
        if (finger?.moves) { e.preventDefault(); e.stopImmediatePropagation(); }
        finger = null;
    }, true);
})();
)"_s;

// Reports where the document wants to go. An address with a scheme outside the listed ones, or
// with a star in its host, is told to the app and the navigation is stopped; an ordinary one is
// only announced, and only by the main frame. The "framesource" event comes from the phone script,
// which drops the address if the event is cancelled. The function left on the window sets the
// press and load listeners; writingScript() calls it again, since document.open() removes them.
// The patterns spell the percent sign as \x25, which leaves %1 as the only place for arg().
const QString witness = uR"(
(() => {
    'use strict';
    if (Object.hasOwn(window, 'witness')) return;
    const foreign = /^(https?:\/\/[^\/]*(\*|\x252a)|(?!https?:|about:|data:|blob:|javascript:)[a-z][a-z0-9+.-]*:)/i;
    const say = console.info.bind(console, '%1'), home = self.origin, isTop = window === top;
    const tell = (place, address, tapped) => foreign.test(address) && !say(place, home, tapped,
        address.replace(/^https?:\/\/[^\/]*/i, host => host.replace(/\x252a/gi, '*')));
    const leaving = e => { if (e.isTrusted) say('leaving'); };
    window.navigation?.addEventListener('navigate', e => {
        if (!e.isTrusted) return;
        if (tell(isTop ? 'page' : 'frame', e.destination.url, e.userInitiated)) return e.preventDefault();
        if (!isTop || e.destination.sameDocument) return;
        const way = e.navigationType === 'reload' ? 'reloads' : e.navigationType === 'traverse' ? 'steps' : 'goes';
        say(way, home, e.userInitiated, e.destination.url);
        addEventListener('beforeunload', leaving, true);
    });
    (window.navigation ?? window).addEventListener('framesource', e => {
        if (tell('frame', String(e.detail), false)) e.preventDefault();
    });
    const witness = ticket => {
        addEventListener('pointerdown', e => { if (e.isTrusted) say('pressed', home, true); }, true);
        if (!isTop) return;
        document.addEventListener('DOMContentLoaded', () => say('parsed', home, false, location.href));
        if (ticket !== undefined) addEventListener('load', () => say('written', home, false, ticket));
    };
    Object.defineProperty(window, 'witness', {value: witness});
    if (isTop) say('arrived');
    witness();
})();
)"_s;

QByteArray charsetOf(const HttpReply &reply)
{
    for (const auto &[name, value] : reply.headers) {
        // The lowered copy serves the search only, and 8 is the length of "charset=". A value of
        // text/html; charset="GB2312"; a=b gives GB2312.
        const qsizetype place = value.toLower().indexOf("charset=");
        if (name.toLower() != "content-type" || place < 0) continue;
        return value.mid(place + 8).split(';').first().replace('"', "").trimmed();
    }
    return {};
}

} // namespace

namespace PageText {

QString phoneScript()
{
    const QSize screen = Device::values().screen;
    return phone.arg(screen.width()).arg(screen.height());
}

QString witnessScript(const QString &signature) { return witness.arg(signature); }

std::optional<Word> word(const QString &consoleLine, const QString &signature)
{
    if (!consoleLine.startsWith(signature)) return {};
    // The console joins the parts with single blanks: signature, word, origin, whether tapped, and
    // the rest. The rest runs to the end, so an address with blanks in it stays whole. Short
    // reports such as "leaving" have no further parts and give empty texts and false.
    const auto part = [&](int first, int last) { return consoleLine.section(u' ', first, last); };
    return Word{part(1, 1), WebAddress::isWeb(part(2, 2)) ? part(2, 2) : QString(), part(3, 3) == u"true",
                part(4, -1)};
}

bool isLong(const QString &html)
{
    constexpr qsizetype longest = 2'000'000, longestCharacter = 9;
    // One UTF-16 unit takes at most three UTF-8 bytes, and each byte three characters once
    // percent-encoded, hence 9. Up to 222222 units the text fits whatever it holds (1999998), and
    // above 2000000 it cannot; only between the two is the costly encoding made and measured.
    if (html.size() * longestCharacter <= longest) return false;
    return html.size() > longest || QUrl::toPercentEncoding(html).size() > longest;
}

QString placeholder(const QString &ticket)
{
    // The ticket is the document's id, so the load handler can say it and writingScript() can
    // check that this document is still the one in place.
    return u"<html id='%1'><script>onload = () => console.info(document.documentElement.id)</script>"_s.arg(
        ticket);
}

// With a ticket, nothing happens unless the placeholder is still there; an empty ticket writes
// over whatever document is shown. The start scripts run as an inserted element before the text is
// written, so they come ahead of the page's own, and the element is removed again.
QString writingScript(const QString &html, const QString &ticket, const QString &startScripts)
{
    const QString script = uR"(
if (!'%1' || document.documentElement.id === '%1') {
    document.open();
    witness('%1');
    const start = document.createElement('script');
    start.textContent = %2;
    document.append(start);
    start.remove();
    document.write(%3);
    document.close();
})"_s;
    // One call with three arguments replaces all places in a single pass. Chained calls would also
    // replace a "%2" or "%3" that happens to stand in the inserted texts.
    return script.arg(ticket, JsonText::quoted(startScripts), JsonText::quoted(html));
}

bool isAddress(const QString &title, const QUrl &address)
{
    const QString withoutScheme = address.toString(QUrl::RemoveScheme | QUrl::StripTrailingSlash).mid(2);
    return title == withoutScheme || title == address.toString();
}

QString decoded(const HttpReply &reply)
{
    QStringDecoder decoder(charsetOf(reply).constData());
    // Without a charset in the headers, or with one the decoder does not know, the body itself is
    // searched for its encoding.
    if (!decoder.isValid()) decoder = QStringDecoder::decoderForHtml(reply.body);
    return decoder(reply.body);
}

} // namespace PageText
