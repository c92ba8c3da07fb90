#include "FormSession.h"

#include <QUrlQuery>
#include <QUuid>
#include <core/web/rules/AddressTest.h>
#include <core/web/rules/OwnPages.h>
#include <kit/text/JsonText.h>
#include <kit/web/WebPage.h>
#include <session/LoginAndRegister.h>

namespace {

const QString questionScheme = u"wvjbschemeRenewSessionID"_s;

// `given` is the session that the form knows. A document begins under the address from which it came; later
// it can put on any other of its host.
const QString formScript = uR"(
(() => {
    'use strict';
    const given = new URLSearchParams(location.search).get('sessionId');
    if (top !== self || location.origin + location.pathname !== '%1' || !given) return;

    const waiting = [];
    Object.defineProperty(window, '%2', {value: valid => {
        for (const goOn of waiting.splice(0)) goOn(text => text.replaceAll(given, () => valid || given));
    }});
    const renewal = () => new Promise(goOn => {
        waiting.push(goOn);
        location.href = '%3://ask';
    });

    const hasFields = sent => sent instanceof FormData || sent instanceof URLSearchParams;
    const tells = sent => hasFields(sent) ? [...sent.values()].includes(given) : String(sent).includes(given);
    const renewed = (sent, renew) => {
        if (!tells(sent)) return sent;
        if (!hasFields(sent)) return renew(String(sent));
        for (const [name, value] of [...sent]) if (value === given) sent.set(name, renew(value));
        return sent;
    };

    const {fetch} = window;
    window.fetch = async (address, how) => {
        if (!tells(address) && !tells(how?.body)) return fetch(address, how);
        const renew = await renewal();
        return fetch(renewed(address, renew), {...how, body: renewed(how?.body, renew)});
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
            if (!waits || !tells(address) && !tells(body)) return super.send(body);
            renewal().then(renew => {
                if (this.#target !== target) return;
                super.open(method, renewed(address, renew), true, ...login);
                for (const header of this.#headers) super.setRequestHeader(...header);
                super.send(renewed(body, renew));
            });
        }
    };

    let isRenewed = false;
    addEventListener('submit', async e => {
        const form = e.target;
        if (isRenewed || e.defaultPrevented || !tells(form.action) && !tells(new FormData(form))) return;
        e.preventDefault();
        const renew = await renewal();
        form.action = renewed(form.action, renew);
        form.addEventListener('formdata', e => renewed(e.formData, renew), {once: true});
        isRenewed = true;
        form.requestSubmit(e.submitter);
        isRenewed = false;
    });
})();
)"_s;

} // namespace

FormSession::FormSession(WebPage *page, const QString &formAddress)
    : m_page(page), m_name(QUuid::createUuid().toString(QUuid::Id128))
{
    page->addStartScript(formScript.arg(formAddress, m_name, questionScheme));
    page->addRule(this, [this](const PageNavigation &navigation) {
        if (!Address::hasScheme(questionScheme)(navigation)) return WebPage::Verdict::Undecided;
        if (OwnPages::asks(navigation)) lendSession();
        return WebPage::Verdict::Refuse;
    });
}

// Whoever has taken the writer's place lends none.
void FormSession::lendSession()
{
    LoginAndRegister::renewIfExpired(this, [this] {
        const QString writer = QUrlQuery(QUrl(m_page->address())).queryItemValue(u"userId"_s);
        const QString valid = writer == session()->getUserID() ? session()->getSessionId() : QString();
        m_page->runScript(u"window['%1']?.(%2)"_s.arg(m_name, JsonText::quoted(valid)));
    });
}
