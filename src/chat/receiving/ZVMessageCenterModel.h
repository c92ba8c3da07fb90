#pragma once

#include <QObject>
#include <chat/services/ChatServices.h>
#include <chat/services/SceneListModel.h>
#include <chat/store/ChatRecords.h>
#include <kit/NotificationCenter.h>
#include <memory>
#include <optional>
#include <session/ZVMessageEntity.h>

// The chat model: it takes the chat's messages from the push channel and has each on the disk before it is
// acknowledged. When a reader is registered there, it prepares that reader's assistants, groups and name.
class ZVMessageCenterModel : public QObject
{
    Q_OBJECT
public:
    static ZVMessageCenterModel &sharZVMessageCenterModel();

    // Begins to listen, and forgets what an earlier run of the app in this process has learnt.
    void start();
    bool isStarted() const { return m_run != nullptr; }
    void receiveMessage(const Notification &notification);

    // The scenes of this app's service desk. Until their answer has come, those of the last run: customers'
    // messages may come first, and only the scene tells them apart.
    const QList<SceneListModel> &sceneListArry() const { return m_sceneListArry; }
    // Whether the id occurs in those scenes' ids, written one after the other. An empty one never does.
    bool isCustomMsg(const QString &sceneId) const;
    // The groups among the reader's contacts.
    const QList<SceneListModel> &groupChatArry() const { return m_groupChatArry; }
    void setGroupChatArry(const QList<SceneListModel> &groups);
    // Whether the reader is a service agent.
    bool isCustom() const { return m_isCustom; }
    // Set by every registration with the push channel; the contacts clear it.
    bool isFistLogin() const { return m_isFistLogin; }
    void setIsFistLogin(bool isFirst) { m_isFistLogin = isFirst; }
    // For whom the chat was prepared last.
    QString loginUserString() const { return m_loginUserString.value_or(QString()); }

    // The steps of that preparation; the first makes the assistants. An answer that was asked for a former
    // reader is dropped.
    void creatAdUser();
    void getUserIsCustom();
    void getUserIsAdCutom() { getUserIsCustom(); }
    void getUserInfor();
    void getTopicData();
    // Asks for them again when they have not come.
    void catchUpOnTopics()
    {
        if (m_lacksTopics) getTopicData();
    }
    void getGroupList();
    // At the launch, and at a registration for as long as none are known.
    void getScenesList();

    // Each stores one kind of message, saves, and tells the screens: of a person, the system and a group;
    // then a reply about an advertisement, an advertisement itself, and the notice of a red packet. The type
    // is the document's.
    void saveMessage(const ZVMessageEntity &message, int type);
    void saveSysMsg(const ZVMessageEntity &message, int type);
    void saveGroupMsg(const ZVMessageEntity &message);
    void saveAdMessage(const ZVMessageEntity &message);
    void saveAddData(const ZVMessageEntity &message);
    void saveNewAdMessage(const ZVMessageEntity &message);
    // The conversation gets the present time and this scene.
    static void addContactsDataTwo(const SMEncUser &conversation, const QString &sceneId);
    // Raises the conversation's counter, as if it stood in the standard scene.
    static void getUnReadMessageNumber(const SMEncUser &conversation);
    // The notice of this red packet counts as read.
    static void removeUnReadMessageNumber(const QString &messageId);

    // For whoever shows an advertisement's message: the coins for reading it, and its picture, when the
    // download at its arrival has failed.
    void getConiCountWithAdMessageId(const QString &messageId);
    void loadAdPicture(const SMEncAdvChat &message);

    static QString replaceUnicode(const QString &text);
    static QString chatTime(const QString &time);
    static QString getUniqueStrByUUID();

Q_SIGNALS:
    // The scenes, the contact groups or the agent state.
    void changed();
    // Another reader has come: what was shown or asked for the former one no longer holds.
    void userChanged();

private:
    using Saver = void (ZVMessageCenterModel::*)(const ZVMessageEntity &);

    ZVMessageCenterModel() = default;
    static Saver saverFor(const ZVMessageEntity &message);
    void saveChatRecord(const ZVMessageEntity &message);
    void registered();
    void followUser();
    ChatServices::Answer forThisUser(ChatServices::Answer answer);

    std::unique_ptr<QObject> m_run; // the context of all that this run of the app waits for
    QString m_user;
    std::optional<QString> m_loginUserString;
    QList<SceneListModel> m_sceneListArry;
    QList<SceneListModel> m_groupChatArry;
    bool m_isCustom = false;
    bool m_isFistLogin = false;
    bool m_lacksTopics = false; // the last request for them has failed
};

inline ZVMessageCenterModel &chatModel() { return ZVMessageCenterModel::sharZVMessageCenterModel(); }
