/*
 * Runs the pager of news columns. ColumnSource delivers the columns, showColumns() makes or reuses
 * a page for each, and m_columns and m_pages stay parallel, so that m_curIndex serves both. Turns
 * go through turnFrom(), which tells the old page that it vanishes and the new one that it
 * appears. ColumnMarks knows which columns have unseen news: newsCame() adds marks, refreshed
 * pages clear theirs, and showPoints() copies the result into the segment strip.
 */
#include "CenterViewController.h"

#include "ColumnMarks.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/records/ColumnLayout.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/text/Values.h>
#include <news/links/WebColumnViewController.h>
#include <news/pages/AtlasCenterNewsViewController.h>
#include <news/pages/CardCenterNewsViewController.h>
#include <news/pages/CenterNewsViewController.h>

namespace {

constexpr double titleBarHeight = 44; // below the status bar

ColumnPage *makeColumnPage(const Part &column)
{
    if (column.orderStatus == ColumnLayout::PhotoSets) return new AtlasCenterNewsViewController(column);
    if (column.orderStatus == ColumnLayout::Cards) return new CardCenterNewsViewController(column);
    return new CenterNewsViewController(column);
}

} // namespace

CenterViewController::CenterViewController()
    : ColumnPager(u"News/News/CenterView.qml"_s), m_nav(CustomNav::customNav({}, this)),
      m_contentWebView(new WebPage(this))
{
    connect(&m_source, &ColumnSource::changed, this, &CenterViewController::showColumns);
    connect(&m_source, &ColumnSource::complained, this, [this](const QString &words) {
        if (isOnDisplay(this)) Toasts::displayHudError(words);
    });
    connect(&m_reading, &FullScreenReading::changed, this, &CenterViewController::barsHiddenChanged);
    connect(&Reachability::instance(), &Reachability::returned, this, &CenterViewController::loadWhatFailed);
    auto &center = NotificationCenter::instance();
    center.observe(Notifications::updatePartNews, this, [this](const Notification &news) { newsCame(news); });
    center.observe(Notifications::loginWanted, this, [this](const Notification &) {
        if (m_isSeen) AccountDoors::open().login(nullptr);
    });
    center.observe(Notifications::rechargeWanted, this, [this](const Notification &) {
        if (!m_isSeen) return;
        navigationController()->push(CoinDoors::open().recharge());
    });
}

void CenterViewController::viewWillAppear()
{
    // Set before the signal, so that whoever reacts to shownChanged() finds the new value.
    m_isSeen = true;
    Q_EMIT shownChanged();
}

// Columns that stay keep their pages, and the reader stays on his.
void CenterViewController::showColumns()
{
    QStringList names;
    for (const Part &column : m_source.columns()) names.append(column.partName);
    m_nav->setTitle(m_source.firstLevel().partName);
    m_segment.setPartDataSoureArray(names);
    const double barsHeight = titleBarHeight + m_segment.height();
    m_reading.setBarsHeight(barsHeight);

    const QList<ViewController *> former = m_pages.records();
    // Taken first, because currentPage() may be another page once m_pages and m_curIndex have
    // changed.
    ViewController *shown = currentPage();
    QList<ViewController *> pages;
    // pageFor() looks up the old m_columns and m_pages by the same index, so neither may be
    // replaced before this loop ends.
    for (const Part &column : m_source.columns()) pages.append(pageFor(column, barsHeight));
    m_columns = m_source.columns();
    // indexOf() gives -1 when the shown page is gone or there was none; the first column is shown
    // then.
    m_curIndex = qMax(0, int(pages.indexOf(shown)));
    m_pages.replace(pages);
    turnFrom(shown);
    // Given up last, since turnFrom() still has to tell the former page that it vanishes.
    for (ViewController *page : former)
        if (!pages.contains(page)) page->givenUpBy(this);
    showPoints();
}

ViewController *CenterViewController::pageFor(const Part &column, double barsHeight)
{
    const auto known = std::find_if(m_columns.cbegin(), m_columns.cend(), [&](const Part &shown) {
        // A column whose layout changed may need another kind of page, so the same partId alone is
        // not enough.
        return shown.partId == column.partId && shown.orderStatus == column.orderStatus;
    });
    ViewController *page =
        known == m_columns.cend() ? makePage(column) : m_pages.at(int(known - m_columns.cbegin()));
    const auto dress = [&](auto *kind) {
        if (!kind) return;
        kind->setColumn(column);
        kind->setBarsHeight(barsHeight);
    };
    // The cast gives null for the kind that the page is not, so at most one of these two calls has
    // an effect.
    dress(qobject_cast<ColumnPage *>(page));
    dress(qobject_cast<WebColumnViewController *>(page));
    return page;
}

