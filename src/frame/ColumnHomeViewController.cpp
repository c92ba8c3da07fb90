/*
 * Lets a home view show the first-level columns it shares with the other homes, and opens the
 * chosen one as a page pushed on the navigation. The background address is read from the user
 * defaults on demand, so the picture kept from an earlier run is there before the platform
 * answers. Its answer goes through setBackground(), which stores and signals a new address.
 */
#include "ColumnHomeViewController.h"

#include "ZVMenuConfiguration.h"

#include <QJsonObject>
#include <core/Doors.h>
#include <core/service/NetEngine.h>
#include <kit/Bundle.h>
#include <kit/NavigationController.h>
#include <kit/UserDefaults.h>

namespace {

const QString backgroundKey = QStringLiteral("ZVHomeBackgroundImage");

// Without a registered pager, a notice with the column's name takes its place. Otherwise the pager
// gets its column before it is pushed.
ViewController *pagesOf(const Part &column)
{
    if (!Doors::open().columnPager) return Doors::notice(column.partName);
    ColumnPager *pager = Doors::open().columnPager();
    pager->showColumn(column);
    return pager;
}

} // namespace

ColumnHomeViewController::ColumnHomeViewController(const QString &view, FirstLevelColumns &columns,
                                                   QObject *keeper)
    : ViewController(QStringLiteral("News/Frame/") + view, keeper), m_columns(columns)
{
    setTitle(Bundle::infoText(QStringLiteral("CFBundleDisplayName")));
}

QString ColumnHomeViewController::background() const { return UserDefaults::standard().text(backgroundKey); }

void ColumnHomeViewController::setBackground(const QString &address)
{
    // The same address again neither writes the defaults nor makes the view load its picture anew.
    if (address == background()) return;
    UserDefaults::standard().set(backgroundKey, address);
    Q_EMIT backgroundChanged();
}

void ColumnHomeViewController::viewDidLoad()
{
    NetEngine::sharedInstance()->getAppBackgroundImage(this, [this](const BSAPIResponse &response) {
        const QJsonObject reply = response.jsonResponse.toObject().value(QStringLiteral("Data")).toObject();
        const QJsonValue image = reply.value(QStringLiteral("BackgroundImage"));
        // A failed reply, or one whose image is no string, leaves the stored picture. An empty
        // string passes this test and replaces it.
        if (response.retCode == BSAPIResponse::Success && image.isString()) setBackground(image.toString());
    });
}

void ColumnHomeViewController::viewWillAppear()
{
    // Gives up the choice when the reader comes back, so that opening the same column again is a
    // change once more. A row of -1 takes no red point away.
    m_columns.setCurrent(-1);
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(0);
}

void ColumnHomeViewController::open(int row)
{
    // The choice must come before the push, because the pages are made from the current part.
    m_columns.choose(row);
    navigationController()->push(pagesOf(m_columns.currentPart()));
}
