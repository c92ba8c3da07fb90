#pragma once

#include "ColumnPage.h"
#include "Waterfall.h"

// A column of photo sets: their pictures hang in two columns, each as high as it is.
class AtlasCenterNewsViewController : public ColumnPage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *tiles READ tiles CONSTANT)
    Q_PROPERTY(double tilesHeight READ tilesHeight NOTIFY tilesHeightChanged)
public:
    explicit AtlasCenterNewsViewController(const Part &column, QObject *parent = nullptr);

    QAbstractItemModel *tiles() { return &m_tiles; }
    double tilesHeight() const { return m_tilesHeight; }

    // The way back from a photo set that was opened here: takes every viewer off the navigation that was
    // opened from the one before it.
    void delay(int unused);
    void rowsChanged() override;

Q_SIGNALS:
    void tilesHeightChanged();

private:
    RecordList<WaterfallTile> m_tiles;
    double m_tilesHeight = 0;
};
