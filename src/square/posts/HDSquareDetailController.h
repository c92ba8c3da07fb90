#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>
#include <square/actions/PostActions.h>

struct PostChange;

// One post by itself, with its text beyond what a list shows, every praiser and every comment. It is always
// loaded afresh: the stored post is never shown. What the reader does here reaches the store and the opener
// through `PostService`, also when the page has been left by then.
class HDSquareDetailController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(PostActions *actions READ actions CONSTANT)
    // Why there is no post; empty while it loads, and once it is there.
    Q_PROPERTY(QString nodataText READ nodataText NOTIFY nodataTextChanged)
public:
    explicit HDSquareDetailController(const QString &noticeId);

    CustomNav *nav() const { return m_nav; }
    RecordList<PostRow> *rows() const { return m_rows; }
    PostActions *actions() const { return m_actions; }
    QString nodataText() const { return m_nodataText; }
    // None until it has come.
    std::optional<HDNoticeMain> notice() const;
    Q_INVOKABLE void getData();

Q_SIGNALS:
    void nodataTextChanged();

protected:
    void viewDidLoad() override;
    void viewWillDisappear() override;

private:
    void receive(const QJsonValue &reply);
    void nodataPhotoWithMsg(const QString &message);
    void reloadTableViewCell(const HDNoticeMain &post);
    void follow(const PostChange &change);
    void close();

    QString m_noticeId;
    QString m_nodataText;
    CustomNav *m_nav;
    RecordList<PostRow> *m_rows = new RecordList<PostRow>(this);
    PostActions *m_actions;
};
