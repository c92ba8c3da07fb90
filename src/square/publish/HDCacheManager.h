#pragma once

#include <QImage>

// The media files of each user, below "Files" among the documents. User ids and names are plain file names:
// they lead into no other folder. It keeps nothing, and works on any thread.
class HDCacheManager
{
public:
    enum FileType { Image, Audio, Video };
    static constexpr double jpegQuality = 0.1;

    static const HDCacheManager &sharedInstance();

    // The folder is there afterwards.
    QString getUserPathWithUserid(const QString &userId, FileType type) const;
    // Where `saveImage` puts a picture of this name.
    QString imagePath(const QString &imageName, const QString &userId) const;
    // The file's path; empty when nothing was written.
    QString saveImage(const QImage &image, const QString &imageName, const QString &userId) const;
    void deletePhotoByPath(const QString &path) const;
    QImage getImageWithPath(const QString &path) const;
};
