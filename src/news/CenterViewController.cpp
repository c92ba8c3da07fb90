#include "CenterViewController.h"

#include "CenterNewsViewController.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/DatabaseOperation.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>

CenterViewController::CenterViewController()
    : ColumnPager(QStringLiteral("News/News/CenterView.qml")), m_nav(CustomNav::customNav({}, this))
{
}

void CenterViewController::showColumn(const Part &firstLevel)
{
    if (firstLevel.partId == m_firstLevel.partId) return;
    m_firstLevel = firstLevel;
    m_nav->setTitle(firstLevel.partName);
    const QList<Part> stored = DatabaseOperation::allpartsWithParentId(firstLevel.partId);
    if (!stored.isEmpty()) show(stored);
    NetEngine::sharedInstance()->v2newsQueryFirstPage(
        firstLevel.partId, this,
        [this, firstLevel](const BSAPIResponse &response) { columnsArrived(firstLevel, response); });
}

void CenterViewController::columnsArrived(const Part &firstLevel, const BSAPIResponse &response)
{
    if (response.retCode != BSAPIResponse::Success) {
        if (m_columns.isEmpty()) show({firstLevel});
        return Toasts::displayHudError(response.errMsg);
    }
    QList<Part> columns;
    const QJsonArray rows = response.jsonResponse.toObject().value(QStringLiteral("Data")).toArray();
    for (const QJsonValue &row : rows) columns.append(Part::from(row));
    DatabaseOperation::insertParts(columns, firstLevel.partId);
    if (firstLevel.partId == m_firstLevel.partId) show(columns);
}

void CenterViewController::show(const QList<Part> &columns)
{
    const QList<Part> wanted = columns.isEmpty() ? QList<Part>{m_firstLevel} : columns;
    const auto sameColumn = [](const Part &a, const Part &b) {
        return a.partId == b.partId && a.partName == b.partName;
    };
    if (std::equal(wanted.begin(), wanted.end(), m_columns.begin(), m_columns.end(), sameColumn)) return;
    const auto former = std::exchange(m_pages, {});
    m_columns = wanted;
    for (const Part &column : wanted) {
        m_pages.append(new CenterNewsViewController(column));
        m_pages.last()->takenBy(this, this);
    }
    m_curIndex = 0;
    Q_EMIT pagesChanged();
    Q_EMIT curIndexChanged();
    for (ViewController *page : former) page->givenUpBy(this);
    m_pages.first()->setAppeared(hasAppeared());
}

QStringList CenterViewController::names() const
{
    QStringList names;
    for (const Part &column : m_columns) names.append(column.partName);
    return names;
}

void CenterViewController::setCurIndex(int index)
{
    if (index < 0 || index >= m_pages.size() || index == m_curIndex) return;
    m_pages[m_curIndex]->setAppeared(false);
    m_curIndex = index;
    Q_EMIT curIndexChanged();
    m_pages[index]->setAppeared(hasAppeared());
}

void CenterViewController::pulledBeyondStart()
{
    if (Doors::open().toggleDrawer) Doors::open().toggleDrawer();
}

QList<ViewController *> CenterViewController::shownScreens() const
{
    QList<ViewController *> shown = childControllers();
    if (m_curIndex < m_pages.size()) shown.append(m_pages[m_curIndex]);
    return shown;
}
