#pragma once

#include <functional>
#include <square/data/HDCoreDataHelper.h>

// Asks for the pages of the feed's lists and writes them into the post store. Each list has its cursor, the
// "packet", in the user defaults. A reply belongs to the list that asked, whatever is on display by then, and
// is stored also when the feed has gone.
namespace FeedPages {

enum Page { Newest = 0, Older = 1 };

// `ended` is told whether there was an answer, unless the context is gone. An error is none: it changes
// nothing.
void load(SquareMode mode, Page page, QObject *context, std::function<void(bool answered)> ended);

} // namespace FeedPages
