#pragma once

#include <QDir>
#include <QTemporaryDir>

#include <optional>

namespace platform {

class World;

// The files that people have sent, in the data folder's "uploads". Their paths are the platform's making.
class Uploads
{
public:
    static constexpr qint64 mostBytes = 20 * 1024 * 1024;

    explicit Uploads(World &world);

    // Where a new file can be written: "/uploads/" and an id.
    static QString newPath();
    bool write(const QString &path, qint64 position, const QByteArray &bytes);
    // Nothing for a path that no upload has.
    std::optional<qint64> size(const QString &path) const;
    std::optional<QByteArray> bytes(const QString &path) const;

private:
    QString fileOf(const QString &path) const;

    std::optional<QTemporaryDir> m_temporary; // for a platform without a data folder
    QDir m_folder;
};

} // namespace platform
