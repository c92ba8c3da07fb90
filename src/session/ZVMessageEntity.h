#pragma once

#include <QJsonObject>
#include <QString>
#include <functional>

// One push message as the app reads it: the texts that came with it, and what its body holds.
struct ZVMessageEntity
{
    QString xns, cmd;
    QString fromuid, touid, appid, fromAppid;
    QString msgid, msgtype;
    QString msg; // the body; a JSON text as a rule
    QString reback, recvnotify;
    QString squareid, ret;
    QString productType, productSecondType;
    QString useridsStr;
    // Both are undefined when there is nothing to read.
    QJsonValue userids = QJsonValue::Undefined;
    QJsonValue msgBodyArr = QJsonValue::Undefined; // the first element of the body, or a body that is no list
    bool hasUnreadableSender = false;              // "fromuid" is empty only because its bytes are no text

    // Asks for the text of each attribute by its name.
    static ZVMessageEntity InitWithXns(const std::function<QString(const char *attribute)> &textOf);
    // The document that most messages carry as a text within two lists; undefined when there is none.
    QJsonValue document() const;
    // Of people and groups, and the advertisements that the chat lists.
    bool isTalk() const;
    // A line for each attribute. It holds the body, passwords included, so it does not belong in a log.
    QString description() const;
};

// JSON as the push services write it: line feeds may stand raw inside texts.
namespace PushJson {

// Escapes them; those between the tokens stay.
QString repaired(const QString &text);
// An object or a list; undefined for anything else.
QJsonValue parsed(const QString &text);

} // namespace PushJson
