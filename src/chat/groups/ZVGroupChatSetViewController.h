#pragma once

#include <chat/ZVNaviBootViewController.h>
#include <chat/store/ChatRecords.h>
#include <kit/screens/RecordList.h>

// A setting of a group with its switch.
struct GroupChatSetModel
{
    Q_GADGET
    QML_VALUE_TYPE(groupChatSetModel)
    Q_PROPERTY(QString nameLable MEMBER nameLable)
    Q_PROPERTY(bool on MEMBER on)
public:
    bool operator==(const GroupChatSetModel &) const = default;

    QString nameLable;
    bool on = false;
};

// "提醒设置": whether a group's messages vibrate and sound, and whether they come once its conversation is
// left.
class ZVGroupChatSetViewController : public ZVNaviBootViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    enum Row { Vibration, Sound, Receiving };

    // The id of the group's record.
    explicit ZVGroupChatSetViewController(qint64 receiverUser);

    RecordList<GroupChatSetModel> *rows() { return &m_rows; }
    // Saved at once.
    Q_INVOKABLE void switchIsChanged(int row, bool on);

private:
    SMEncUser receiverUser() const;
    void addGroup();
    void setQuitGroupChat();
    void showSettings();

    qint64 m_receiverUser;
    RecordList<GroupChatSetModel> m_rows;
};
