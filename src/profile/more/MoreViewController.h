#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <core/widgets/outside/VersionCheck.h>
#include <kit/screens/ViewController.h>
#include <profile/table/GroupedTable.h>

// The compact form of 我的: ten rows of words, and the app's version below them. Nothing opens it today;
// whoever does shows it in a navigation.
class MoreViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(GroupedTable *tableView READ tableView CONSTANT)
    Q_PROPERTY(QString version READ version CONSTANT)
public:
    MoreViewController();

    CustomNav *nav() const { return m_nav; }
    GroupedTable *tableView() { return &m_table; }
    static QString version();

    void clearCacheBtnClicked();

protected:
    void viewWillAppear() override;
    void viewWillDisappear() override { m_versionCheck.cancel(); }

private:
    using Maker = std::function<ViewController *()>;

    TableRow rowTo(const QString &title, const Maker &screen);
    // For somebody who is not logged in it opens the login.
    TableRow usersRowTo(const QString &title, const Maker &screen);
    void openAccount();

    CustomNav *m_nav;
    GroupedTable m_table;
    VersionCheck m_versionCheck;
};
