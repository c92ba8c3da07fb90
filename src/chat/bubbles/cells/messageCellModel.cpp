/*
 * Turns one message into the frames of its row, which is 320 points wide. An avatar operation
 * first fills in the avatar's picture and address and perhaps the sender's name; a layout then
 * places bubble and contents and ends in placeAvatar or standRight, which read what that first
 * step left. All of it gathers in m_cell. Label, picture, shape and the buttons count from the
 * bubble's corner, while avatar, failure mark, sound time and unread dot count from the row's.
 */
#include "messageCellModel.h"

#include <chat/bubbles/text/BubbleText.h>
#include <chat/store/ChatNames.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

constexpr double screenWidth = 320;
constexpr double tailWidth = 6;
constexpr double photoRim = 3;

} // namespace

// The message is held by reference, so it must live until the last layout is done.
messageCellModel::messageCellModel(const MessageModel &message, bool isGroupChat)
    : m_message(message), m_isGroupChat(isGroupChat)
{
    m_cell.messageId = message.messageGid;
    m_cell.time = message.messageTime;
}

// The name is cut before it is simplified, so that a huge one costs little. The early return
// leaves avatarPicture unset, and placeAvatar then gives no frame. A photo of one or two
// characters counts as no address, which leaves the built-in picture alone.
void messageCellModel::cellSetPhotoImageWith(const QString &photo, const QString &name)
{
    constexpr qsizetype surelyTooLong = 100; // characters
    m_senderName = TextCut::left(name, surelyTooLong).simplified();
    if (m_isGroupChat && photo.isNull() && name.isNull()) return;
    cellSetPhotoImageWithTwoIsCus(photo.size() > 2 ? photo : QString());
}

void messageCellModel::cellSetPhotoImageWithTwoIsCus(const QString &ownPhoto)
{
    m_cell.avatarAddress = ownPhoto;
    m_cell.avatarPicture = u"nob_user_header"_s;
}

void messageCellModel::setSystemInfoIcon()
{
    m_cell.avatarAddress.clear();
    m_cell.avatarPicture = u"ic_system_msg"_s;
}

void messageCellModel::setcellItemtype(bool isWelcome)
{
    m_cell.isWelcome = isWelcome;
    layOutText(BubbleText::plain(m_message.messageContent, isWelcome ? Qt::white : Qt::black));
}

void messageCellModel::drawCellWithMessage()
{
    layOutText(BubbleText::withMentions(m_message.messageContent, m_message.mentions));
}

// An own text 100 wide gets a bubble of 125 at 320 - 125 - 55 = 140. It ends at 265, 5 before the
// avatar, and a failure mark would stand at 110.
void messageCellModel::layOutText(const RichText &text)
{
    const QSizeF size = text.size() + QSizeF(25, 10);
    if (m_message.isOwn()) {
        setText(text, 10);
        setBubble({{screenWidth - size.width() - 55, 30}, size});
        return standRight(screenWidth - size.width() - 85);
    }
    setText(text, 15);
    setBubble({{55, m_isGroupChat ? 42.0 : 30.0}, size});
    placeAvatar(10, 30);
    nameSender();
}

void messageCellModel::setCellItemImage(const BubblePhoto &photo)
{
    m_cell.kind = MessageCell::Photo;
    m_cell.standsRight = true;
    if (photo.size.isEmpty()) {
        setBubble({145, 30, 125, 100});
        m_cell.shape.setRight(m_cell.shape.right() - 5); // as the others, it keeps off the avatar
        m_cell.awaitedPicture = photo.address;
    } else {
        // A photo of 100 by 50 gives a bubble of 130 by 70 at x 140 and a picture of 113 by 64.
        // setPhoto then makes the shape 125 wide, so it too ends at 265.
        const QSizeF size = fittedForBubble(photo.size) + QSizeF(30, 20);
        setBubble({{270 - size.width(), 30}, size});
        setPhoto(photo, {3, 3, size.width() - 17, size.height() - 6});
    }
    standRight(screenWidth - m_cell.bubble.width() - 75);
    // An address takes away the mark that standRight may just have set, so this must come after
    // it.
    if (!photo.address.isEmpty()) m_cell.failureMark = {};
}

void messageCellModel::downCellLoadImageWithUrl(const BubblePhoto &photo)
{
    m_cell.kind = MessageCell::Photo;
    const double top = m_isGroupChat ? 42 : 30;
    if (photo.size.isEmpty()) {
        setBubble({55, top, 125, 105});
        m_cell.awaitedPicture = photo.address;
    } else {
        const QSizeF size = fittedForBubble(photo.size) + QSizeF(30, 20);
        setBubble({{50, top}, size});
        setPhoto(photo, {15, 3, size.width() - 20, size.height() - 6});
    }
    placeAvatar(5, m_isGroupChat ? 25 : 30);
    nameSender();
}

double messageCellModel::beginVoice()
{
    constexpr qint64 longest = 60; // seconds; a peer may claim more
    constexpr qsizetype mostDigits = 3;
    m_cell.kind = MessageCell::Voice;
    m_cell.soundTime = TextCut::left(m_message.voiceSoundTime, mostDigits) + u'"';
    // Whole tens only: 47 seconds give 40, 75 give 60, and a negative number gives 0. The label
    // above still shows 75.
    return double(qBound(0, Values::integer(m_message.voiceSoundTime), longest) / 10 * 10);
}

