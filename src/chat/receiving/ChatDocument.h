#pragma once

#include <QJsonValue>
#include <chat/store/ChatRecords.h>
#include <chat/store/MessageKind.h>
#include <optional>
#include <session/ZVMessageEntity.h>

// What a chat message says. Reading never fails: a text that is absent, null or of no readable type is a null
// text, and of a document that is no JSON all are.
struct ChatDocument
{
    // A group's document is the body itself; any other is the text within its two lists. A type that is given
    // counts in place of the document's own.
    static ChatDocument of(const ZVMessageEntity &message, std::optional<int> type = {});
    static ChatDocument from(const QJsonValue &body, std::optional<int> type = {});

    // Every kind of conversation can hold it.
    bool isPlain() const;
    // It is not meant for phones.
    bool isIgnored() const { return kind == MessageKind(10); }
    // The sender has come online.
    bool tellsOfArrival() const;
    // As a row holds them: `msgType` and `msgContent`.
    QString storedType() const;
    QString storedContent() const;
    QString preview() const { return MessageKinds::preview(kind, storedContent()); }
    // A received message with all that does not depend on the kind of its conversation.
    SMEncChat row(qint64 conversation, const QString &time, const QString &messageId) const;
    // The same in a group, where a row names its sender.
    SMEncChat groupRow(const SMEncUser &group, const QString &time, const QString &messageId) const;

    MessageKind kind = {};
    QString fromid, userName, iconPath;
    QString sceneType;
    qint64 source = 0; // 1: a customer writes to an agent
    QString message, soundtime;
    QString imageUrl, url, date; // of goods
    QString squareName;
    QString mentions; // as JSON
    QString advertisementId;
};

// What the push of an advertisement or of a red packet says.
struct AdvertisementBody
{
    static AdvertisementBody of(const ZVMessageEntity &message);
    // Turns the escapes "\uXXXX" of a JSON text into their characters, and "\r\n" into a line feed. Those
    // that the text needs to stay JSON are left.
    static QString decoded(const QString &text);

    QString code, id, fromid;
    QJsonValue content; // the object within the text "Content"
};

// Senders may write "#RRRR" and "#NNNN" for the line breaks of a text.
QString withLineBreaks(QString text);
