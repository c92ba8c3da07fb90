#pragma once

#include <chat/lists/base/ChatListScreen.h>
#include <chat/services/SceneListModel.h>
#include <chat/services/ServiceUser.h>
#include <optional>

// "客服列表": the agents of one service scene, from whom the reader picks one. A pull asks for them anew.
class TadeChatViewController : public ChatListScreen
{
public:
    // The scene names its app. Without conversations the list loads its own, at its first appearance.
    explicit TadeChatViewController(const SceneListModel &scene,
                                    const std::optional<QList<SMEncUser>> &conversations = {});

    // Ask for the agents of the app's first scene, and of this one.
    void downLoadDataWithRaidEntrance();
    void getUserData();
    // Builds the rows from the agents that are known.
    void UpDataController();

    void choose(const ChatListRow &row) override;
    void tapEmptyFace() override { getUserData(); }
    void backAction() override { pop(false); }

protected:
    void viewDidAppear() override;

private:
    void getUserInfoWithUserId(const QList<ServiceUser> &agents);
    void doneLoadingTableViewData(const QList<SMEncUser> &conversations);
    void tellFailure();

    SceneListModel m_scene;
    QList<SMEncUser> m_dataArry;
    bool m_isRapidEntrance;
};
