/*
 * Flattens the body and the query of a request into one table with names in lower case. The body
 * is read as JSON, as broken JSON or as a web form, and the query comes last. The first value
 * stored under a name stays, so the body wins over the query, and an outer member over those
 * nested in it.
 */
#include "platform/server/Members.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QUrlQuery>

namespace platform {

namespace {

// Reads "name": value pairs out of a text that no JSON reader takes.
QJsonObject salvaged(const QByteArray &body)
{
    static const QRegularExpression pair(
        R"re("([^"]+)"\s*:\s*(?:"((?:[^"\\]|\\.)*)"|(-?[0-9.]+|true|false|null)))re");
    QJsonObject object;
    for (auto matches = pair.globalMatch(QString::fromUtf8(body)); matches.hasNext();) {
        const auto match = matches.next();
        const QString bare = match.captured(3);
        // An empty third capture means that the value stood in quotes, even if it was "". A name
        // that comes twice keeps its last value here.
        object[match.captured(1)] = bare.isEmpty()   ? QJsonValue(match.captured(2).replace("\\\"", "\""))
                                    : bare == "null" ? QJsonValue()
                                    : bare == "true" || bare == "false" ? QJsonValue(bare == "true")
                                                                        : QJsonValue(bare.toDouble());
    }
    return object;
}

} // namespace

Members::Members(const QByteArray &body, const QByteArray &query)
{
    const auto document = QJsonDocument::fromJson(body);
    // A text that starts with '{' but does not parse is salvaged: {"id": 7, "name": "a yields id
    // alone. In a form '+' means a space, which QUrlQuery does not undo, so it becomes %20 first.
    if (document.isArray())
        collect(document.array());
    else if (document.isObject() || body.trimmed().startsWith('{'))
        collect(document.isObject() ? document.object() : salvaged(body));
    else
        collectPairs(QByteArray(body).replace('+', "%20"));
    collectPairs(query);
}

void Members::collectPairs(const QByteArray &pairs)
{
    for (const auto &pair : QUrlQuery(QString::fromUtf8(pairs)).queryItems(QUrl::FullyDecoded))
        if (!has(pair.first)) m_values[pair.first.toLower()] = pair.second;
}

void Members::collect(const QJsonValue &value)
{
    // Of an array just the first element is read; an empty array adds nothing.
    const QJsonObject object = value.isArray() ? value.toArray().first().toObject() : value.toObject();
    for (auto member = object.begin(); member != object.end(); ++member)
        if (!has(member.key())) m_values[member.key().toLower()] = member.value();
    for (const auto &inner : object)
        if (inner.isObject() || inner.isArray()) collect(inner);
}

QString Members::text(const QString &name) const
{
    const QJsonValue found = value(name);
    // Going through qint64 keeps exponents out of large numbers and drops fractions: 2.7 gives
    // "2".
    return found.isDouble() ? QString::number(qint64(found.toDouble())) : found.toVariant().toString();
}

qint64 Members::number(const QString &name, qint64 otherwise) const
{
    bool isNumber = false;
    // Reading the text lets 12 and "12" give the same number. A missing name reads as "" and gives
    // the fallback.
    const qint64 found = text(name).toLongLong(&isNumber);
    return isNumber ? found : otherwise;
}

} // namespace platform
