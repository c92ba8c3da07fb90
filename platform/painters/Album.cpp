/*
 * Paints a fixed set of scenes and saves each as a JPEG in the given folder, which is made first
 * if needed.
 */
#include "platform/painters/Album.h"

#include "platform/painters/Pictures.h"

#include <QDir>
#include <algorithm>

namespace platform {

bool fillAlbum(const QString &folder)
{
    const QSize wide(1280, 960), tall(960, 1280);
    // Each name is both the scene to paint and the file's name, so names must differ or one photo
    // would overwrite another.
    const std::pair<QString, QSize> photos[] = {{"field-4", wide}, {"lane-7", tall},   {"plate-2", wide},
                                                {"night-5", wide}, {"face-9", tall},   {"forest-3", wide},
                                                {"sea-8", tall},   {"city-6", wide},   {"plate-11", wide},
                                                {"hills-1", wide}, {"night-10", tall}, {"sea-12", wide}};
    // Stops at the first failure; photos already written stay in the folder.
    return QDir().mkpath(folder) && std::ranges::all_of(photos, [&](const auto &photo) {
               const auto &[scene, size] = photo;
               return Pictures::paint(scene, size).save(u"%1/%2.jpg"_s.arg(folder, scene), "JPEG", 88);
           });
}

} // namespace platform
