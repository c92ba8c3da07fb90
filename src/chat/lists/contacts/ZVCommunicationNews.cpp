/*
 * Shows the given scenes as rows and, on a tap, asks the desk of the given app for an agent. The
 * scenes are fixed at construction, which also sets the skin colour shared by the whole chat.
 */
#include "ZVCommunicationNews.h"

#include <chat/services/ZVContactsUtil.h>

ZVCommunicationNews::ZVCommunicationNews(const QColor &color, const QList<SceneListModel> &scenes,
                                         const QString &customFromAppID)
    : ChatListScreen(u"News/Chat/SceneListView.qml"_s), m_userData(scenes), m_customFromAppID(customFromAppID)
{
    ZVContactsUtil::shareInstance().color = color;
    setTitle(u"客服"_s);
    ZVCommunicationReload();
}

void ZVCommunicationNews::ZVCommunicationReload()
{
    QList<ChatListRow> shown;
    for (const SceneListModel &scene : std::as_const(m_userData)) {
        shown << ChatListRow::of(scene);
        // Replaces the group picture that ChatListRow::of has set.
        shown.last().picture = u"ic_npc_list"_s;
    }
    showRows(shown);
}

void ZVCommunicationNews::choose(const ChatListRow &row)
{
    openServiceChat({.appId = m_customFromAppID, .sceneId = row.sceneId, .goodsId = u"123"_s});
}
