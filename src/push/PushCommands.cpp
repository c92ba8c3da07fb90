// The commands that the app sends over the push channel.
#include "ZVMessageCenterApi.h"

namespace {

QString text(const char *value) { return QString::fromLatin1(value); }

} // namespace

int ZVMessageCenterApi::registerToken(const QString &appId, const QString &userId, const QString &token)
{
    return send({{"xns", text("XNS_ROUTER")},
                 {"cmd", text("REGISTER_TOKEN")},
                 {"userid", userId},
                 {"clienttype", text("2")},
                 {"appid", appId},
                 {"token", token}});
}

int ZVMessageCenterApi::removeToken(const QString &appId, const QString &userId)
{
    return send({{"xns", text("XNS_ROUTER")},
                 {"cmd", text("REMOVE_TOKEN")},
                 {"userid", userId},
                 {"clienttype", text("2")},
                 {"appid", appId}});
}

int ZVMessageCenterApi::sendMessage(const Letter &letter)
{
    return send({{"xns", text("XNS_CHAT_MSG")},
                 {"cmd", text("SEND_MSG")},
                 {"fromuid", letter.userId},
                 {"touid", letter.receiverId},
                 {"appid", letter.appId},
                 {"fromAppid", letter.fromAppId},
                 {"msgid", letter.messageId},
                 {"msg", letter.content}});
}

int ZVMessageCenterApi::sendAdMessage(const Letter &letter)
{
    return send({{"xns", text("XNS_CHAT_MSG")},
                 {"cmd", text("Business_Send_Msg")},
                 {"ProductType", text("4")},
                 {"ProductSecondType", text("2")},
                 {"fromuid", letter.userId},
                 {"touid", letter.receiverId},
                 {"appid", letter.appId},
                 {"fromAppid", letter.fromAppId},
                 {"msgid", letter.messageId},
                 {"msg", letter.content}});
}

int ZVMessageCenterApi::getAllLinContacts(const QString &userId, const QString &appId)
{
    return send({{"xns", text("XNS_CHAT_MSG")},
                 {"cmd", text("GET_ONLINE_USER")},
                 {"fromuid", userId},
                 {"touid", text("0")},
                 {"appid", appId}});
}

int ZVMessageCenterApi::getGroupChat(const QString &userId, const QString &squareId)
{
    return send({{"xns", text("XNS_SQUARE_MSG")},
                 {"cmd", text("JOIN_SQUARE")},
                 {"userid", userId},
                 {"squareid", squareId}});
}

int ZVMessageCenterApi::quitGroupChat(const QString &userId, const QString &squareId)
{
    return send({{"xns", text("XNS_SQUARE_MSG")},
                 {"cmd", text("QUIT_SQUARE")},
                 {"userid", userId},
                 {"squareid", squareId}});
}

int ZVMessageCenterApi::sendGroupChat(const Letter &letter)
{
    return send({{"xns", text("XNS_SQUARE_MSG")},
                 {"cmd", text("SEND_MSG")},
                 {"userid", letter.userId},
                 {"squareid", letter.receiverId},
                 {"appid", letter.appId},
                 {"msgid", letter.messageId},
                 {"msg", letter.content}});
}
