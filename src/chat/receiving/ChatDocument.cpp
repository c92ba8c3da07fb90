/*
 * Reads the JSON body of a chat message into a flat record, and turns that record into the rows
 * and texts that the chat store keeps. `from` does the reading for every source; `row` takes its
 * type and content from `storedType` and `storedContent`, and `groupRow` starts from `row` and
 * overwrites what a group holds differently. Advertisement bodies carry a second JSON as an
 * escaped text, which is decoded first and parsed afterwards.
 */
#include "ChatDocument.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <algorithm>
#include <chat/store/Conversations.h>
#include <kit/text/Values.h>

namespace {

constexpr qsizetype unicodeEscapeLength = 6;

// The character of the escape "\uXXXX" with which the text begins.
std::optional<QChar> escapedCharacter(QStringView text)
{
    // The length comes first: `sliced(2, 4)` needs six characters to be there.
    if (text.size() < unicodeEscapeLength || !text.startsWith(u"\\u")) return std::nullopt;
    const QStringView digits = text.sliced(2, 4);
    const auto isDigit = [](QChar digit) { return QStringView(u"0123456789abcdefABCDEF").contains(digit); };
    return std::ranges::all_of(digits, isDigit) ? std::optional(QChar(digits.toUShort(nullptr, 16)))
                                                : std::nullopt;
}

// The characters that the escapes at the beginning of the text stand for: one, a pair, or none.
QString unescapedCharacters(QStringView text)
{
    const std::optional<QChar> first = escapedCharacter(text);
    if (!first || *first == u'"' || *first == u'\\' || first->unicode() < u' ') return {};
    if (!first->isSurrogate()) return *first;
    const std::optional<QChar> second = escapedCharacter(text.sliced(unicodeEscapeLength));
    return first->isHighSurrogate() && second && second->isLowSurrogate() ? QString(*first) + *second
                                                                          : QString();
}

QString jsonTextOf(const QJsonValue &value)
{
    if (!value.isObject()) return {};
    return QString::fromUtf8(QJsonDocument(value.toObject()).toJson(QJsonDocument::Compact));
}

} // namespace

ChatDocument ChatDocument::of(const ZVMessageEntity &entity, std::optional<int> type)
{
    return from(entity.xns == u"XNS_SQUARE_MSG" ? entity.msgBodyArr : entity.document(), type);
}

ChatDocument ChatDocument::from(const QJsonValue &body, std::optional<int> type)
{
    const auto text = [&](QStringView key) { return Values::text(body[key], {}); };
    // The number is cast unchecked, so `kind` can hold a value that no enumerator names. JSON keys
    // are case-sensitive, and `Source` and `Id` do begin with capitals here.
    return {.kind = MessageKind(type.value_or(Values::int32(body[u"type"]))),
            .fromid = text(u"fromid"),
            .userName = text(u"userName"),
            .iconPath = text(u"iconPath"),
            .sceneType = text(u"sceneType"),
            .source = Values::integer(body[u"Source"]),
            .message = text(u"message"),
            .soundtime = text(u"soundtime"),
            .imageUrl = text(u"imageUrl"),
            .url = text(u"url"),
            .date = text(u"date"),
            .squareName = text(u"squareName"),
            .mentions = jsonTextOf(body[u"content"]),
            .advertisementId = text(u"Id")};
}

bool ChatDocument::tellsOfArrival() const { return message.startsWith(u"我上线啦！"); }

bool ChatDocument::isPlain() const
{
    switch (kind) {
    case MessageKind::Text:
    case MessageKind::Voice:
    case MessageKind::Picture:
        return true;
    case MessageKind::Goods:
    case MessageKind::TradeCard:
        break;
    }
    // Reached by goods and trade cards, and by numbers that no enumerator names.
    return false;
}

QString ChatDocument::storedType() const
{
    switch (kind) {
    case MessageKind::Goods:
        return MessageMarks::goods;
    case MessageKind::TradeCard:
        return MessageMarks::tradeCard;
    case MessageKind::Voice:
        // The duration is appended to the mark, so a voice message's type begins with the mark but
        // need not equal it.
        return MessageMarks::received + soundtime;
    case MessageKind::Text:
    case MessageKind::Picture:
        break;
    }
    return MessageMarks::received;
}

QString ChatDocument::storedContent() const
{
    if (!MessageKinds::isText(kind)) return MessageKinds::mark(kind) + message;
    // Only a text has its marks for line breaks replaced; a picture's message must stay as it was
    // sent.
    return kind == MessageKind::Text ? withLineBreaks(message) : message;
}

SMEncChat ChatDocument::row(qint64 conversation, const QString &time, const QString &messageId) const
{
    const bool showsGoods = kind == MessageKind::Goods || kind == MessageKind::TradeCard;
    return {.user = conversation,
            .chatTime = time,
            .msgType = storedType(),
            .msgContent = storedContent(),
            .msgGuid = messageId,
            .senderid = fromid,
            .receiverid = ChatOwner::userId(),
            .resultTag = true,
            .chatIsAd = kind == MessageKind::Voice ? MessageMarks::unheard : QString(),
            .tradeImage = showsGoods ? imageUrl : QString(),
            .tradeUrl = showsGoods ? url : QString(),
            .isText = MessageKinds::isText(kind)};
}

SMEncChat ChatDocument::groupRow(const SMEncUser &group, const QString &time, const QString &messageId) const
{
    SMEncChat stored = row(group.id, time, messageId);
    if (kind == MessageKind::Text) stored.msgContent = message; // its marks for line breaks stay
    stored.receiverid = group.userId;
    stored.chatSendEr = u"1"_s;
    stored.content = mentions;
    // In a group these two fields carry the sender's icon and name instead of a goods' picture and
    // address.
    stored.tradeImage = iconPath;
    stored.tradeUrl = userName;
    return stored;
}

AdvertisementBody AdvertisementBody::of(const ZVMessageEntity &message)
{
    const QJsonValue body = message.document();
    return {Values::text(body[u"Code"]), Values::text(body[u"Id"], {}), Values::text(body[u"fromid"], {}),
            PushJson::parsed(decoded(body[u"Content"].toString()))};
}

QString AdvertisementBody::decoded(const QString &text)
{
    QString plain;
    for (QStringView rest = text; !rest.isEmpty();) {
        qsizetype read = 0;
        if (const QString characters = unescapedCharacters(rest); !characters.isEmpty()) {
            plain += characters;
            // One QChar stands for six characters read, a surrogate pair therefore for twelve.
            read = characters.size() * unicodeEscapeLength;
        } else if (rest.startsWith(u"\\r\\n")) {
            plain += u'\n';
            read = 4;
        } else {
            read = std::min<qsizetype>(rest.startsWith(u'\\') ? 2 : 1, rest.size());
            plain += rest.first(read);
        }
        rest = rest.sliced(read);
    }
    return plain;
}

QString withLineBreaks(QString text)
{
    return text.replace(u"#RRRR"_s, u"\r"_s).replace(u"#NNNN"_s, u"\n"_s);
}
