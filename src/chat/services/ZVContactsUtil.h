#pragma once

#include <QColor>
#include <QPointer>
#include <kit/device/Location.h>

// The addresses of the chat's services, and what the app has told the chat about its place.
class ZVContactsUtil
{
public:
    static ZVContactsUtil &shareInstance();

    // An address is empty when the configuration lacks its host.
    static QString getScenesUrl() { return social("AppSceneQuerySV.svc/GetScenes"); }
    static QString getSCenesCustomer() { return social("MessageProxySV.svc/AssignAppServiceUser"); }
    static QString getSCenesUserData() { return social("AppSceneUserQuerySV.svc/GetSceneUser"); }
    static QString getRapidEntranceData() { return social("AppSceneUserQuerySV.svc/GetSceneUsersByIndex"); }
    static QString userIsCustom() { return social("AppSceneUserQuerySV.svc/GetSceneUserInfo"); }
    static QString getUserGroupListData() { return social("AppContactQuerySV.svc/GetAllFromContact"); }
    static QString addUserGroupList() { return social("AppContactQuerySV.svc/AddToContact"); }
    static QString deleteUserGroupList() { return social("AppContactQuerySV.svc/RemoveFromContact"); }
    static QString getNearUesrNumber() { return social("AppOnlineUserQuerySV.svc/GetOnlineUserCrossApp"); }
    static QString getTopicDataUrl() { return social("TopicQuerySV.svc/GetAllFromTopic"); }
    static QString getPresenterInfo() { return social("TopicQuerySV.svc/GetTopicUsers"); }
    static QString getGroupChatData() { return social("ChatQuery.svc/GetSquareHistoryChat"); }
    static QString getAdCustomInfo() { return social("MessageProxySV.svc/AssignServiceUser"); }
    static QString getPostUrl();
    static QString getDownLoadUrl();
    static QString getSendAdMessageUrl();
    static QString getAdCoinUrl();
    static QString getCreatAppUerUrl();
    static QString getOnLineFriends() { return getCreatAppUerUrl(); }
    static QString getUserPosition();
    // The host of the scenes, the groups and the people nearby.
    static QString chatHost();

    // For bars and accents; red-brown unless the app has given a colour other than white.
    QColor getSkinColor() const;
    // Asks anew where the phone is. The answer is read from `Location::lastPosition()`.
    void getLoaction();

    QString PORTAL_URL_Prefix;
    QColor color;
    double hight = 0; // of the app's bar, which the lists leave free at their bottom
    bool isNeedReturn = false;
    QPointer<Location> locManager;
    qint32 appType = 0; // 1 in this app

private:
    static QString social(const char *path);
};
