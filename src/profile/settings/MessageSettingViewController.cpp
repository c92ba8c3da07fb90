/*
 * Builds the page's three sections once, in the constructor. The first only reports the system's
 * permission; the switches of the others are read and stored by GroupedTable under the keys given
 * here.
 */
#include "MessageSettingViewController.h"

#include <core/state/DefaultsKeys.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/storage/Bundle.h>

MessageSettingViewController::MessageSettingViewController() : TableScreen(u"新消息通知"_s, {.rowHeight = 40})
{
    const QString app = Bundle::infoText(Bundle::displayName);
    // One arg(app) fills both places, as QString::arg replaces every occurrence of the lowest
    // marker.
    const QString systemHint =
        u"如果你要关闭或开启%1的新消息通知，请在iPhone的\"设置\"-\"通知中心\"功能中，找到应用程序\"%1\"更改。"_s;
    // The permission is read once, so a change made while the page is open doesn't show on it.
    tableView()->addSection(
        {{.title = u"接收新消息通知"_s,
          .detail = RemoteNotifications::instance().isAvailable() ? u"已开启"_s : u"已关闭"_s,
          .footer = systemHint.arg(app),
          .footerHeight = 80}});
    tableView()->addSection({{.title = u"声音"_s, .setting = DefaultsKeys::playSound},
                             {.title = u"振动"_s,
                              .setting = DefaultsKeys::shake,
                              .footer = u"当%1在运行时，你可以设置是否需要声音或者振动。"_s.arg(app),
                              .footerHeight = 50}});
    tableView()->addSection({{.title = u"弹窗消息"_s, .setting = DefaultsKeys::popMessage}});
}
