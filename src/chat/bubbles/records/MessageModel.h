#pragma once

#include "SysPresenter.h"

#include <QByteArray>
#include <chat/store/MessageKind.h>

// One row of a conversation. A null text is one that the row does not have.
struct MessageModel
{
    enum Type : qint32 { Received = 1, Own = 2, Goods = 4, TradeCard = 60 };
    static constexpr qint64 welcomeTag = 1;

    bool isOwn() const { return messageType == Own; }
    MessageKind kind() const;
    bool isPicture() const { return kind() == MessageKind::Picture; }
    bool isVoice() const { return kind() == MessageKind::Voice; }
    bool operator==(const MessageModel &) const = default;

    QString messageContent = {}; // the text; "[image]" for a picture, "base64" for a voice
    bool isText = false;         // somebody's words, also when they begin like a picture or a voice
    qint32 messageType = 0;      // a Type; 0 counts as received
    QString messageFromUserName = {};
    QString messageFromUserPhoto = {};
    QString messageFromUserId = {};
    // An own picture or that of goods, as the bytes of its file. The table decodes it, off the main thread.
    QByteArray imagePhoto = {};
    QByteArray Voicedata = {};        // an own voice in a group
    QString messageTime = {};         // the header above the row
    QString messageDelegateTime = {}; // seconds since 1970
    bool isSendScuess = false;
    bool isUnderWay = false; // not yet delivered, but no failure either
    QString messageGid = {};
    qint64 tag = 0;
    QString url = {};            // the page of a card or an advertisement
    QString weidu = {};          // MessageMarks::unheard, until a received voice was played
    QString chatUrl = {};        // of a picture, a voice, or a trade card's picture
    QString voiceSoundTime = {}; // whole seconds
    QList<SysPresenter> mentions = {};
};
