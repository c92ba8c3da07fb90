#pragma once

#include <QVariantMap>
#include <chat/store/ChatRecords.h>
#include <optional>

class ViewController;

// What an opener tells the conversation screen.
struct ConversationSettings
{
    enum Style { Plain = 0, FromCustomerList = 1, ServiceDesk = 2 };

    // What every opener of a person, a service desk, the system or a group sets: the record and its scene.
    // Whether a group is this app's own is read from the record. At a desk the reader is the customer, unless
    // the opener says otherwise.
    static ConversationSettings of(const SMEncUser &conversation);
    static ConversationSettings of(const SMEncAdv &advertisement, bool isAdCustom);

    bool operator==(const ConversationSettings &) const = default;

    QString chatType = u"chatCom"_s; // "adChat" for an advertisement
    qint64 receiverData = 0;         // the id of an SMEncUser
    qint64 receiverAdData = 0;       // the id of an SMEncAdv
    QString sceneType;
    bool isGroupChatSameAppID = false;
    Style chatStyle = Plain;
    std::optional<QVariantMap> tradeInfo; // "url", "image", "title", "des"
    bool tradeChat = false;
    bool isCustomChat = false;
    bool isAdCustom = false;
    bool needHiddenKeyBoard = false; // no input bar
};

// The one place where the screen of a conversation is made. The caller shows it.
ViewController *conversationScreen(const ConversationSettings &settings);
