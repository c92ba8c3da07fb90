#include "ArticlePage.h"

#include "ArticleLayout.h"
#include "PagePictures.h"
#include "TextSize.h"

#include <core/PhoneCall.h>
#include <kit/Device.h>
#include <kit/Files.h>
#include <session/Endpoints.h>

namespace {

constexpr int roomAfterResizing = 20;
constexpr int timeBetweenLooks = 50;

double visibleHeight()
{
    return Device::values().screen.height() - ArticleLayout::titleBar - ArticleLayout::commentBar;
}

QString shopBase()
{
    const QVariantMap hosts = Endpoints::propertyList(QStringLiteral("ipFile.plist"));
    return QStringLiteral("http://") + hosts.value(QStringLiteral("api_environment")).toString() +
           hosts.value(QStringLiteral("api_host_wrc")).toString();
}

// An element at the end of the page tells how far its text reaches.
const QString markerTop = QStringLiteral(
    "var varDiv=document.getElementById('flgHeight');if(varDiv){document.body.removeChild(varDiv);}"
    "varDiv=document.createElement('div');document.body.appendChild(varDiv);varDiv.style.width='10px';"
    "varDiv.style.height='1px';varDiv.setAttribute('id','flgHeight');"
    "document.getElementById('flgHeight').offsetTop");

// Complete, and either stamped by this reading or a page that the article has led on to.
const QString isLoaded = QStringLiteral(R"((() => {
    if (document.readyState !== 'complete') return false;
    const stamp = String(document.firstChild.data);
    return stamp.startsWith('reading ') ? stamp === '%1' : document.body.hasChildNodes();
})())");

} // namespace

ArticlePage::ArticlePage(WebPage *contentWebView)
    : m_web(contentWebView), m_bridge{Endpoints::base(QStringLiteral("news")), shopBase()}
{
    WebPage *web = m_web.get();
    web->addRule(this, [this](const WebPage::Navigation &navigation) { return shouldStartLoad(navigation); });
    web->addRule(this, PhoneCall::rule());
    connect(web, &WebPage::loadFinished, this, &ArticlePage::finished);
    m_nextLook.setInterval(timeBetweenLooks);
    connect(&m_nextLook, &QTimer::timeout, this, &ArticlePage::lookWhetherLoaded);
}

void ArticlePage::loadText(const QString &html, int praiseState)
{
    if (m_left || !m_web.get()) return;
    static int readings = 0;
    m_stamp = QStringLiteral("reading %1").arg(++readings);
    m_praiseState = praiseState;
    m_web.get()->loadText(QStringLiteral("<!--%1-->").arg(m_stamp) + html, m_bridge.newsBase);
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
    if (m_firstFinishLoad) return;
    m_nextLook.start();
    lookWhetherLoaded();
}

void ArticlePage::lookWhetherLoaded()
{
    ask(isLoaded.arg(m_stamp), [this](const QVariant &loaded) {
        if (!loaded.toBool() || std::exchange(m_firstFinishLoad, true)) return;
        m_nextLook.stop();
        firstFinishLoad();
    });
}

void ArticlePage::firstFinishLoad()
{
    run(QStringLiteral("InitPraisesAndStepNew(%1)").arg(m_praiseState));
    findPictures();
    const QByteArray script = Files::read(Files::bundle() + QStringLiteral("/NewsDetail.js.txt"));
    if (!script.isEmpty()) run(QString::fromUtf8(script));
    ask(markerTop, [this](const QVariant &marker) {
        if (marker.toInt() < visibleHeight()) return stand(marker.toInt());
        // The body's own height counts neither its margins nor what overflows it.
        ask(QStringLiteral("document.body.offsetHeight"),
            [this, marker](const QVariant &body) { stand(qMax(body.toInt(), marker.toInt())); });
    });
}

void ArticlePage::findPictures()
{
    ask(QStringLiteral("document.documentElement.innerHTML"), [this](const QVariant &markup) {
        PagePictures::find(markup.toString(), this,
                           [this](const QStringList &addresses) { m_imageArray = addresses; });
    });
}

// From now on the screen scrolls, and goes on from wherever the page has scrolled by itself.
void ArticlePage::stand(int height)
{
    ask(QStringLiteral("document.documentElement.style.overflow = 'hidden'; window.scrollY"),
        [this, height](const QVariant &scrolled) {
            resize(height, scrolled.toDouble());
            Q_EMIT stood();
            Q_EMIT settled();
        });
}

void ArticlePage::changeHtmlContentSize(int index)
{
    if (!stands()) return;
    run(QStringLiteral("RememberPlace(%1)").arg(qRound(m_offset)));
    run(TextSize::script(index));
    ask(markerTop, [this](const QVariant &marker) {
        const int height = marker.toInt() + (marker.toInt() < visibleHeight() ? 0 : roomAfterResizing);
        ask(QStringLiteral("RememberedPlace()"), [this, height](const QVariant &place) {
            if (m_offset >= m_height) return resize(height, m_offset - m_height + height);
            resize(height, m_offset > 0 && place.isValid() ? place.toDouble() : m_offset);
        });
    });
}

void ArticlePage::resize(double height, double offset)
{
    m_height = qMax(1.0, height);
    run(QStringLiteral("document.documentElement.style.minHeight = '%1px'").arg(int(m_height)));
    m_shownTop.reset();
    Q_EMIT heightChanged();
    Q_EMIT placeMoved(qRound(offset));
    followWindow();
}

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
    ask(QStringLiteral("window.scrollTo({top: %1, behavior: 'instant'})").arg(top), [this](const QVariant &) {
        m_scrolling = false;
        followWindow();
    });
}

void ArticlePage::leave()
{
    pause();
    m_left = true;
}
