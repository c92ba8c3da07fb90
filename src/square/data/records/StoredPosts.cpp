/*
 * Translates comments, praises, hot entries and posts between the service's objects, the records
 * and the store's attributes. Each type has one table whose rows tie a member to its attribute
 * name and, where a reply fills it, to the service's key. Three templates walk these tables: one
 * reads a reply, one reads attributes, one writes them. A new member therefore needs just a row to
 * take part in all three, and a member without a row never reaches the store through `attributes`.
 * The lists of a post have no rows; `HDCSquareMain::from` reads them separately.
 */
#include "StoredPosts.h"

#include "ObjectList.h"

#include <kit/text/Values.h>

namespace {

// An attribute of an entity, and the key of the service's object that fills it, if any does.
template <typename Record>
struct StoredField
{
    // The type of the member pointer picks the constructor, so exactly one of `text` and `number`
    // is set. The templates rely on that when they test one of them and use the other without a
    // further check.
    constexpr StoredField(const char16_t *attribute, QString Record::*text, const char16_t *key = nullptr)
        : attribute(attribute), key(key), text(text)
    {
    }
    constexpr StoredField(const char16_t *attribute, int Record::*number, const char16_t *key = nullptr)
        : attribute(attribute), key(key), number(number)
    {
    }

    // The attribute name is what stored objects are looked up by: after a renaming, values stored
    // under the old name would read as empty or 0. The key is independent of it and may be spelled
    // differently. A null key makes an empty view, which marks a member that replies do not fill.
    QStringView attribute, key;
    QString Record::*text = nullptr;
    int Record::*number = nullptr;
};

// The rows without a key stay at their defaults when a reply is read, so they hold an empty text
// and not "(null)". Some have another source: `SquareMessage::comment` fills appName and
// appDownloadUrl from a push.
constexpr StoredField<HDCSquareComment> commentFields[] = {
    {u"commentId", &HDCSquareComment::commentId, u"Id"},
    {u"kQSInfoId", &HDCSquareComment::kQSInfoId, u"KQSInfoId"},
    {u"userId", &HDCSquareComment::userId, u"UserId"},
    {u"userName", &HDCSquareComment::userName, u"UserName"},
    {u"userIcon", &HDCSquareComment::userIcon, u"UserIcon"},
    {u"cometUserId", &HDCSquareComment::cometUserId, u"CometUserId"},
    {u"cometContent", &HDCSquareComment::cometContent, u"CometContent"},
    {u"cometAudio", &HDCSquareComment::cometAudio, u"CometAudio"},
    {u"subTime", &HDCSquareComment::subTime, u"SubTime"},
    {u"appId", &HDCSquareComment::appId, u"AppId"},
    {u"appType", &HDCSquareComment::appType, u"AppType"},
    {u"isoPackage", &HDCSquareComment::isoPackage, u"IsoPackage"},
    {u"androidPackage", &HDCSquareComment::androidPackage, u"AndroidPackage"},
    {u"appName", &HDCSquareComment::appName},
    {u"appDownloadUrl", &HDCSquareComment::appDownloadUrl},
    {u"androidUrl", &HDCSquareComment::androidUrl},
    {u"iosUrl", &HDCSquareComment::iosUrl},
    {u"modifiedOn", &HDCSquareComment::modifiedOn},
    {u"invalid", &HDCSquareComment::invalid},
};

// The packages and androidUrl have no key here, but a praise that came as a push brings them, so
// they still need rows to be stored.
constexpr StoredField<HDCSquareSupport> supportFields[] = {
    {u"supportId", &HDCSquareSupport::supportId, u"Id"},
    {u"kQSInfoId", &HDCSquareSupport::kQSInfoId, u"KQSInfoId"},
    {u"userId", &HDCSquareSupport::userId, u"UserId"},
    {u"userName", &HDCSquareSupport::userName, u"UserName"},
    {u"userIcon", &HDCSquareSupport::userIcon, u"UserIcon"},
    {u"cometUserId", &HDCSquareSupport::cometUserId, u"CometUserId"},
    {u"subTime", &HDCSquareSupport::subTime, u"SubTime"},
    {u"appId", &HDCSquareSupport::appId, u"AppId"},
    {u"appName", &HDCSquareSupport::appName, u"AppName"},
    {u"appType", &HDCSquareSupport::appType, u"AppType"},
    {u"isoPackage", &HDCSquareSupport::isoPackage},
    {u"androidPackage", &HDCSquareSupport::androidPackage},
    {u"androidUrl", &HDCSquareSupport::androidUrl},
    {u"iosUrl", &HDCSquareSupport::iosUrl},
    {u"modifiedOn", &HDCSquareSupport::modifiedOn},
    {u"invalid", &HDCSquareSupport::invalid},
};

// content has no key because `HDCHotData::from` reads it by a rule of its own; the row is there
// for the store.
constexpr StoredField<HDCHotData> hotFields[] = {
    {u"hotId", &HDCHotData::hotId, u"Id"},
    {u"title", &HDCHotData::title, u"Title"},
    {u"content", &HDCHotData::content},
    {u"label", &HDCHotData::label, u"Label"},
    {u"linkUrl", &HDCHotData::linkUrl, u"LinkUrl"},
    {u"photoUrl", &HDCHotData::photoUrl, u"PhotoUrl"},
    {u"smPhotoUrl", &HDCHotData::smPhotoUrl, u"SmPhotoUrl"},
    {u"appId", &HDCHotData::appId, u"AppId"},
    {u"subTime", &HDCHotData::subTime, u"SubTime"},
    {u"source", &HDCHotData::source, u"Source"},
    {u"level", &HDCHotData::level, u"Level"},
    {u"diplayModel", &HDCHotData::diplayModel, u"DisplayModel"},
};

// Keys are matched with regard to case, and hasMoreComment is the one that begins with a small
// letter. squareTag, privateTag and the three lists have no rows, so whoever stores or loads a
// post must see to them separately.
constexpr StoredField<HDCSquareMain> postFields[] = {
    {u"mainId", &HDCSquareMain::mainId, u"Id"},
    {u"userId", &HDCSquareMain::userId, u"UserId"},
    {u"userName", &HDCSquareMain::userName, u"UserName"},
    {u"userIcon", &HDCSquareMain::userIcon, u"UserIcon"},
    {u"content", &HDCSquareMain::content, u"Content"},
    {u"subTime", &HDCSquareMain::subTime, u"SubTime"},
    {u"photoUrl", &HDCSquareMain::photoUrl, u"PhotoUrl"},
    {u"smPhotoUrl", &HDCSquareMain::smPhotoUrl, u"SmPhotoUrl"},
    {u"label", &HDCSquareMain::label, u"Label"},
    {u"data", &HDCSquareMain::data, u"Data"},
    {u"appId", &HDCSquareMain::appId, u"AppId"},
    {u"appName", &HDCSquareMain::appName, u"AppName"},
    {u"appDownloadUrl", &HDCSquareMain::appDownloadUrl, u"AppDownloadUrl"},
    {u"isoPackage", &HDCSquareMain::isoPackage, u"IsoPackage"},
    {u"androidPackage", &HDCSquareMain::androidPackage, u"AndroidPackage"},
    {u"appType", &HDCSquareMain::appType, u"AppType"},
    {u"source", &HDCSquareMain::source, u"Source"},
    {u"hasMoreComment", &HDCSquareMain::hasMoreComment, u"hasMoreComment"},
};

// An absent UserName gives "(null)" and one that is null gives "<null>". Neither is empty, so
// `attributesOf` writes both into the store, and a test for an empty text does not catch them.
QString textForm(const QJsonValue &value)
{
    if (value.isString()) return value.toString();
    if (value.isUndefined()) return u"(null)"_s;
    return value.isNull() ? u"<null>"_s : Values::text(value);
}

// The count is deduced from the table, so adding a row needs no other change. In
// `record.*field.text` the dot binds first: the row's member pointer is fetched, then applied to
// the record.
template <typename Record, size_t count>
Record readObject(const StoredField<Record> (&fields)[count], const QJsonObject &object)
{
    Record record;
    for (const auto &field : fields) {
        // Looking up an empty key would find nothing and turn the member's empty default into
        // "(null)".
        if (field.key.isEmpty()) continue;
        if (field.text)
            record.*field.text = textForm(object[field.key]);
        else
            record.*field.number = Values::int32(object[field.key]);
    }
    return record;
}

// The counterpart of `attributesOf`: an attribute that is not in the map gives an invalid variant,
// which reads as an empty text or 0. These equal the defaults of a new record.
template <typename Record, size_t count>
Record readAttributes(const StoredField<Record> (&fields)[count], const QVariantMap &attributes)
{
    Record record;
    for (const auto &field : fields) {
        const QVariant value = attributes.value(field.attribute.toString());
        if (field.text)
            record.*field.text = value.toString();
        else
            record.*field.number = value.toInt();
    }
    return record;
}

// Empty texts are left out, since `readAttributes` restores them anyway. Numbers are written even
// when they are 0, so a comment with only a userId gives three attributes: userId, appType and
// invalid.
template <typename Record, size_t count>
QVariantMap attributesOf(const StoredField<Record> (&fields)[count], const Record &record)
{
    QVariantMap attributes;
    for (const auto &field : fields) {
        if (field.number)
            attributes.insert(field.attribute.toString(), record.*field.number);
        else if (!(record.*field.text).isEmpty())
            attributes.insert(field.attribute.toString(), record.*field.text);
    }
    return attributes;
}

} // namespace

