/*
 * Keeps a task's picture as a PNG file whose path follows from the task's identifier alone, so
 * that looking it up and storing it meet at the same place without an index. A fetch converts and
 * writes the bytes in the background, and reports back only after a successful write.
 */
#include "TaskPictures.h"

#include <core/formats/Money.h>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

namespace {

// The identifier comes from outside: one that is no plain name must not lead to another folder.
QString keptPath(const QString &identifier)
{
    constexpr qsizetype longestName = 100;
    const bool isPlain = identifier.size() <= longestName && Files::safeName(identifier) == identifier;
    return u"%1/%2.png"_s.arg(Files::documents(), isPlain ? identifier : Money::md5HexDigest(identifier));
}

} // namespace

namespace TaskPictures {

QString file(const EarnTask &task)
{
    const QString path = keptPath(task.m_Item1);
    return Photos::sizeOf(path).isEmpty() ? QString() : path;
}

void fetch(const EarnTask &task, QObject *context, std::function<void()> kept)
{
    // The path is worked out now and copied, as the task is only a reference that may be gone when
    // the bytes arrive.
    const auto keep = [=, path = keptPath(task.m_Item1)](const QByteArray &bytes) {
        if (bytes.isEmpty()) return;
        const auto write = [=] {
            const QByteArray png = Photos::png(Photos::decoded(bytes, Photos::screenSize()));
            return !png.isEmpty() && Files::replace(path, png);
        };
        inBackground(write, context, [kept](bool written) {
            if (written) kept();
        });
    };
    ImageStore::instance().fetch(task.m_Item3, context, keep);
}

} // namespace TaskPictures
