/*
 * Runs the article screen. viewDidLoad() asks m_text for the text, articleArrived() hands it to
 * m_page, and once the page stands, pageStood() starts what belongs around it; the comments wait
 * until the recommendations have settled. Scrolling moves the title bar and asks for the
 * advertisement near the end of the page. Loading, failure and full screen are told to the view
 * through the one signal stateChanged().
 */
#include "ListAndCardNewDetailViewController.h"

#include "ArticleLayout.h"
#include "TextSize.h"

#include <core/database/DatabaseOperation.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/device/Device.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>

namespace {

constexpr int articleAdvertisements = 2; // their type in the local database
constexpr double nearTheEnd = 500;       // of the page: time to ask for the advertisement
constexpr double briskStep = 10;         // between two looks at the offset: moves the title bar
constexpr double nearTheTop = 5;

QRectF commentBarFrame()
{
    const QSize screen = Device::values().screen;
    return {0, screen.height() - ArticleLayout::commentBar, double(screen.width()),
            ArticleLayout::commentBar};
}

} // namespace

ListAndCardNewDetailViewController::ListAndCardNewDetailViewController(const Reading &reading)
    : ViewController(u"News/Article/ListAndCardNewDetailView.qml"_s), m_reading(reading),
      m_nav(CustomNav::newsDetailCustomNav(reading.navTitle, this, [this] { leftButtonPress(); }, {})),
      m_text(reading.news.newsId), m_page(reading.contentWebView),
      m_favorite(reading.news.newsId, Favorite::Memory::Kept), m_verdict(reading.news.newsId),
      m_textView(new InputBoxView(commentBarFrame(), this))
{
    setTitle(reading.news.newsTitle);
    makeBar();
    connectPage();
    m_comments = ReadingDoors::open().articleComments(reading.news, m_textView);
    carry(m_comments);
    // Not before: the rows would push the comments away under the reader's eyes.
    connect(&m_recommended, &RecommendedReading::settled, m_comments, &ArticleComments::addComment);
}

// The view shows the members, and the blocks turn to their carrier when they go.
ListAndCardNewDetailViewController::~ListAndCardNewDetailViewController()
{
    delete existingItem();
    qDeleteAll(blocks());
}

void ListAndCardNewDetailViewController::connectPage()
{
    connect(&m_text, &ArticleText::arrived, this, &ListAndCardNewDetailViewController::articleArrived);
    connect(&m_text, &ArticleText::failed, this, &ListAndCardNewDetailViewController::articleFailed);
    connect(&m_page, &ArticlePage::wished, this, &ListAndCardNewDetailViewController::fulfil);
    connect(&m_page, &ArticlePage::stood, this, &ListAndCardNewDetailViewController::pageStood);
    // A lost page counts as not loaded, so that reloadNews() can ask for the text again.
    connect(&m_page, &ArticlePage::lost, this, [this] { articleFailed(false); });
    // When the text changes its height, the same place has another offset. Without taking it over,
    // the next scroll would look like a brisk step and move the title bar.
    connect(&m_page, &ArticlePage::placeMoved, this, [this](double offset) { m_lastOffset = offset; });
    // Loading ends here and not when the text arrives, for the page still has to be built from it.
    connect(&m_page, &ArticlePage::settled, this, [this] {
        m_loading = false;
        Q_EMIT stateChanged();
    });
    connect(&m_verdict, &ReaderVerdict::given, this,
            [this](int state) { tellVerdict(u"PraisesAndStepCallBack(%1);"_s.arg(state)); });
    connect(&m_verdict, &ReaderVerdict::failed, this, [this] { tellVerdict(u"PraisesAndStepError();"_s); });
}

void ListAndCardNewDetailViewController::viewDidLoad()
{
    m_loading = true;
    m_text.load();
}

void ListAndCardNewDetailViewController::viewWillAppear()
{
    AdvertisingDoors::open().advertisementPresenter(this);
    if (m_reading.origin != Origin::WindowRoot && m_reading.origin != Origin::OverWindow)
        FrameDoors::open().hideMainMenu(true);
    textViewRemoveSettingView();
    // Heard only from appearing to disappearing: viewDidDisappear() forgets every observation of
    // this screen.
    NotificationCenter::instance().observe(Notifications::articleRechargeWanted, this,
                                           [this](const Notification &) { chongzhi(); });
}

void ListAndCardNewDetailViewController::viewDidDisappear() { NotificationCenter::instance().forget(this); }

QList<ViewController *> ListAndCardNewDetailViewController::blocks() const
{
    QList<ViewController *> present{m_linkADSView, m_comments};
    // The advertisement may not have come, and either pointer turns null when its block is
    // destroyed.
    present.removeAll(nullptr);
    return present;
}

QList<ViewController *> ListAndCardNewDetailViewController::shownScreens() const
{
    return ViewController::shownScreens() + blocks();
}

