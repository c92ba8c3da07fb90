#pragma once

#include "platform/server/Services.h"

namespace platform {

// The article page as the app and a browser show it; without pictures their places stay grey.
QString articlePage(const World &world, const Item &item, bool withPictures);
// What an article says, without any markup.
QString plainText(const Item &item);
// A page of the platform with a title and a body of HTML.
QString plainPage(const QString &title, const QString &body);
QString pageTemplate(const QString &name);

} // namespace platform
