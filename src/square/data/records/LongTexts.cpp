#include "LongTexts.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <kit/storage/ObjectStore.h>

namespace {

constexpr QLatin1StringView longTextsEntity{"HDCLongTexts"};
constexpr qsizetype longestBeginning = 10'000; // UTF-16 units

// A shared link is an object in the form of a text, and has long texts itself.
QString beginningOf(const QString &text)
{
    QJsonObject link = QJsonDocument::fromJson(text.toUtf8()).object();
    if (link.isEmpty()) return text.left(longestBeginning);
    for (QJsonValueRef value : link)
        if (value.isString()) value = value.toString().left(longestBeginning);
    return QString::fromUtf8(QJsonDocument(link).toJson(QJsonDocument::Compact));
}

} // namespace

namespace LongTexts {

qint64 insert(ObjectStore &store, StoredObject object)
{
    QVariantMap longTexts;
    for (auto [name, value] : object.attributes.asKeyValueRange())
        if (value.toString().size() > longestBeginning)
            longTexts.insert(name, std::exchange(value, beginningOf(value.toString())));
    const qint64 id = store.insert(object).id;
    if (!longTexts.isEmpty()) store.insert({longTextsEntity, longTexts, id});
    return id;
}

QVariantMap whole(ObjectStore &store, const StoredObject &object)
{
    QVariantMap attributes = object.attributes;
    if (const auto longTexts = store.first({longTextsEntity, object.id}))
        attributes.insert(longTexts->attributes);
    return attributes;
}

} // namespace LongTexts
