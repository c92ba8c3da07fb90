#pragma once

#include "platform/accounts/People.h"
#include "platform/push/PushWire.h"

namespace platform {

// What a phone writes for a text; further members are added, or take the place of these.
QJsonObject textDocument(const World &world, const Person &sender, const QString &text,
                         const QJsonObject &more = {});
// The document on its way to one user, or to a group, from whom it names.
Packet chatMessage(const QJsonObject &document);
Packet groupMessage(const QJsonObject &document);

} // namespace platform
