/*
 * Makes PNG bytes either from the app's icon or from a picture that ImageStore fetches, with the
 * decoding and stretching left to inBackground.
 */
#include "ShareIcon.h"

#include <core/formats/CommUtils.h>
#include <core/widgets/Pictures.h>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>

namespace {

QByteArray asPng(const QByteArray &bytes, const QSize &size)
{
    const QImage picture = QImage::fromData(bytes);
    if (picture.isNull()) return {};
    // A default QSize is -1 by -1 and so invalid, which keeps the picture's own size.
    return Photos::png(size.isValid() ? CommUtils::imageWithImageSimple(picture, size) : picture);
}

} // namespace

void ShareIcon::load(QObject *context, std::function<void(const QByteArray &)> done) const
{
    if (address.isEmpty()) return inBackground([] { return Pictures::png(u"icon-57"_s); }, context, done);
    // Captured by value, since this ShareIcon may be gone when the bytes arrive.
    ImageStore::instance().fetch(
        address, context, [size = stretchedTo, context, done](const QByteArray &bytes) {
            inBackground([bytes, size] { return asPng(bytes, size); }, context, done);
        });
}
