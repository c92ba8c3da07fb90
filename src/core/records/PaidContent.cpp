/*
 * Reads who has an item free and what it costs the others. Both come as JSON arrays written inside
 * a text, so they are parsed a second time.
 */
#include "PaidContent.h"

#include <QJsonDocument>
#include <kit/text/Values.h>

namespace {

// The array that a text holds; a number counts as its text.
QJsonArray arrayInText(const QJsonValue &value)
{
    // Text that is not valid JSON, or holds no array, gives an empty array, and so no groups or
    // prices.
    return QJsonDocument::fromJson(Values::text(value).toUtf8()).array();
}

bool isTextOrNumber(const QJsonValue &value)
{
    return value.isString() || value.isDouble() || value.isBool();
}

} // namespace

PaidContent::PaidContent(const QJsonObject &reply) : AuthorityGroup(arrayInText(reply[u"AuthorityGroup"]))
{
    const QJsonValue gold = reply[u"Gold"];
    if (!isTextOrNumber(gold)) glods = GroupId = u""_s;
    for (const QJsonValue &element : arrayInText(gold)) {
        if (!element.isObject()) continue;
        const QString group = Values::text(element[u"GroupId"]), price = Values::text(element[u"Gold"]);
        // Must come before the insertion below, since an empty map marks the first entry. Prices 5
        // for group "a" and 8 for "b" give glods "5", GroupId "a" and both in the map.
        if (glodsArrDic.isEmpty()) glods = price, GroupId = group;
        // A group that occurs twice keeps its last price here.
        glodsArrDic[group] = price;
    }
}
