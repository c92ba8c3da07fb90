#include "MessageModel.h"

MessageKind MessageModel::kind() const
{
    const MessageKind marked = isText ? MessageKind::Text : MessageKinds::ofMarked(messageContent);
    if (marked != MessageKind::Text) return marked;
    if (messageType == Goods) return MessageKind::Goods;
    return messageType == TradeCard ? MessageKind::TradeCard : MessageKind::Text;
}
