/*
 * Runs a home that shows the first-level columns at once and opens the one tapped, on pages pushed
 * onto the navigation or as a link laid over the home. No column stays chosen while the home is in
 * sight. The background picture is asked for when the home appears or the columns are answered,
 * and its address is kept in the user defaults, so the last one is there before any reply.
 */
#include "ColumnHomeViewController.h"

#include <core/doors/ReadingDoors.h>
#include <core/records/ColumnLayout.h>
#include <core/service/NetEngine.h>
#include <core/web/InAppBrowser.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>

namespace {

const QString backgroundKey = u"ZVHomeBackgroundImage"_s;

ViewController *pagesOf(const Part &column)
{
    ColumnPager *pager = ReadingDoors::open().columnPager();
    pager->showColumn(column);
    return pager;
}

} // namespace

ColumnHomeViewController::ColumnHomeViewController(const QString &view, FirstLevelColumns &columns,
                                                   QObject *keeper)
    : ViewController(u"News/Frame/"_s + view, keeper), m_columns(columns)
{
    setTitle(Bundle::infoText(Bundle::displayName));
    // The columns are asked for until they come, and what brings them can bring the picture.
    connect(&m_columns, &FirstLevelColumns::stateChanged, this, [this] {
        // A home that has not appeared yet asks when it does.
        if (hasAppeared() && m_columns.state() == FirstLevelColumns::State::Answered) askForBackground();
    });
}

QString ColumnHomeViewController::background() const { return UserDefaults::standard().text(backgroundKey); }

void ColumnHomeViewController::setBackground(const QString &address)
{
    // The same address again is neither stored nor announced, so the picture is not set anew.
    if (address == background()) return;
    UserDefaults::standard().set(backgroundKey, address);
    Q_EMIT backgroundChanged();
}

void ColumnHomeViewController::askForBackground()
{
    // The flag goes up before the request, so a second call while it runs asks nothing.
    if (std::exchange(m_hasAskedForBackground, true)) return;
    NetEngine::sharedInstance()->getAppBackgroundImage(this, [this](const BSAPIResponse &response) {
        // A failure lowers the flag again, and the next appearance or answer of the columns makes
        // another try.
        m_hasAskedForBackground = response.retCode == BSAPIResponse::Success;
        const QJsonValue image = response.jsonResponse[u"Data"][u"BackgroundImage"];
        if (m_hasAskedForBackground && image.isString()) setBackground(image.toString());
    });
}

void ColumnHomeViewController::viewWillAppear()
{
    askForBackground();
    m_columns.setCurrent(-1);
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(0);
}

void ColumnHomeViewController::open(int row)
{
    m_columns.choose(row);
    // Read after choose(), which makes the row the current one and takes its point away.
    const Part column = m_columns.currentPart();
    if (!ColumnLayout::isLink(column)) return navigationController()->push(pagesOf(column));
    ZVCommonLinkViewController::present(column.linkUrl.trimmed(), column.partName);
    m_columns.setCurrent(-1); // the home stays in sight, and its menu with it
}
