/*
 * Cuts very long texts out of an object on its way into the store and keeps them whole in a second
 * object, which belongs to the first and uses the same attribute names. Reading lays the second
 * over the first, so a cut beginning gives way to its whole text. An object without long texts has
 * no second one and comes back as it is.
 */
#include "LongTexts.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <kit/storage/ObjectStore.h>
#include <kit/text/Values.h>

namespace {

constexpr QLatin1StringView longTextsEntity{"HDCLongTexts"};
constexpr qsizetype longestBeginning = 10'000; // UTF-16 units

// A shared link is an object in the form of a text, and has some twelve texts itself.
QString beginningOf(const QString &text)
{
    // Cutting a link's text anywhere would leave JSON that no longer parses, so its members are
    // cut instead. Twelve members of 10,000 ASCII letters make some 120,000 bytes and pass; at
    // three bytes a character they make 360,000, over the limit of 200,000, and the plain cut
    // applies.
    constexpr qsizetype longestLink = 20 * longestBeginning;
    if (!QStringView(text).trimmed().startsWith(u'{')) return text.left(longestBeginning);
    QJsonObject link = QJsonDocument::fromJson(text.toUtf8()).object();
    for (QJsonValueRef value : link) value = Values::text(value).left(longestBeginning);
    const QByteArray cut = QJsonDocument(link).toJson(QJsonDocument::Compact);
    return link.isEmpty() || cut.size() > longestLink ? text.left(longestBeginning) : QString::fromUtf8(cut);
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
    // Comes second, because the long texts need the id that the store has just given the object.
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
