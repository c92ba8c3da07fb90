#pragma once

#include "HeadlineBanner.h"

#include <core/BaseTableViewController.h>
#include <core/Doors.h>
#include <core/NewsRow.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// The page of one column: kept items at once, fresh ones on request, older ones at the end. What kind of page
// it is, its subclasses say.
class ColumnPage : public BaseTableViewController, public ReadingOpener
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(HeadlineBanner *banner READ banner CONSTANT)
public:
    ColumnPage(const QString &viewFile, const Part &column, QObject *parent = nullptr);

    const Part &column() const { return m_column; }
    // The column's facts; its items stay.
    void setColumn(const Part &column);
    QAbstractItemModel *rows() { return &m_rows; }
    HeadlineBanner *banner() { return &m_banner; }

    Q_INVOKABLE void open(int row);
    Q_INVOKABLE void openHeadline(int index);
    Q_INVOKABLE void play(int row);

    void rowsChanged() override;

Q_SIGNALS:
    // The page's view tells how far the reader is.
    void scrolled(double offset, double contentHeight, double pageHeight);
    // The service says that columns were renamed, moved or removed.
    void columnsOutdated();
    void refreshed();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override { m_banner.setTurning(true); }
    void viewDidDisappear() override { m_banner.setTurning(false); }
    void getNewData() override;
    void loadMoreData() override;
    virtual void showItems();
    const QList<News> &items() const { return m_column.arrDefaultNews; }

private:
    void ask(const QString &before, QObject *receiver, std::function<void(const BSAPIResponse &)> answer);
    void refreshArrived(const BSAPIResponse &response);
    void nextPageArrived(const BSAPIResponse &response);
    void takePage(const BSAPIResponse &response, bool replaceOld);
    void failed(const BSAPIResponse &response, bool tell);
    void synchronise();
    void showHeadlines();
    void askForAdvertisements();
    void openNews(const News &news);

    Part m_column;
    RecordList<NewsRow> m_rows;
    HeadlineBanner m_banner;
    WebPage *m_contentWebView = nullptr; // lent to every article that is opened here
    int m_refreshes = 0;
};
