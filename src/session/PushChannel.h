#pragma once

#include "ZVMessageEntity.h"

// The push channel as the session, the chat and others use it. The channel's own module fills it in.
// Every message but upgrade notices is also posted as "ZVMessageCenterApiNotification", with the entity under
// "message".
class PushChannel
{
public:
    using Message = ZVMessageEntity;
    using Handler = std::function<void(const Message &)>;
    // A chat message on its way out; the content is a JSON text.
    struct Letter
    {
        QString userId, content, receiverId, appId, fromAppId, messageId;
    };

    virtual ~PushChannel() = default;

    // 0: started and running.
    virtual int StartwithServer(const QString &server, const QString &port, const QString &userId,
                                const QString &appId) = 0;
    virtual void SetAppVersion(const QString &version) = 0;
    // One handler a message type; a later one replaces it.
    virtual void RegisterCallBackForKey(const QString &messageType, Handler handler) = 0;
    // A message is acknowledged after all receivers have had it. One that could not save it calls this before
    // it returns, and the message comes again with the next connection.
    virtual void withholdAcknowledgement() {}
    virtual int AddAppwithUserId(const QString &userId, const QString &appId) = 0;
    virtual int RemoveAppwithUserId(const QString &userId, const QString &appId) = 0;
    virtual int RegisterTokenAppId(const QString &appId, const QString &userId, const QString &token) = 0;
    virtual int RemoveTokenAppId(const QString &appId, const QString &userId) = 0;

    // Each answers 1 when the message left, 0 while the channel is not registered.
    virtual int SendMessageToUserid(const Letter &) { return 0; }
    virtual int SendAdMessageToUserid(const Letter &) { return 0; }
    virtual int GetAllLinContactsToUserid(const QString & /*userId*/, const QString & /*appId*/) { return 0; }
    virtual int GetGroupChatWithUserId(const QString & /*userId*/, const QString & /*squareId*/) { return 0; }
    virtual int QuitGroupChatWithUserId(const QString & /*userId*/, const QString & /*squareId*/)
    {
        return 0;
    }
    // The receiver is the group.
    virtual int SendGroupChatWithUserid(const Letter &) { return 0; }
};
