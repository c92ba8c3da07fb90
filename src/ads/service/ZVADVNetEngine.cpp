#include "ZVADVNetEngine.h"

void ZVADVNetEngine::getContentFromURL(const QString &address, const QString &param, const AdReader &reader,
                                       QObject *receiver, std::function<void(const LibraryReply &)> answer)
{
    const bool isSigned = !reader.authContent.isEmpty();
    LibraryCall call{.address = address, .body = param, .withCredential = isSigned && reader.isPresentUser()};
    // The reader may have changed since the tap, and no other session may speak for the former one.
    if (isSigned && !call.withCredential)
        call.headers.emplaceBack("ApplicationContext", reader.authContent.toUtf8());
    if (address.endsWith(u"ActivateAD")) call.headers.emplaceBack("User-Agent", "zenvo");
    call.send(receiver, std::move(answer));
}
