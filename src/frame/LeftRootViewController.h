#pragma once

#include "RootViewController.h"

#include <kit/NavigationController.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// The first-level columns in the side drawer. Choosing one changes the pages in the centre.
class LeftRootViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *columns READ columns CONSTANT)
    Q_PROPERTY(int current READ current NOTIFY currentChanged)
public:
    explicit LeftRootViewController(QObject *parent = nullptr);

    RootViewController *rootViewController();
    // The centre of the drawer: a navigation without a bar around the tab root.
    NavigationController *navRootController();
    // The first-level column that is shown.
    Part partCurIndex() const;

    QAbstractItemModel *columns() { return &m_columns; }
    int current() const { return m_current; }
    Q_INVOKABLE void choose(int row);

    // Shows the stored columns at once and asks for the present ones.
    void load();

Q_SIGNALS:
    void currentChanged();

protected:
    void viewDidLoad() override;

private:
    void columnsArrived(const BSAPIResponse &response);
    void show(const QList<Part> &columns);

    RecordList<Part> m_columns;
    int m_current = -1;
    QPointer<NavigationController> m_navigation;
    QPointer<RootViewController> m_root;
};
