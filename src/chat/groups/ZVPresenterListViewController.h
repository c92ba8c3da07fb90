#pragma once

#include "GroupHost.h"

#include <chat/ZVNaviBootViewController.h>
#include <chat/bubbles/records/SysPresenter.h>
#include <core/lists/RefreshList.h>
#include <kit/screens/RecordList.h>

// "主持人": the hosts of a group, to mention one or to talk with one.
class ZVPresenterListViewController : public ZVNaviBootViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *presenterList READ presenterList CONSTANT)
    Q_PROPERTY(RefreshList *refresh READ refresh CONSTANT)
public:
    enum AppearStyle { Talk = 0, Mention = 1 };
    // Nobody when the reader has gone back without a choice.
    using ReturnBlock = std::function<void(const std::optional<SysPresenter> &)>;

    ZVPresenterListViewController(const QString &presenterID, const QList<GroupHost> &hosts,
                                  AppearStyle appearStyle, ReturnBlock returnBlock = {});

    RecordList<GroupHost> *presenterList() { return &m_presenterList; }
    RefreshList *refresh() { return &m_refresh; }
    Q_INVOKABLE void choose(const GroupHost &host);
    void backAction() override;

private:
    void loadData();
    void returnWith(const std::optional<SysPresenter> &host);
    void talkWith(const GroupHost &host);

    QString m_presenterID; // the group
    AppearStyle m_appearStyle;
    ReturnBlock m_returnBlock;
    RecordList<GroupHost> m_presenterList;
    RefreshList m_refresh;
};
