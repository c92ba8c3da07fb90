#pragma once

#include "MessageCell.h"

#include <chat/bubbles/records/MessageModel.h>

// The layout of a trade card: picture, title and description of the goods, with the shop's name below.
namespace TradeGoodsCell {

// The content is "title:::description:::name"; what is missing is empty.
MessageCell configCellWithMessage(const MessageModel &message);
void hiddenUserName(MessageCell &cell);
// Of six hexadecimal digits.
QColor getColor(const QString &digits);

} // namespace TradeGoodsCell
