#pragma once

#include <kit/screens/ViewController.h>
#include <profile/table/GroupedTable.h>

// A row for a host's settings, which offers coins for a first choice of interests. Its host gives it a frame.
class ZVIHTipCell : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(GroupedTable *table READ table CONSTANT)
public:
    explicit ZVIHTipCell(QObject *keeper);

    GroupedTable *table() const { return m_table; }
    void offerReward(bool offered);

Q_SIGNALS:
    void tapped();

private:
    GroupedTable *m_table; // a child, which outlasts the view
};
