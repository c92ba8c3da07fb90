#pragma once

#include "MessageCell.h"

#include <chat/bubbles/records/MessageModel.h>

// The layouts of every row but the trade card: from a message to frames, and nothing else, also where a name
// speaks of loading. Call one operation for the avatar and then one layout. Own rows stand right, all others
// left.
class messageCellModel
{
public:
    messageCellModel(const MessageModel &message, bool isGroupChat);
    const MessageCell &cell() const { return m_cell; }

    // A member of a group without photo and name has no avatar.
    void cellSetPhotoImageWith(const QString &photo, const QString &name);
    void cellSetPhotoImageWithTwoIsCus(const QString &ownPhoto);
    void setSystemInfoIcon();

    void setcellItemtype(bool isWelcome);
    // A text with mentions.
    void drawCellWithMessage();
    // An own picture and a received one. While the photo has no size, the bubble is empty.
    void setCellItemImage(const BubblePhoto &photo);
    void downCellLoadImageWithUrl(const BubblePhoto &photo);
    // An own voice and a received one.
    void setItermCellVoice();
    void downCellLoadVoiceWithUrl();
    // Goods, or a text with a page.
    void downLoadItermCell(const BubblePhoto &photo);
    void configureWithSingInMessage();

    // Fitted into a box, and never enlarged.
    static QSizeF returnRect(const QSizeF &picture, double width, double height);
    static QSizeF fittedForBubble(const QSizeF &picture) { return returnRect(picture, 125, 105); }
    // What a card of goods needs for its text and its picture.
    static QSizeF getString(const QString &text, const QSizeF &picture);

private:
    void layOutText(const RichText &text);
    void setBubble(const QRectF &frame);
    void setText(const RichText &text, double x);
    void setPhoto(const BubblePhoto &photo, const QRectF &frame);
    void placeAvatar(double x, double y);
    void standRight(double failureMarkX);
    void nameSender();
    // By how much a longer voice has a wider bubble.
    double beginVoice();

    const MessageModel &m_message;
    bool m_isGroupChat;
    QString m_senderName;
    MessageCell m_cell;
};
