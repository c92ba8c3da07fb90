#pragma once

#include "BubblePictures.h"

#include <QRectF>
#include <core/writing/text/RichText.h>

// One row ready to be drawn, on a screen 320 points wide. A part with an empty frame is not shown. The frames
// of label, picture and buttons count from the bubble's corner, all others from the row's.
struct MessageCell
{
    Q_GADGET
    QML_VALUE_TYPE(messageCell)
    Q_PROPERTY(QString messageId MEMBER messageId)
    Q_PROPERTY(double height MEMBER height)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(QString senderName MEMBER senderName)
    Q_PROPERTY(QRectF avatar MEMBER avatar)
    Q_PROPERTY(QString avatarAddress MEMBER avatarAddress)
    Q_PROPERTY(QString avatarPicture MEMBER avatarPicture)
    Q_PROPERTY(QRectF bubble MEMBER bubble)
    Q_PROPERTY(QRectF shape MEMBER shape)
    Q_PROPERTY(bool standsRight MEMBER standsRight)
    Q_PROPERTY(bool isWelcome MEMBER isWelcome)
    Q_PROPERTY(QRectF failureMark MEMBER failureMark)
    Q_PROPERTY(RichText text MEMBER text)
    Q_PROPERTY(QRectF label MEMBER label)
    Q_PROPERTY(QRectF linkButton MEMBER linkButton)
    Q_PROPERTY(BubblePhoto photo MEMBER photo)
    Q_PROPERTY(QRectF picture MEMBER picture)
    Q_PROPERTY(QString awaitedPicture MEMBER awaitedPicture)
    Q_PROPERTY(QRectF voiceButton MEMBER voiceButton)
    Q_PROPERTY(QString soundTime MEMBER soundTime)
    Q_PROPERTY(QRectF soundTimeLabel MEMBER soundTimeLabel)
    Q_PROPERTY(QRectF unreadDot MEMBER unreadDot)
    Q_PROPERTY(bool isPicture READ isPicture)
    Q_PROPERTY(bool isVoice READ isVoice)
    Q_PROPERTY(bool isTradeCard READ isTradeCard)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString description MEMBER description)
    Q_PROPERTY(QString cardPicture MEMBER cardPicture)
    Q_PROPERTY(QString shopName MEMBER shopName)
    Q_PROPERTY(QRectF shopLabel MEMBER shopLabel)
    Q_PROPERTY(QRectF shopLine MEMBER shopLine)
public:
    enum Kind { Words, Photo, Voice, Goods, SignIn, TradeCard };

    bool isPicture() const { return kind == Photo; }
    bool isVoice() const { return kind == Voice; }
    bool isTradeCard() const { return kind == TradeCard; }
    bool operator==(const MessageCell &) const = default;

    Kind kind = Words;
    QString messageId;
    double height = 0;
    QString time;
    QString senderName;
    QRectF avatar;
    QString avatarAddress;
    QString avatarPicture; // one of the app's named pictures, until the address has given one

    QRectF bubble;
    QRectF shape; // what is painted of it, with the tail
    bool standsRight = false;
    bool isWelcome = false; // a grey plate in place of the bubble
    QRectF failureMark;

    RichText text;
    QRectF label;
    QRectF linkButton;

    BubblePhoto photo;
    QRectF picture;
    QString awaitedPicture; // the address of one that is not on the disk yet

    QRectF voiceButton;
    QString soundTime;
    QRectF soundTimeLabel;
    QRectF unreadDot;

    // Of a trade card, which has no bubble.
    QString title, description, cardPicture, shopName;
    QRectF shopLabel, shopLine;
};
