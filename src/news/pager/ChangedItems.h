#pragma once

#include <core/records/Part.h>

// Items that were changed after they had been published: what the phone keeps of them is out of date.
namespace ChangedItems {

// Asks for the changes since the last time and forgets the kept articles and photo sets behind them, so that
// they are loaded again.
void synchronise(const Part &column);
void removeGalleryCachWithNewsId(const QString &newsId);

} // namespace ChangedItems
