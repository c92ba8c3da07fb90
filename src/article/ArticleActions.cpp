// What a reader does with an article: through its bar, the settings panel, and the page itself.
#include "ListAndCardNewDetailViewController.h"
#include "ReportNewsViewController.h"
#include "SettingView.h"
#include "TextSize.h"

#include <QTimer>
#include <QUrl>
#include <core/access/payAndAuthority.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/pictures/pager/PictureViewer.h>
#include <core/reading/AudioNews.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/UserControl.h>
#include <core/web/InAppBrowser.h>
#include <core/widgets/notices/Toasts.h>
#include <core/widgets/outside/PhoneCall.h>
#include <kit/device/OutsideApps.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>

void ListAndCardNewDetailViewController::makeBar()
{
    // Only adding the view waits; the wiring below is done at once. The timer has this screen as
    // its context, so nothing is added if the screen is destroyed within the 16 milliseconds.
    constexpr int timeToHandOverThePage = 16; // milliseconds
    // Its view is made while the page's own process is at work; the screen has hardly begun to slide in then.
    QTimer::singleShot(timeToHandOverThePage, Qt::PreciseTimer, this, [this] { addChild(m_textView); });
    m_textView->showConnentBut(true);
    m_textView->setInputTextDelegate(this);
    m_textView->setPanelMaker([this] { return makeSettingView(); });
    m_textView->commentBut()->action = [this] { readAllComment(); };
    m_textView->imageV()->action = [this] { readAllComment(); };
}

ViewController *ListAndCardNewDetailViewController::makeSettingView()
{
    // The panel is built anew at each call, so text size and favourite are read as they stand
    // then. Without a login the article is shown as not collected, whatever m_favorite says.
    const bool collected = m_favorite.isSet() && UserControl::hasCerUserLogin();
    auto *panel = new SettingView(TextSize::getSize(), collected);
    connect(panel, &SettingView::changeFontSize, this, &ListAndCardNewDetailViewController::changeFontSize);
    connect(panel, &SettingView::clickedCollectionBtn, &m_favorite, &Favorite::toggle);
    connect(panel, &SettingView::textViewRemoveSettingView, this,
            &ListAndCardNewDetailViewController::textViewRemoveSettingView);
    connect(panel, &SettingView::clikedCopyLinkBtn, this,
            &ListAndCardNewDetailViewController::clikedCopyLinkBtn);
    connect(panel, &SettingView::report, this, &ListAndCardNewDetailViewController::report);
    connect(panel, &SettingView::clickedCheckAuthor, this,
            &ListAndCardNewDetailViewController::clickedCheckAuthor);
    // The panel is the context of this connection, which therefore ends with it. Otherwise a
    // change of m_favorite, which outlives the panel, would reach a deleted one.
    connect(&m_favorite, &Favorite::changed, panel,
            [this, panel] { panel->setCollected(m_favorite.isSet()); });
    panel->newsGetAuthors(m_reading.news.newsId);
    AudioNews::shared().makeRoomFor(panel);
    return panel;
}

// What a page asks for by itself while the reader is elsewhere is dropped.
bool ListAndCardNewDetailViewController::isCovered() const
{
    // Both questions are needed: present() lays its screen over the window, not on this navigation
    // controller, while other pages are pushed onto that controller.
    return (m_cover && m_cover->carrier()) || !isOnTop();
}

void ListAndCardNewDetailViewController::fulfil(const PageWish &wish)
{
    if (isCovered()) return;
    // ArticlePage lets a Load go on by itself and does not pass it here; Nothing has already been
    // refused there and asks for no more. There is no default, so a compiler can warn when a new
    // kind has no case.
    switch (wish.kind) {
    case PageWish::Kind::Load:
    case PageWish::Kind::Nothing:
        return;
    case PageWish::Kind::Phone:
        return PhoneCall::callPhone(wish.text);
    case PageWish::Kind::Tag:
        return selectedTagesWithName(wish.text);
    case PageWish::Kind::Link:
        return present(new ZVCommonLinkViewController(wish.text));
    case PageWish::Kind::ShopLink:
        return present(ShopDoors::open().shopPage(wish.text));
    case PageWish::Kind::Mail:
        OutsideApps::open(wish.text);
        return;
    case PageWish::Kind::Picture:
        return CreateICarouselWithIndex(wish.number);
    case PageWish::Kind::Verdict:
        return praiseOrStep(wish.number);
    }
}

void ListAndCardNewDetailViewController::selectedTagesWithName(const QString &tag)
{
    m_page.pause();
    navigationController()->push(ReadingDoors::open().tagSearch(tag));
}

void ListAndCardNewDetailViewController::present(ViewController *screen)
{
    // The screen gets a navigation controller of its own, so what it pushes stays within the
    // cover. m_cover remembers it, which lets isCovered() hold back the article's own wishes
    // meanwhile.
    m_cover = new NavigationController(screen);
    PhoneWindow::key()->lay(m_cover, ScreenList::Slide::FromRight);
}

