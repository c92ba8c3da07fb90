#pragma once

#include "platform/accounts/People.h"
#include "platform/push/PushWire.h"

namespace platform {

enum DocumentType { TextType = 1, VoiceType = 2, PictureType = 3, GoodsType = 4, TradeCardType = 60 };

// What a phone has written into a packet, raw line breaks and all; empty when it cannot be read.
QJsonObject documentIn(const Packet &packet);

// The members that make a document one of the painters' pictures or sounds.
QJsonObject pictureMembers(const World &world, const QString &scene);
QJsonObject voiceMembers(const World &world, const QString &sound);
// Those of a text that begins by mentioning somebody.
QJsonObject mentionMembers(const QString &userId, const QString &name, const QString &text);

// What a phone writes for a text; further members are added, or take the place of these.
QJsonObject textDocument(const World &world, const Person &sender, const QString &text,
                         const QJsonObject &more = {});
// The document on its way to one user, or to a group, from whom it names. It names no app: so it is of the
// receiver's.
Packet chatMessage(const QJsonObject &document);
Packet groupMessage(const QJsonObject &document);

} // namespace platform
