/*
 * Builds the bodies and packets of push messages and sends them to the audience. An object becomes
 * compact JSON text, is put within two lists and is then encoded in GB 18030; textOfBody decodes
 * such bytes again.
 */
#include "platform/push/PushMessages.h"

#include "platform/push/PushService.h"
#include "platform/server/World.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QStringDecoder>
#include <QStringEncoder>

namespace platform {

QString jsonText(const QJsonObject &document)
{
    return QString::fromUtf8(QJsonDocument(document).toJson(QJsonDocument::Compact));
}

QByteArray bodyOf(const QString &text)
{
    QStringEncoder encoder("GB18030");
    return encoder.encode(text);
}

QString textOfBody(const QByteArray &body)
{
    QStringDecoder decoder("GB18030");
    return decoder(body);
}

QByteArray wrapped(const QString &document)
{
    QJsonArray body;
    // The document goes in as a string, not as an object: {"num":1} becomes [["{\"num\":1}"]].
    body.append(QJsonArray{document});
    return bodyOf(QString::fromUtf8(QJsonDocument(body).toJson(QJsonDocument::Compact)));
}

QByteArray wrappedObject(const QJsonObject &document) { return wrapped(jsonText(document)); }

Packet platformMessage(const char *type, const QByteArray &body, const Packet &more)
{
    Packet packet{
        {"xns", "XNS_CLIENT_MSG"}, {"cmd", "PUSH_MSG"}, {"fromuid", "0"}, {"msgtype", type}, {"msg", body}};
    // A field in "more" replaces one of the same name above.
    packet.insert(more);
    return packet;
}

QString pushToAll(World &world, const Packet &message)
{
    world.push.send(message);
    // Counts the users addressed, who may be away while their messages wait.
    return u"sent to %1 users"_s.arg(world.push.audience().size());
}

} // namespace platform
