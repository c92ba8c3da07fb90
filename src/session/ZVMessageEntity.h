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
    QJsonValue userids;    // undefined when there are none
    QJsonValue msgBodyArr; // the first element of the body's list, or what the body is in place of a list

    // Asks for the text of each attribute by its name.
    static ZVMessageEntity Init(const std::function<QString(const char *attribute)> &textOf);
    // The document that most messages carry as a text within two lists; empty when there is none.
    QJsonObject document() const;
    // For logs, a line for each attribute.
    QString description() const;
};

// JSON as the push services write it: line feeds may stand raw inside texts.
namespace PushJson {

// Escapes them; those between the tokens stay.
QString repaired(const QString &text);
// An object or a list; undefined for anything else.
QJsonValue parsed(const QString &text);

} // namespace PushJson
