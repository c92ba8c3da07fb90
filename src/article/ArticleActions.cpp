// What a reader does with an article: through its bar, the settings panel, and the page itself.
#include "ListAndCardNewDetailViewController.h"
#include "ReportNewsViewController.h"
#include "SettingView.h"
#include "TextSize.h"

#include <QUrl>
#include <core/UserControl.h>
#include <core/reading/AudioNews.h>
#include <core/reading/PictureViewer.h>
#include <core/widgets/InAppBrowser.h>
#include <core/widgets/PhoneCall.h>
#include <core/widgets/Toasts.h>
#include <kit/NavigationController.h>
#include <kit/OutsideApps.h>
#include <kit/PhoneWindow.h>
#include <session/Endpoints.h>

using Article = ListAndCardNewDetailViewController;

void Article::makeBar()
{
    addChild(m_textView);
    m_textView->showConnentBut(true);
    m_textView->setInputTextDelegate(this);
    m_textView->setPanelMaker([this] { return makeSettingView(); });
    m_textView->commentBut()->action = [this] { readAllComment(); };
    m_textView->imageV()->action = [this] { readAllComment(); };
}

ViewController *Article::makeSettingView()
{
    const bool collected = m_favorite.isSet() && UserControl::hasCerUserLogin();
    auto *panel = new SettingView(TextSize::getSize(), collected);
    connect(panel, &SettingView::changeFontSize, this, &Article::changeFontSize);
    connect(panel, &SettingView::clickedCollectionBtn, &m_favorite, &Favorite::toggle);
    connect(panel, &SettingView::textViewRemoveSettingView, this, &Article::textViewRemoveSettingView);
    connect(panel, &SettingView::clikedCopyLinkBtn, this, &Article::clikedCopyLinkBtn);
    connect(panel, &SettingView::report, this, &Article::report);
    connect(panel, &SettingView::clickedCheckAuthor, this, &Article::clickedCheckAuthor);
    connect(&m_favorite, &Favorite::changed, panel,
            [this, panel] { panel->setCollected(m_favorite.isSet()); });
    panel->newsGetAuthors(m_reading.news.newsId);
    AudioNews::shared().makeRoomFor(panel);
    return panel;
}

// What a page asks for by itself while the reader is elsewhere is dropped.
bool Article::isCovered() const
{
    const NavigationController *navigation = navigationController();
    return (m_cover && m_cover->carrier()) || !navigation || navigation->top() != this;
}

void Article::fulfil(const PageWish &wish)
{
    if (isCovered()) return;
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
        return present(Doors::screen(Doors::open().shopPage, QStringLiteral("商品"), wish.text));
    case PageWish::Kind::Mail:
        OutsideApps::open(wish.text);
        return;
    case PageWish::Kind::Picture:
        return CreateICarouselWithIndex(wish.number);
    case PageWish::Kind::Verdict:
        return praiseOrStep(wish.number);
    }
}

void Article::selectedTagesWithName(const QString &tag)
{
    m_page.pause();
    navigationController()->push(Doors::screen(Doors::open().tagSearch, tag, tag));
}

void Article::present(ViewController *screen)
{
    m_cover = new NavigationController(screen);
    PhoneWindow::key()->lay(m_cover, ScreenList::Slide::FromRight);
}

void Article::CreateICarouselWithIndex(int index)
{
    hiddenKeyBoard();
    m_cover = new PictureViewer(m_page.imageArray(), index);
    addChild(m_cover);
}

void Article::praiseOrStep(int type)
{
    const QString accountType = UserControl::hasCerUserLogin() ? QStringLiteral("1") : QStringLiteral("0");
    if (!m_verdict.clickPraisesOrStep(ReaderVerdict::State(type), accountType)) return;
    connect(this, &QObject::destroyed, Toasts::showHUDText(QStringLiteral("等待...")), &Hud::hide);
}

void Article::tellVerdict(const QString &script)
{
    Toasts::hideHUD();
    m_page.run(script);
}

void Article::changeFontSize(double pointSize) { m_page.changeHtmlContentSize(TextSize::choose(pointSize)); }

void Article::clikedCopyLinkBtn()
{
    const QString id = m_reading.news.newsId;
    if (id.isEmpty()) return Toasts::displayHudError(QStringLiteral("复制失败"));
    OutsideApps::copyText(Endpoints::base(QStringLiteral("news")) + QStringLiteral("/view/Index?id=") +
                          QString::fromLatin1(QUrl::toPercentEncoding(id)));
    Toasts::displayHudError(QStringLiteral("复制成功"));
}

void Article::report()
{
    textViewRemoveSettingView();
    if (UserControl::hasCerUserLogin())
        navigationController()->push(new ReportNewsViewController(m_reading.news));
    else
        Doors::knock(Doors::open().accountManage, nullptr);
}

void Article::clickedCheckAuthor(const Author &author)
{
    m_page.pause();
    textViewRemoveSettingView();
    navigationController()->push(Doors::screen(Doors::open().author, author.authorName, author.userId));
}

void Article::clickShareBtn()
{
    textViewRemoveSettingView();
    Doors::knock(Doors::open().share, m_reading.news, this);
}

void Article::sendMessageWithString(const QString &text)
{
    if (!m_comments) return Doors::sayNotThere();
    m_comments->sendMessage(text);
}

void Article::readAllComment()
{
    if (!m_comments) return Doors::sayNotThere();
    m_page.pause();
    m_comments->readAllComment();
}

void Article::hiddenKeyBoard()
{
    if (m_comments) m_comments->hiddenKeyBoard();
    textViewRemoveSettingView();
}

void Article::chongzhi()
{
    navigationController()->push(Doors::screen(Doors::open().recharge, QStringLiteral("充值")));
}
