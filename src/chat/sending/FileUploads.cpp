/*
 * Uploads the files of pictures and voices and gives each caller the address, or an empty one on
 * failure; a signal reports success, a notification reports failure, and both meet in end under
 * the message id.
 */
#include "FileUploads.h"

#include "OwnMessage.h"

#include <chat/services/ZVContactsUtil.h>
#include <kit/Background.h>
#include <kit/look/Photos.h>

FileUploads::FileUploads()
{
    connect(
        &m_uploader, &ZVPostMessageApi::downImageWithUrl, this,
        [this](const QString &path, qint32, const QString &messageId) { downImageWithUrl(path, messageId); });
    NotificationCenter::instance().observe(
        Notifications::chatUploadFailed, this, [this](const Notification &posted) {
            downLoagFailedWithMessageJid(posted.userInfo.value(u"messageId"_s).toString());
        });
}

void FileUploads::start(const OwnMessage &message, const Ended &ended)
{
    // Entered before anything is posted, because an empty file fails at once and must find its
    // callback.
    m_underWay.insert(message.id, ended);
    const bool isPicture = message.kind == MessageKind::Picture;
    const auto post = [this, id = message.id, isPicture](const QByteArray &file) {
        if (file.isEmpty()) return downLoagFailedWithMessageJid(id);
        m_uploader.postBytes(file, 0, isPicture ? ZVPostMessageApi::Picture : ZVPostMessageApi::Voice, id);
    };
    if (!isPicture || !message.isResent) return post(message.file);
    inBackground([stored = message.file] { return Photos::jpeg(Photos::decoded(stored), 1); }, this, post);
}

void FileUploads::downImageWithUrl(QString path, const QString &messageId)
{
    end(messageId, ZVContactsUtil::getDownLoadUrl() + path.remove(u'\\'));
}

void FileUploads::end(const QString &messageId, const QString &address)
{
    // Taken out before the call, so a second report for the same id finds an empty function and
    // does nothing.
    if (const Ended ended = m_underWay.take(messageId)) ended(address);
}
