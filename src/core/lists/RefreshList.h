#pragma once

#include "EGORefreshTableHeaderView.h"
#include "UIFooterView.h"

// What every list page shares: the reader pulls down to refresh, goes on at the end until the last page, and
// sees why a list is empty. The owner says where data comes from and when it is there; RefreshListView.qml
// shows it.
class RefreshList : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(EGORefreshTableHeaderView *header READ header NOTIFY partsChanged)
    Q_PROPERTY(UIFooterView *footer READ footer NOTIFY partsChanged)
    Q_PROPERTY(bool busy READ isBusy NOTIFY busyChanged)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY busyChanged)
    Q_PROPERTY(QString emptyText READ emptyText WRITE setEmptyText NOTIFY partsChanged)
    Q_PROPERTY(QString emptyPicture READ emptyPicture NOTIFY partsChanged)
    Q_PROPERTY(bool faceTappable READ isFaceTappable NOTIFY faceTappableChanged)
public:
    struct Source
    {
        std::function<void()> getNewData;            // ends with finishReloadingData, like the next one
        std::function<void()> loadMoreData;          // none: the list has one page
        std::function<QDateTime()> lastUpdated = {}; // none: the time that all news columns share
    };
    explicit RefreshList(Source source, QObject *parent = nullptr);

    // A new list can be pulled when it is told so, and has a footer once there is something to go on from.
    void createHeaderView(RefreshCaptions captions = {});
    void createFootView();
    void removeFootView();
    EGORefreshTableHeaderView *header() const { return m_header; }
    UIFooterView *footer() const { return m_footer; }

    bool isHaveMoreData() const { return m_isHaveMoreData; }
    void setIsHaveMoreData(bool more) { m_isHaveMoreData = more; }
    bool isReloadData() const { return m_isReloadData; }
    bool isLoadMoreData() const { return m_isLoadMoreData; }
    bool isBusy() const { return m_isReloadData || m_isLoadMoreData; }
    // The last answer was none: an empty list says so and offers another try.
    bool hasFailed() const { return m_failed; }
    QString emptyText() const { return m_emptyText; }
    void setEmptyText(const QString &text);
    QString emptyPicture() const { return m_emptyPicture; }
    // One of the app's named pictures, or none.
    void setEmptyPicture(const QString &picture);
    // What a tap on the empty face does in place of reloading. With no action it takes no taps.
    void setEmptyAction(std::function<void()> action);
    // A tap on the face of a failure always tries again.
    bool isFaceTappable() const
    {
        return !isBusy() && (m_failed || (m_emptyAction && !m_emptyText.isEmpty()));
    }
    Q_INVOKABLE void tapFace();

    // Asks for new data, unless that is under way. Nothing shows but the rows that arrive.
    Q_INVOKABLE void startReloading();
    // The same as if the reader had pulled: the list goes to its beginning.
    void showRefreshHeader(bool animated);
    bool isHeaderOpen() const { return m_header && m_header->state() == EGORefreshTableHeaderView::Loading; }
    // The reader is at the end of the list: the next page.
    Q_INVOKABLE void startUpLoading();
    // Ends a refresh as well as a next page. Say first whether there is more.
    void finishReloadingData(bool succeeded = true);

Q_SIGNALS:
    void partsChanged();
    void busyChanged();
    void faceTappableChanged();
    void topWanted(bool animated);

private:
    Source m_source;
    EGORefreshTableHeaderView *m_header = nullptr;
    UIFooterView *m_footer = nullptr;
    QString m_emptyText = u"暂无内容"_s;
    QString m_emptyPicture = u"list-empty"_s;
    std::function<void()> m_emptyAction = [this] { startReloading(); };
    bool m_isHaveMoreData = true;
    bool m_isReloadData = false;
    bool m_isLoadMoreData = false;
    bool m_failed = false;
};
