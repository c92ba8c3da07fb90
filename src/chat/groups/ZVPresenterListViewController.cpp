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
        if (hosts) m_presenterList.replace(*hosts);
        m_refresh.finishReloadingData();
    });
}

void ZVPresenterListViewController::choose(const GroupHost &host)
{
    if (!isOnTop() || !hasAppeared()) return;
    m_appearStyle == Mention ? mention(host) : talkWith(host);
}

void ZVPresenterListViewController::mention(const GroupHost &host)
{
    if (!m_returnBlock) return;
    pop(true); // first, for only the screen on top can take the keyboard
    m_returnBlock({.name = host.name, .appId = ChatOwner::appId(), .userId = host.userId});
}

void ZVPresenterListViewController::talkWith(const GroupHost &host)
{
    if (host.userId == ChatOwner::userId())
        Alert::show(u"提示"_s, u"不能和自己聊天!"_s, {u"我知道了"_s});
    else
        PrivateChat::open(PrivateChat::peer({host.userId, std::nullopt}, host.name, host.icon), this);
}
