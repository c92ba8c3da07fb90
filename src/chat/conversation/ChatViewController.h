#pragma once

#include "ChatPartner.h"
#include "ConversationHistory.h"
#include "KeptDraft.h"

#include <chat/ZVNaviBootViewController.h>
#include <chat/bubbles/table/ConversationTable.h>
#include <chat/groups/GroupChat.h>
#include <chat/input/NobSWEmoticonsKeyboard.h>
#include <chat/pictures/ChatPictures.h>
#include <chat/voice/ChatVoices.h>

// The screen on which every chat is read and written. It joins its parts: the partner, the history with its
// table, the input bar, the outbox, pictures, voices, and in a group what only groups have. Words that were
// not sent stand in the bar again the next time.
class ChatViewController : public ZVNaviBootViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(ConversationTable *myTableViwe READ myTableViwe CONSTANT)
    Q_PROPERTY(NobSWEmoticonsKeyboard *keyboard READ keyboard CONSTANT)
    Q_PROPERTY(bool needHiddenKeyBoard READ needHiddenKeyBoard CONSTANT)
    Q_PROPERTY(GroupChat *group READ group CONSTANT)
public:
    explicit ChatViewController(const ConversationSettings &settings);
    ~ChatViewController() override;

    const ConversationSettings &settings() const { return m_settings; }
    ConversationTable *myTableViwe() { return &m_table; }
    const QList<MessageModel> &dataArry() const { return m_table.dataArry(); }
    NobSWEmoticonsKeyboard *keyboard() { return &m_keyboard; }
    bool needHiddenKeyBoard() const { return m_settings.needHiddenKeyBoard; }
    // None in any other conversation.
    GroupChat *group() const { return m_group.get(); }

    // The field is emptied when the outbox has taken the text.
    void sendTextAction(const QString &text);

    // A conversation that was opened from another one leaves both. The back button of a group leaves only
    // that.
    void backAction() override { retuUpView(); }
    void retuUpView() { goBack(!m_group); }
    Q_INVOKABLE void swipeDismissVC() { goBack(true); }

    // What lay over an open conversation has gone. That conversation neither disappeared nor appears again,
    // so nothing else tells it that it has the reader's attention.
    static void uncoverLast();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidAppear() override { m_partner->appeared(); }
    void viewWillDisappear() override;

private:
    enum class Stage { Made, Open, Left };

    void joinTable();
    void joinKeyboard();
    void joinMentions();
    void setNavbackGround(const QString &title);
    void listen();

    void reloadTableViewDataSource();
    void showOwnMessage(const QString &messageId);
    void deleteMessage(const Notification &wish);
    void sendAdMessageFaile(const Notification &failure);
    void openSignedInPerson(const MessageModel &notice);
    void openUrlWithUrlString(const QString &address);
    static void adButtonOnClickLink(const QString &address);

    void keepText();
    void comeToFront();
    void goBack(bool leavesBoth);
    void closeForFormerReader();
    // The steps of every way out; they run once.
    void leave();

    const ConversationSettings m_settings;
    const std::shared_ptr<ChatPartner> m_partner;
    ConversationTable m_table;
    NobSWEmoticonsKeyboard m_keyboard;
    KeptDraft m_kept;
    ConversationHistory m_history;
    ChatPictures m_pictures{m_partner, m_table, m_keyboard, this};
    ChatVoices m_voices{m_partner, m_table, m_keyboard};
    std::unique_ptr<GroupChat> m_group;
    Stage m_stage = Stage::Made;
    bool m_hasBeenInFront = false;
};
