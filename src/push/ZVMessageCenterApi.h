#pragma once

#include "UpgradeNotice.h"
#include "socket_api.h"

#include <QHash>
#include <QPointer>
#include <kit/Clock.h>
#include <session/PushChannel.h>

// Sees every message but upgrade notices.
class ZVMessageCenterDelegate
{
public:
    virtual ~ZVMessageCenterDelegate() = default;
    virtual void ZVMessageCenterMessage(const ZVMessageEntity &message) = 0;
};

// The app's one way to the push channel: starts it and keeps it alive, sends the app's commands, hands
// what comes in to whoever asked for it and then acknowledges it.
class ZVMessageCenterApi : public QObject, public PushChannel
{
    Q_OBJECT
public:
    static ZVMessageCenterApi &shareInstance();

    int StartwithServer(const QString &server, const QString &port, const QString &userId,
                        const QString &appId) override;
    // The same with what the last start was given.
    int start();
    // Stops the channel; what was registered is forgotten.
    void closeSocket();
    void SetAppVersion(const QString &version) override { m_upgrade.SetAppVersion(version); }
    void RegisterCallBackForKey(const QString &messageType, Handler handler) override;
    void withholdAcknowledgement() override { m_isWithheld = true; }
    // Also a ZVMessageCenterDelegate.
    void SetDelegate(QObject *delegate) { m_delegate = delegate; }

    int AddAppwithUserId(const QString &userId, const QString &appId) override
    {
        return m_pSock.AddApp(userId, appId);
    }
    int RemoveAppwithUserId(const QString &userId, const QString &appId) override
    {
        return m_pSock.RemoveApp(userId, appId);
    }
    int RegisterTokenAppId(const QString &appId, const QString &userId, const QString &token) override;
    int RemoveTokenAppId(const QString &appId, const QString &userId) override;
    int SendMessageToUserid(const Letter &letter) override;
    int SendAdMessageToUserid(const Letter &letter) override;
    // Asks who is online.
    int GetAllLinContactsToUserid(const QString &userId, const QString &appId) override;
    // Joins the group.
    int GetGroupChatWithUserId(const QString &userId, const QString &squareId) override;
    int QuitGroupChatWithUserId(const QString &userId, const QString &squareId) override;
    int SendGroupChatWithUserid(const Letter &letter) override;

    bool isRun() const { return m_isRun; }
    // The connection itself, for tests and measures.
    BaseCommunication &client() { return m_pSock.client(); }

private:
    using Attributes = std::initializer_list<std::pair<const char *, QString>>;

    ZVMessageCenterApi();
    void initwithServer(const QString &server, const QString &port, const QString &userId,
                        const QString &appId);
    void handleTimer() { m_pSock.SendHeartBeat(); }
    QString watchedHost() const { return m_server + u':' + m_port; }
    void hostReturned(const QString &host);
    // Every text but "msg" leaves in UTF-8.
    int send(Attributes attributes);
    void receive(quint64 packet);
    // The acknowledgement.
    void sendRebackandToid(const ZVMessageEntity &message);
    void handOut(const ZVMessageEntity &message);

    QString m_server, m_port, m_userid, m_appid;
    socket_api m_pSock;
    UpgradeNotice m_upgrade;
    ClockTimer m_timer; // heartbeats
    bool m_isRun = false;
    bool m_isWithheld = false; // the acknowledgement of the message that is being handed out
    QPointer<QObject> m_delegate;
    QHash<QString, Handler> m_callbackDictionary;
};
