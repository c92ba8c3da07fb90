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

OwnMessage OwnMessage::ofFile(Kind kind, const QByteArray &file, const QString &storedText)
{
    OwnMessage message = ofText(storedText);
    message.kind = kind;
    message.file = file;
    return message;
}

OwnMessage OwnMessage::again(const ChatPartner &partner, const MessageModel &row)
{
    OwnMessage message{.id = row.messageGid, .text = row.messageContent, .isResent = true};
    if (row.isVoice()) {
        message.kind = Voice;
        const QByteArray sound = StoredVoice(partner, row.messageGid).sound();
        if (Amr::isAmr(sound)) message.file = sound;
    } else if (row.isPicture() || !row.imagePhoto.isEmpty()) {
        message.kind = Picture;
        message.file = row.imagePhoto;
    }
    return message;
}

int OwnMessage::seconds() const { return RecordedVoice::soundTime(file); }

QString OwnMessage::msgType() const
{
    return MessageMarks::own + (kind == Voice ? QString::number(seconds()) : QString());
}

QString OwnMessage::preview() const
{
    if (kind == Text) return ChatPreview::of(text);
    return kind == Voice ? ChatPreview::voice() : ChatPreview::picture();
}
