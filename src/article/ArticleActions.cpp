// What a reader does with an article: through its bar, the settings panel, and the page itself.
#include "ListAndCardNewDetailViewController.h"
#include "ReportNewsViewController.h"
#include "SettingView.h"
#include "TextSize.h"

#include <QUrl>
#include <core/InAppBrowser.h>
#include <core/PhoneCall.h>
#include <core/PictureViewer.h>
#include <core/Toasts.h>
#include <core/UserControl.h>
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
    m_settingView = new SettingView(TextSize::getSize(), collected);
    connect(m_settingView, &SettingView::changeFontSize, this, &Article::changeFontSize);
    connect(m_settingView, &SettingView::clickedCollectionBtn, &m_favorite, &Favorite::toggle);
    connect(m_settingView, &SettingView::textViewRemoveSettingView, this,
            &Article::textViewRemoveSettingView);
    connect(m_settingView, &SettingView::clikedCopyLinkBtn, this, &Article::clikedCopyLinkBtn);
    connect(m_settingView, &SettingView::report, this, &Article::report);
    connect(m_settingView, &SettingView::clickedCheckAuthor, this, &Article::clickedCheckAuthor);
    connect(&m_favorite, &Favorite::changed, m_settingView,
            [this] { m_settingView->setCollected(m_favorite.isSet()); });
    m_settingView->newsGetAuthors(m_reading.news.newsId);
    return m_settingView;
}

void Article::connectPage()
{
    connect(m_page, &ArticlePage::wished, this, &Article::fulfil);
    connect(m_page, &ArticlePage::stood, this, &Article::pageStood);
    connect(m_page, &ArticlePage::settled, this, [this] {
        m_loading = false;
        Q_EMIT stateChanged();
    });
    connect(&m_verdict, &ReaderVerdict::given, this, [this](int state) {
        Toasts::hideHUD();
        m_page->run(QStringLiteral("PraisesAndStepCallBack(%1);").arg(state));
    });
    connect(&m_verdict, &ReaderVerdict::failed, this, [this] {
        Toasts::hideHUD();
        m_page->run(QStringLiteral("PraisesAndStepError();"));
    });
}

void Article::fulfil(const PageWish &wish)
{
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
    m_page->pause();
    navigationController()->push(Doors::screen(Doors::open().tagSearch, tag, tag));
}

void Article::present(ViewController *screen)
{
    PhoneWindow::key()->lay(new NavigationController(screen), ScreenList::Slide::FromRight);
}

void Article::CreateICarouselWithIndex(int index)
{
    addChild(new PictureViewer(m_page->imageArray(), index));
}

void Article::praiseOrStep(int type)
{
    const QString accountType = UserControl::hasCerUserLogin() ? QStringLiteral("1") : QStringLiteral("0");
    if (m_verdict.clickPraisesOrStep(ReaderVerdict::State(type), accountType))
        Toasts::showHUDText(QStringLiteral("等待..."));
}

void Article::changeFontSize(double pointSize) { m_page->changeHtmlContentSize(TextSize::choose(pointSize)); }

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
        Doors::knock(Doors::open().accountManage, PhoneWindow::key()->root());
}

void Article::clickedCheckAuthor(const Author &author)
{
    m_page->pause();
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
    m_comments ? m_comments->sendMessage(text) : Doors::sayNotThere();
}

void Article::readAllComment()
{
    if (!m_comments) return Doors::sayNotThere();
    m_page->pause();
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
