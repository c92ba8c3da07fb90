#pragma once

#include <chat/bubbles/cells/ConversationLook.h>
#include <chat/bubbles/cells/MessageCell.h>
#include <chat/bubbles/records/MessageModel.h>

// Which layout a message gets in its conversation, whose avatar it has, and how high its row is.
namespace RowCell {

MessageCell of(const MessageModel &message, const ConversationLook &look, bool isFirstRow);
// The height of a text in its label.
double getCellHeight(const QString &text);
// What a row of goods needs for its label and its picture.
double getString(const QSizeF &label, const QSizeF &picture);

} // namespace RowCell
