#pragma once

#include <core/records/AdNews.h>
#include <functional>

class QObject;

// The pictures of advertisements as files. Only what decodes counts as a picture, and only that is kept.
namespace AdPictures {

// Gets the file, or an empty text when the picture cannot be had; dropped when its context is gone.
using Done = std::function<void(const QString &file)>;

void download(const AdNews &offer, QObject *context, Done done);
// The same, and it goes into the cache under the advertisement's id.
void downloadAndKeep(const AdNews &offer, QObject *context, Done done);
// From that cache when it is there.
void cachedOrDownloaded(const AdNews &offer, QObject *context, Done done);

} // namespace AdPictures