HDCSquareComment HDCSquareComment::from(const QJsonObject &object)
{
    return readObject(commentFields, object);
}

HDCSquareComment HDCSquareComment::withAttributes(const QVariantMap &attributes)
{
    return readAttributes(commentFields, attributes);
}

QVariantMap HDCSquareComment::attributes() const { return attributesOf(commentFields, *this); }

HDCSquareSupport HDCSquareSupport::from(const QJsonObject &object)
{
    return readObject(supportFields, object);
}

HDCSquareSupport HDCSquareSupport::withAttributes(const QVariantMap &attributes)
{
    return readAttributes(supportFields, attributes);
}

QVariantMap HDCSquareSupport::attributes() const { return attributesOf(supportFields, *this); }

HDCHotData HDCHotData::from(const QJsonObject &object)
{
    HDCHotData entry = readObject(hotFields, object);
    // Here a missing or null "Content", or one that is not a string, gives an empty text instead
    // of the text form the other members get.
    entry.content = object[u"Content"].toString();
    return entry;
}

HDCHotData HDCHotData::withAttributes(const QVariantMap &attributes)
{
    return readAttributes(hotFields, attributes);
}

QVariantMap HDCHotData::attributes() const { return attributesOf(hotFields, *this); }

HDCSquareMain HDCSquareMain::from(const QJsonObject &object)
{
    HDCSquareMain post = readObject(postFields, object);
    // Each list is read by its own type's `from`, so placeholders appear in its records too. A
    // missing list gives an empty one. Both tags stay false, since nothing in the object sets
    // them.
    post.comments = objectList(object[u"Comment"], HDCSquareComment::from);
    post.supports = objectList(object[u"Support"], HDCSquareSupport::from);
    post.hotDatas = objectList(object[u"HotData"], HDCHotData::from);
    return post;
}

HDCSquareMain HDCSquareMain::withAttributes(const QVariantMap &attributes)
{
    // The lists come back empty and the tags false, even for a post that had them when it was
    // stored.
    return readAttributes(postFields, attributes);
}

QVariantMap HDCSquareMain::attributes() const { return attributesOf(postFields, *this); }
