/*
 * Shows the columns of a first-level column as pages with a segment of names above. showColumn()
 * puts up stored columns and asks the server; columnsArrived() stores the answer and hands it to
 * show(), which either updates the pages or builds new ones. m_columns, m_pages and the names in
 * the segment share one order, so an index means the same in all three. Later, signals of the
 * pages move the bars, renew the points or ask for the columns again.
 */
#include "CenterViewController.h"

#include "AtlasCenterNewsViewController.h"
#include "CardCenterNewsViewController.h"
#include "CenterNewsViewController.h"
#include "ColumnMarks.h"
#include "WebColumnViewController.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/DatabaseOperation.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <kit/NavigationController.h>
#include <kit/NotificationCenter.h>

namespace {

// Values of orderStatus that choose the kind of page; any other value gives the plain list. The
// first two are also sent along with the request for columns.
enum Layout { PhotoSets = 2, Cards = 3, Link = 4 };

// Compares just what decides the pages and their names. A new link or contributor flag leaves the
// columns the same, and updatePages() passes the new values on.
bool isSameColumn(const Part &a, const Part &b)
{
    return a.partId == b.partId && a.partName == b.partName && a.orderStatus == b.orderStatus;
}

} // namespace

CenterViewController::CenterViewController()
    : ColumnPager(QStringLiteral("News/News/CenterView.qml")), m_nav(CustomNav::customNav({}, this))
{
    auto &center = NotificationCenter::instance();
    // These notices open a screen, so a pager that is not on show must ignore them. UpdatePartNews
    // is heard at any time, as marks have to be kept for hidden columns too.
    const auto whileSeen = [this, &center](const QString &name, auto action) {
        center.observe(name, this, [this, action](const Notification &) {
            if (hasAppeared()) action();
        });
    };
    center.observe(QStringLiteral("UpdatePartNews"), this, [this](const Notification &n) { newsCame(n); });
    whileSeen(QStringLiteral("LoginAndRegisterAction"),
              [this] { Doors::knock(Doors::open().login, navigationController()); });
    whileSeen(QStringLiteral("chongzhi"), [this] {
        navigationController()->push(Doors::screen(Doors::open().recharge, QStringLiteral("充值")));
    });
}

void CenterViewController::showColumn(const Part &firstLevel)
{
    if (firstLevel.partId == m_firstLevel.partId) return;
    m_firstLevel = firstLevel;
    m_nav->setTitle(firstLevel.partName);
    // A link has no columns below it: it becomes the single page, and nothing is asked.
    if (firstLevel.orderStatus == Link) return show({firstLevel});
    const QList<Part> stored = DatabaseOperation::allpartsWithParentId(firstLevel.partId);
    if (!stored.isEmpty()) show(stored);
    askForColumns();
}

void CenterViewController::askForColumns()
{
    // Takes a copy of the first-level column, because another may have been chosen by the time the
    // answer comes.
    const auto answered = [this, firstLevel = m_firstLevel](const BSAPIResponse &response) {
        columnsArrived(firstLevel, response);
    };
    auto *client = NetEngine::sharedInstance();
    const int layout = m_firstLevel.orderStatus;
    if (layout == PhotoSets || layout == Cards)
        client->v3getQueryFirstCarPage(m_firstLevel.partId, layout, this, answered);
    else
        client->v2newsQueryFirstPage(m_firstLevel.partId, this, answered);
}

void CenterViewController::columnsArrived(const Part &firstLevel, const BSAPIResponse &response)
{
    // A late answer for a column that was left is still stored under its own id, but not shown;
    // its failure is passed over in silence.
    const bool isShown = firstLevel.partId == m_firstLevel.partId;
    if (response.retCode != BSAPIResponse::Success) {
        if (!isShown || !m_columns.isEmpty()) return; // the kept columns stay
        show({firstLevel});
        return Toasts::displayHudError(response.errMsg);
    }
    QList<Part> columns;
    const QJsonArray rows = response.jsonResponse.toObject().value(QStringLiteral("Data")).toArray();
    for (const QJsonValue &row : rows) columns.append(Part::from(row));
    DatabaseOperation::insertParts(columns, firstLevel.partId);
    // With no columns below it, the first-level column is its own page. This way show() gets at
    // least one column, which replacePages() relies on.
    if (isShown) show(columns.isEmpty() ? QList<Part>{firstLevel} : columns);
}

void CenterViewController::show(const QList<Part> &columns)
{
    // Lists of different length are not equal, so updatePages() can count on one column for each
    // page. Keeping the pages spares the reader a jump back to the first one when, say, only a
    // link has changed.
    const bool same =
        std::equal(columns.begin(), columns.end(), m_columns.begin(), m_columns.end(), isSameColumn);
    m_columns = columns;
    same ? updatePages() : replacePages(columns);
    showPoints();
    Q_EMIT columnChanged();
}

