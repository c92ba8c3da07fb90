#pragma once

#include <chat/bubbles/cells/ConversationLook.h>
#include <chat/bubbles/records/MessageModel.h>
#include <chat/store/ChatRecords.h>

// From stored messages to rows, which get their time headers later. One with nothing to show gives none.
namespace StoredRows {

std::optional<MessageModel> of(const SMEncChat &message, const ConversationLook &look);
std::optional<MessageModel> of(const SMEncAdvChat &message);

// Mentions as a message stores them. What cannot be read holds none.
QString mentionsContent(const QList<SysPresenter> &mentions);
QList<SysPresenter> mentionsIn(const QString &content);

// "[图片]" or "[语音]"; of any other row its text, abridged.
QString summaryOf(const MessageModel &row);

} // namespace StoredRows
