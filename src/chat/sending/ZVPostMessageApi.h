#pragma once

#include <QObject>
#include <kit/NotificationCenter.h>

namespace Notifications {

// The file of a message has not reached the server. User info: "messageId".
inline constexpr NotificationName chatUploadFailed{"postDataFailed"};

} // namespace Notifications

// What a chat sends beside the push channel. Any number of calls may be under way; each is answered later,
// under its message id, and none is repeated.
class ZVPostMessageApi : public QObject
{
    Q_OBJECT
public:
    enum MessageType { Picture = 1, Voice = 2 };

    static ZVPostMessageApi &shareDefault();
    static qint64 fileSizeAtPath(const QString &path);

    // The whole file in one request. It ends with `downImageWithUrl`, or with `chatUploadFailed`.
    void postBytes(const QByteArray &file, qint64 startPosition, qint32 messageType,
                   const QString &messageId);
    // The same for a file on the disk; a missing one is a failure.
    void ZVPostMessageData(const QString &path, qint64 startPosition, qint32 messageType,
                           const QString &messageId);
    // Of type "2" it is the picture, of any other the text. Only a failure is told, by `adReplyFailed`.
    void ZvPostAdMessageText(const QString &text, const QString &messageType, const QString &messageId,
                             const QString &fromId, const QString &pictureAddress);

    QString imageUrl;

Q_SIGNALS:
    // The file of a message has been uploaded, a picture or a voice: it lies under this path on the server.
    void downImageWithUrl(const QString &path, qint32 messageType, const QString &messageId);
};
