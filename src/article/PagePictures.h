#pragma once

#include <QStringList>

namespace PagePictures {

// The addresses of an article's pictures, in the order of its markup. Pictures that only decorate the page
// (their "alt" is "zv") and those without "data-src" do not count.
QStringList imageHtml(const QString &markup);

} // namespace PagePictures
