#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <core/writing/text/RichText.h>
#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>
#include <square/data/records/SquareMessage.h>

// A message as a row: who has answered, and with a praise or with which words.
struct HDNewMessListViewCell
{
    Q_GADGET
    QML_VALUE_TYPE(squareMessageRow)
    Q_PROPERTY(QString avator MEMBER avator)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(bool praise MEMBER praise)
    Q_PROPERTY(RichText subTitle MEMBER subTitle)
    Q_PROPERTY(double height MEMBER height)
public:
    static HDNewMessListViewCell of(const SquareMessage &message);
    bool operator==(const HDNewMessListViewCell &) const = default;

    QString postId, avator, title;
    bool praise = false;
    RichText subTitle = {};
    double height = 0;
};

// "新消息": the comments and praises that were pushed since the reader last looked. Each leads to its post.
class HDNewMessListViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    HDNewMessListViewController();

    CustomNav *nav() const { return m_nav; }
    RecordList<HDNewMessListViewCell> *rows() const { return m_rows; }
    // In the order in which they are shown.
    void setObjects(const QList<SquareMessage> &messages);

    Q_INVOKABLE void choose(const HDNewMessListViewCell &row);

private:
    CustomNav *m_nav;
    RecordList<HDNewMessListViewCell> *m_rows = new RecordList<HDNewMessListViewCell>(this);
};
