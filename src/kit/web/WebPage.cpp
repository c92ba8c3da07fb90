#include "WebPage.h"

#include "PageText.h"
#include "WebProfile.h"

#include <QUrl>
#include <QUuid>
#include <kit/device/OutsideApps.h>

using PageText::isWeb;

WebPage::WebPage(QObject *parent)
    : Viewable(u"News/Kit/WebPageView.qml"_s, parent), m_signature(QUuid::createUuid().toString(QUuid::Id128))
{
    addStartScript(PageText::phoneScript(m_signature));
}

WebPage::~WebPage() { leave(); }

// Ends what the present page still has under way.
void WebPage::leave()
{
    HttpClient::instance().cancel(this);
    WebProfile::giveHeaders(this, {}, {});
    m_headers.clear();
    m_carrying.clear();
    m_ticket.clear();
    m_refused = m_posting = false;
    if (!m_question) return;
    m_question->dismiss();
    m_question = nullptr;
    Q_EMIT questionAnswered(false, {});
}

void WebPage::load(const QString &address, const HttpHeaders &headers)
{
    leave();
    m_address = address;
    m_headers = headers;
    m_html = QString();
    if (m_ready) show();
}

void WebPage::loadText(const QString &html, const QString &baseAddress)
{
    leave();
    m_address = m_base = baseAddress;
    m_html = html.isNull() ? u""_s : html;
    m_textAddress.clear();
    if (m_ready) show();
}

