#include "ArticlePage.h"

#include "ArticleLayout.h"
#include "PagePictures.h"
#include "TextSize.h"

#include <core/widgets/outside/PhoneCall.h>
#include <kit/device/Device.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>

namespace {

constexpr int roomAfterResizing = 20;
constexpr int timeBetweenLooks = 50;
constexpr int timeBetweenMeasures = 200;
constexpr int timeForPictures = 300;

double visibleHeight()
{
    return Device::values().screen.height() - ArticleLayout::titleBar - ArticleLayout::commentBar;
}

QString shopBase()
{
    const QVariantMap hosts = Endpoints::propertyList(u"ipFile.plist"_s);
    return u"http://"_s + hosts.value(u"api_environment"_s).toString() +
           hosts.value(u"api_host_wrc"_s).toString();
}

// An element at the end of the page tells how far its text reaches.
const QString markerTop =
    u"var varDiv=document.getElementById('flgHeight');if(varDiv){document.body.removeChild(varDiv);}"
    "varDiv=document.createElement('div');document.body.appendChild(varDiv);varDiv.style.width='10px';"
    "varDiv.style.height='1px';varDiv.setAttribute('id','flgHeight');"
    "document.getElementById('flgHeight').offsetTop"_s;

// The document's state, if it is stamped by this reading or is a page that the article has led on to.
const QString readyState = uR"((() => {
    const stamp = String(document.firstChild?.data);
    const isMeant = stamp.startsWith('reading ') ? stamp === '%1' : document.body?.hasChildNodes();
    return isMeant ? document.readyState : 'loading';
})())"_s;

// What the page's script asks for when the page has moved or grown by itself.
const QString changeAddress = u"zvpagechanged:"_s;

// For web views that read their caching from the user defaults.
void noteCacheWishes()
{
    UserDefaults &defaults = UserDefaults::standard();
    const QString model = u"WebKitCacheModelPreferenceKey"_s;
    if (defaults.has(model)) return;
    defaults.set(model, 0);
    defaults.set(u"WebKitDiskImageCacheEnabled"_s, false);
    defaults.set(u"WebKitOfflineWebApplicationCacheEnabled"_s, false);
    defaults.synchronize();
}

} // namespace

ArticlePage::ArticlePage(WebPage *contentWebView)
    : m_web(contentWebView), m_bridge{Endpoints::base(u"news"_s), shopBase()}
{
    WebPage *web = m_web.get();
    web->addRule(this, [this](const WebPage::Navigation &navigation) { return shouldStartLoad(navigation); });
    web->addRule(this, PhoneCall::rule());
    connect(web, &WebPage::loadFinished, this, &ArticlePage::finished);
    connect(web, &WebPage::loadEnded, this, [this](const LoadEnd &end) {
        // A text needs no network: it fails only with its web view.
        if (!m_stamp.isEmpty() && !m_left && m_web.get() && end.reason == LoadEnd::Failed) Q_EMIT lost();
    });
    connect(web, &WebPage::parsed, this, &ArticlePage::watchLoading);
    connect(&m_nextLook, &QTimer::timeout, this, &ArticlePage::lookWhetherLoaded);
}

void ArticlePage::loadText(const QString &html, int praiseState)
{
    if (m_left || !m_web.get()) return;
    static int readings = 0;
    m_stamp = u"reading %1"_s.arg(++readings);
    m_praiseState = praiseState;
    m_firstFinishLoad = m_scrolling = false;
    m_changesTold = 0;
    if (std::exchange(m_height, 0) > 0) Q_EMIT heightChanged();
    m_web.get()->loadText(u"<!--%1-->"_s.arg(m_stamp) + html, m_bridge.newsBase);
}

// A chain of questions ends when the reader leaves.
void ArticlePage::ask(const QString &script, WebPage::Answer answer)
{
    if (m_left || m_stamp.isEmpty() || !m_web.get()) return;
    m_web.get()->runScript(script, this, [this, answer = std::move(answer)](const QVariant &value) {
        if (answer && !m_left) answer(value);
    });
}

WebPage::Verdict ArticlePage::shouldStartLoad(const WebPage::Navigation &navigation)
{
    if (!m_web.get()) return WebPage::Verdict::Undecided;
    if (navigation.address == changeAddress) {
        pageChanged();
        return WebPage::Verdict::Refuse;
    }
    const PageWish wish = m_bridge.read(navigation, m_firstFinishLoad);
    if (wish.kind == PageWish::Kind::Load) return WebPage::Verdict::Undecided;
    if (!m_left) Q_EMIT wished(wish);
    return WebPage::Verdict::Refuse;
}

// A lent web view may report the end of what it did before, and then never this text's: the page is asked.
void ArticlePage::finished(bool succeeded)
{
    if (m_stamp.isEmpty()) return;
    if (!succeeded || m_firstFinishLoad) Q_EMIT settled();
    watchLoading();
    // The first look leads to measuring, which would hold up the first paint: that one waits for its time.
    if (m_firstFinishLoad && m_nextLook.isActive()) lookWhetherLoaded();
}

void ArticlePage::watchLoading()
{
    if (m_stamp.isEmpty() || m_firstFinishLoad || m_left) return;
    m_picturesAwaited.setRemainingTime(timeForPictures);
    m_nextLook.start(timeBetweenLooks);
}

void ArticlePage::lookWhetherLoaded()
{
    ask(readyState.arg(m_stamp), [this](const QVariant &state) {
        const bool complete = state == u"complete"_qs;
        const bool readable = complete || (state == u"interactive"_qs && m_picturesAwaited.hasExpired());
        const bool beingMeasured = m_firstFinishLoad && !stands();
        if (!readable || beingMeasured) return;
        complete ? m_nextLook.stop() : m_nextLook.setInterval(timeBetweenMeasures);
        std::exchange(m_firstFinishLoad, true) ? followChanges() : firstFinishLoad();
    });
}

