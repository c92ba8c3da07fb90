#pragma once

#include "AdActivation.h"

#include <session/ServiceLibrary.h>

// The transport to the advertising service.
namespace ZVADVNetEngine {

// Posts the JSON text for a reader with a credential, or for nobody. Answers once and later, unless the
// receiver is gone by then; the reply has bytes only when its status was 200.
void getContentFromURL(const QString &address, const QString &param, const AdReader &reader,
                       QObject *receiver, std::function<void(const LibraryReply &)> answer);

} // namespace ZVADVNetEngine
