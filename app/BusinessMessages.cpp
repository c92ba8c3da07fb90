/*
 * Turns pushed business messages into notifications, an alert or a banner. A message whose content
 * is a JSON array goes through follow, which sorts it by appType; other content is taken as a
 * number of new comments. Column news may raise the single alert, and its button opens the body
 * kept in m_pushDic. The window must exist by then, which is why PushEvents holds messages back
 * until it does.
 */
#include "BusinessMessages.h"

#include "AppDelegate.h"
#include "NotifiedScreen.h"

#include <QJsonArray>
#include <core/doors/ProfileDoors.h>
#include <core/state/AccountMarks.h>
#include <core/state/AppContext.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/Pictures.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/NotificationCenter.h>
#include <kit/device/SystemSounds.h>
#include <kit/dialogs/Banner.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <session/ZVMessageEntity.h>

namespace {

enum AppType { ColumnNews = 1, ColumnsChanged = 2, OwnPage = 5 };
// Index into the alert's button list, where 0 is the one that ignores the item.
constexpr int viewButton = 1;

bool isOn(const QString &setting) { return UserDefaults::standard().flag(setting); }

void playNewItemSound()
{
    if (isOn(DefaultsKeys::playSound)) SystemSounds::play(SystemSounds::newItem);
    if (isOn(DefaultsKeys::shake)) SystemSounds::play(SystemSounds::vibration);
}

// The first text of the last inner list holds it; empty when the list has another shape.
QJsonObject bodyIn(const QJsonArray &list)
{
    // last() needs at least one element. From [["a"], ["{...}", "b"]] the text "{...}" is parsed.
    if (list.isEmpty()) return {};
    return PushJson::parsed(list.last().toArray().at(0).toString()).toObject();
}

} // namespace

BusinessMessages::~BusinessMessages()
{
    // An open alert would otherwise outlive the object that its callback points to.
    if (m_alert) m_alert->dismiss();
}

void BusinessMessages::getMessageFromSocketWithMessage(const QVariantMap &message)
{
    if (message.value(u"MSGTYPE"_s).toString() != u"BUSI_MSG") return;
    const QJsonValue content = PushJson::parsed(QString::fromUtf8(message.value(u"MSG"_s).toByteArray()));
    if (content.isArray())
        follow(bodyIn(content.toArray()));
    else
        newComments(Values::integer(content[u"num"]));
}

void BusinessMessages::follow(const QJsonObject &body)
{
    // Any other appType is passed over in silence.
    switch (Values::integer(body[u"appType"])) {
    case ColumnNews:
        return columnNews(body);
    case ColumnsChanged:
        return NotificationCenter::instance().post(Notifications::queryFirstPartsAll, body.toVariantMap());
    case OwnPage:
        return newOnOwnPage(Values::text(body[u"summary"]), Values::text(body[u"content"]));
    }
}

void BusinessMessages::columnNews(const QJsonObject &body)
{
    // Open screens hear of the news even when no alert may follow.
    if (body.contains(u"PartId"))
        NotificationCenter::instance().post(Notifications::updatePartNews, body.toVariantMap());
    if (mayAnnounce(body)) showArticleAlert(body);
}

bool BusinessMessages::mayAnnounce(const QJsonObject &body) const
{
    const bool isWanted = Values::integer(body[u"IsShow"]) == 1 && Values::integer(body[u"Free"]) != 1;
    // The first test keeps an item without an id from matching while no notification has been
    // opened yet.
    const bool isKnown = !m_currentNewsID.isEmpty() && Values::text(body[u"BizId"]) == m_currentNewsID;
    return isWanted && !isKnown && isOn(DefaultsKeys::popMessage) &&
           AppContext::shared().isNewLogin == AppContext::AlertsAllowed;
}

void BusinessMessages::showArticleAlert(const QJsonObject &body)
{
    // Stored even while an alert is open, which then only gets a new title. After items A and B
    // the one alert names B, and its button opens B.
    m_pushDic = body;
    const QString title = Values::text(body[u"Title"]);
    if (m_alert)
        m_alert->setTitle(title);
    else
        m_alert = Alert::show(title, {}, {u"忽略"_s, u"立即查看"_s}, this,
                              [this](int button) { alertDismissed(button); });
    playNewItemSound();
}

void BusinessMessages::alertDismissed(int button)
{
    // Cleared before a screen is laid, so the next message raises a new alert instead of renaming
    // the one just closed.
    m_alert.clear();
    if (button != viewButton) return;
    if (ViewController *screen = pushedScreen(m_pushDic)) m_app.window()->lay(screen);
}

void BusinessMessages::newComments(qint64 number)
{
    newOnOwnPage(number == 1 ? u"您有一条新评论"_s : u"您有%1条新评论"_s.arg(number), {});
}

void BusinessMessages::newOnOwnPage(const QString &text, const QString &detail)
{
    // The mark below is kept under the user's id, so without a login there is nobody to keep it
    // for.
    if (!UserControl::hasCerUserLogin()) return;
    AccountMarks::setMark(UserControl::userId(), u"1"_s);
    MorePage *page = m_app.morePage();
    // The page may exist while the reader is elsewhere; its point is set only if it is also the
    // current location.
    if (page && AppContext::shared().currentPageLocation == AppContext::OnMorePage) page->showAlertPoint();
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(false);
    const QString icon = u"icon-57"_s;
    Banner::instance().show({text, detail, Pictures::glyph(icon), Pictures::color(icon)});
    playNewItemSound();
}
