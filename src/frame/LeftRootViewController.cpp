#include "LeftRootViewController.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/DatabaseOperation.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>

LeftRootViewController::LeftRootViewController(QObject *parent)
    : ViewController(QStringLiteral("News/Frame/LeftRootView.qml"), parent)
{
}

RootViewController *LeftRootViewController::rootViewController()
{
    if (!m_root) m_root = new RootViewController;
    return m_root;
}

NavigationController *LeftRootViewController::navRootController()
{
    if (!m_navigation) m_navigation = new NavigationController(rootViewController(), this);
    return m_navigation;
}

Part LeftRootViewController::partCurIndex() const { return m_columns.records().value(m_current); }

void LeftRootViewController::viewDidLoad() { Toasts::showGold(true); }

void LeftRootViewController::load()
{
    show(DatabaseOperation::allpartsWithParentId(Part::firstLevel()));
    NetEngine::sharedInstance()->newsQueryFirstParts(
        {}, {}, this, [this](const BSAPIResponse &response) { columnsArrived(response); });
}

void LeftRootViewController::columnsArrived(const BSAPIResponse &response)
{
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(response.errMsg);
    QList<Part> columns;
    const QJsonArray rows = response.jsonResponse.toObject().value(QStringLiteral("Data")).toArray();
    for (const QJsonValue &row : rows) columns.append(Part::from(row));
    DatabaseOperation::insertRootParts(columns);
    show(columns);
}

void LeftRootViewController::show(const QList<Part> &columns)
{
    const QString shown = partCurIndex().partId;
    m_columns.replace(columns);
    if (columns.isEmpty()) return;
    int row = 0;
    for (int i = 0; i < columns.size(); ++i)
        if (columns[i].partId == shown) row = i;
    choose(row);
}

void LeftRootViewController::choose(int row)
{
    if (std::exchange(m_current, row) != row) Q_EMIT currentChanged();
    rootViewController()->showColumn(partCurIndex());
}
