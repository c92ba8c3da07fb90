#pragma once

#include "OwnMessage.h"

#include <functional>
#include <optional>

class QImage;

// Makes messages of the pictures and voices that the reader sends. Whatever stands in the way is told to the
// reader, and gives no message.
namespace OwnFiles {

// The photo is read and encoded off the main thread, also when the app ends meanwhile.
void picture(ChatPartner &partner, const std::function<QImage()> &read, QObject *context,
             const std::function<void(const OwnMessage &)> &ready);
std::optional<OwnMessage> voice(ChatPartner &partner, const QByteArray &amr);

} // namespace OwnFiles
