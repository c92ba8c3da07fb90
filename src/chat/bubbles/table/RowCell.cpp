/*
 * Turns a stored message into a finished table row with avatar, layout and height. A trade card
 * outside an advertisement takes a short way of its own through tradeCard(). Other messages first
 * have their text abridged, then chooseAvatar() and chooseLayout() fill one messageCellModel from
 * them. heightOf() reads the cell that comes out of that model, so it has to run last, and its
 * result is rounded up to a whole number.
 */
#include "RowCell.h"

#include <chat/bubbles/cells/TradeGoodsCell.h>
#include <chat/bubbles/cells/messageCellModel.h>
#include <chat/bubbles/text/BubbleText.h>
#include <chat/store/ChatNames.h>
#include <cmath>
#include <kit/storage/UserDefaults.h>
#include <kit/text/TextCut.h>

namespace RowCell {

namespace {

constexpr double tradeCardHeight = 130, voiceHeight = 85, pictureHeight = 175;
constexpr double aroundContent = 70;

void chooseAvatar(messageCellModel &cell, const MessageModel &message, const ConversationLook &look)
{
    if (message.isOwn()) {
        // An agent shows the agent photo just in talks with a person; in a group or an
        // advertisement the same reader appears with the ordinary chat photo.
        const bool asAgent = look.isAgent && look.kind == ConversationLook::Person;
        const QVariant photo =
            UserDefaults::standard().value(asAgent ? DefaultsKeys::agentPhoto : DefaultsKeys::chatPhoto);
        return cell.cellSetPhotoImageWithTwoIsCus(photo.toString());
    }
    if (look.kind == ConversationLook::System) return cell.setSystemInfoIcon();
    if (look.kind == ConversationLook::Group)
        return cell.cellSetPhotoImageWith(message.messageFromUserPhoto, message.messageFromUserName);
    // Without photosFromRows each received row shows the one photo of the peer, whatever photo its
    // message carries.
    const bool fromRow = look.photosFromRows && look.kind == ConversationLook::Person;
    cell.cellSetPhotoImageWith(fromRow ? message.messageFromUserPhoto : look.peerPhoto, {});
}

void layOutPicture(messageCellModel &cell, const MessageModel &message)
{
    // A received picture is taken from its address even when the message has bytes; the reader's
    // own prefers its bytes and falls back to the address.
    if (!message.isOwn()) return cell.downCellLoadImageWithUrl(BubblePhoto::ofAddress(message.chatUrl));
    const bool isLocal = !message.imagePhoto.isEmpty();
    cell.setCellItemImage(isLocal ? BubblePhoto::ofBytes(message.imagePhoto)
                                  : BubblePhoto::ofAddress(message.chatUrl));
}

void chooseLayout(messageCellModel &cell, const MessageModel &message, ConversationLook::Kind kind,
                  bool isFirstRow)
{
    const bool isGroup = kind == ConversationLook::Group;
    // The order of the tests decides here: a group message with mentions gets this layout whatever
    // its kind is.
    if (isGroup && !message.mentions.isEmpty()) return cell.drawCellWithMessage();
    if (kind == ConversationLook::Advertisement && !message.imagePhoto.isEmpty())
        return message.isOwn() ? layOutPicture(cell, message)
                               : cell.downLoadItermCell(BubblePhoto::ofBytes(message.imagePhoto));
    switch (message.kind()) {
    case MessageKind::Picture:
        return layOutPicture(cell, message);
    case MessageKind::Voice:
        return message.isOwn() ? cell.setItermCellVoice() : cell.downCellLoadVoiceWithUrl();
    case MessageKind::Text:
    case MessageKind::Goods:
    // A trade card comes this far only in an advertisement, because of() has already returned for
    // the others.
    case MessageKind::TradeCard:
        break;
    }
    if (kind == ConversationLook::System && !message.isOwn() &&
        BubbleText::tellsOfSignIn(message.messageContent))
        return cell.configureWithSingInMessage();
    if (!message.url.isEmpty() || !message.imagePhoto.isEmpty()) return cell.downLoadItermCell({});
    cell.setcellItemtype(isGroup && isFirstRow);
}

double heightOf(const MessageCell &cell, const MessageModel &message, bool isAdvertisement)
{
    if (cell.isVoice()) return voiceHeight;
    // Has to stand before the isPicture() test, which would leave the label out of the height.
    if (isAdvertisement && !message.imagePhoto.isEmpty()) {
        const QSizeF label = cell.label.isEmpty() ? QSizeF(0, getCellHeight({})) : cell.label.size();
        // A label 40 high under a picture fitted to 200 gives 200 + 40 + 50 + 60 = 350, unless the
        // bubble reaches lower.
        return qMax(getString(label, cell.photo.size) + 60, cell.bubble.bottom());
    }
    if (cell.isPicture()) {
        const bool isStored = !cell.photo.address.isEmpty();
        return isStored ? messageCellModel::fittedForBubble(cell.photo.size).height() + aroundContent
                        : pictureHeight;
    }
    // A label 40 high makes a row of 110, or of 140 for goods in an advertisement.
    return cell.label.height() + (isAdvertisement && cell.kind == MessageCell::Goods ? 100 : aroundContent);
}

MessageCell tradeCard(const MessageModel &message, const ConversationLook &look)
{
    MessageCell cell = TradeGoodsCell::configCellWithMessage(message);
    if (look.tradeChat) TradeGoodsCell::hiddenUserName(cell);
    cell.height = tradeCardHeight;
    return cell;
}

} // namespace

MessageCell of(const MessageModel &whole, const ConversationLook &look, bool isFirstRow)
{
    const bool isAdvertisement = look.kind == ConversationLook::Advertisement;
    if (whole.kind() == MessageKind::TradeCard && !isAdvertisement) return tradeCard(whole, look);
    MessageModel message = whole;
    message.messageContent = TextCut::abridged(whole.messageContent);
    messageCellModel model(message, look.kind == ConversationLook::Group);
    chooseAvatar(model, message, look);
    chooseLayout(model, message, look.kind, isFirstRow);
    MessageCell cell = model.cell();
    cell.height = std::ceil(heightOf(cell, message, isAdvertisement));
    return cell;
}

double getCellHeight(const QString &text) { return BubbleText::plain(text).height(); }

double getString(const QSizeF &label, const QSizeF &picture)
{
    // A label 120 wide counts as 180 here, so a short text doesn't narrow the picture's frame.
    return messageCellModel::returnRect(picture, qMax(label.width(), 180.0), 500).height() + label.height() +
           50;
}

} // namespace RowCell