void ListAndCardNewDetailViewController::CreateICarouselWithIndex(int index)
{
    hiddenKeyBoard();
    // The index counts within imageArray(), which ArticlePage fills only after its first measuring
    // has begun. Unlike present(), this cover is a child of the article and does not lie over the
    // window.
    m_cover = new PictureViewer(m_page.imageArray(), index);
    addChild(m_cover);
}

void ListAndCardNewDetailViewController::praiseOrStep(int type)
{
    const QString accountType = UserControl::hasCerUserLogin() ? u"1"_s : u"0"_s;
    // The waiting notice appears only if clickPraisesOrStep() returns true. tellVerdict() takes it
    // away again before it runs the script in the page.
    if (!m_verdict.clickPraisesOrStep(ReaderVerdict::State(type), accountType)) return;
    Hud::show({.text = u"等待..."_s, .waiting = true, .canBeLeft = true}, this);
}

void ListAndCardNewDetailViewController::tellVerdict(const QString &script)
{
    Hud::hideAll(this);
    m_page.run(script);
}

void ListAndCardNewDetailViewController::changeFontSize(double pointSize)
{
    // choose() turns the point size into the index that the page's script takes. Until the page
    // has its measured height, the page ignores the call.
    m_page.changeHtmlContentSize(TextSize::choose(pointSize));
}

void ListAndCardNewDetailViewController::clikedCopyLinkBtn()
{
    const QString id = m_reading.news.newsId;
    if (id.isEmpty()) return Toasts::displayHudError(u"复制失败"_s);
    // The id is percent-encoded so that it stays one value of the query: "a#b" becomes "a%23b",
    // where a bare '#' would cut the address short.
    OutsideApps::copyText(Endpoints::base(u"news"_s) + u"/view/Index?id="_s +
                          QString::fromLatin1(QUrl::toPercentEncoding(id)));
    Toasts::displayHudError(u"复制成功"_s);
}

void ListAndCardNewDetailViewController::report()
{
    // The panel goes first, whichever page follows: the login or the report.
    textViewRemoveSettingView();
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    navigationController()->push(new ReportNewsViewController(m_reading.news));
}

void ListAndCardNewDetailViewController::clickedCheckAuthor(const Author &author)
{
    m_page.pause();
    textViewRemoveSettingView();
    navigationController()->push(ReadingDoors::open().author(author.userId));
}

void ListAndCardNewDetailViewController::clickShareBtn()
{
    textViewRemoveSettingView();
    SharingDoors::open().share(m_reading.news, SharedKind::Article, this);
}

void ListAndCardNewDetailViewController::sendMessageWithString(const QString &text)
{
    m_comments->sendMessage(text);
}

void ListAndCardNewDetailViewController::readAllComment()
{
    m_page.pause();
    m_comments->readAllComment();
}

void ListAndCardNewDetailViewController::hiddenKeyBoard()
{
    // Closes the settings panel as well as the keyboard, so callers need not do both.
    m_comments->hiddenKeyBoard();
    textViewRemoveSettingView();
}

void ListAndCardNewDetailViewController::tapRecommandRead(const NewsRow &row)
{
    if (isCovered()) return;
    hiddenKeyBoard();
    payAndAuthority::check(row.news, ReadingCallers::recommendedReading, this,
                           [this](const News &item, bool justPaid) {
                               // The check may answer late, after the reader has opened something
                               // else, so isCovered() is asked again. An article just paid for
                               // opens even then, since the reader would otherwise have paid and
                               // seen nothing.
                               if (justPaid || !isCovered()) expush_mothed(item);
                           });
}

void ListAndCardNewDetailViewController::expush_mothed(const News &item)
{
    UserDefaults::standard().set(DefaultsKeys::articleRead + item.newsId, u"1"_s);
    m_page.pause();
    // The column's name is handed on only if this article's opener is a ReadingOpener. The cast
    // gives null for any other opener and for none, and the title is then empty.
    const auto *opener = dynamic_cast<ReadingOpener *>(m_reading.opener.data());
    navigationController()->push(new ListAndCardNewDetailViewController(
        {.news = item, .navTitle = opener ? opener->columnName() : QString(), .opener = this}));
}

// An article below one that a push has laid over the window hears of that one's wish too.
void ListAndCardNewDetailViewController::chongzhi()
{
    // Starts from this article's own controller and ends with the last navigation controller among
    // the overlays, if there is one; overlays of other kinds are passed over.
    NavigationController *front = navigationController();
    if (const PhoneWindow *window = PhoneWindow::key())
        for (ViewController *overlay : window->overlays())
            if (auto *navigation = qobject_cast<NavigationController *>(overlay)) front = navigation;
    // With article A in the main stack and B in an overlay, A finds the overlay's controller in
    // front and does nothing, while B finds its own and pushes. Without this test one wish would
    // open the recharge page twice.
    if (front == navigationController()) front->push(CoinDoors::open().recharge());
}
