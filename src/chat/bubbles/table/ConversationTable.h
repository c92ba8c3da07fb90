#pragma once

#include <QSet>
#include <chat/bubbles/cells/BubblePictures.h>
#include <chat/bubbles/cells/ConversationLook.h>
#include <chat/bubbles/cells/MessageCell.h>
#include <chat/bubbles/cells/VoiceButton.h>
#include <chat/bubbles/records/MessageModel.h>
#include <core/lists/RefreshList.h>
#include <kit/NotificationCenter.h>
#include <kit/screens/RecordList.h>

// A table posts these with itself as the object: hear them through `ConversationTable::observe`.
namespace Notifications {

// A voice was tapped. User info: "voiceData", the message id; "voiceDict", a map with "button" (a
// VoiceButton) and "buttonType" ("1" received, "2" own).
inline constexpr NotificationName voiceTapped{"upDataYuYinData"};
// "删除" in a bubble's menu. User info: "messageId".
inline constexpr NotificationName messageDeletionWanted{"delegateAllFriends"};
// A link to a page was tapped, http or https. User info: "CHATURL".
inline constexpr NotificationName chatLinkTapped{"OPENURLWITHGOLD"};

} // namespace Notifications

// The rows of one conversation, oldest first, and what the reader does with them. Only rows that differ are
// laid out. It shows the menus, copies texts and hands mail addresses to the system; all else is told to its
// owner. ConversationTableView.qml shows it: `ConversationTableView { table: … }`, at any size.
class ConversationTable : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QAbstractItemModel *cells READ cells CONSTANT)
    Q_PROPERTY(RefreshList *refresh READ refresh CONSTANT)
    Q_PROPERTY(BubblePictures *pictures READ pictures CONSTANT)
    Q_PROPERTY(QString playingVoice READ playingVoice NOTIFY playingVoiceChanged)
    // The view tells: more than 100 points of rows lie below its foot.
    Q_PROPERTY(bool scrolledUp MEMBER m_scrolledUp NOTIFY scrolledUpChanged)
public:
    explicit ConversationTable(QObject *parent = nullptr);

    // What kind of conversation it is. All rows are laid out anew when that changes.
    void setLook(const ConversationLook &look);

    const QList<MessageModel> &dataArry() const { return m_rows; }
    // The message that the reader sees first stays where it is when rows come in above it.
    void setRows(const QList<MessageModel> &rows);
    // Its cost, and that of `change`, does not grow with the rows.
    void append(const MessageModel &row);
    // These three go by `messageGid`; an id without a row gives none, or changes nothing.
    std::optional<MessageModel> row(const QString &messageId) const;
    void change(const QString &messageId, const std::function<void(MessageModel &)> &edit);
    void remove(const QString &messageId);
    int numberOfRows() const { return int(m_rows.size()); }
    const MessageCell &cellForRow(int row) const { return m_cells.at(row); }
    double heightForRow(int row) const { return cellForRow(row).height; }

    // A new view begins at the end by itself, and one that stands there stays there when its height changes.
    void scrollToLastRow(bool animated = true);
    bool isScrolledUp() const { return m_scrolledUp; }
    // From `olderRowsWanted` until the owner says that it is done.
    bool isReloading() const { return m_refresh.isReloadData(); }
    void doneLoadingTableViewData();

    // The voice whose icon moves; an empty id for none.
    QString playingVoice() const { return m_playingVoice; }
    void setPlayingVoice(const QString &messageId);

    // One of the three notifications above, as far as it is about a row of this table.
    void observe(NotificationName name, QObject *receiver, NotificationCenter::Handler handler);

    QAbstractItemModel *cells() { return &m_cells; }
    RefreshList *refresh() { return &m_refresh; }
    BubblePictures *pictures() { return &m_pictures; }

    // What the view reports.
    Q_INVOKABLE void userIconClick(const QString &messageId);
    Q_INVOKABLE void cellImageClick(const QString &messageId);
    Q_INVOKABLE void playVoice(const QString &messageId);
    Q_INVOKABLE void adButton(const QString &messageId);
    Q_INVOKABLE void followLink(const QString &messageId, const RichLink &link);
    Q_INVOKABLE void offerResending(const QString &messageId);
    Q_INVOKABLE void offerMenu(const QString &messageId);
    Q_INVOKABLE void didSelectRow(const QString &messageId);
    // The row takes the picture's shape at once, and its height with the next change of the rows.
    Q_INVOKABLE void pictureArrived(const QString &messageId);

    // The presses of the failure mark and of the bubble.
    void longPress(const QString &messageId) { offerResending(messageId); }
    void longPressTwo(const QString &messageId) { offerMenu(messageId); }
    // Whoever observes `voiceTapped` fetches the sound and plays it, once.
    void downLoadCellVoice(const QString &messageId);

Q_SIGNALS:
    // The reader has pulled down. Answer with the rows, then with `doneLoadingTableViewData`.
    void olderRowsWanted();
    // By finger or wheel.
    void dragBegan();
    void dragEnded();

    // The failure mark's "重新发送", of whatever kind the message is, and its "删除信息".
    void sendImageAgain(const QString &messageId);
    void delegateMessage(const QString &messageId);
    void onClickImage(const QString &messageId);
    // "点击链接" of goods, and a tap on a trade card. Only http and https come here.
    void adButtonOnClickLink(const QString &address);
    void tradeCardSelected(const QString &address);
    // In a group: another member's avatar, and a mention within a text.
    void senderTapped(const MessageModel &row);
    void atPresenter(const SysPresenter &mention);
    // In the system's conversation: the notice that somebody has come online.
    void signInSelected(const MessageModel &row);

    void playingVoiceChanged();
    void scrolledUpChanged();
    void lastRowWanted(bool animated);
    // For the view: older messages are about to come in above this row, and so many have.
    void olderRowsComing(int row);
    void olderRowsCame(int count);

private:
    int rowOf(const QString &messageId) const;
    QList<MessageCell> cellsOf(const QList<MessageModel> &rows) const;
    void show(const QList<MessageCell> &cells);
    void layOutAnew(int row);
    void layOutOutgrown();
    void post(NotificationName name, const QVariantMap &userInfo);

    ConversationLook m_look;
    QList<MessageModel> m_rows;
    RecordList<MessageCell> m_cells;
    QSet<QString> m_outgrown; // rows whose pictures have come since they were laid out
    RefreshList m_refresh;
    BubblePictures m_pictures;
    QString m_playingVoice;
    bool m_scrolledUp = false;
};
