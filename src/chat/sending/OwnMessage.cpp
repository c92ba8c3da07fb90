#include "OwnMessage.h"

#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatTexts.h>

OwnMessage OwnMessage::ofText(const QString &text, const QList<SysPresenter> &mentions)
{
    return {ZVCommunicationApi::getUniqueStrByUUID(), ChatTime::now(), text, mentions};
}
