#include "MessageModel.h"

#include <chat/store/ChatNames.h>

bool MessageModel::isPicture() const { return !isText && messageContent.startsWith(MessageMarks::picture); }

bool MessageModel::isVoice() const { return !isText && messageContent.startsWith(MessageMarks::voice); }
