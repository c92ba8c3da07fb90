#pragma once

#include <chat/lists/base/ChatListScreen.h>
#include <chat/store/ChatRecords.h>

// The tab "通讯录": the way to the groups, to the service desk unless the reader is its agent, and the people
// nearby, the nearest first. A pull asks for them anew.
class ZVContactsViewController : public ChatListScreen
{
public:
    explicit ZVContactsViewController(QObject *parent = nullptr);

    void setDataArry(const QList<SMEncUser> &people);
    void refreshUserData();
    // Who has no distance is nearest.
    static QList<SMEncUser> orderWithDistance(QList<SMEncUser> people);

    void choose(const ChatListRow &row) override;

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override;

private:
    void reload();
    void openGroups();
    void openServiceDesk();

    QList<SMEncUser> m_dataArry;
};
