#pragma once

#include "ItemOpener.h"
#include "MyCommentRow.h"
#include "PersonalCache.h"
#include "PersonalHeader.h"

#include <QHash>
#include <QJsonArray>
#include <QSet>
#include <core/lists/BaseTableViewController.h>
#include <kit/screens/RecordList.h>

struct BSAPIResponse;

// The comments tab of the personal page: a row for each article on which one user has commented, page by
// page. The first page is kept, so that it shows at once and offline.
class MyCommentList : public BaseTableViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(PersonalHeader *header READ header CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(bool loading READ isLoading NOTIFY loadingChanged)
public:
    MyCommentList(PersonalHeader *header, ViewController *page);
    ~MyCommentList() override;

    PersonalHeader *header() const { return m_header; }
    RecordList<MyCommentRow> *rows() { return &m_rows; }
    // The overlay lies over the list.
    bool isLoading() const { return m_loading; }
    void setLoading(bool loading);

    // The first page, with the overlay.
    void sendRequestNewest();
    // Loads the first page again, with this article's row open.
    void showAnswered(const QString &newsId);
    // Takes the whole row with it, when it is the first comment there.
    void handleDeleteMyCommentWithOne(const QString &commentId);

    Q_INVOKABLE void readMyCommentedNews(const MyCommentRow &row);
    // Expands or collapses the row, which stands so far below the list's upper edge now.
    Q_INVOKABLE void readMoreSubComments(const QString &newsId, double distance);

Q_SIGNALS:
    void loadingChanged();
    // A tap beside all buttons.
    void touched();
    // The list is to scroll until the row stands so far below its upper edge.
    void placeWanted(int row, double distance);

protected:
    void viewDidLoad() override;
    void viewWillAppear() override { m_isNews = false; }
    void viewWillDisappear() override;
    void getNewData() override;
    void loadMoreData() override;

private:
    void reloadCommentData();
    void askFirstPage();
    void endUpdateLoadLater();
    void endUpdateLoad();
    void resultWithMyCommentData(const BSAPIResponse &response);
    void callBackMyOldCommentData(const BSAPIResponse &response);
    void resultWithDeleteComment(const QString &commentId, const BSAPIResponse &response);
    void showCount(const QJsonValue &count);
    QList<MyCommentRow> pageIn(const BSAPIResponse &response);
    QList<MyCommentRow> rowsOf(const QJsonArray &articles) const;
    void replaceRows(const QList<MyCommentRow> &rows);
    void keepRows() const;
    void keepCursors() const;

    PersonalHeader *m_header;
    PersonalCache m_cache;
    RecordList<MyCommentRow> m_rows;
    QSet<QString> m_expanded;           // by article; it outlasts a refresh
    QHash<QString, double> m_distances; // where an article's row stood when it was expanded
    ItemOpener m_opener;
    QObject m_deletions; // waits for their answers
    bool m_loading = false;
    bool m_isNews = false; // an item that was opened here covers the list
};
