#pragma once

#include "FavouriteDays.h"
#include "ItemOpener.h"
#include "PersonalCache.h"
#include "PersonalHeader.h"

#include <core/lists/BaseTableViewController.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/Clock.h>
#include <kit/screens/RecordList.h>

struct BSAPIResponse;

// What the reader has collected, under the days on which they did: a tab of the personal page, or a screen of
// its own with a back bar.
class MyCollectionViewController : public BaseTableViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(PersonalHeader *header READ header CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(bool opening READ isOpening NOTIFY openingChanged)
public:
    // To be pushed.
    MyCollectionViewController();
    // As a tab of this page, below its header.
    MyCollectionViewController(PersonalHeader *header, ViewController *page);
    ~MyCollectionViewController() override;

    CustomNav *nav() const { return m_nav; }
    // None when it stands alone.
    PersonalHeader *header() const { return m_header; }
    RecordList<FavouriteRow> *rows() { return &m_rows; }
    bool isOpening() const { return m_opener.isWaiting(); }

    // Opens the article or the photo set.
    Q_INVOKABLE void pushNewsDetailViewController(const MyFavorite &favourite);
    Q_INVOKABLE void deleteMyCollection(const MyFavorite &favourite);

Q_SIGNALS:
    void openingChanged();
    // After every load and every removal.
    void countWanted();

protected:
    void viewDidLoad() override;
    void viewWillDisappear() override;
    void getNewData() override;
    void loadMoreData() override;

private:
    static constexpr int onePage = 20;

    void showUser();
    void changeUser();
    void loadCollectionData();
    void ask(int fetchCount);
    void getFavCallback(const BSAPIResponse &response);
    void isSucessRemoveFavouriteNews(const QString &newsId, const BSAPIResponse &response);
    void show(const FavouriteDays &days);
    void keep();

    PersonalHeader *m_header;
    CustomNav *m_nav;
    PersonalCache m_cache;
    FavouriteDays m_days;
    RecordList<FavouriteRow> m_rows;
    ItemOpener m_opener;
    HeldSign m_loading, m_removing;
    QObject m_removals; // waits for their answers
    // By the second half of a double click, the next favourite may stand under the finger.
    ClockTimer m_doubleClick;
    int m_pageSize = onePage;
    int m_awaitedCount = 0; // of the list that is under way
};
