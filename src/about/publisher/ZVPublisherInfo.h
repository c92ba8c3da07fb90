#pragma once

#include <QColor>
#include <QString>

class NavigationController;

// The way to the card of whoever publishes the app. A screen takes these values when it opens.
class ZVPublisherInfo
{
public:
    static ZVPublisherInfo *sharedZVPublisherInfo();

    // Red in place of what is no colour, "发布者信息" in place of a null text.
    void setZVPICustomColor(const QColor &color, const QString &navTitle);
    // Pushes the card. When one of the texts is empty, an alert says so.
    void showZVIHManageViewWithNav(NavigationController *nav, const QString &appId, const QString &subId,
                                   const QString &authContent);

    QColor ZVPI_CUSTOMCOLOR = Qt::red;
    QString pTitleStr;
    QString ZVPI_APPID, ZVPI_SUBID, ZVPI_AUTHCONTENT;
};
