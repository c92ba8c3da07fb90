#include "ZVPContentIWebViewController.h"

#include <core/widgets/bar/WayBack.h>
#include <kit/Log.h>

ZVPContentIWebViewController::ZVPContentIWebViewController(const QString &urlString, const QColor &color)
    : WebScreen(u"详细信息"_s)
{
    const auto logWish = [](const PageNavigation &wish) {
        qCInfo(moduleLog, "立即参与网页地址---%s", qPrintable(wish.address));
        return WebPage::Verdict::Undecided;
    };
    const auto logFailure = [](const LoadEnd &end) {
        if (end.failed()) qCWarning(moduleLog, "立即参与网页失败错误---%d", int(end.reason));
    };
    describe({.nav = barWithWayBack(title(), this, u"ZVPI_backArrow"_s),
              .color = color,
              .pageName = u"publisher detail"_s,
              .start =
                  PageRequest{
                      .address = urlString, .withCredential = true, .ignoresCache = true, .timeout = 10'000},
              .waiting = {WebWaiting::FirstLoad},
              .afterNoLoad = logFailure});
    page()->addRule(this, logWish);
}
