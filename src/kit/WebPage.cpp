/*
 * Remembers what a page is to show and exchanges signals and calls with a web view. Addresses,
 * texts and scripts given before ready() are kept and sent by it. Scripts carry a number under
 * which answered() finds the waiting callback. Navigations pass through allows(), which asks the
 * rules first and then goes by the scheme. A text too long for the view takes a detour: an empty
 * page is loaded, and when it has ended, a script writes the text into it.
 */
#include "WebPage.h"

#include "JsonText.h"
#include "OutsideApps.h"

#include <QUrl>
#include <QUuid>

namespace {

// The web view takes a text as a percent-encoded address and silently drops one above 2 MB.
constexpr qsizetype longestText = 2'000'000;

// Addresses that are no web addresses, or that QUrl cannot hold, are told as the page wrote them.
const QString reportRawAddresses = QStringLiteral(R"(
if (window.navigation) navigation.addEventListener('navigate', e => {
    const address = e.destination.url;
    if (/^(https?:\/\/[^\/]*\*|(?!https?:|about:|data:|blob:|javascript:))/i.test(address)) {
        if (e.cancelable) e.preventDefault();
        console.info('%1' + address);
    }
});
)");

} // namespace

WebPage::WebPage(QObject *parent)
    : Viewable(QStringLiteral("News/Kit/WebPageView.qml"), parent),
      m_signature(QUuid::createUuid().toString(QUuid::Id128))
{
    addStartScript(reportRawAddresses.arg(m_signature));
}

void WebPage::load(const QString &address)
{
    m_address = address;
    m_html.clear();
    // A long text still waiting must not be written into the page that is loaded now.
    m_longText.clear();
    if (m_ready) Q_EMIT addressWanted(address);
}

void WebPage::loadText(const QString &html, const QString &baseAddress)
{
    m_address = baseAddress;
    m_base = baseAddress;
    m_html = html;
    // Counts the encoded text plus its plain length. 200,000 characters of three UTF-8 bytes each
    // encode to 1,800,000 and just fit with 2,000,000 in all; one more is too long. Encoding only
    // the first part saves work, as a longer text exceeds the limit by its plain length anyway.
    const bool tooLong = QUrl::toPercentEncoding(html.left(longestText)).size() + html.size() > longestText;
    m_longText = tooLong ? html : QString();
    if (m_ready) Q_EMIT textWanted(tooLong ? QStringLiteral("<html></html>") : html, baseAddress);
}

void WebPage::ready()
{
    // Set first, because loadText sends its text only once this is true.
    m_ready = true;
    if (!m_html.isEmpty()) loadText(m_html, m_base);
    else if (!m_address.isEmpty()) Q_EMIT addressWanted(m_address);
    for (const auto &[number, script] : std::exchange(m_early, {})) Q_EMIT scriptWanted(number, script);
}

void WebPage::addRule(QObject *context, Rule rule) { m_rules.append({context, std::move(rule)}); }

void WebPage::addStartScript(const QString &script) { m_startScripts.append(script); }

QString WebPage::startScripts() const { return m_startScripts.join(u'\n'); }

void WebPage::runScript(const QString &script, QObject *context, Answer answer)
{
    const int number = ++m_scripts;
    // Stored before the script goes out, since a test's answerer replies at once. The flag tells a
    // context that was never given from one that has been destroyed; the pointer is null in both
    // cases.
    m_waiting.insert(number, {context, context != nullptr, std::move(answer)});
    if (m_answerer) answered(number, m_answerer(script));
    else if (m_ready) Q_EMIT scriptWanted(number, script);
    else m_early.append({number, script});
}

void WebPage::answered(int number, const QVariant &value)
{
    // Taking the entry out means that a second answer to the same number does nothing.
    const Waiting waiting = m_waiting.take(number);
    if (waiting.answer && (!waiting.hasContext || waiting.context)) waiting.answer(value);
}

WebPage::Verdict WebPage::verdict(const Navigation &navigation) const
{
    const auto rules = m_rules;
    for (const auto &[context, rule] : rules) {
        // A rule whose context is gone counts as undecided, and the next one is asked.
        const Verdict verdict = context ? rule(navigation) : Verdict::Undecided;
        if (verdict != Verdict::Undecided) return verdict;
    }
    return Verdict::Undecided;
}

bool WebPage::allows(const QString &address, int kind, bool mainFrame)
{
    const Verdict decided = verdict({address, Kind(kind), mainFrame});
    if (decided != Verdict::Undecided) return decided == Verdict::Allow;
    const QString scheme = QUrl(address).scheme();
    // A mail link is opened outside and still refused below, so the page itself stays where it is.
    // Forms and other kinds are just refused.
    if (scheme == u"mailto" && kind == int(Kind::Link)) OutsideApps::open(address);
    static const QStringList own{QStringLiteral("http"), QStringLiteral("https"), QStringLiteral("about"),
                                 QStringLiteral("data"), QStringLiteral("blob")};
    return own.contains(scheme);
}

void WebPage::said(const QString &consoleLine)
{
    // The start script puts the signature directly before the address; other console lines are
    // ignored. The navigation is already stopped in the page, so only the effects of allows()
    // matter here, not its result.
    if (consoleLine.startsWith(m_signature)) allows(consoleLine.mid(m_signature.size()), int(Kind::Link), true);
}

void WebPage::report(bool loading, int progress, const QString &title, bool canGoBack, bool canGoForward)
{
    if (std::exchange(m_title, title) != title) Q_EMIT titleChanged();
    if (std::exchange(m_progress, progress) != progress) Q_EMIT progressChanged();
    // Both values are stored before the one signal, so listeners never see a new "back" with an
    // old "forward".
    const bool back = std::exchange(m_canGoBack, canGoBack) != canGoBack;
    if (std::exchange(m_canGoForward, canGoForward) != canGoForward || back) Q_EMIT historyChanged();
    if (std::exchange(m_loading, loading) == loading) return;
    Q_EMIT loadingChanged();
    if (loading) Q_EMIT loadStarted();
}

void WebPage::ended(bool succeeded, const QString &address)
{
    // A text keeps its base address; only a page loaded by address takes over the reported one.
    if (m_html.isEmpty()) m_address = address;
    // What has ended is just the empty page; loadFinished follows when the text has been written.
    if (!m_longText.isEmpty()) return writeText();
    Q_EMIT loadFinished(succeeded);
}

void WebPage::writeText()
{
    // Emptied here, so that the next ended() reports normally. The escaped text then stands inside
    // a quoted script string.
    const QString html = JsonText::escaped(std::exchange(m_longText, {}));
    runScript(QStringLiteral("document.open(); document.write(\"") + html + QStringLiteral("\"); document.close()"), this,
              [this](const QVariant &) { Q_EMIT loadFinished(true); });
}
