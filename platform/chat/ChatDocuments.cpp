/*
 * Builds the JSON documents of chat messages and the packets that carry them. The functions for
 * pictures, voices and mentions give only some members, which textDocument lays over those of a
 * plain text. The finished document goes into chatMessage or groupMessage, and both take sender
 * and message id from it for the envelope. documentIn goes the other way, from packet to document.
 */
#include "platform/chat/ChatDocuments.h"

#include "platform/chat/Directory.h"
#include "platform/painters/Sounds.h"
#include "platform/push/PushMessages.h"

#include <QJsonDocument>

namespace platform {

namespace {

// The document must already have "fromid" and "msgId", since the envelope repeats them.
Packet envelopeOf(const QJsonObject &document, const Packet &more)
{
    Packet packet{{"fromuid", document["fromid"].toString().toUtf8()},
                  {"msgid", document["msgId"].toString().toUtf8()},
                  {"appid", ownAppId().toUtf8()}};
    packet.insert(more);
    return packet;
}

QString servedFile(const World &world, const QString &name)
{
    return world.address("upload", "/Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetFile?fileURL=" + name);
}

} // namespace

QJsonObject documentIn(const Packet &packet)
{
    // JSON forbids raw line breaks inside a string, so they become escapes before parsing. This
    // also hits breaks between members, where an escape is no JSON: the document has to be written
    // on one line.
    const QString text = textOfBody(packet["msg"]).replace('\r', "\\r").replace('\n', "\\n");
    return QJsonDocument::fromJson(text.toUtf8()).object();
}

QJsonObject pictureMembers(const World &world, const QString &scene)
{
    return {{"type", PictureType}, {"message", servedFile(world, scene + "_960x640.jpg")}, {"soundtime", 0}};
}

QJsonObject voiceMembers(const World &world, const QString &sound)
{
    return {{"type", VoiceType},
            {"message", servedFile(world, sound + ".amr")},
            {"soundtime", secondsOfSound(sound)}};
}

QJsonObject mentionMembers(const QString &userId, const QString &name, const QString &text)
{
    // "end" is the index of the name's last character, as the @ stands at 0: in "@林晚舟 你好" the name
    // has 3 characters and ends at index 3.
    const QJsonObject mention{{"start", 0}, {"end", name.size()}, {"userId", userId}, {"userName", name}};
    return {{"message", '@' + name + ' ' + text},
            {"content", QJsonObject{{"mentions", QJsonArray{mention}}}}};
}

QJsonObject textDocument(const World &world, const Person &sender, const QString &text,
                         const QJsonObject &more)
{
    QJsonObject document{{"type", TextType},
                         {"userName", sender.name().isEmpty() ? "手机网友" : sender.name()},
                         {"iconPath", photoOf(world, sender)},
                         {"message", text},
                         {"fromid", sender.id},
                         {"msgId", newId().toUpper()},
                         {"soundtime", "0"},
                         {"date", QDateTime::currentSecsSinceEpoch()}};
    // Comes last so that further members win: a picture's "type" and "message" replace those of
    // the text.
    for (const QString &name : more.keys()) document[name] = more[name];
    return document;
}

Packet chatMessage(const QJsonObject &document)
{
    return envelopeOf(document, {{"xns", "XNS_CHAT_MSG"},
                                 {"cmd", "PUSH_MSG"},
                                 {"msgtype", "CHAT_MSG"},
                                 {"msg", wrappedObject(document)}});
}

// Unlike chatMessage, this sets no "xns", "cmd" or "msgtype", and the document goes through bodyOf
// instead of wrappedObject.
Packet groupMessage(const QJsonObject &document)
{
    return envelopeOf(document, {{"msg", bodyOf(jsonText(document))}});
}

} // namespace platform
