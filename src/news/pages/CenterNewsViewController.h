/*
 * Picks the list view and its own caller value for reading, and leaves loading, storing and paging
 * to ColumnPage.
 */
#pragma once

#include "ColumnPage.h"

// A column as a list.
class CenterNewsViewController : public ColumnPage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit CenterNewsViewController(const Part &column, QObject *parent = nullptr)
        : ColumnPage(u"News/News/CenterNewsView.qml"_s, column, parent)
    {
    }

protected:
    ReadingCaller caller() const override { return ReadingCallers::listPage; }
};
