#pragma once

#include <session/ServiceLibrary.h>

class PresentUser;

// Asks a coin service for what belongs to the user. Without a user or a credential nothing is sent, and the
// answer is that of a call that failed; when the user has left meanwhile there is none.
void askForRecords(const PresentUser &user, const LibraryCall &call, QObject *receiver, LibraryAnswer answer);
