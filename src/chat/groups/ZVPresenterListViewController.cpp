/*
 * Lists the hosts of a group, first those handed in and then those a refresh loads. In the Talk
 * style a choice opens a private conversation. In the Mention style it closes the screen and hands
 * the host to the callback; going back hands over nobody.
 */
#include "ZVPresenterListViewController.h"

#include <chat/conversation/PrivateChat.h>
#include <kit/Clock.h>
#include <kit/dialogs/Alert.h>

ZVPresenterListViewController::ZVPresenterListViewController(const QString &presenterID,
                                                             const QList<GroupHost> &hosts,
                                                             AppearStyle appearStyle, ReturnBlock returnBlock)
    : ZVNaviBootViewController(u"News/Chat/PresenterListView.qml"_s), m_presenterID(presenterID),
      m_appearStyle(appearStyle), m_returnBlock(std::move(returnBlock)),
      m_refresh({[this] { loadData(); }, {}, Clock::now})
{
    setTitle(u"主持人"_s);
    changeBar([this](ChatBarLook &bar) { bar.useConversationTitle(title()); });
    m_presenterList.replace(hosts);
    m_refresh.createHeaderView();
}

void ZVPresenterListViewController::loadData()
{
    GroupHost::load(m_presenterID, this, [this](const std::optional<QList<GroupHost>> &hosts) {
        // A failed load keeps the hosts that are shown, and the refresh is finished either way.
        if (hosts) m_presenterList.replace(*hosts);
        m_refresh.finishReloadingData();
    });
}

void ZVPresenterListViewController::choose(const GroupHost &host)
{
    // An answer pops this screen, so a tap counts only while it is on top and has appeared.
    if (!isOnTop() || !hasAppeared()) return;
    if (m_appearStyle == Talk) return talkWith(host);
    // Without a callback a choice in the Mention style does nothing, and the screen stays.
    if (m_returnBlock)
        returnWith(SysPresenter{.name = host.name, .appId = ChatOwner::appId(), .userId = host.userId});
}

void ZVPresenterListViewController::backAction()
{
    if (isOnTop() && hasAppeared()) returnWith({});
}

void ZVPresenterListViewController::returnWith(const std::optional<SysPresenter> &host)
{
    pop(true); // first, for only the screen on top can take the keyboard
    // GroupChat gives no callback in the Talk style, so going back there just closes the screen.
    if (m_returnBlock) m_returnBlock(host);
}

void ZVPresenterListViewController::talkWith(const GroupHost &host)
{
    if (host.userId == ChatOwner::userId())
        Alert::show(u"提示"_s, u"不能和自己聊天!"_s, {u"我知道了"_s});
    else
        PrivateChat::open(PrivateChat::peer({host.userId, std::nullopt}, host.name, host.icon), this);
}
