/*
 * Puts one check before a call is sent and another before its reply is passed on.
 */
#include "RecordsCall.h"

#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>

void askForRecords(const PresentUser &user, const LibraryCall &call, QObject *receiver, LibraryAnswer answer)
{
    if (user.id().isEmpty() || UserControl::applicationContext().isEmpty()) return answer({});
    // The user is kept by reference and has to outlive the call.
    call.send(receiver, [&user, answer = std::move(answer)](const LibraryReply &reply) {
        if (user.isStillThere()) answer(reply);
    });
}
