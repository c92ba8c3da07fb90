#pragma once

#include <QTimer>
#include <chat/lists/base/ChatListScreen.h>
#include <chat/store/ChatRecords.h>
#include <kit/NotificationCenter.h>

// A list of conversations that follows the store while it is in front: however many messages come, it is
// built once a turn of the event loop. Its rows are held or swiped to delete them.
class ConversationListScreen : public ChatListScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(bool swipeable READ isSwipeable CONSTANT)
public:
    virtual bool isSwipeable() const { return false; }
    // The record whose row shows its button "删除"; 0 for none.
    qint64 swipedRecord() const { return m_swipedRecord; }

    // Opens the row, unless a button shows: then that goes.
    Q_INVOKABLE void tap(const ChatListRow &row);
    Q_INVOKABLE virtual void handleTableviewCellLongPressed(const ChatListRow &) {}
    Q_INVOKABLE void swipe(const ChatListRow &row, bool showsButton);
    Q_INVOKABLE void closeSwipedRow() { swipe({}, false); }
    Q_INVOKABLE void deleteSwipedRow();
    // Saved at once.
    virtual void deleteContactsWith(qint64 recordId) = 0;

protected:
    // The marker tells the chat model that this list is in front; the notifications announce its messages.
    ConversationListScreen(QLatin1StringView marker, const QList<NotificationName> &news,
                           QObject *parent = nullptr);

    void viewWillAppear() override;
    void viewDidDisappear() override;
    virtual void rebuild() = 0;
    void rebuildSoon();

    // Name, photo, time and preview, with the badge of the counts that were read for the whole list.
    static ChatListRow rowOf(const SMEncUser &conversation, const QVariantMap &unread,
                             const CellFrames &frames);
    // The assistant's row in the recent list tells the newest message of the list that it stands for.
    static void summarise(qint64 assistant, const QList<ChatListRow> &rows);
    // After a deletion: without rows the assistant leaves the recent list, and this screen closes.
    void finishDeletion(qint64 assistant);

private:
    QLatin1StringView m_marker;
    QTimer m_rebuilding;
    qint64 m_swipedRecord = 0;
    bool m_isInFront = false;
};
