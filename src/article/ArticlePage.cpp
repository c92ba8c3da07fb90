#include "ArticlePage.h"

#include "PagePictures.h"
#include "TextSize.h"

#include <QCoreApplication>
#include <QThreadPool>
#include <kit/Device.h>
#include <kit/Files.h>
#include <session/Endpoints.h>

namespace {

constexpr int bars = 64 + 50; // above and below the scrolled area

double visibleHeight() { return Device::values().screen.height() - bars; }

QString shopBase()
{
    const QVariantMap hosts = Endpoints::propertyList(QStringLiteral("ipFile.plist"));
    return QStringLiteral("http://") + hosts.value(QStringLiteral("api_environment")).toString() +
           hosts.value(QStringLiteral("api_host_wrc")).toString();
}

// An element at the end of the page tells how far its text reaches.
const QString marker = QStringLiteral(
    "var varDiv=document.getElementById('flgHeight');if(varDiv){document.body.removeChild(varDiv);}"
    "varDiv=document.createElement('div');document.body.appendChild(varDiv);varDiv.style.width='10px';"
    "varDiv.style.height='1px';varDiv.setAttribute('id','flgHeight');"
    "document.getElementById('flgHeight').offsetTop");

} // namespace

ArticlePage::ArticlePage(WebPage *contentWebView, QObject *parent)
    : QObject(parent), m_web(contentWebView), m_bridge{Endpoints::base(QStringLiteral("news")), shopBase()}
{
    m_web->addRule(this,
                   [this](const WebPage::Navigation &navigation) { return shouldStartLoad(navigation); });
    connect(m_web, &WebPage::loadFinished, this, &ArticlePage::finished);
}

void ArticlePage::loadText(const QString &html, int praiseState)
{
    m_html = html;
    m_praiseState = praiseState;
    m_web->loadText(html, m_bridge.newsBase);
}

WebPage::Verdict ArticlePage::shouldStartLoad(const WebPage::Navigation &navigation)
{
    if (m_left) return WebPage::Verdict::Undecided;
    const PageWish wish = m_bridge.read(navigation, m_firstFinishLoad);
    if (wish.kind == PageWish::Kind::Load) return WebPage::Verdict::Undecided;
    Q_EMIT wished(wish);
    return WebPage::Verdict::Refuse;
}

void ArticlePage::finished(bool succeeded)
{
    if (m_left || m_html.isNull()) return;
    if (!succeeded || m_firstFinishLoad) return Q_EMIT settled();
    // A lent page may only now report the empty text of its last reader.
    m_web->runScript(QStringLiteral("document.body && document.body.firstChild !== null"), this,
                     [this](const QVariant &filled) {
                         if (filled.toBool() && !m_firstFinishLoad) firstFinishLoad();
                     });
}

void ArticlePage::firstFinishLoad()
{
    m_firstFinishLoad = true;
    run(QStringLiteral("InitPraisesAndStepNew(%1)").arg(m_praiseState));
    findPictures();
    const QByteArray script = Files::read(Files::bundle() + QStringLiteral("/NewsDetail.js.txt"));
    if (!script.isEmpty()) run(QString::fromUtf8(script));
    measure([this](int height) {
        if (height < visibleHeight()) return setHeight(height);
        m_web->runScript(QStringLiteral("document.body.offsetHeight"), this,
                         [this](const QVariant &whole) { setHeight(whole.toInt()); });
    });
}

void ArticlePage::findPictures()
{
    const auto found = [self = QPointer(this)](const QStringList &addresses) {
        if (self) self->m_imageArray = addresses;
    };
    const auto search = [found](const QString &markup) {
        const QStringList addresses = PagePictures::imageHtml(markup);
        QMetaObject::invokeMethod(
            qApp, [found, addresses] { found(addresses); }, Qt::QueuedConnection);
    };
    m_web->runScript(
        QStringLiteral("document.documentElement.innerHTML"), this, [search](const QVariant &markup) {
            QThreadPool::globalInstance()->start([search, text = markup.toString()] { search(text); });
        });
}

void ArticlePage::measure(std::function<void(int)> done)
{
    m_web->runScript(marker, this, [done = std::move(done)](const QVariant &top) { done(top.toInt()); });
}

void ArticlePage::setHeight(double height)
{
    const bool first = !stands();
    m_height = qMax(1.0, height);
    Q_EMIT heightChanged();
    if (!first) return;
    m_web->runScript(QStringLiteral("document.documentElement.style.overflow = 'hidden'; window.scrollY"),
                     this, [this](const QVariant &scrolled) {
                         m_top = m_shownTop = scrolled.toInt();
                         Q_EMIT stood(m_top);
                         Q_EMIT settled();
                     });
}

void ArticlePage::changeHtmlContentSize(int index)
{
    run(TextSize::script(index));
    measure([this](int height) { setHeight(height < visibleHeight() ? height : height + 20); });
}

// One step at a time: a fast finger asks more often than a page can paint.
void ArticlePage::scrollTo(double top)
{
    m_top = qRound(top);
    if (m_scrolling || m_top == m_shownTop || !stands() || m_left) return;
    m_scrolling = true;
    m_shownTop = m_top;
    m_web->runScript(QStringLiteral("window.scrollTo(0, %1)").arg(m_top), this, [this](const QVariant &) {
        m_scrolling = false;
        scrollTo(m_top);
    });
}

void ArticlePage::leave()
{
    pause();
    m_left = true;
}

void ArticlePage::giveBack()
{
    if (m_left && m_web && m_web->html() == m_html) m_web->loadText(QStringLiteral(""));
}
