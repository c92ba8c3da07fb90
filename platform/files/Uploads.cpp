/*
 * Stores uploaded files under one folder, each named by its id. Reading, measuring and writing all
 * turn the outside path into a file name through the same check.
 */
#include "platform/files/Uploads.h"

#include "platform/server/Values.h"
#include "platform/server/World.h"

#include <QRegularExpression>

namespace platform {

// The temporary folder is created while m_folder is being initialised, so m_temporary must stay
// declared before m_folder.
Uploads::Uploads(World &world)
    : m_folder((world.dataFolder.isEmpty() ? m_temporary.emplace().path() : world.dataFolder) + "/uploads")
{
}

QString Uploads::newPath() { return "/uploads/" + newId(); }

// Paths come from outside: any but one of our own form has no file.
QString Uploads::fileOf(const QString &path) const
{
    // Unlike "$", "\z" does not accept a line break at the end.
    static const QRegularExpression ours("^/uploads/([0-9a-f-]{36})\\z");
    const auto match = ours.match(path);
    return match.hasMatch() ? m_folder.filePath(match.captured(1)) : QString();
}

bool Uploads::write(const QString &path, qint64 position, const QByteArray &bytes)
{
    QFile file(fileOf(path));
    // ReadWrite keeps the bytes already there, so a file can be written block by block.
    return QDir().mkpath(m_folder.path()) && file.open(QIODevice::ReadWrite) && file.seek(position) &&
           file.write(bytes) == bytes.size() && file.flush();
}

std::optional<qint64> Uploads::size(const QString &path) const
{
    const QFileInfo file(fileOf(path));
    return file.isFile() ? std::optional(file.size()) : std::nullopt;
}

std::optional<QByteArray> Uploads::bytes(const QString &path) const
{
    QFile file(fileOf(path));
    return size(path) && file.open(QIODevice::ReadOnly) ? std::optional(file.readAll()) : std::nullopt;
}

} // namespace platform
