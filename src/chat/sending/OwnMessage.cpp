#include "OwnMessage.h"

#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>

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

QString OwnMessage::msgType() const
{
    return MessageMarks::own + (kind == Voice ? QString::number(seconds) : QString());
}

QString OwnMessage::preview() const
{
    if (kind == Text) return ChatPreview::of(text);
    return kind == Voice ? ChatPreview::voice() : ChatPreview::picture();
}
