/*
 * Turns stored messages into the rows that a table shows. Both overloads of of() start from
 * bodyOf(), which fills the shared fields and unpacks voices and pictures by kind, and then read
 * the attributes whose meaning depends on the record type and the look. Mentions go to JSON and
 * back through a pair of functions, and summaryOf() shortens a finished row to a preview.
 */
#include "StoredRows.h"

#include <QBuffer>
#include <QImageReader>
#include <QJsonArray>
#include <QJsonDocument>
#include <chat/sending/Outbox.h>
#include <chat/store/ChatNames.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

// The same attribute also holds addresses and marks.
QByteArray pictureIn(const QString &base64)
{
    if (base64.isEmpty()) return {};
    QByteArray bytes = QByteArray::fromBase64(base64.toLatin1());
    QBuffer file(&bytes);
    // Base64 decoding skips characters it does not know, so an address would give bytes as well;
    // they count only when an image format is recognised in them.
    return QImageReader(&file).canRead() ? bytes : QByteArray();
}

// The content shrinks to the bare mark, and the rest becomes either image bytes or an address. A
// colon never occurs in Base64, so it tells the two apart.
void takePicture(MessageModel &row, const QString &stored)
{
    row.messageContent = MessageMarks::picture;
    // An own picture that a group's history has brought back is an address too.
    if (row.isOwn() && !stored.contains(u':'))
        row.imagePhoto = QByteArray::fromBase64(stored.toLatin1());
    else
        row.chatUrl = stored;
}

template <typename Message>
MessageModel bodyOf(const Message &message)
{
    // A message that the outbox still awaits counts as sent, though its resultTag is not set yet.
    MessageModel row{.messageContent = message.msgContent,
                     .isText = message.isText,
                     .messageType = qint32(Values::integer(message.msgType)),
                     .messageFromUserId = message.senderid,
                     .isSendScuess = message.resultTag || outbox().isAwaited(message.msgGuid),
                     .isUnderWay = outbox().isUnderWay(message.msgGuid),
                     .messageGid = message.msgGuid};
    switch (row.kind()) {
    case MessageKind::Voice:
        row.messageContent = MessageMarks::voice;
        // A voice's msgType holds the kind in its first character and the duration after it: "215"
        // gives type 2 and "15". The type was first read as the whole number 215 and has to be
        // replaced.
        row.messageType = qint32(Values::integer(message.msgType.left(1)));
        row.voiceSoundTime = message.msgType.mid(1);
        row.weidu = message.chatIsAd;
        break;
    case MessageKind::Picture:
        takePicture(row, message.msgContent.mid(MessageMarks::picture.size()));
        break;
    case MessageKind::Text:
    case MessageKind::Goods:
    case MessageKind::TradeCard:
        break;
    }
    return row;
}

} // namespace

std::optional<MessageModel> StoredRows::of(const SMEncChat &message, const ConversationLook &look)
{
    // A longer time loses its fraction: "1700000000123" becomes "1700000000".
    constexpr qsizetype digitsOfSeconds = 10;
    if (message.msgContent.isNull()) return std::nullopt;
    MessageModel row = bodyOf(message);
    row.messageDelegateTime = message.chatTime.left(digitsOfSeconds);
    row.mentions = mentionsIn(message.content);
    // A group keeps the sender's photo and name in tradeImage and tradeUrl, so it returns before
    // these are read as a picture and a link.
    if (look.kind == ConversationLook::Group) {
        row.messageFromUserPhoto = message.tradeImage;
        row.messageFromUserName = message.tradeUrl;
        return row;
    }
    row.url = message.tradeUrl;
    if (row.kind() == MessageKind::TradeCard) row.chatUrl = message.tradeImage;
    // Bytes that bodyOf() took from an own picture stay; the attribute is tried only when there
    // are none.
    if (look.photosFromRows)
        row.messageFromUserPhoto = message.groupPhotoIcon;
    else if (row.imagePhoto.isEmpty())
        row.imagePhoto = pictureIn(message.tradeImage);
    return row;
}

std::optional<MessageModel> StoredRows::of(const SMEncAdvChat &message)
{
    MessageModel row = bodyOf(message);
    row.messageDelegateTime = message.chatTime;
    row.messageFromUserPhoto = message.chatIsAd;
    if (!row.isPicture() && !row.isVoice()) {
        row.imagePhoto = pictureIn(message.chatImage);
        row.url = message.chatUrl;
    }
    // Checked last, because a picture or a link alone is enough for a row.
    if (row.messageContent.isNull() && row.imagePhoto.isEmpty() && row.url.isNull()) return std::nullopt;
    return row;
}

QString StoredRows::mentionsContent(const QList<SysPresenter> &mentions)
{
    QJsonArray dictionaries;
    for (const SysPresenter &mention : mentions) dictionaries << mention.dictionary();
    return QString::fromUtf8(
        QJsonDocument(QJsonObject{{u"mentions"_s, dictionaries}}).toJson(QJsonDocument::Compact));
}

QList<SysPresenter> StoredRows::mentionsIn(const QString &content)
{
    constexpr qsizetype mostMentions = 100; // a stranger may send thousands, all in one place
    QList<SysPresenter> mentions;
    // Content that is not valid JSON gives an empty array, and so no mentions.
    const QJsonArray dictionaries = QJsonDocument::fromJson(content.toUtf8())[u"mentions"].toArray();
    for (qsizetype number = 0; number < qMin(dictionaries.size(), mostMentions); ++number)
        mentions.emplace_back().setValuesForKeysWithDictionary(dictionaries[number].toObject());
    return mentions;
}

QString StoredRows::summaryOf(const MessageModel &row)
{
    // A text that carries a picture is summed up as a picture, not by its words.
    const MessageKind kind = row.imagePhoto.isEmpty() ? row.kind() : MessageKind::Picture;
    return MessageKinds::isText(kind) ? TextCut::abridged(row.messageContent)
                                      : MessageKinds::preview(kind, {});
}
