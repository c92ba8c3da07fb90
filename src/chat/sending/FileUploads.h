#pragma once

#include "ZVPostMessageApi.h"

#include <QHash>
#include <functional>

struct OwnMessage;

// The files of pictures and voices on their way to the server, any number at once. Each is known by the id of
// its message.
class FileUploads : public QObject
{
    Q_OBJECT
public:
    // Gets the file's address, or none when the file has not arrived.
    using Ended = std::function<void(const QString &address)>;

    FileUploads();

    // A picture that is resent is what the store has kept of it: it is encoded anew, off the main thread.
    void start(const OwnMessage &message, const Ended &ended);
    bool isUnderWay(const QString &messageId) const { return m_underWay.contains(messageId); }

private:
    // An upload has ended, whatever these names say: its file lies there under this path, or did not arrive.
    void downImageWithUrl(QString path, const QString &messageId);
    void downLoagFailedWithMessageJid(const QString &messageId) { end(messageId, {}); }
    void end(const QString &messageId, const QString &address);

    ZVPostMessageApi m_uploader;
    QHash<QString, Ended> m_underWay; // by message id
};