void messageCellModel::setItermCellVoice()
{
    const double extra = beginVoice();
    // The bubble grows to the left: with 40 extra it starts at 155, is 110 wide and still ends at
    // 265.
    setBubble({195 - extra, 30, extra + 70, 40});
    m_cell.voiceButton = {extra + 25, 5, 40, 30};
    m_cell.soundTimeLabel = {175 - extra, 30, 20, 15};
    standRight(145 - 2 * extra);
}

void messageCellModel::downCellLoadVoiceWithUrl()
{
    const double extra = beginVoice();
    setBubble({55, m_isGroupChat ? 40.0 : 30.0, extra + 70, 40});
    m_cell.voiceButton = {7, 5, 40, 30};
    m_cell.soundTimeLabel = {extra + 128, 33, 20, 15};
    if (m_message.weidu == MessageMarks::unheard) m_cell.unreadDot = {extra + 128, 50, 10, 10};
    m_isGroupChat ? placeAvatar(5, 25) : placeAvatar(10, 30);
    nameSender();
}

void messageCellModel::downLoadItermCell(const BubblePhoto &photo)
{
    m_cell.kind = MessageCell::Goods;
    const bool hasText = !m_message.messageContent.isEmpty(), hasPage = !m_message.url.isEmpty();
    if (hasText) setText(BubbleText::plain(m_message.messageContent), 15);
    // Without a text this is 0. Text, link and picture stand below each other, 5 points apart when
    // all three are there.
    const double textHeight = m_cell.label.height();
    if (hasPage) m_cell.linkButton = {20, hasText ? textHeight + 10 : 5, 100, 15};
    const QSizeF picture = returnRect(photo.size, 190, 500);
    if (!picture.isEmpty()) {
        m_cell.photo = photo;
        m_cell.picture = {{20, textHeight + (hasPage ? 30 : 10)}, picture};
    }
    constexpr qsizetype surelyFillsLine = 100; // characters
    // Only the width is used, so the beginning of a long text will do. A picture 190 wide without
    // text needs 190 and gets a bubble of 220, with 20 before it and 10 behind.
    const double needed =
        getString(TextCut::left(m_message.messageContent, surelyFillsLine), photo.size).width();
    const double width = qMax(needed > 100 ? needed + 30 : 130, m_cell.label.right() + 5);
    setBubble({55, 30, width, textHeight + (hasPage ? 15 : 0) + picture.height() + 20});
    placeAvatar(5, 30);
}

void messageCellModel::configureWithSingInMessage()
{
    m_cell.kind = MessageCell::SignIn;
    setSystemInfoIcon();
    setText(BubbleText::signIn(m_message.messageContent), 15);
    setBubble({{55, 42}, m_cell.label.size() + QSizeF(25, 10)});
    placeAvatar(10, 30);
}

// A size without width or height gives 0 by 0. In a box of 125 by 105, a picture of 500 by 100
// becomes 125 by 25, and one of 60 by 40 stays as it is.
QSizeF messageCellModel::returnRect(const QSizeF &picture, double width, double height)
{
    if (picture.isEmpty()) return {0, 0};
    const bool fits = picture.width() <= width && picture.height() <= height;
    return fits ? picture : picture.scaled(width, height, Qt::KeepAspectRatio);
}

QSizeF messageCellModel::getString(const QString &text, const QSizeF &picture)
{
    const QSizeF words = text.isEmpty() ? QSizeF(0, 0) : TextMeasurer::size(text, {.pixelSize = 15}, 195);
    const QSizeF fitted = returnRect(picture, words.width() > 180 ? words.width() : 190, 500);
    return {fitted.isEmpty() ? words.width() + 10 : qMax(words.width(), fitted.width()),
            words.height() + 15 + fitted.height()};
}

// Resets the shape to the whole frame, so setPhoto, which narrows it, has to come afterwards.
void messageCellModel::setBubble(const QRectF &frame)
{
    m_cell.bubble = frame;
    m_cell.shape = {{}, frame.size()};
}

void messageCellModel::setText(const RichText &text, double x)
{
    m_cell.text = text;
    m_cell.label = {{x, 5}, text.size()};
}

// The bubble is an even rim round its picture.
void messageCellModel::setPhoto(const BubblePhoto &photo, const QRectF &frame)
{
    m_cell.photo = photo;
    m_cell.picture = frame;
    const QMarginsF tail = m_cell.standsRight ? QMarginsF(0, 0, tailWidth, 0) : QMarginsF(tailWidth, 0, 0, 0);
    m_cell.shape = frame + (tail + photoRim);
}

// The test is why the avatar operation goes first: called after the layout, it would leave the row
// without a frame for its avatar.
void messageCellModel::placeAvatar(double x, double y)
{
    if (!m_cell.avatarPicture.isEmpty()) m_cell.avatar = {x, y, 40, 40};
}

void messageCellModel::standRight(double failureMarkX)
{
    m_cell.standsRight = true;
    placeAvatar(270, 30);
    if (!m_message.isSendScuess && !m_message.isUnderWay) m_cell.failureMark = {failureMarkX, 25, 20, 20};
}

void messageCellModel::nameSender()
{
    if (m_isGroupChat) m_cell.senderName = m_senderName;
}
