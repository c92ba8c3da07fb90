/*
 * Picks the card view and the caller value passed on for reading; loading, storing and paging come
 * from ColumnPage.
 */
#pragma once

#include "ColumnPage.h"

// A column as cards with large pictures.
class CardCenterNewsViewController : public ColumnPage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
public:
    explicit CardCenterNewsViewController(const Part &column, QObject *parent = nullptr)
        : ColumnPage(u"News/News/CardCenterNewsView.qml"_s, column, parent)
    {
    }

protected:
    ReadingCaller caller() const override { return ReadingCallers::cardPage; }
};
