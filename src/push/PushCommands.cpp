// The commands that the app sends over the push channel.
#include "ZVMessageCenterApi.h"

int ZVMessageCenterApi::RegisterTokenAppId(const QString &appId, const QString &userId, const QString &token)
{
    return send({{"xns", "XNS_ROUTER"},
                 {"cmd", "REGISTER_TOKEN"},
                 {"userid", userId},
                 {"clienttype", "2"},
                 {"appid", appId},
                 {"token", token}});
}

int ZVMessageCenterApi::RemoveTokenAppId(const QString &appId, const QString &userId)
{
    return send({{"xns", "XNS_ROUTER"},
                 {"cmd", "REMOVE_TOKEN"},
                 {"userid", userId},
                 {"clienttype", "2"},
                 {"appid", appId}});
}

int ZVMessageCenterApi::SendMessageToUserid(const Letter &letter)
{
    return send({{"xns", "XNS_CHAT_MSG"},
                 {"cmd", "SEND_MSG"},
                 {"fromuid", letter.userId},
                 {"touid", letter.receiverId},
                 {"appid", letter.appId},
                 {"fromAppid", letter.fromAppId},
                 {"msgid", letter.messageId},
                 {"msg", letter.content}});
}

int ZVMessageCenterApi::SendAdMessageToUserid(const Letter &letter)
{
    return send({{"xns", "XNS_CHAT_MSG"},
                 {"cmd", "Business_Send_Msg"},
                 {"ProductType", "4"},
                 {"ProductSecondType", "2"},
                 {"fromuid", letter.userId},
                 {"touid", letter.receiverId},
                 {"appid", letter.appId},
                 {"fromAppid", letter.fromAppId},
                 {"msgid", letter.messageId},
                 {"msg", letter.content}});
}

int ZVMessageCenterApi::GetAllLinContactsToUserid(const QString &userId, const QString &appId)
{
    return send({{"xns", "XNS_CHAT_MSG"},
                 {"cmd", "GET_ONLINE_USER"},
                 {"fromuid", userId},
                 {"touid", "0"},
                 {"appid", appId}});
}

int ZVMessageCenterApi::GetGroupChatWithUserId(const QString &userId, const QString &squareId)
{
    return send(
        {{"xns", "XNS_SQUARE_MSG"}, {"cmd", "JOIN_SQUARE"}, {"userid", userId}, {"squareid", squareId}});
}

int ZVMessageCenterApi::QuitGroupChatWithUserId(const QString &userId, const QString &squareId)
{
    return send(
        {{"xns", "XNS_SQUARE_MSG"}, {"cmd", "QUIT_SQUARE"}, {"userid", userId}, {"squareid", squareId}});
}

int ZVMessageCenterApi::SendGroupChatWithUserid(const Letter &letter)
{
    return send({{"xns", "XNS_SQUARE_MSG"},
                 {"cmd", "SEND_MSG"},
                 {"userid", letter.userId},
                 {"squareid", letter.receiverId},
                 {"appid", letter.appId},
                 {"msgid", letter.messageId},
                 {"msg", letter.content}});
}
