#pragma once

#include <QObject>
#include <QStringList>
#include <functional>

namespace PagePictures {

// The addresses of an article's pictures, in the order of its markup. Pictures that only decorate the page
// (their "alt" is "zv") and those without "data-src" do not count.
QStringList imageHtml(const QString &markup);

// The same off the main thread; the answer never reaches a context that is gone.
void find(const QString &markup, QObject *context, std::function<void(const QStringList &)> found);

} // namespace PagePictures
