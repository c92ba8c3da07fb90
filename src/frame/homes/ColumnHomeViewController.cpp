#include "ColumnHomeViewController.h"

#include <QJsonObject>
#include <core/doors/ReadingDoors.h>
#include <core/service/NetEngine.h>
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
}

QString ColumnHomeViewController::background() const { return UserDefaults::standard().text(backgroundKey); }

void ColumnHomeViewController::setBackground(const QString &address)
{
    if (address == background()) return;
    UserDefaults::standard().set(backgroundKey, address);
    Q_EMIT backgroundChanged();
}

void ColumnHomeViewController::viewDidLoad()
{
    NetEngine::sharedInstance()->getAppBackgroundImage(this, [this](const BSAPIResponse &response) {
        const QJsonObject reply = response.jsonResponse.toObject().value(u"Data"_s).toObject();
        const QJsonValue image = reply.value(u"BackgroundImage"_s);
        if (response.retCode == BSAPIResponse::Success && image.isString()) setBackground(image.toString());
    });
}

void ColumnHomeViewController::viewWillAppear()
{
    m_columns.setCurrent(-1);
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(0);
}

void ColumnHomeViewController::open(int row)
{
    m_columns.choose(row);
    navigationController()->push(pagesOf(m_columns.currentPart()));
}
