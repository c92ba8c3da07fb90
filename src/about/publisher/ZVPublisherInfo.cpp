#include "ZVPublisherInfo.h"

#include "ZVPublisherInformationViewController.h"

#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>

ZVPublisherInfo *ZVPublisherInfo::sharedZVPublisherInfo()
{
    static ZVPublisherInfo library;
    return &library;
}

void ZVPublisherInfo::setZVPICustomColor(const QColor &color, const QString &navTitle)
{
    ZVPI_CUSTOMCOLOR = color.isValid() ? color : Qt::red;
    pTitleStr = navTitle.isNull() ? u"发布者信息"_s : navTitle;
}

void ZVPublisherInfo::showZVIHManageViewWithNav(NavigationController *nav, const QString &appId,
                                                const QString &subId, const QString &authContent)
{
    if (!nav || appId.isEmpty() || subId.isEmpty() || authContent.isEmpty()) {
        Alert::show(u"温馨提示"_s, u"参数不正确，无法显示发布者信息界面"_s, {u"知道了"_s});
        return;
    }
    ZVPI_APPID = appId;
    ZVPI_SUBID = subId;
    ZVPI_AUTHCONTENT = authContent;
    auto *screen = new ZVPublisherInformationViewController(*this);
    screen->initZVPublisherInfo();
    nav->push(screen);
}
