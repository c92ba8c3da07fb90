#include "platform/chat/ChatDocuments.h"

#include "platform/chat/Directory.h"
#include "platform/push/PushMessages.h"

namespace platform {

namespace {

Packet envelopeOf(const QJsonObject &document, const Packet &more)
{
    Packet packet{{"fromuid", document["fromid"].toString().toUtf8()},
                  {"msgid", document["msgId"].toString().toUtf8()},
                  {"appid", ownAppId().toUtf8()}};
    packet.insert(more);
    return packet;
}

} // namespace

QJsonObject textDocument(const World &world, const Person &sender, const QString &text,
                         const QJsonObject &more)
{
    QJsonObject document{{"type", 1},
                         {"userName", sender.name().isEmpty() ? "手机网友" : sender.name()},
                         {"iconPath", photoOf(world, sender)},
                         {"message", text},
                         {"fromid", sender.id},
                         {"msgId", newId().toUpper()},
                         {"soundtime", "0"},
                         {"date", QDateTime::currentSecsSinceEpoch()}};
    for (const QString &name : more.keys()) document[name] = more[name];
    return document;
}

Packet chatMessage(const QJsonObject &document)
{
    return envelopeOf(document, {{"xns", "XNS_CHAT_MSG"},
                                 {"cmd", "PUSH_MSG"},
                                 {"fromAppid", ownAppId().toUtf8()},
                                 {"msgtype", "CHAT_MSG"},
                                 {"msg", wrappedObject(document)}});
}

Packet groupMessage(const QJsonObject &document)
{
    return envelopeOf(document, {{"msg", bodyOf(jsonText(document))}});
}

} // namespace platform
