#pragma once

#include <core/access/ReadingCaller.h>
#include <core/doors/ReadingDoors.h>
#include <core/lists/BaseTableViewController.h>
#include <core/lists/NewsRow.h>
#include <kit/screens/RecordList.h>
#include <kit/web/WebPage.h>

// A screen that lists news items, and what a tap on one leads to. Items that cost something, or that only
// some readers may see, pass the check first.
class NewsListPage : public BaseTableViewController, public ReadingOpener
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    RecordList<NewsRow> *rows() { return &m_rows; }
    Q_INVOKABLE void open(const NewsRow &row);
    Q_INVOKABLE void play(const NewsRow &row);
    // The web view that every article opened here borrows. Pages side by side can share one.
    void lend(WebPage *contentWebView) { m_contentWebView = contentWebView; }

    void rowsChanged() override { m_rows.replace(makeRows()); }

protected:
    NewsListPage(const QString &viewFile, Origin origin, QObject *parent);

    virtual const QList<News> &items() const = 0;
    virtual QList<NewsRow> makeRows() const;
    virtual ReadingCaller caller() const = 0;
    // What the article screen's bar says.
    virtual QString navTitle() const { return u""_s; }
    virtual GalleryContext galleryContext(const News &) const { return {}; }
    void viewWillAppear() override;

private:
    // Pushes the screen in which the row's item is read; the check has been passed.
    void expush_mothed(const NewsRow &row);

    Origin m_origin;
    RecordList<NewsRow> m_rows;
    QPointer<WebPage> m_contentWebView;
    bool m_wasSeen = false;
};
