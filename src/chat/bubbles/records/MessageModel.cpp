/*
 * Tells what kind of row a message is: a mark in its content goes before messageType, and unknown
 * types count as text.
 */
#include "MessageModel.h"

MessageKind MessageModel::kind() const
{
    const MessageKind marked = isText ? MessageKind::Text : MessageKinds::ofMarked(messageContent);
    if (marked != MessageKind::Text) return marked;
    switch (Type(messageType)) {
    case Goods:
        return MessageKind::Goods;
    case TradeCard:
        return MessageKind::TradeCard;
    case Received:
    case Own:
        break;
    }
    return MessageKind::Text;
}
