#pragma once

#include "HDSquareDetailControllerActionDelegate.h"
#include "UserPageHeader.h"
#include "UserTimeline.h"

#include <core/lists/RefreshList.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>
#include <square/actions/PostActions.h>

class HDHttpRequest;

// The posts of one user as a timeline: "我的广场" when they are the reader's own, else below a header that
// introduces the user. It stores nothing, and follows what the reader does to its posts on any screen.
class HDParticularsViewController : public ViewController, public HDSquareDetailControllerActionDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(UserPageHeader *header READ header CONSTANT)
    Q_PROPERTY(QAbstractItemModel *timeline READ timeline CONSTANT)
    Q_PROPERTY(RefreshList *refresh READ refresh CONSTANT)
    Q_PROPERTY(PostActions *actions READ actions CONSTANT)
    Q_PROPERTY(bool master READ isMaster NOTIFY readerChanged)
    // The user is known to have no posts.
    Q_PROPERTY(bool nodata READ showsNodata NOTIFY nodataChanged)
public:
    explicit HDParticularsViewController(const UserVisit &visit);

    CustomNav *nav() const { return m_nav; }
    UserPageHeader *header() const { return m_header; }
    UserTimeline *timeline() const { return m_timeline; }
    RefreshList *refresh() const { return m_refresh; }
    PostActions *actions() const { return m_actions; }
    // Whether the page is the reader's own.
    bool isMaster() const;
    bool showsNodata() const { return m_showsNodata; }

Q_SIGNALS:
    void readerChanged();
    void nodataChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewWillDisappear() override;

private:
    void setupRefresh();
    void followReader();
    void clcikBack();
    bool requireUserId() const;
    void getDataFromServer();
    void headerRereshing();
    void footerRereshing();
    void load(UserTimeline::Pager pager, double timeOutSeconds);
    void hdSquareDetailMethod4ActionShareMessageWithDic(const PostChange &change) override;
    void receive(const QJsonValue &reply, UserTimeline::Pager pager);
    void nodataPhoto();

    QString m_userId;
    QHash<UserTimeline::Pager, HDHttpRequest *> m_underWay;
    QDateTime m_lastRefresh;
    bool m_showsNodata = false;

    CustomNav *m_nav;
    UserPageHeader *m_header;
    UserTimeline *m_timeline = new UserTimeline(this);
    RefreshList *m_refresh = nullptr;
    PostActions *m_actions;
};
