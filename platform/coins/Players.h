#pragma once

#include "platform/coins/Ledger.h"

namespace platform {

// Readers who win coins every day, so that ranking and ticker are never empty. Most of them also comment;
// none has an account.
namespace Players {

// What they have won long ago, yesterday and the day before. Each time some move up and others down.
QList<Ledger::Transfer> winnings();
// "" for anybody else.
QString nameOf(const QString &userId);

} // namespace Players

} // namespace platform
