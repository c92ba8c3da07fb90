#pragma once

#include <core/BaseTableViewController.h>
#include <core/Doors.h>
#include <core/NewsRow.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// Finds news by words or by a tag.
class SearchViewController : public BaseTableViewController, public ReadingOpener
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(QString content READ content NOTIFY contentChanged)
public:
    explicit SearchViewController(QObject *parent = nullptr);

    // 2: pushed by another screen, to which the back button returns.
    void setLevel(int level) { m_level = level; }
    int level() const { return m_level; }
    // Puts the tag into the search field and looks for it. Does nothing for an empty one.
    void autoSearchWithContent(const QString &tag);

    QAbstractItemModel *rows() { return &m_rows; }
    QString content() const { return m_content; }
    Q_INVOKABLE void search(const QString &words);
    Q_INVOKABLE void open(int row);
    Q_INVOKABLE void play(int row);
    Q_INVOKABLE void back();

    void rowsChanged() override { m_rows.replace(NewsRow::of(m_found)); }

Q_SIGNALS:
    void contentChanged();
    void found(); // a new search shows its first results

protected:
    void viewWillAppear() override { rowsChanged(); }
    void getNewData() override;
    void loadMoreData() override { ask(m_page + 1); }

private:
    void ask(int page);
    void arrived(const BSAPIResponse &response, int page);

    int m_level = 0;
    QString m_content;
    QList<News> m_found;
    RecordList<NewsRow> m_rows;
    WebPage *m_contentWebView = nullptr;
    int m_page = 0;
    int m_search = 0;
};