void CenterViewController::updatePages()
{
    for (int i = 0; i < m_pages.size(); ++i) {
        if (auto *page = qobject_cast<ColumnPage *>(m_pages[i])) page->setColumn(m_columns[i]);
        if (auto *page = qobject_cast<WebColumnViewController *>(m_pages[i]))
            page->setAddress(m_columns[i].linkUrl);
    }
}

void CenterViewController::replacePages(const QList<Part> &columns)
{
    // The former pages are kept until the view has been told of the new ones, and are given up
    // only after that.
    const auto former = std::exchange(m_pages, {});
    QStringList names;
    for (const Part &column : columns) {
        names.append(column.partName);
        m_pages.append(makePage(column));
        m_pages.last()->takenBy(this, this);
    }
    // Reset before the signals: with five old pages and the last one open, index 4 would lie
    // outside a new list of two.
    m_curIndex = 0;
    m_segment.setPartDataSoureArray(names);
    Q_EMIT pagesChanged();
    Q_EMIT curIndexChanged();
    for (ViewController *page : former) page->givenUpBy(this);
    // The other pages are told when they are turned to, and this one only counts as seen if the
    // pager itself is.
    m_pages.first()->setAppeared(hasAppeared());
}

ViewController *CenterViewController::makePage(const Part &column)
{
    // A web column is no ColumnPage, so it is not watched: it neither hides the bars nor asks for
    // new columns.
    if (column.orderStatus == Link) return new WebColumnViewController(column.partName, column.linkUrl);
    ColumnPage *page = column.orderStatus == PhotoSets ? new AtlasCenterNewsViewController(column)
                       : column.orderStatus == Cards
                           ? new CardCenterNewsViewController(column)
                           : static_cast<ColumnPage *>(new CenterNewsViewController(column));
    watch(page);
    return page;
}

void CenterViewController::watch(ColumnPage *page)
{
    connect(page, &ColumnPage::scrolled, this,
            [this](double offset, double contentHeight, double pageHeight) {
                // Scrolling reports often; the view hears of it only when the bars really change.
                const bool wasHidden = areBarsHidden();
                m_reading.scrolled(offset, contentHeight, pageHeight);
                if (areBarsHidden() != wasHidden) Q_EMIT barsHiddenChanged();
            });
    connect(page, &ColumnPage::refreshed, this, &CenterViewController::showPoints);
    // If the answer brings the same columns, the pages stay and are merely updated.
    connect(page, &ColumnPage::columnsOutdated, this, &CenterViewController::askForColumns);
}

void CenterViewController::setCurIndex(int index)
{
    // Also protects the next line: an index that passes this test means there are pages, so the
    // former one exists.
    if (index < 0 || index >= m_pages.size() || index == m_curIndex) return;
    m_pages[m_curIndex]->setAppeared(false);
    m_curIndex = index;
    // Bars hidden by reading on the former page come back for the new one.
    m_reading.showBars();
    Q_EMIT curIndexChanged();
    // Whether readers can contribute depends on the index, so it has to be read again.
    Q_EMIT columnChanged();
    Q_EMIT barsHiddenChanged();
    m_pages[index]->setAppeared(hasAppeared());
}

void CenterViewController::showPoints()
{
    // In the order of the columns, to match the names given to the segment.
    QList<bool> points;
    for (const Part &column : m_columns) points.append(ColumnMarks::has(column.partId));
    m_segment.setPoints(points);
}

void CenterViewController::newsCame(const Notification &notification)
{
    const QVariantMap body = notification.object.toMap();
    // The mark is set before the points are drawn from the marks. A key that is missing from the
    // notice gives an empty id.
    ColumnMarks::set(body.value(QStringLiteral("PartId")).toString(),
                     body.value(QStringLiteral("FirstPartId")).toString());
    showPoints();
}

bool CenterViewController::isPushed() const
{
    const NavigationController *navigation = navigationController();
    // The root is among the screens as well but has nothing to go back to, so it does not count as
    // pushed.
    return navigation && navigation->root() != this && navigation->screens().contains(this);
}

void CenterViewController::leave()
{
    if (isPushed())
        navigationController()->pop();
    else
        Doors::pass(Doors::open().toggleDrawer);
}

void CenterViewController::search()
{
    navigationController()->push(Doors::screen(Doors::open().search, QStringLiteral("搜索")));
}

void CenterViewController::contribute()
{
    navigationController()->push(Doors::screen(Doors::open().contribute, QStringLiteral("投稿")));
}

QList<ViewController *> CenterViewController::shownScreens() const
{
    QList<ViewController *> shown = childControllers();
    // Before the first columns come there are no pages and the index is 0, hence the test. Pages
    // beside the current one do not count as shown.
    if (m_curIndex < m_pages.size()) shown.append(m_pages[m_curIndex]);
    return shown;
}
