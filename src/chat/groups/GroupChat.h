#pragma once

#include "GroupHistory.h"
#include "GroupHost.h"
#include "GroupJoin.h"
#include "ZVPresenterListViewController.h"

#include <chat/store/ChatRecords.h>
#include <session/ZVMessageEntity.h>

// What a conversation has only in a group: the join, older talk, the count of messages that came below the
// reader's place, the menu and the hosts. GroupLayer.qml shows it.
class GroupChat : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(GroupJoin *join READ join CONSTANT)
    Q_PROPERTY(int groupChatMessageNumer READ groupChatMessageNumer NOTIFY countChanged)
    Q_PROPERTY(QStringList menu READ menu NOTIFY menuChanged)
public:
    GroupChat(GroupPartner &group, ConversationHistory &history, ConversationTable &table,
              ViewController *screen);

    // With the screen's loading: joins, asks for the hosts and listens. `stop` ends that.
    void start();
    void stop();

    GroupJoin *join() { return &m_join; }
    void downLoadGroupChatData() { m_older.downLoadGroupChatData(); }

    // Up to 99; the badge shows unless it is 0.
    int groupChatMessageNumer() const { return m_unseen; }
    Q_INVOKABLE void tableViewButtonOnClick();

    // Its items; none while it is closed.
    QStringList menu() const { return m_menu; }
    Q_INVOKABLE void groupChatSetBtn();
    Q_INVOKABLE void groupChatBtnClick(const QString &item);
    // Whether the group is among the reader's contacts.
    bool judgeIsStoreGroup() const;

    // Lets the reader choose a host to mention; nothing happens while none is known.
    void offerHosts(ZVPresenterListViewController::ReturnBlock chosen);
    // The record of the private conversation with a row's sender.
    static SMEncUser getUserByMessageModel(const MessageModel &row);

Q_SIGNALS:
    void countChanged();
    void menuChanged();

private:
    void loadPresenterData();
    void pushPresenterList();
    void motionGroupMessageNotifation(const ZVMessageEntity &message);
    // Put the group among the reader's contacts, and take it out of them.
    void addGroupChatBtn();
    void delegateGroupChatBtn();
    void setUnseen(int count);
    void setMenu(const QStringList &items);
    void push(ViewController *screen);

    GroupPartner &m_group;
    ConversationHistory &m_history;
    ConversationTable &m_table;
    ViewController *m_screen;
    GroupJoin m_join;
    GroupHistory m_older;
    QList<GroupHost> m_presenterList;
    int m_unseen = 0;
    QStringList m_menu;
};
