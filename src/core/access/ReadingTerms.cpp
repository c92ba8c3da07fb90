#include "ReadingTerms.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <algorithm>
#include <core/records/News.h>
#include <kit/text/Values.h>

namespace {

// The service sends its lists as texts; no text is no entries.
std::optional<QJsonArray> listInText(const QJsonValue &member)
{
    if (member.isNull() || member.isUndefined() || member == u""_s) return QJsonArray();
    const QJsonDocument list = QJsonDocument::fromJson(member.toString().toUtf8());
    return list.isArray() ? std::optional(list.array()) : std::nullopt;
}

QStringList groupIdsOf(const QJsonArray &entries)
{
    QStringList ids;
    for (const QJsonValue &entry : entries) ids.append(Values::text(entry[u"GroupId"]));
    return ids;
}

QString lowestPriceText(const QList<ReadingTerms::Price> &payable)
{
    if (payable.size() == 1) return payable.first().gold;
    QList<qint32> amounts;
    for (const ReadingTerms::Price &price : payable) amounts.append(Values::int32(price.gold));
    return QString::number(std::ranges::min(amounts));
}

} // namespace

ReadingTerms ReadingTerms::of(const News &item)
{
    ReadingTerms terms{groupIdsOf(item.AuthorityGroup), {}, item.contributorId};
    for (auto price = item.glodsArrDic.begin(); price != item.glodsArrDic.end(); ++price)
        terms.prices.append({price.key(), Values::text(QJsonValue(price.value()))});
    return terms;
}

std::optional<ReadingTerms> ReadingTerms::fromPriceReply(const QJsonValue &reply)
{
    const QJsonValue data = reply[u"Data"];
    const auto groups = listInText(data[u"AuthorityGroup"]), prices = listInText(data[u"Gold"]);
    if (reply[u"IsSuccess"].isUndefined() || !data.isObject() || !groups || !prices) return std::nullopt;
    ReadingTerms terms{groupIdsOf(*groups), {}, Values::text(data[u"ContributorId"])};
    for (const QJsonValue &entry : *prices)
        terms.prices.append({Values::text(entry[u"GroupId"]), Values::text(entry[u"Gold"])});
    return terms;
}

bool ReadingTerms::belongsTo(const QString &userId, const QString &ownerId) const
{
    return !userId.isEmpty() && (userId == ownerId || userId == contributorId);
}

ReadingRight ReadingTerms::rightOf(const QStringList &userGroups, bool freeAtPriceZero) const
{
    const auto isUsers = [&](const QString &group) {
        return !group.isEmpty() && userGroups.contains(group, Qt::CaseInsensitive);
    };
    if (std::ranges::any_of(freeGroups, isUsers)) return {ReadingRight::Free};
    QList<Price> payable = prices;
    payable.removeIf([&](const Price &price) { return !isUsers(price.groupId); });
    if (payable.isEmpty()) return {ReadingRight::None};

    ReadingRight right{ReadingRight::Priced, lowestPriceText(payable)};
    right.price = Values::integer(right.priceText);
    if (freeAtPriceZero && right.price <= 0) return {ReadingRight::Free};
    for (const Price &price : std::as_const(payable)) right.groupIds.append(price.groupId.toLower());
    return right;
}
