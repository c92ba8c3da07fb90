#include "ZVADVNetEngine.h"

void ZVADVNetEngine::getContentFromURL(const QString &address, const QString &param,
                                       const QString &authContent, QObject *receiver,
                                       std::function<void(const LibraryReply &)> answer)
{
    // Not the credential of the moment: a report names its reader, who may have changed since the tap.
    LibraryCall call{.address = address, .body = param, .withCredential = false};
    if (!authContent.isEmpty()) call.headers.emplaceBack("ApplicationContext", authContent.toUtf8());
    if (address.endsWith(u"ActivateAD")) call.headers.emplaceBack("User-Agent", "zenvo");
    call.send(receiver, std::move(answer));
}
