#pragma once

#include "AuthorHeader.h"

#include <core/lists/BaseTableViewController.h>
#include <core/lists/NewsRow.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>

class WebPage;
struct BSAPIResponse;

// The page of an author: who that is, and what they have published, page by page.
class CheckAuthorViewController : public BaseTableViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(AuthorHeader header READ header NOTIFY stateChanged)
    Q_PROPERTY(bool loading MEMBER m_loading NOTIFY stateChanged)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY stateChanged)
    Q_PROPERTY(bool loaded READ isLoaded NOTIFY stateChanged)
    Q_PROPERTY(int newsCount MEMBER m_newsCount NOTIFY countsChanged)
    Q_PROPERTY(int praiseAndcollectCount MEMBER m_praiseAndcollectCount NOTIFY countsChanged)
public:
    explicit CheckAuthorViewController(const QString &authorId);
    ~CheckAuthorViewController() override;

    CustomNav *nav() const { return m_nav; }
    RecordList<NewsRow> *rows() { return &m_rows; }
    const AuthorHeader &header() const { return m_header; }
    // Also while the next try is under way.
    bool hasFailed() const { return m_profile == Profile::Failed; }
    bool isLoaded() const { return m_profile == Profile::Loaded; }

    Q_INVOKABLE void refreshLoading();
    Q_INVOKABLE void open(const NewsRow &row);

Q_SIGNALS:
    void stateChanged();
    void countsChanged();

protected:
    void viewDidLoad() override { refreshLoading(); }
    void getNewData() override { askForItems(); }
    void loadMoreData() override { askForItems(); }

private:
    enum class Profile { Unknown, Failed, Loaded };

    void getAppOwnerTypeCallBack(const BSAPIResponse &response);
    void askForProfile();
    void newsUserInfo(const BSAPIResponse &response);
    void endLoading(Profile profile);
    void praiseAndFavoritesCallback(const BSAPIResponse &response);
    void askForItems();
    void newsQueryNewsByAuthorIdCallback(const BSAPIResponse &response);
    void reloadTable();
    void expush_mothed(const News &item);
    void goBack();

    QString m_authorId;
    qint64 m_owner = 0; // the kind that the app's owner is of
    CustomNav *m_nav;
    AuthorHeader m_header;
    RecordList<NewsRow> m_rows;
    WebPage *m_wb = nullptr; // lent to every article that is opened here
    Profile m_profile = Profile::Unknown;
    bool m_loading = false;
    int m_newsCount = 0;
    int m_praiseAndcollectCount = 0;
    bool m_rowSelected = false; // from a tap until the table is reloaded
};
