#pragma once

#include "ZVMenu.h"

#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// Shows entries of the menu, marks the one that is open, and tells which one was chosen.
class MenuViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the menu")
    Q_PROPERTY(QAbstractItemModel *menus READ menus CONSTANT)
    Q_PROPERTY(int count READ count CONSTANT)
    Q_PROPERTY(int current READ current NOTIFY currentChanged)
public:
    MenuViewController(const QString &viewFile, const QList<ZVMenu> &menus, QObject *keeper);

    QAbstractItemModel *menus() { return &m_menus; }
    int count() const { return m_menus.count(); }
    int current() const { return m_current; }
    void setCurrent(int row);

    // An entry of unknown type when there is no such row.
    ZVMenu menu(int row) const { return m_menus.records().value(row); }
    // -1 when there is none.
    int rowOf(qint64 type) const;
    void point(qint64 type, bool shown);
    bool isPointed() const;

    Q_INVOKABLE void choose(int row) { Q_EMIT chosen(row); }

Q_SIGNALS:
    void currentChanged();
    void chosen(int row);

private:
    RecordList<ZVMenu> m_menus;
    int m_current = 0;
};