void WebPage::post(const QString &address, const QByteArray &body, const HttpHeaders &headers)
{
    leave();
    m_address = address;
    m_html = QString();
    m_posting = true;
    started();
    HttpClient::instance().send({"POST", address, headers, body, 60'000}, this,
                                [this](const HttpReply &reply) {
                                    m_posting = false;
                                    if (!reply.arrived()) return finishLoad(false);
                                    WebProfile::takeCookies(reply);
                                    loadText(PageText::decoded(reply), reply.address);
                                });
}

void WebPage::itemWanted() { WebProfile::prepare(); }

void WebPage::show()
{
    if (m_posting) return;
    // With a long text they run when it is written.
    const bool isLong = PageText::isLong(m_html);
    if (std::exchange(m_startScriptsHeld, isLong) != isLong)
        Q_EMIT startScriptsWanted(isLong ? QString() : m_startScripts.join(u'\n'));
    if (isLong) m_ticket = QUuid::createUuid().toString(QUuid::Id128);
    if (!m_html.isNull()) return Q_EMIT textWanted(isLong ? PageText::placeholder(m_ticket) : m_html, m_base);
    if (m_address.isEmpty()) return;
    if (!m_headers.isEmpty()) m_carrying = QUrl(m_address);
    WebProfile::giveHeaders(this, m_address, std::exchange(m_headers, {}));
    Q_EMIT addressWanted(m_address);
}

void WebPage::ready()
{
    m_ready = true;
    m_startScriptsHeld = false;
    Q_EMIT startScriptsWanted(m_startScripts.join(u'\n'));
    show();
}

void WebPage::reload()
{
    if (m_html.isNull() || m_address != m_base)
        Q_EMIT command(u"reload"_s);
    else
        loadText(m_html, m_base);
}

void WebPage::stop()
{
    m_refused = false;
    if (m_posting) {
        leave();
        finishLoad(false);
    } else {
        Q_EMIT command(u"stop"_s);
    }
}

void WebPage::addRule(QObject *context, Rule rule)
{
    m_rules.removeIf([](const auto &earlier) { return !earlier.first; });
    m_rules.append({context, std::move(rule)});
}

void WebPage::addStartScript(const QString &script)
{
    m_startScripts.append(script);
    if (m_ready) Q_EMIT startScriptsWanted(m_startScripts.join(u'\n'));
}

void WebPage::runScript(const QString &script, QObject *context, Answer answer)
{
    const int number = ++m_scripts;
    m_waiting.insert(number, {context, context != nullptr, std::move(answer)});
    if (m_answerer)
        answered(number, m_answerer(script));
    else if (m_hasPage)
        Q_EMIT scriptWanted(number, script);
    else
        m_early.append({number, script});
}

void WebPage::answered(int number, const QVariant &value)
{
    const Waiting waiting = m_waiting.take(number);
    if (waiting.answer && (!waiting.hasContext || waiting.context)) waiting.answer(value);
}

WebPage::Verdict WebPage::verdict(const Navigation &navigation) const
{
    const auto rules = m_rules;
    for (const auto &[context, rule] : rules) {
        const Verdict verdict = context ? rule(navigation) : Verdict::Undecided;
        if (verdict != Verdict::Undecided) return verdict;
    }
    return Verdict::Undecided;
}

bool WebPage::allows(const QString &address, int kind, bool mainFrame)
{
    const Verdict decided = verdict({address, Kind(kind), mainFrame, m_page});
    if (decided != Verdict::Undecided) return decided == Verdict::Allow;
    const QString scheme = QUrl(address).scheme();
    if (scheme == u"mailto" && kind == int(Kind::Link)) OutsideApps::open(address);
    static const QStringList own{u"http"_s, u"https"_s, u"about"_s, u"data"_s, u"blob"_s};
    return own.contains(scheme);
}

bool WebPage::navigates(const QUrl &address, int kind, bool mainFrame)
{
    const bool asked = address == std::exchange(m_granted, {}) || (mainFrame && address.scheme() == u"data");
    const bool allowed = asked || allows(address.toString(QUrl::FullyEncoded), kind, mainFrame);
    const bool carriesAway =
        allowed && mainFrame && !m_carrying.isEmpty() && !HttpClient::mayFollow(m_carrying, address);
    if (carriesAway) loadWithoutHeaders(address);
    if (mainFrame) m_refused = !allowed || carriesAway;
    return allowed && !carriesAway;
}

// The web view would send the first request's headers to wherever it is redirected.
void WebPage::loadWithoutHeaders(const QUrl &address)
{
    m_carrying.clear();
    const auto load = [this, address] {
        m_granted = address;
        Q_EMIT addressWanted(address.toString(QUrl::FullyEncoded));
    };
    QMetaObject::invokeMethod(this, load, Qt::QueuedConnection);
}

// There are no further windows: what a page wants to open in one replaces it. The web view does not tell
// which frame asks, so a message to the app by another scheme never counts as the main frame's.
bool WebPage::opensWindow(const QUrl &address)
{
    if (!allows(address.toString(QUrl::FullyEncoded), int(Kind::Link), isWeb(address))) return false;
    m_granted = address;
    return true;
}

void WebPage::said(const QString &consoleLine)
{
    if (!m_ticket.isEmpty() && consoleLine == m_ticket) return writeText();
    if (!consoleLine.startsWith(m_signature)) return;
    const QString address = consoleLine.mid(m_signature.size() + 1);
    switch (consoleLine.at(m_signature.size()).unicode()) {
    case u'm':
        return void(allows(address, int(Kind::Link), true));
    case u'f':
        return void(allows(address, int(Kind::Other), false));
    case u'p':
        if (m_html.isNull() && !m_posting && isWeb(address)) m_address = address;
        m_hasPage = true;
        runEarlyScripts();
        return Q_EMIT parsed();
    default:
        if (address != m_ticket) return; // an earlier long text is written, not this one
        m_ticket.clear();
        finishLoad(true);
    }
}

void WebPage::asks(int kind, const QString &message, const QString &text)
{
    const QStringList buttons = kind == 0 ? QStringList{u"确定"_s} : QStringList{u"取消"_s, u"确定"_s};
    const QList<Alert::Field> fields =
        kind == 2 ? QList<Alert::Field>{{{}, false, text}} : QList<Alert::Field>();
    m_question = Alert::show(
        {}, message, buttons, this,
        [this, last = int(buttons.size()) - 1](int button) {
            Q_EMIT questionAnswered(button == last, m_question ? m_question->fieldText(0) : QString());
        },
        fields);
}

// The system's browser shows the reader what arrives; a file out of the page itself is refused.
void WebPage::offersDownload(const QUrl &address)
{
    if (isWeb(address)) OutsideApps::open(address.toString(QUrl::FullyEncoded));
}

void WebPage::report(int progress, const QString &title, const QUrl &address, bool canGoBack,
                     bool canGoForward)
{
    m_page = address.toString(QUrl::FullyEncoded);
    const QString own = PageText::isAddress(title, address) ? QString() : title;
    if (std::exchange(m_title, own) != own) Q_EMIT titleChanged();
    if (std::exchange(m_progress, progress) != progress) Q_EMIT progressChanged();
    const bool back = std::exchange(m_canGoBack, canGoBack) != canGoBack;
    if (std::exchange(m_canGoForward, canGoForward) != canGoForward || back) Q_EMIT historyChanged();
}

void WebPage::started()
{
    if (m_refused || std::exchange(m_loading, true)) return;
    Q_EMIT loadingChanged();
    Q_EMIT loadStarted();
}

// Loading also stops when the web view has made a player for a sound or a film: that is a page.
void WebPage::stopped(const QUrl &address)
{
    if (std::exchange(m_refused, false)) return;
    const QString place = address.toString(QUrl::FullyEncoded);
    if (place != m_page || !place.startsWith(u"http")) return finishLoad(false);
    m_hasPage = true;
    runScript(u"/^(audio|video)/.test(document.contentType)"_s, this, [this, place](const QVariant &plays) {
        plays.toBool() ? ended(true, place) : finishLoad(false);
    });
}

// The end may still be that of the load before, so a long text never waits for it.
void WebPage::ended(bool succeeded, const QString &address)
{
    const bool isData = address.startsWith(u"data:");
    if (!m_html.isNull() && m_textAddress.isEmpty() && !isData && !m_base.isEmpty()) m_textAddress = address;
    const bool isText = !m_html.isNull() && (isData || address == m_textAddress);
    m_address = isText ? m_base : address;
    m_hasPage = true;
    m_carrying.clear();
    if (!isText || !succeeded || !PageText::isLong(m_html)) return finishLoad(succeeded);
    if (m_ticket.isEmpty() && m_loading) writeText(); // the way back has led to it again
}

void WebPage::runEarlyScripts()
{
    for (const auto &[number, script] : std::exchange(m_early, {})) Q_EMIT scriptWanted(number, script);
}

void WebPage::finishLoad(bool succeeded)
{
    if (std::exchange(m_loading, false)) Q_EMIT loadingChanged();
    runEarlyScripts();
    Q_EMIT loadFinished(succeeded);
}

void WebPage::writeText()
{
    const QString scripts = m_startScripts.join(u'\n');
    m_hasPage = true;
    m_startScriptsHeld = false;
    Q_EMIT startScriptsWanted(scripts);
    runScript(PageText::writingScript(m_html, m_ticket, scripts, m_signature));
}
