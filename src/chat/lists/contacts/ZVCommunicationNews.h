#pragma once

#include <chat/lists/base/ChatListScreen.h>
#include <chat/services/SceneListModel.h>

// "客服": the scenes of an app's service desk. A tap asks for an agent of that scene.
class ZVCommunicationNews : public ChatListScreen
{
public:
    // The colour becomes the chat's skin.
    ZVCommunicationNews(const QColor &color, const QList<SceneListModel> &scenes,
                        const QString &customFromAppID);

    void ZVCommunicationReload();

    void choose(const ChatListRow &row) override;
    void backAction() override { pop(false); }

private:
    QList<SceneListModel> m_userData;
    QString m_customFromAppID;
};
