#pragma once

#include "SceneListModel.h"
#include "ServiceDeskChat.h"
#include "ServiceUser.h"

#include <QColor>
#include <QVariantMap>
#include <chat/store/ChatRecords.h>
#include <optional>

class ViewController;

// The way into the chat. Each opening finds or makes its record first, and hands out a screen that the caller
// shows.
class ZVCommunicationApi
{
public:
    using Opened = ServiceDeskChat::Opened;
    using Failed = ServiceDeskChat::Failed;

    // At the launch of the app: the chat begins anew and listens to the push channel. It opens no file.
    static void makeChatStore();
    static void initializeApiMessageCenter();
    static void setZVAppType(quint64 type);
    // Changes nothing: the lists follow the store by themselves.
    static void setRefresh(bool) {}

    // The group that talks about an item, in a navigation of its own; none without an id.
    static ViewController *ZVSquareInitWithSquareId(const QString &squareId, const QString &title,
                                                    bool sameApp, const QColor &color);
    // The conversation with one person; none without a user id or an app id.
    static ViewController *ZVCommunicationWithUerId(const QString &userId, const QString &name,
                                                    const QString &photo, const QString &appId);
    // The saved records of these two: a stored group stays as it is, a person gets the name and the photo.
    static SMEncUser getSMuserWith(const QString &groupId, const QString &name);
    static SMEncUser getSMuserWith(const QString &userId, const QString &name, const QString &photo,
                                   const QString &appId);
    static void getChatWithCustomControllerWithAppID(const ServiceDeskChat &wish, QObject *context,
                                                     Opened success, Failed failure);
    // The service desk of an app's owner: its agents when it has one scene, else its scenes. One of the two
    // is called once; an app without a desk is a success without a screen.
    static void getCustomControllerBlockWithAppID(const QString &appId, const QColor &color, QObject *context,
                                                  Opened success, Failed failure);
    // Asks for that desk's scenes and drops the answer.
    static void ZVCommunicationEntitysWithAppID(const QString &appId, const QString &userId);
    // These agents as a list; none without a user.
    static ViewController *initWithTitle(const QString &title, const QString &sceneId,
                                         const QList<ServiceUser> &agents, const QString &appId);
    // Behind the tapped notification of a red packet: it counts as read, and the wallet opens.
    static void openRedEnvelope(const QString &messageId);

    // The screens of the lists; these stand in lists/ListScreens.cpp.
    static ViewController *ZVCommunicationWithChatTitle(const QString &title, const QColor &color,
                                                        double tabBarHeight, bool isNeedReturn);
    static ViewController *ZVlastContactsViewController(bool showTabBar, bool showNavigationBar);
    static ViewController *ZVContactsViewController(bool showTabBar, bool showNavigationBar);
    static ViewController *ZVAdListEntitys();

    // Asks for the reader's own name and photo, which his messages carry.
    static void getUserInfor();
    // "chatTime" and "lastChatContent" of the conversation that stands on top; empty when there is none.
    static QVariantMap isHaveMsgList();
    // Deletes the messages of all conversations that the lists show.
    static void clearMsgList();
    static QString getUniqueStrByUUID();
    static bool isNetworkEnabled();
    // Whether there is a user. If not, an alert says so.
    static bool checkIdentity();

private:
    // In lists/ListScreens.cpp too. Without conversations the list of agents loads its own.
    static ViewController *agentList(const SceneListModel &scene,
                                     const std::optional<QList<SMEncUser>> &conversations = {});
    static ViewController *sceneList(const QColor &color, const QList<SceneListModel> &scenes,
                                     const QString &appId);
};
