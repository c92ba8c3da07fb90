#pragma once

#include <QDateTime>
#include <QFile>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <platform/painters/Pictures.h>

// Gives their paths, the newest first. Each is a point narrower than the one before, so that its size tells
// it.
inline QStringList fillAlbum(int count, const QSize &size = {400, 300})
{
    QStringList paths;
    for (int age = 0; age < count; ++age) {
        QFile file(u"%1/照片 #%2 100%.jpg"_s.arg(Files::album()).arg(age));
        const QImage scene = platform::Pictures::paint(QString::number(age), size - QSize(age, 0));
        if (file.open(QIODevice::WriteOnly) && file.write(Photos::jpeg(scene, 0.9)) > 0 && file.flush())
            file.setFileTime(QDateTime::currentDateTime().addDays(-age), QFile::FileModificationTime);
        paths += file.fileName();
    }
    return paths;
}
