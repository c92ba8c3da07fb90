#pragma once

#include "FeedPages.h"
#include "FetchedPosts.h"

#include <core/lists/RefreshList.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>
#include <square/actions/PostActions.h>

class HDMenuView;
class HDShareInputView;

// The square's feed: the posts of all apps, or this app's forum, as the post store has them. Replies and
// actions change the store, and the rows follow. Above them stands the way to the messages that were pushed.
class HDMicroshareViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *posts READ posts CONSTANT)
    Q_PROPERTY(RefreshList *refresh READ refresh CONSTANT)
    Q_PROPERTY(PostActions *actions READ actions CONSTANT)
    Q_PROPERTY(double barHeight READ barHeight NOTIFY barHeightChanged)
    // "2条新消息", and who has sent the last; empty while there are none.
    Q_PROPERTY(QString newMessages READ newMessages NOTIFY messagesChanged)
    Q_PROPERTY(QString newMessageIcon READ newMessageIcon NOTIFY messagesChanged)
public:
    HDMicroshareViewController();
    ~HDMicroshareViewController() override;

    // These two before it is shown. At level 1 it has a back arrow; the title is that of the public square.
    void setLevel(int level, const QString &title);
    // The arrow leads back to the list behind 更多 in place of popping.
    void setback(bool isBackView) { m_isBackView = isBackView; }
    // Of the host's bar, which lies on the foot of this screen.
    void setHeight(double height);

    CustomNav *nav() const { return m_nav; }
    FetchedPosts *posts() const { return m_posts; }
    RefreshList *refresh() const { return m_refresh; }
    PostActions *actions() const { return m_actions; }
    double barHeight() const { return m_barHeight; }
    QString newMessages() const;
    QString newMessageIcon() const;
    bool isPublicSquare() const { return m_mode == SquareMode::PublicSquare; }

    // Shows the public square (0) or the forum (1).
    void chooseAtIndex(int index);
    // Takes the messages: one opens its post, several their list.
    Q_INVOKABLE void pushtoNewShare();

Q_SIGNALS:
    void barHeightChanged();
    void messagesChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewWillDisappear() override;

private:
    void makeBar();
    void setupRefresh();
    void makeInputBar();
    QStringList menuArray() const;
    void showTitle();
    void showHDMenu();
    void clcikBack();
    void switchInSquareAndPrivate();
    bool testNetwork();
    void loadPage(FeedPages::Page page);
    void getOnLineNum();

    int m_level = 0;
    bool m_isBackView = false;
    double m_barHeight = 0;
    QString m_strTitle;
    SquareMode m_mode = SquareMode::Forum;
    QDateTime m_lastRefresh;

    CustomNav *m_nav = nullptr;
    FetchedPosts *m_posts = new FetchedPosts(this);
    RefreshList *m_refresh = nullptr;
    PostActions *m_actions;
    HDMenuView *m_hdMenu = nullptr;
    HDShareInputView *m_iniputTool = nullptr;
};
