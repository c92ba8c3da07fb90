#pragma once

#include <chat/ZVNaviBootViewController.h>

#include <chat/lists/cells/ChatListRow.h>
#include <chat/services/ServiceDeskChat.h>
#include <core/lists/RefreshList.h>
#include <kit/Clock.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/RecordList.h>

struct ConversationSettings;
struct SMEncUser;

// A list of the chat: its rows, the face that it shows without any, and the screens that a tap opens.
class ChatListScreen : public ZVNaviBootViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(RefreshList *refresh READ refresh CONSTANT)
    Q_PROPERTY(QString emptyText READ emptyText NOTIFY emptyTextChanged)
    Q_PROPERTY(double bottomRoom READ bottomRoom NOTIFY bottomRoomChanged)
public:
    // For a page of the chat's home that stands alone in an app of type 4: which of the app's bars stay.
    bool isShowTabBar = false, isShowNavigationBar = false;

    RecordList<ChatListRow> *rows() { return &m_rows; }
    RefreshList *refresh() { return &m_refresh; }
    // Of the face of an empty list; none while there is something to list.
    QString emptyText() const { return m_emptyText; }
    double bottomRoom() const { return m_bottomRoom; }

    Q_INVOKABLE virtual void choose(const ChatListRow &row) = 0;
    Q_INVOKABLE virtual void tapEmptyFace() {}

    // A page of the chat's home has no bar of its own, and leaves room for the main menu.
    void fitIntoHome();
    // "正在加载数据...", until it is hidden. It keeps nobody from going on.
    static Hud *showWaitingSign(ViewController *over);
    static void sayLoadingFailed();

Q_SIGNALS:
    void emptyTextChanged();
    void bottomRoomChanged();

protected:
    explicit ChatListScreen(const QString &viewFile, QObject *parent = nullptr);

    // No conversation is open now, so every message counts as unread.
    void viewWillAppear() override;
    void viewWillDisappear() override;
    // Unless another screen has been opened, a conversation below it is open again.
    void viewDidDisappear() override;

    // The text shows while no row stands for a record: entries that are always there are nothing to list.
    void showRows(QList<ChatListRow> rows, const QString &textWithoutRecords = {});

    // Lets the reader pull the list. Five seconds after a pull, unless it has ended, `giveUp` runs.
    void makePullable(std::function<void()> load, std::function<void()> giveUp);
    void endPull();

    void open(ViewController *screen, bool animated = true);
    // Apps of type 4 open some screens without the slide.
    static bool appSlides();
    void openConversation(const SMEncUser &conversation, const ConversationSettings &settings,
                          bool animated = true);
    // A reader who is no agent never sees that row, so opening a conversation clears its count.
    static void forgetServiceAssistantsCount(const QString &owner);
    // Asks for an agent of the desk, and opens the conversation with him. Whoever goes on meanwhile has given
    // that up: a late answer opens nothing, and says nothing.
    void openServiceChat(const ServiceDeskChat &wish, bool animated = true);
    void giveUpOpening();

private:
    void moveRisenRow(const QList<ChatListRow> &rows);
    void endWaiting();

    RecordList<ChatListRow> m_rows;
    std::function<void()> m_load; // of a pull
    RefreshList m_refresh;
    ClockTimer m_watchdog;
    std::unique_ptr<QObject> m_opening; // the context of the last talk with a service desk
    QPointer<Hud> m_openingSign;
    bool m_awaitsDesk = false; // no screen has opened yet, and nothing has failed
    QString m_emptyText;
    double m_bottomRoom = 0;
};
