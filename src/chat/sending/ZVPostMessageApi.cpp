/*
 * Uploads message files and posts the replies to advertisements, all through one shared object. An
 * upload ends in a signal with the server path or in a failure notification, and both name the
 * message id so that a listener can match them. A reply to an advertisement reports only its
 * failure, under another notification.
 */
#include "ZVPostMessageApi.h"

#include <QFile>
#include <QFileInfo>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/ChatNames.h>
#include <core/uploads/FileServer.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/ServiceLibrary.h>

namespace {

void announceFailure(NotificationName name, const QString &messageId)
{
    NotificationCenter::instance().post(name, {}, {{u"messageId"_s, messageId}});
}

} // namespace

ZVPostMessageApi &ZVPostMessageApi::shareDefault()
{
    static ZVPostMessageApi shared;
    return shared;
}

qint64 ZVPostMessageApi::fileSizeAtPath(const QString &path) { return QFileInfo(path).size(); }

void ZVPostMessageApi::postBytes(const QByteArray &file, qint64 startPosition, qint32 messageType,
                                 const QString &messageId)
{
    // The start position is only passed on: the block holds the whole array and gives its full
    // size.
    const UploadBlock whole{ZVContactsUtil::getPostUrl(), u"nob"_s, file, startPosition, file.size()};
    FileServer::send(whole, UploadForm::whole(), this, [=, this](const UploadResult &result) {
        if (!result.isAccepted()) return announceFailure(Notifications::chatUploadFailed, messageId);
        Q_EMIT downImageWithUrl(result.path, messageType, messageId);
    });
}

void ZVPostMessageApi::ZVPostMessageData(const QString &path, qint64 startPosition, qint32 messageType,
                                         const QString &messageId)
{
    if (QFile file(path); file.open(QIODevice::ReadOnly))
        return postBytes(file.readAll(), startPosition, messageType, messageId);
    // Queued, so that the failure arrives after this call has returned, as the answer to a request
    // would.
    QMetaObject::invokeMethod(
        this, [messageId] { announceFailure(Notifications::chatUploadFailed, messageId); },
        Qt::QueuedConnection);
}

void ZVPostMessageApi::ZvPostAdMessageText(const QString &text, const QString &messageType,
                                           const QString &messageId, const QString &fromId,
                                           const QString &pictureAddress)
{
    const qint64 type = Values::integer(messageType);
    const bool isPicture = type == 2;
    // Both variants have four places in the same order: user, message, picture address or text,
    // type. The list of values below must keep that order. Type "2" fills "Pic" and leaves
    // "Content" blank; type "1" has no "Pic" and puts the text into "Content".
    const QString pattern = uR"({"dto": {"UserId" : "%@","MsgId" : "%@",)"_s +
                            (isPicture ? uR"("Pic" : "%@","Content" : "",)"_s : uR"("Content" : "%@",)"_s) +
                            uR"("MsgType" : %$}})"_s;
    const LibraryCall call{
        .address = ZVContactsUtil::getSendAdMessageUrl(),
        .body = JsonText::filled(
            pattern, {fromId, messageId, isPicture ? pictureAddress : text, QString::number(type)}),
        .withCredential = false};
    // Holds only the message id, which is all that the notification needs.
    call.send(this, [messageId](const LibraryReply &reply) {
        if (reply.status != 200) announceFailure(Notifications::adReplyFailed, messageId);
    });
}
