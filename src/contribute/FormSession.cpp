/*
 * Lets a form that has been open for long send its data with a session that is still valid. A
 * script placed in the page holds back fetches, XMLHttpRequests and form submissions that carry
 * the session id from the page's address, and asks for a new one by going to a link of its own
 * scheme. The rule set here refuses that link, and lendSession() renews the login and calls a
 * function which the script has defined. This wakes what was waiting, which then goes out with the
 * lent id in place of the old one. A synchronous XMLHttpRequest cannot wait and takes the id lent
 * last.
 */
#include "FormSession.h"

#include <QUrlQuery>
#include <QUuid>
#include <core/web/rules/AddressTest.h>
#include <kit/network/WebAddress.h>
#include <kit/text/JsonText.h>
#include <session/LoginAndRegister.h>

namespace {

const QString questionScheme = u"wvjbschemeRenewSessionID"_s;

// `given` is the session that the form knows, `valid` the latest that it was lent. A document begins under
// the address from which it came; later it can put on any other of its host. The platform may have sent the
// app on to https.
const QString formScript = uR"(
(() => {
    'use strict';
    const given = new URLSearchParams(location.search).get('sessionId');
    const place = (location.origin + location.pathname).replace(/^https:/, 'http:');
    if (top !== self || !place.startsWith('%1')) return;

    let valid = given;
    const waiting = [];
    Object.defineProperty(window, '%2', {value: lent => {
        valid = lent || valid;
        for (const goOn of waiting.splice(0)) goOn();
    }});
    if (!given || place !== '%4') return;
    const renewal = () => new Promise(goOn => {
        waiting.push(goOn);
        location.href = '%3://ask';
    });

    const hasFields = sent => sent instanceof FormData || sent instanceof URLSearchParams;
    const tells = sent => hasFields(sent) ? [...sent.values()].includes(given) : String(sent).includes(given);
    const renewed = sent => {
        if (!tells(sent)) return sent;
        if (!hasFields(sent)) return String(sent).replaceAll(given, () => valid);
        for (const [name, value] of [...sent]) if (value === given) sent.set(name, valid);
        return sent;
    };

    const {fetch} = window;
    window.fetch = async (address, how) => {
        if (!tells(address) && !tells(how?.body)) return fetch(address, how);
        await renewal();
        return fetch(renewed(address), {...how, body: renewed(how?.body)});
    };

    window.XMLHttpRequest = class extends XMLHttpRequest {
        #target = [];
        #headers = [];
        open(...target) {
            super.open(...target);
            this.#target = target;
            this.#headers = [];
        }
        setRequestHeader(...header) {
            super.setRequestHeader(...header);
            this.#headers.push(header);
        }
        abort() {
            this.#target = [];
            super.abort();
        }
        send(body) {
            const target = this.#target, [method, address, waits = true, ...login] = target;
            if (!tells(address) && !tells(body)) return super.send(body);
            const goOn = () => {
                if (this.#target !== target) return;
                super.open(method, renewed(address), waits, ...login);
                for (const header of this.#headers) super.setRequestHeader(...header);
                super.send(renewed(body));
            };
            const lent = renewal();
            waits ? lent.then(goOn) : goOn(); // the next try has what is lent now
        }
    };

    // Fields can hide a form's own members, and its own listeners may let it go only once.
    const {submit, requestSubmit} = HTMLFormElement.prototype;
    const action = Object.getOwnPropertyDescriptor(HTMLFormElement.prototype, 'action');
    const formTells = form => tells(action.get.call(form)) || tells(new FormData(form));
    let isRenewed = false;
    const sendRenewed = async (form, way, ...submitter) => {
        await renewal();
        action.set.call(form, renewed(action.get.call(form)));
        form.addEventListener('formdata', e => renewed(e.formData), {once: true});
        isRenewed = true;
        way.apply(form, submitter);
        isRenewed = false;
    };
    HTMLFormElement.prototype.submit = function () {
        formTells(this) ? sendRenewed(this, submit) : submit.call(this);
    };
    addEventListener('submit', e => { if (isRenewed) e.stopImmediatePropagation(); }, true);
    addEventListener('submit', e => {
        if (e.defaultPrevented || !formTells(e.target)) return;
        e.preventDefault();
        sendRenewed(e.target, requestSubmit, e.submitter);
    });
})();
)"_s;

} // namespace

// m_name is 32 random hex digits and names the script's function on window. It may begin with a
// digit, so it has to be written as window['...']. Defined without `writable`, the function cannot
// be replaced by the page's own scripts, and its presence marks a page from the form's folder.
FormSession::FormSession(WebPage *page, const QString &formAddress)
    : m_page(page), m_name(QUuid::createUuid().toString(QUuid::Id128))
{
    const QUrl form(formAddress), folder = form.adjusted(QUrl::RemoveFilename);
    // For /MApp/FromApp the folder is /MApp/: there the function exists, but requests are held
    // back only on the form itself. The script turns https: into http: before it compares, so
    // `formAddress` has to begin with http:. The one call of arg() fills all four places at once,
    // so a percent sign in an address does no harm.
    page->addStartScript(formScript.arg(folder.toString(), m_name, questionScheme, form.toString()));
    connect(page, &WebPage::textWanted, this, [this](const QString &, const QString &address) {
        m_isOwnForm = true;
        m_origin = WebAddress::origin(address);
    });
    page->addRule(this, [this, path = folder.path()](const PageNavigation &navigation) {
        const bool isBeside = navigation.address.startsWith(m_origin + path); // and leads back to the form
        // Once the main frame has gone to a web page outside the folder, m_isOwnForm stays false
        // until textWanted comes again. Frames within the page and the question link do not change
        // it.
        if (navigation.mainFrame && WebAddress::isWeb(QUrl(navigation.address)) && !isBeside)
            m_isOwnForm = false;
        if (!Address::hasScheme(questionScheme)(navigation)) return WebPage::Verdict::Undecided;
        ifFormIsShown([this] { lendSession(); });
        // Refusing keeps the form and its waiting requests in place; the answer reaches them by
        // script.
        return WebPage::Verdict::Refuse;
    });
}

void FormSession::runInForm(const QString &script, WebPage::Answer answer)
{
    // The value of the last expression in `script` becomes the answer. On a page without the
    // function, or of another origin, the condition fails and the answer is empty, which callers
    // read as no.
    const QString guarded = u"if (window['%1'] && location.origin === %2) { %3 }"_s;
    m_page->runScript(guarded.arg(m_name, JsonText::quoted(m_origin), script), this, std::move(answer));
}

void FormSession::ifFormIsShown(std::function<void()> action)
{
    runInForm(u"true"_s, [action = std::move(action)](const QVariant &isShown) {
        if (isShown.toBool()) action();
    });
}

// Whoever has taken the writer's place lends none, and what has taken the form's place gets none.
void FormSession::lendSession()
{
    LoginAndRegister::renewIfExpired(this, [this] {
        // Read after the renewal, so that the id is the renewed one and the user is the one logged
        // in by then.
        const QString writer = QUrlQuery(QUrl(m_page->address())).queryItemValue(u"userId"_s);
        const bool isMeant = m_isOwnForm && writer == session()->getUserID();
        // An empty id is lent all the same: the script then keeps the one it had, but its waiting
        // requests go on. Without this call they would wait for ever.
        const QString valid = isMeant ? session()->getSessionId() : QString();
        runInForm(u"window['%1'](%2)"_s.arg(m_name, JsonText::quoted(valid)));
    });
}
