/*
 * Writes a chat message as JSON text, put together from fixed pieces instead of by a JSON library,
 * so that each layout keeps its own order of keys, spacing and quoting. DocumentPieces prepares
 * the pieces from the document's fields, of picks and orders them for the layout, and text joins
 * them between braces. A piece brings its own trailing comma, so the order matters: the one
 * without a comma has to come last.
 */
#include "OutgoingDocument.h"

#include <QStringList>
#include <algorithm>

namespace {

// A fixed piece with the value in its place "%@".
QString piece(QLatin1StringView fixed, const QString &value)
{
    // The value is escaped before it goes in, and replace does not search inserted text again, so
    // a message that itself contains %@ stays whole.
    return QString(fixed).replace("%@"_L1, OutgoingDocument::escaped(value));
}

QString piece(QLatin1StringView fixed, int value) { return piece(fixed, QString::number(value)); }

// A field without a value drops out together with its key and comma. One that holds an empty
// string is still written, as "squareName":"" for example.
template <typename Value>
QString piece(QLatin1StringView fixed, const std::optional<Value> &value)
{
    return value ? piece(fixed, *value) : QString();
}

// Without mentions the whole content key is left out. Two mentions give
// "content":{"mentions":[{...},{...}]}, where a missing start or end is written as 0.
QString mentionsPiece(const QList<SysPresenter> &mentions)
{
    if (mentions.isEmpty()) return {};
    QStringList objects;
    for (const SysPresenter &mention : mentions)
        objects << piece(R"({"end":%@,)"_L1, int(mention.end.value_or(0))) +
                       piece(R"("start":%@,)"_L1, int(mention.start.value_or(0))) +
                       piece(R"("userAppId":"%@",)"_L1, mention.appId) +
                       piece(R"("userId":"%@",)"_L1, mention.userId) +
                       piece(R"("userName":"%@"})"_L1, mention.name);
    return uR"("content":{"mentions":[)"_s + objects.join(u',') + u"]},"_s;
}

// Whether soundtime is set decides the kind: unset gives a picture, type 3, and set gives a voice,
// type 2. Its seconds are kept within 1 to 60, so 0 becomes 1, 75 becomes 60 and 12 stays.
QString fileTypePiece(const std::optional<int> &soundtime)
{
    constexpr int shortest = 1, longest = 60;
    if (!soundtime) return uR"("type":3,"soundtime":0,)"_s;
    return piece(R"("type":2,"soundtime":%@,)"_L1, std::clamp(*soundtime, shortest, longest));
}

// The pieces of one document, in the spellings that more than one layout has.
struct DocumentPieces
{
    QStringList of(OutgoingDocument::Layout layout) const;

    // Has to stay the first field, since fields are initialised in the order of declaration and
    // the pieces below read it. It is a reference, so the document must outlive the pieces.
    const OutgoingDocument &said;
    QString message = piece(R"("message":"%@",)"_L1, said.message);
    QString wideMessage = piece(R"("message" : "%@",)"_L1, said.message);
    QString userName = piece(R"("userName":"%@",)"_L1, said.userName);
    QString iconPath = piece(R"("iconPath":"%@",)"_L1, said.iconPath);
    QString fromid = piece(R"("fromid":"%@",)"_L1, said.fromid);
    QString msgId = piece(R"("msgId":"%@",)"_L1, said.msgId);
    QString squareName = piece(R"("squareName":"%@",)"_L1, said.squareName);
    QString sceneType = piece(R"("sceneType":"%@",)"_L1, said.sceneType);
    QString source = piece(R"("Source" :%@,)"_L1, said.source);
    QString quotedSource = piece(R"("Source":"%@",)"_L1, said.source);
    QString advertisementId = piece(R"("Id":"%@",)"_L1, said.advertisementId);
    // Has no trailing comma, because it closes the document. A document therefore needs its date
    // before text is called; Outbox::deliver sets it.
    QString date = piece(R"("date" : %@)"_L1, said.date);
    QString textType = uR"("type":1,)"_s, noSound = uR"("soundtime":"0",)"_s;
};

QStringList DocumentPieces::of(OutgoingDocument::Layout layout) const
{
    // clang-format off
    switch (layout) {
    case OutgoingDocument::Text:
        return {textType, userName, iconPath, message, fromid, msgId, squareName, noSound, sceneType,
                mentionsPiece(said.mentions), source, date};
    case OutgoingDocument::ResentText:
        return {wideMessage, userName, iconPath, fromid, msgId, squareName, sceneType, noSound, textType,
                source, date};
    case OutgoingDocument::File:
        // squareAppid is written only beside a squareName, even if it has a value of its own.
        return {message, userName, iconPath, fromid, msgId, quotedSource, squareName,
                said.squareName ? piece(R"("squareAppid":"%@",)"_L1, said.squareAppid) : QString(), sceneType,
                piece(R"("iconPath":"%@",)"_L1, said.plainIconPath), fileTypePiece(said.soundtime), date};
    case OutgoingDocument::AdvertisementFile:
        return {advertisementId, wideMessage, userName, iconPath, quotedSource, fromid, msgId, sceneType,
                fileTypePiece(said.soundtime), piece(R"("date":%@)"_L1, said.date)};
    case OutgoingDocument::AdvertisementText:
        return {advertisementId, textType, userName, iconPath, quotedSource, message, fromid, msgId, noSound,
                sceneType, date};
    case OutgoingDocument::TradeCard:
        // Here a fixed piece follows the date, so it brings the comma in front.
        return {wideMessage, userName, fromid, msgId, piece(R"("url":"%@",)"_L1, said.url),
                piece(R"("imageUrl":"%@",)"_L1, said.imageUrl), sceneType, noSound, iconPath, uR"("type":60,)"_s,
                date, uR"(,"Source" :1)"_s};
    }
    // clang-format on
    return {};
}

} // namespace

QString OutgoingDocument::text() const
{
    return u'{' + DocumentPieces{*this}.of(layout).join(QString()) + u'}';
}

QString OutgoingDocument::escaped(const QString &value)
{
    QString text;
    for (const QChar character : value) {
        if (character == u'"' || character == u'\\') text += u'\\';
        if (character < u' ' && character != u'\r' && character != u'\n')
            text += u"\\u%1"_s.arg(character.unicode(), 4, 16, QLatin1Char('0'));
        else
            text += character;
    }
    return text;
}