void ArticlePage::firstFinishLoad()
{
    noteCacheWishes();
    run(u"InitPraisesAndStepNew(%1)"_s.arg(m_praiseState));
    findPictures();
    const QByteArray script = Files::read(Files::bundle() + u"/NewsDetail.js.txt"_s);
    if (!script.isEmpty()) run(QString::fromUtf8(script));
    ask(markerTop, [this](const QVariant &marker) {
        m_marker = marker.toInt();
        if (m_marker < visibleHeight()) return stand(m_marker);
        // The body's own height counts neither its margins nor what overflows it.
        ask(u"document.body.offsetHeight"_s,
            [this](const QVariant &body) { stand(qMax(body.toInt(), m_marker)); });
    });
}

void ArticlePage::findPictures()
{
    ask(u"document.documentElement.innerHTML"_s, [this](const QVariant &markup) {
        PagePictures::find(markup.toString(), this,
                           [this](const QStringList &addresses) { m_imageArray = addresses; });
    });
}

// From now on the screen scrolls, and goes on from wherever the page has scrolled by itself.
void ArticlePage::stand(int height)
{
    run(u"document.documentElement.style.overflow = 'hidden'"_s);
    ask(u"window.WatchChanges?.('%1'); window.scrollY"_s.arg(changeAddress),
        [this, height](const QVariant &scrolled) {
            resize(height, scrolled.toDouble());
            Q_EMIT stood();
            Q_EMIT settled();
        });
}

// One question at a time, however often the page tells.
void ArticlePage::pageChanged()
{
    if (!stands() || m_changesTold++ > 0) return;
    followChanges([this] {
        if (std::exchange(m_changesTold, 0) > 1) pageChanged();
    });
}

// Late pictures and whatever opens make room for themselves, and what the reader looks at stays in its place,
// unless the page has jumped to another.
void ArticlePage::followChanges(std::function<void()> done)
{
    ask(measures(), [this, done = std::move(done)](const QVariant &answer) {
        if (const QVariantList values = answer.toList(); values.size() == 3)
            follow(values[0].toInt(), values[1].toDouble(), values[2].toDouble());
        if (done) done();
    });
}

// Answers where the text ends, how far the reader's place has moved, and where the page has jumped to.
QString ArticlePage::measures() const
{
    return markerTop + u"; [varDiv.offsetTop, window.PlaceShift?.(%1) ?? 0, window.Jump?.() ?? -1]"_s.arg(
                           qRound(m_offset));
}

void ArticlePage::follow(int marker, double placeShift, double jump)
{
    const int growth = marker - std::exchange(m_marker, marker);
    const double height = m_height + growth;
    // The web view reaches under the comment bar: at the page's end the screen goes further than the page
    // can.
    if (jump > 0 && jump + 1 >= height - windowHeight())
        return resize(height, qMax(jump, height - visibleHeight()));
    if (jump >= 0) return resize(height, jump);
    if (growth != 0) resize(height, keptPlace(height, placeShift));
}

// The offset at which the reader sees the same in a page of another height; none when it is the present one.
std::optional<double> ArticlePage::keptPlace(double height, double placeShift) const
{
    const int shift = qRound(m_offset >= m_height ? height - m_height : placeShift);
    return m_offset > 0 && shift != 0 ? std::optional(m_offset + shift) : std::nullopt;
}

void ArticlePage::changeHtmlContentSize(int index)
{
    if (!stands()) return;
    run(u"RememberPlace(%1)"_s.arg(qRound(m_offset)));
    run(TextSize::script(index));
    ask(measures(), [this](const QVariant &answer) {
        const QVariantList values = answer.toList();
        if (values.isEmpty()) return;
        m_marker = values[0].toInt();
        const int height = m_marker + (m_marker < visibleHeight() ? 0 : roomAfterResizing);
        resize(height, keptPlace(height, values.value(1).toDouble()));
    });
}

void ArticlePage::resize(double height, std::optional<double> offset)
{
    m_height = qMax(1.0, height);
    run(u"document.documentElement.style.minHeight = '%1px'"_s.arg(int(m_height)));
    m_shownTop.reset();
    Q_EMIT heightChanged();
    if (offset) Q_EMIT placeMoved(qRound(*offset));
    followWindow();
}

double ArticlePage::windowWidth() { return Device::values().screen.width(); }

double ArticlePage::windowHeight()
{
    return Device::values().screen.height() - ArticleLayout::statusStrip - ArticleLayout::commentBar;
}

double ArticlePage::windowTop() const { return qMax(0.0, qMin(m_offset, m_height - windowHeight())); }

void ArticlePage::setOffset(double offset)
{
    m_offset = offset;
    followWindow();
}

// One step at a time: a fast finger asks more often than a page can paint.
void ArticlePage::followWindow()
{
    Q_EMIT windowMoved();
    const int top = qRound(windowTop());
    if (m_scrolling || !stands() || top == m_shownTop) return;
    m_scrolling = true;
    m_shownTop = top;
    if (m_nextLook.isActive()) followChanges();
    const QString script = u"window.scrollTo({top: %1, behavior: 'instant'}); window.Scrolled?.(%2)"_s;
    ask(script.arg(top).arg(qRound(m_offset)), [this](const QVariant &) {
        m_scrolling = false;
        followWindow();
    });
}

void ArticlePage::leave()
{
    pause();
    m_left = true;
    m_nextLook.stop();
}