ViewController *CenterViewController::makePage(const Part &column)
{
    if (ColumnLayout::isLink(column)) {
        auto *link = new WebColumnViewController;
        connect(link, &WebColumnViewController::addressWanted, &m_source, &ColumnSource::ask);
        link->takenBy(this, this);
        return link;
    }
    ColumnPage *page = makeColumnPage(column);
    page->lend(m_contentWebView);
    connect(page, &ColumnPage::scrolled, this, [this, page](double position, double offset, bool atEnd) {
        // Other pages may still scroll; the bars follow the current one.
        if (page == currentPage()) m_reading.scrolled(position, offset, atEnd);
    });
    // ColumnPage clears its mark before it emits refreshed(), so the points are read in their new
    // state.
    connect(page, &ColumnPage::refreshed, this, &CenterViewController::showPoints);
    connect(page, &ColumnPage::refreshed, &m_source, &ColumnSource::askAgainIfFailed);
    connect(page, &ColumnPage::columnsOutdated, &m_source, &ColumnSource::ask);
    page->takenBy(this, this);
    return page;
}

void CenterViewController::setCurIndex(int index)
{
    // Choosing the current page again is no turn; choose() makes it a refresh.
    if (index < 0 || index >= m_pages.count() || index == m_curIndex) return;
    ViewController *former = currentPage();
    m_curIndex = index;
    if (ColumnMarks::has(m_columns[index].partId)) refreshCurrentPage();
    turnFrom(former);
}

void CenterViewController::choose(int index)
{
    index == m_curIndex ? refreshCurrentPage() : setCurIndex(index);
}

void CenterViewController::refreshCurrentPage()
{
    auto *page = qobject_cast<ColumnPage *>(currentPage());
    if (!page) return;
    // setCurIndex() gets here ahead of turnFrom(), so the page may not have appeared yet and its
    // view is loaded first.
    page->loadView();
    page->tableView()->showRefreshHeader(true);
}

// The network is back. The other pages try again when they are shown.
void CenterViewController::loadWhatFailed()
{
    m_source.askAgainIfFailed();
    if (auto *page = qobject_cast<ColumnPage *>(currentPage())) page->loadAgainIfFailed();
    if (auto *link = qobject_cast<WebColumnViewController *>(currentPage()); link && link->hasFailed())
        link->reload();
}

void CenterViewController::turnFrom(ViewController *former)
{
    // Emitted even when the page stays, since its index or the columns around it may have changed.
    Q_EMIT shownChanged();
    ViewController *page = currentPage();
    // Without this, an update of the columns would tell a page that stays to vanish and appear
    // again, and would bring back the bars.
    if (page == former) return;
    m_reading.showBars();
    if (former) former->setAppeared(false);
    if (page) page->setAppeared(m_isSeen);
}

void CenterViewController::showPoints()
{
    QStringList partIds;
    QList<bool> points;
    for (const Part &column : std::as_const(m_columns)) {
        partIds.append(column.partId);
        points.append(ColumnMarks::has(column.partId));
    }
    // The first level loses its mark once none of its columns has one: with marks on two columns,
    // it goes after the second is refreshed.
    ColumnMarks::settle(m_source.firstLevel().partId, partIds);
    m_segment.setPoints(points);
}

void CenterViewController::newsCame(const Notification &notification)
{
    const QVariantMap body = notification.object.toMap();
    ColumnMarks::set(Values::text(body[u"PartId"_s]), Values::text(body[u"FirstPartId"_s]));
    showPoints();
}

bool CenterViewController::isContributor() const
{
    // value() gives a default Part when there are no columns yet, where an index access would be
    // out of range.
    return m_source.firstLevel().isContributor != 0 || m_columns.value(m_curIndex).isContributor != 0;
}

bool CenterViewController::isPushed() const
{
    const NavigationController *navigation = navigationController();
    // The root has nothing to go back to, and a parent other than the navigation means that this
    // screen sits inside something else.
    return navigation && navigation->root() != this && parentController() == navigation;
}

void CenterViewController::leave()
{
    if (isPushed())
        navigationController()->pop();
    else
        FrameDoors::open().toggleDrawer();
}

void CenterViewController::search() { navigationController()->push(ReadingDoors::open().search()); }

void CenterViewController::contribute()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    const QString title = u"投稿"_s;
    ViewController *page =
        ProfileDoors::open().contribute(ContributionLevel::FromColumn, title, m_source.firstLevel().partId);
    // Laid over the window in a navigation of its own, not pushed as search() does.
    PhoneWindow::key()->lay(new NavigationController(page), ScreenList::Slide::FromRight);
}

QList<ViewController *> CenterViewController::shownScreens() const
{
    QList<ViewController *> shown = childControllers();
    if (currentPage()) shown.append(currentPage());
    return shown;
}
