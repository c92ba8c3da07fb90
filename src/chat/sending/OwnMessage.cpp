/*
 * Builds the messages that the reader sends, new or repeated. A file message starts as a text
 * message, which gives it its id and time, and then gets its kind and bytes. A repeated one is
 * rebuilt from its stored row and keeps the row's id.
 */
#include "OwnMessage.h"

#include <chat/bubbles/records/MessageModel.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>
#include <chat/voice/Amr.h>
#include <chat/voice/StoredVoice.h>
#include <chat/voice/VoiceRecorderBaseVC.h>

OwnMessage OwnMessage::ofText(const QString &text, const QList<SysPresenter> &mentions)
{
    return {ZVCommunicationApi::getUniqueStrByUUID(), ChatTime::now(), text, mentions};
}

OwnMessage OwnMessage::ofFile(MessageKind kind, const QByteArray &file, const QString &storedText)
{
    OwnMessage message = ofText(storedText);
    message.kind = kind;
    message.file = file;
    return message;
}

OwnMessage OwnMessage::again(const ChatPartner &partner, const MessageModel &row)
{
    // In an advertisement the picture stands beside the content.
    const MessageKind kind = row.imagePhoto.isEmpty() ? row.kind() : MessageKind::Picture;
    // The time stays empty here, and so does the text of a picture or a voice; only the id ties
    // the message to its row.
    OwnMessage message{.id = row.messageGid, .isResent = true, .kind = kind};
    switch (kind) {
    case MessageKind::Text:
        message.text = row.messageContent;
        break;
    case MessageKind::Picture:
        message.file = row.imagePhoto;
        break;
    case MessageKind::Voice:
        // Sound that is not AMR counts as lost: the file stays empty.
        if (const QByteArray sound = StoredVoice(partner, row.messageGid).sound(); Amr::isAmr(sound))
            message.file = sound;
        break;
    case MessageKind::Goods:
    case MessageKind::TradeCard:
        break; // the reader writes none
    }
    return message;
}

int OwnMessage::seconds() const { return RecordedVoice::soundTime(file); }

QString OwnMessage::msgType() const
{
    // A voice of 7 seconds gives the own mark followed by "7"; other kinds give the bare mark.
    return MessageMarks::own + (kind == MessageKind::Voice ? QString::number(seconds()) : QString());
}
