#pragma once

#include "ColumnAdvertisements.h"
#include "HeadlineBanner.h"
#include "NewsListPage.h"

#include <core/service/NetEngine.h>

// The page of one column: kept items at once, fresh ones when it is first seen and on request, older ones at
// the end. What kind of page it is, its subclasses say.
class ColumnPage : public NewsListPage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(HeadlineBanner *banner READ banner CONSTANT)
    Q_PROPERTY(ColumnAdvertisements *advertisements READ advertisements CONSTANT)
    Q_PROPERTY(double barsHeight READ barsHeight NOTIFY barsHeightChanged)
public:
    // The column's facts; the items that the page has stay.
    void setColumn(const Part &column);
    HeadlineBanner *banner() { return &m_banner; }
    ColumnAdvertisements *advertisements() { return &m_advertisements; }
    // The pager's bars lie over so much of the page's upper end.
    double barsHeight() const { return m_barsHeight; }
    void setBarsHeight(double height);
    // Only while it has had nothing fresh: a list that the reader has gone on in stays as it is.
    void loadAgainIfFailed();
    QString columnName() const override { return navTitle(); }

    Q_INVOKABLE void openHeadline(const HotSpot &headline);

Q_SIGNALS:
    // The page's view tells how far the reader is.
    void scrolled(double position, double offset, bool atEnd);
    // The service says that columns were renamed, moved or removed.
    void columnsOutdated();
    void refreshed();
    void barsHeightChanged();

protected:
    ColumnPage(const QString &viewFile, const Part &column, QObject *parent);

    const QList<News> &items() const override { return m_column.arrDefaultNews; }
    QList<NewsRow> makeRows() const override { return m_advertisements.between(NewsListPage::makeRows()); }
    QString navTitle() const override;
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override { m_banner.setTurning(true); }
    void viewDidDisappear() override { m_banner.setTurning(false); }
    void getNewData() override;
    void loadMoreData() override;

private:
    void ask(const QString &before, QObject *receiver, NetEngine::Callback answer) const;
    void refreshArrived(const BSAPIResponse &response);
    void takePage(const BSAPIResponse &response, bool replaceOld);
    void failed(const BSAPIResponse &response, bool tell);
    void showItems();

    Part m_column;
    HeadlineBanner m_banner{*this};
    ColumnAdvertisements m_advertisements{*this, m_banner};
    double m_barsHeight = 0;
    int m_refreshes = 0;
    bool m_isFresh = false; // the items have come from the service during this run
};
