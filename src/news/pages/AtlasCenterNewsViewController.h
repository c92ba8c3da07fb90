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
public:
    explicit AtlasCenterNewsViewController(const Part &column, QObject *parent = nullptr)
        : ColumnPage(u"News/News/AtlasCenterNewsView.qml"_s, column, parent)
    {
    }

    RecordList<WaterfallTile> *tiles() { return &m_tiles; }

    // The way back from a photo set that was opened here: takes it off the navigation, and every viewer from
    // which the reader went on to it.
    void delay() override;
    void rowsChanged() override { m_tiles.replace(Waterfall::hang(makeRows())); }

protected:
    ReadingCaller caller() const override { return ReadingCallers::photoSetPage; }
    GalleryContext galleryContext(const News &set) const override
    {
        return GalleryContext::chosen(GalleryContext::ColumnOfSets, set, items());
    }

private:
    RecordList<WaterfallTile> m_tiles;
};
