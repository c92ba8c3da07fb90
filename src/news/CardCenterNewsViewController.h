/*
 * A ColumnPage that differs from its base only in the QML view it names; its behaviour is all
 * inherited.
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
        : ColumnPage(QStringLiteral("News/News/CardCenterNewsView.qml"), column, parent)
    {
    }
};
