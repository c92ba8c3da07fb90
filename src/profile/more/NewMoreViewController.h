#pragma once

#include "MoreUserCell.h"

#include <core/doors/ProfileDoors.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/widgets/outside/VersionCheck.h>
#include <kit/dialogs/Hud.h>
#include <profile/table/GroupedTable.h>

// 我的 of the main menu: the reader, and the ways to the orders, sharing, search, the settings and "about".
// Its own bar says 更多, which in the menu is the list of further entries.
class NewMoreViewController : public MorePage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(MoreUserCell *userCell READ userCell CONSTANT)
    Q_PROPERTY(GroupedTable *tableView READ tableView CONSTANT)
public:
    // Whether the user may publish content. The rows are the same for all.
    enum Master { NotKnown = 0, MayPublish = 1, MayNotPublish = 2 };

    NewMoreViewController();

    // Keeps who the user is, as Master has it, and shows that user anew.
    void CombinedData(int master) override;
    // Shows the point only if the user's mark asks for it.
    void showAlertPoint() override { m_userCell.configerCell(); }

    CustomNav *nav() const { return m_nav; }
    MoreUserCell *userCell() { return &m_userCell; }
    GroupedTable *tableView() { return &m_table; }
    Master master() const { return m_nMaster; }

    Q_INVOKABLE void chooseUser();
    // Asks first; Notifications::clearCacheSuccess tells that it was done.
    void clearCacheBtnClicked();
    void checkUpdates() { m_versionCheck.checkUpdates(); }
    // Finds out from the answer about the app's owner whether the user may publish.
    void resultWithGetAppOwnerType(const BSAPIResponse &response);

protected:
    void viewWillAppear() override;
    void viewWillDisappear() override;

private:
    void push(ViewController *screen);
    void openOrders();
    void openSettings();
    void resultWithHasFeatureNew(const BSAPIResponse &response);

    CustomNav *m_nav;
    MoreUserCell m_userCell;
    GroupedTable m_table;
    VersionCheck m_versionCheck;
    QPointer<Hud> m_waitingSign;
    Master m_nMaster = NotKnown;
};
