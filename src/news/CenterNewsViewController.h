#pragma once

#include <core/Doors.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// The items of one column as a list: kept ones at once, fresh ones on request, older ones at the end.
class CenterNewsViewController : public ViewController, public ReadingOpener
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *news READ news CONSTANT)
    Q_PROPERTY(bool loading READ isLoading NOTIFY loadingChanged)
public:
    explicit CenterNewsViewController(const Part &column, QObject *parent = nullptr);

    QAbstractItemModel *news() { return &m_news; }
    const Part &column() const { return m_column; }
    bool isLoading() const { return m_loading; }

    Q_INVOKABLE void refresh();
    Q_INVOKABLE void loadMore();
    Q_INVOKABLE void open(int row);

    void rowsChanged() override {}

Q_SIGNALS:
    void loadingChanged();

protected:
    void viewDidLoad() override;

private:
    void ask(const QString &before);
    void arrived(const BSAPIResponse &response, bool replaceOld);
    void setLoading(bool loading);

    Part m_column;
    RecordList<News> m_news;
    bool m_loading = false;
};
