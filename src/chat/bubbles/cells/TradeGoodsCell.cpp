#include "TradeGoodsCell.h"

#include <kit/text/TextCut.h>

namespace TradeGoodsCell {

MessageCell configCellWithMessage(const MessageModel &message)
{
    constexpr qsizetype surelyTooLong = 200; // characters
    constexpr double widestName = 280;
    const auto part = [&](int number) {
        return TextCut::left(message.messageContent.section(u":::"_s, number, number), surelyTooLong)
            .simplified();
    };
    MessageCell cell;
    cell.kind = MessageCell::TradeCard;
    cell.messageId = message.messageGid;
    cell.time = message.messageTime;
    cell.cardPicture = message.chatUrl;
    cell.title = part(0);
    cell.description = part(1);
    cell.shopName = part(2);
    const double width =
        qMin(TextMeasurer::size(cell.shopName, {.pixelSize = 12}, 10'000).width(), widestName);
    cell.shopLabel = {20, 115, width, 15};
    cell.shopLine = {width + 25, 122, 290 - width, 2};
    return cell;
}

void hiddenUserName(MessageCell &cell) { cell.shopLabel = cell.shopLine = {}; }

QColor getColor(const QString &digits) { return QColor::fromRgb(digits.toUInt(nullptr, 16)); }

} // namespace TradeGoodsCell
