#pragma once

#include <QObject>
#include <chat/store/ChatRecords.h>
#include <optional>
#include <session/ZVMessageEntity.h>

namespace ChatSavers {

// What a reader and an advertisement's agent write to each other.
void advertisementReply(const ZVMessageEntity &message);
// An advertisement itself. Answers its row when that is new; it has its picture's address, not yet the
// picture.
std::optional<SMEncAdvChat> advertisement(const ZVMessageEntity &message);
// Loads the picture that the row lacks, saves it there, and tells the conversation if that is open.
void advertisementPicture(const SMEncAdvChat &row, QObject *context);
// The notice of a red packet: a conversation without messages, and a notification of the phone.
void redPacket(const ZVMessageEntity &message);

} // namespace ChatSavers
