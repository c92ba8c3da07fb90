#pragma once

#include <session/ServiceLibrary.h>

// The calls around a payment, ready to be sent. A password leaves only as its digest.
namespace PaymentCalls {

// "Code" 0: the user has a trade password.
LibraryCall hasTradePassword(const QString &userId);
// The user's first one. "Code" 0: it is set.
LibraryCall setTradePassword(const QString &userId, const QString &password);
// "OwnerId" is who receives what is paid in that app.
LibraryCall payee(const QString &appId);

} // namespace PaymentCalls
