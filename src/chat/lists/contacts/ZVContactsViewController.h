#pragma once

#include "NearbyPeople.h"

#include <chat/lists/base/ChatListScreen.h>

// The tab "通讯录": the way to the groups, to the service desk unless the reader is its agent, and the people
// nearby, the nearest first. A pull asks for them anew; so does the reader's return, when they could not be
// had.
class ZVContactsViewController : public ChatListScreen
{
public:
    explicit ZVContactsViewController(QObject *parent = nullptr);

    void setDataArry(const QList<SMEncUser> &people);
    // People who are shown stay when the answer has none to offer.
    void take(const NearbyPeople::Answer &answer);
    // A failure is told to a reader who has asked for it himself.
    void refreshUserData(bool tellsFailure = false);
    // Who has no distance is nearest.
    static QList<SMEncUser> orderWithDistance(QList<SMEncUser> people);

    void choose(const ChatListRow &row) override;
    void tapEmptyFace() override { refresh()->showRefreshHeader(true); }

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override;

private:
    void reload();
    void openGroups();
    void openServiceDesk();

    QList<SMEncUser> m_dataArry;
    bool m_failed = false; // the latest question about them
};
