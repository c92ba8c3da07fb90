#pragma once

#include "RefreshList.h"

#include <kit/screens/ViewController.h>

// A screen that is mainly one list: subclasses say how to get new data and the next page.
class BaseTableViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(RefreshList *tableView READ tableView CONSTANT)
public:
    explicit BaseTableViewController(const QString &viewFile = {}, QObject *parent = nullptr);
    ~BaseTableViewController() override;

    RefreshList *tableView() { return &m_tableView; }

protected:
    // Both end with tableView()->finishReloadingData().
    virtual void getNewData() { m_tableView.finishReloadingData(); }
    virtual void loadMoreData() { m_tableView.finishReloadingData(); }

private:
    RefreshList m_tableView;
};