void ListAndCardNewDetailViewController::carry(ViewController *block)
{
    block->takenBy(this, this);
    // The advertisement comes when the screen has long appeared, and has to catch up with its
    // carrier.
    block->setAppeared(hasAppeared());
    Q_EMIT blocksChanged();
}

QString ListAndCardNewDetailViewController::failure() const
{
    if (m_failure == Failure::Deleted) return u"文章已删除"_s;
    return m_failure == Failure::NotLoaded ? u"获取数据失败啦,点击屏幕重新加载"_s : QString();
}

void ListAndCardNewDetailViewController::reloadNews()
{
    // A second tap during a request does nothing, and a deleted article is not asked for again.
    if (m_loading || m_failure != Failure::NotLoaded) return;
    m_loading = true;
    // Goes past the stored text, which load() would try first. From then on isStored() is false.
    m_text.request();
    Q_EMIT stateChanged();
}

void ListAndCardNewDetailViewController::articleArrived(const QString &html)
{
    m_page.loadText(html, m_verdict.state());
    m_textView->setHidden(false);
    m_failure = Failure::None;
    Q_EMIT stateChanged();
}

void ListAndCardNewDetailViewController::articleFailed(bool deleted)
{
    m_textView->resignFirstResponder();
    textViewRemoveSettingView();
    m_textView->setHidden(true);
    Toasts::hideHUD();
    // Ending full screen brings the title bar back, and with it the way out of an article that
    // cannot be read.
    m_loading = m_fullScreen = false;
    m_failure = deleted ? Failure::Deleted : Failure::NotLoaded;
    Q_EMIT stateChanged();
}

// The page is there and measured: everything that could have kept it waiting follows.
void ListAndCardNewDetailViewController::pageStood()
{
    m_favorite.fqQueryFavorite();
    DatabaseOperation::insertAdNews({}, articleAdvertisements);
    // A page shorter than the screen may leave nothing to scroll, and then scrollViewDidScroll()
    // would not ask.
    if (m_page.height() < Device::values().screen.height()) getContentAds();
    m_recommended.addRecommendedReading(m_reading.news.newsId);
    if (TextSize::getSize() != TextSize::Middle) m_page.changeHtmlContentSize(TextSize::getSize());
}

void ListAndCardNewDetailViewController::getContentAds()
{
    // Without a network m_hasLoadAd stays false, and a later scroll tries again. Once set, before
    // the answer is there, it keeps the many scroll events to a single request, even if no
    // advertisement comes of it.
    if (m_hasLoadAd || !advertises() || !APIRequest::isReachable()) return;
    m_hasLoadAd = true;
    AdvertisingDoors::open().articleAdvertisement(this, [this](ViewController *advertisement) {
        m_linkADSView = advertisement;
        if (advertisement) carry(advertisement);
    });
}

void ListAndCardNewDetailViewController::scrollViewDidScroll(double offset, double contentHeight,
                                                             double height)
{
    // A page 3000 points high asks from offset 2500 on. Before the page stands its height is 0,
    // which would pass as the end.
    if (m_page.stands() && m_page.height() - offset <= nearTheEnd) getContentAds();
    if (UserDefaults::standard().integer(DefaultsKeys::contentFullScreen) != 1) return;
    textViewRemoveSettingView();
    // A wheel leaps to the top without passing near it.
    if (offset <= 0) {
        m_lastOffset = 0;
        return setFullScreen(false);
    }
    // Past the lower end the view springs back, and that must not count as scrolling up. With 2000
    // points of content and a height of 800, offset 1250 reaches 2050 and is ignored; m_lastOffset
    // keeps its value.
    const bool bounces = contentHeight < offset + height;
    if (bounces || contentHeight <= Device::values().screen.height()) return;
    // Exchanges the offsets and keeps the difference. From 300 to 315 the step is 15 and the title
    // bar goes; from 300 to 285 it is -15 and the bar returns. Steps of up to 10 points change
    // nothing, except within 5 points of the top, where the bar returns.
    const double step = offset - std::exchange(m_lastOffset, offset);
    if (step > briskStep)
        setFullScreen(true);
    else if (-step > briskStep || offset < nearTheTop)
        setFullScreen(false);
}

void ListAndCardNewDetailViewController::setFullScreen(bool fullScreen)
{
    if (std::exchange(m_fullScreen, fullScreen) != fullScreen) Q_EMIT stateChanged();
}

void ListAndCardNewDetailViewController::leftButtonPress()
{
    NavigationController *navigation = navigationController();
    // A second press while the screen is already going, or one while another screen lies on top,
    // must not take away a further screen.
    if (m_page.isLeft() || !isOnTop()) return;
    m_page.leave();
    m_textView->resignFirstResponder();
    if (auto *opener = dynamic_cast<ReadingOpener *>(m_reading.opener.data())) opener->rowsChanged();
    if (m_reading.origin == Origin::WindowRoot) return FrameDoors::open().backToHome();
    m_reading.origin == Origin::OverWindow ? navigation->leaveCarrier() : navigation->pop();
}
