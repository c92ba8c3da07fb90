#pragma once

#include "platform/news/Content.h"
#include "platform/server/Theme.h"

namespace platform {

// The article page as the app and a browser show it; without pictures their places stay grey.
QString articlePage(const World &world, const Item &item, bool withPictures);
// What an article says, without any markup.
QString plainText(const Item &item);

} // namespace platform
