#include "ListAndCardNewDetailViewController.h"

#include "SettingView.h"
#include "TextSize.h"

#include <core/DatabaseOperation.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <kit/Device.h>
#include <kit/NavigationController.h>
#include <kit/NotificationCenter.h>
#include <kit/UserDefaults.h>

ListAndCardNewDetailViewController::ListAndCardNewDetailViewController(const Reading &reading)
    : ViewController(QStringLiteral("News/Article/ListAndCardNewDetailView.qml")), m_reading(reading),
      m_nav(CustomNav::newsDetailCustomNav(reading.navTitle, this, [this] { leftButtonPress(); }, {})),
      m_text(reading.news.newsId, this),
      m_page(
          new ArticlePage(reading.contentWebView ? reading.contentWebView.data() : new WebPage(this), this)),
      m_favorite(reading.news.newsId, Favorite::Memory::Kept), m_verdict(reading.news.newsId),
      m_textView(new InputBoxView({0, Device::values().screen.height() - 50.0, 320, 50}, this))
{
    setTitle(reading.news.newsTitle);
    connect(&m_text, &ArticleText::arrived, this, &ListAndCardNewDetailViewController::articleArrived);
    connect(&m_text, &ArticleText::failed, this, &ListAndCardNewDetailViewController::articleFailed);
    makeBar();
    connectPage();
    if (!Doors::open().articleComments) return;
    m_comments = Doors::open().articleComments();
    m_comments->takenBy(this, this);
    connect(m_comments, &ArticleComments::commentCountChanged, this,
            [this] { m_textView->commentBut()->setTitle(QString::number(m_comments->commentCount())); });
}

void ListAndCardNewDetailViewController::viewDidLoad()
{
    DatabaseOperation::insertAdNews({}, 2);
    m_favorite.fqQueryFavorite();
    m_loading = true;
    m_text.load();
}

void ListAndCardNewDetailViewController::viewWillAppear()
{
    if (m_reading.origin != Origin::WindowRoot && m_reading.origin != Origin::OverWindow)
        Doors::pass(Doors::open().hideMainMenu, true);
    textViewRemoveSettingView();
    NotificationCenter::instance().observe(QStringLiteral("NewSDetailChonging"), this,
                                           [this](const Notification &) { chongzhi(); });
}

void ListAndCardNewDetailViewController::viewDidDisappear()
{
    NotificationCenter::instance().forget(this);
    m_page->giveBack();
}

QList<ViewController *> ListAndCardNewDetailViewController::shownScreens() const
{
    QList<ViewController *> screens = ViewController::shownScreens();
    if (m_comments) screens.append(m_comments);
    if (m_linkADSView) screens.append(m_linkADSView);
    return screens;
}

void ListAndCardNewDetailViewController::reloadNews()
{
    if (m_loading) return;
    m_loading = true;
    Q_EMIT stateChanged();
    m_text.request();
}

void ListAndCardNewDetailViewController::articleArrived(const QString &html)
{
    m_textView->setHidden(false);
    m_failure.clear();
    Q_EMIT stateChanged();
    m_page->loadText(html, m_verdict.state());
}

void ListAndCardNewDetailViewController::articleFailed(bool deleted)
{
    m_textView->setHidden(true);
    Toasts::hideHUD();
    m_loading = false;
    m_failure = deleted ? QStringLiteral("文章已删除") : QStringLiteral("获取数据失败啦,点击屏幕重新加载");
    Q_EMIT stateChanged();
}

// The page is there and measured: what lies below it follows.
void ListAndCardNewDetailViewController::pageStood()
{
    if (m_page->height() < Device::values().screen.height()) getContentAds();
    if (m_comments) m_comments->addComment(m_reading.news, m_textView);
    if (TextSize::getSize() != TextSize::Middle) m_page->changeHtmlContentSize(TextSize::getSize());
}

void ListAndCardNewDetailViewController::getContentAds()
{
    if (m_hasLoadAd || !Doors::open().articleAdvertisement || !APIRequest::isReachable()) return;
    m_hasLoadAd = true;
    Doors::open().articleAdvertisement(this, [this](ViewController *advertisement) {
        if (!advertisement) return;
        m_linkADSView = advertisement;
        advertisement->takenBy(this, this);
        advertisement->setAppeared(hasAppeared());
        Q_EMIT linkADSViewChanged();
    });
}

void ListAndCardNewDetailViewController::scrollViewDidScroll(double offset, double contentHeight,
                                                             double height)
{
    if (m_page->stands() && m_page->height() - offset <= 500) getContentAds();
    if (UserDefaults::standard().integer(QStringLiteral("ZV_CONTENTFULLSCREEN")) != 1) return;
    textViewRemoveSettingView();
    const bool bounces = contentHeight < offset + height;
    if (offset <= 0 || bounces || contentHeight <= Device::values().screen.height()) return;
    const double last = std::exchange(m_lastOffset, offset);
    if (offset - last > 10)
        setFullScreen(true);
    else if (last - offset > 10 || offset < 5)
        setFullScreen(false);
}

void ListAndCardNewDetailViewController::setFullScreen(bool fullScreen)
{
    if (std::exchange(m_fullScreen, fullScreen) != fullScreen) Q_EMIT stateChanged();
}

void ListAndCardNewDetailViewController::leftButtonPress()
{
    m_page->leave();
    if (auto *opener = dynamic_cast<ReadingOpener *>(m_reading.opener.data())) opener->rowsChanged();
    NavigationController *navigation = navigationController();
    if (m_reading.origin == Origin::WindowRoot && Doors::open().backToHome) return Doors::open().backToHome();
    if (m_reading.origin == Origin::OverWindow && navigation) return navigation->leaveCarrier();
    if (navigation && navigation->top() == this) navigation->pop();
}
