#pragma once

#include "platform/push/PushWire.h"

#include <QJsonObject>
#include <QString>

namespace platform {

class World;

QString jsonText(const QJsonObject &document);
// In GB 18030, as the bodies of all messages.
QByteArray bodyOf(const QString &text);
QString textOfBody(const QByteArray &body);
// A document in the form in which phones read most of them: a text within two lists.
QByteArray wrapped(const QString &document);
QByteArray wrappedObject(const QJsonObject &document);

// A message of the platform itself, of a type such as "BUSI_MSG".
Packet platformMessage(const char *type, const QByteArray &body, const Packet &more = {});
// Sends it to every phone, and says so in the console's words.
QString pushToAll(World &world, const Packet &message);

} // namespace platform
