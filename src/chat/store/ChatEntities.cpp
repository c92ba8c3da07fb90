/*
 * Translates chat records into the store's generic objects and back. Each record type has one
 * table that pairs attribute names with members; object() and record() walk that table, and
 * overloads picked by the member's type convert the single values. Null texts and zero numbers are
 * left out of the object and read back as null and 0. The record's id, and its conversation where
 * the type has one, travel beside the attributes. The tables are built at first use and constant
 * from then on.
 */
#include "ChatEntities.h"

namespace {

// An invalid QVariant means "leave the attribute out". A null text is left out, while an empty one
// is stored, so the two remain distinct.
QVariant storedValue(const QString &text) { return text.isNull() ? QVariant() : text; }
// Unlike a zero number, a false flag is stored.
QVariant storedValue(bool flag) { return flag; }
// Zero stands for "not set": 0 is left out, 5 is stored as 5. A stored 0 and a missing number
// cannot be told apart after reading.
QVariant storedValue(qint64 number) { return number ? number : QVariant(); }

// An empty text is set all the same.
void readValue(const QVariant &value, QString &text)
{
    text = value.toString();
    // Only a missing value may end as a null text, because storedValue() would drop a null text at
    // the next save.
    if (text.isNull() && value.isValid()) text = u""_s;
}
void readValue(const QVariant &value, bool &flag) { flag = value.toBool(); }
// A missing or unreadable value becomes 0, which matches what storedValue() leaves out; the flag
// above becomes false in the same way.
void readValue(const QVariant &value, qint64 &number) { number = value.toLongLong(); }

} // namespace

template <typename Record>
StoredObject ChatEntity<Record>::object(const Record &record) const
{
    // A type without a conversation member gets 0 as its owner.
    StoredObject object{name, {}, conversation ? record.*conversation : 0, record.id};
    for (const auto &[attribute, member] : attributes) {
        // `field` is a pointer to a member, and its type picks the storedValue() overload. A
        // member of a new type needs an overload here and one of readValue().
        const QVariant value = std::visit([&](auto field) { return storedValue(record.*field); }, member);
        if (value.isValid()) object.attributes.insert(attribute, value);
    }
    return object;
}

template <typename Record>
Record ChatEntity<Record>::record(const StoredObject &object) const
{
    Record record{.id = object.id};
    // The reverse of object(): the owner goes back into the member it came from, and is ignored
    // for types that have none.
    if (conversation) record.*conversation = object.owner;
    for (const auto &[attribute, member] : attributes) {
        const QVariant value = object[attribute];
        // Runs for missing attributes too, so each member in the table is assigned and none keeps
        // a default from the record's declaration.
        std::visit([&](auto field) { readValue(value, record.*field); }, member);
    }
    return record;
}

template <>
const ChatEntity<SMEncUser> &ChatEntity<SMEncUser>::get()
{
    // The texts are the names in the store, the pointers the members in the code. A member can be
    // renamed freely, but a changed text, even the spelling "positonLong", would no longer find
    // values stored under the old one. A member that is not in the table is lost on saving.
    static const ChatEntity entity{u"SMEncUser"_s,
                                   nullptr,
                                   {{u"userId"_s, &SMEncUser::userId},
                                    {u"chatUserId"_s, &SMEncUser::chatUserId},
                                    {u"sceneType"_s, &SMEncUser::sceneType},
                                    {u"userAppId"_s, &SMEncUser::userAppId},
                                    {u"userType"_s, &SMEncUser::userType},
                                    {u"userName"_s, &SMEncUser::userName},
                                    {u"userPhoto"_s, &SMEncUser::userPhoto},
                                    {u"chatTime"_s, &SMEncUser::chatTime},
                                    {u"lastChatContent"_s, &SMEncUser::lastChatContent},
                                    {u"positionLat"_s, &SMEncUser::positionLat},
                                    {u"userPosition"_s, &SMEncUser::userPosition},
                                    {u"userSex"_s, &SMEncUser::userSex},
                                    {u"positonLong"_s, &SMEncUser::positonLong},
                                    {u"tradeImage"_s, &SMEncUser::tradeImage},
                                    {u"host"_s, &SMEncUser::host}}};
    return entity;
}

template <>
const ChatEntity<SMEncChat> &ChatEntity<SMEncChat>::get()
{
    // `user` is missing from the table because it travels as the object's owner; listing it as
    // well would store it twice.
    static const ChatEntity entity{u"SMEncChat"_s,
                                   &SMEncChat::user,
                                   {{u"chatTime"_s, &SMEncChat::chatTime},
                                    {u"msgType"_s, &SMEncChat::msgType},
                                    {u"msgContent"_s, &SMEncChat::msgContent},
                                    {u"msgGuid"_s, &SMEncChat::msgGuid},
                                    {u"senderid"_s, &SMEncChat::senderid},
                                    {u"receiverid"_s, &SMEncChat::receiverid},
                                    {u"resultTag"_s, &SMEncChat::resultTag},
                                    {u"chatIsAd"_s, &SMEncChat::chatIsAd},
                                    {u"chatSendEr"_s, &SMEncChat::chatSendEr},
                                    {u"tradeImage"_s, &SMEncChat::tradeImage},
                                    {u"tradeUrl"_s, &SMEncChat::tradeUrl},
                                    {u"content"_s, &SMEncChat::content},
                                    {u"groupPhotoIcon"_s, &SMEncChat::groupPhotoIcon},
                                    {u"isText"_s, &SMEncChat::isText}}};
    return entity;
}

template <>
const ChatEntity<SMEncAdv> &ChatEntity<SMEncAdv>::get()
{
    // Some names differ from those of SMEncUser for similar members, such as "userFromAppId"
    // beside "userAppId" and "chatLastContent" beside "lastChatContent", so the tables cannot be
    // swapped or merged.
    static const ChatEntity entity{u"SMEncAdv"_s,
                                   nullptr,
                                   {{u"userId"_s, &SMEncAdv::userId},
                                    {u"chatUserId"_s, &SMEncAdv::chatUserId},
                                    {u"chatSceneType"_s, &SMEncAdv::chatSceneType},
                                    {u"userFromAppId"_s, &SMEncAdv::userFromAppId},
                                    {u"userName"_s, &SMEncAdv::userName},
                                    {u"userPhoto"_s, &SMEncAdv::userPhoto},
                                    {u"chatRevId"_s, &SMEncAdv::chatRevId},
                                    {u"chatTime"_s, &SMEncAdv::chatTime},
                                    {u"chatLastContent"_s, &SMEncAdv::chatLastContent}}};
    return entity;
}

template <>
const ChatEntity<SMEncAdvChat> &ChatEntity<SMEncAdvChat>::get()
{
    // `adv` plays the part here that `user` plays for SMEncChat: it is carried as the owner and
    // not as an attribute.
    static const ChatEntity entity{u"SMEncAdvChat"_s,
                                   &SMEncAdvChat::adv,
                                   {{u"chatTime"_s, &SMEncAdvChat::chatTime},
                                    {u"msgType"_s, &SMEncAdvChat::msgType},
                                    {u"msgContent"_s, &SMEncAdvChat::msgContent},
                                    {u"msgGuid"_s, &SMEncAdvChat::msgGuid},
                                    {u"senderid"_s, &SMEncAdvChat::senderid},
                                    {u"receiverid"_s, &SMEncAdvChat::receiverid},
                                    {u"resultTag"_s, &SMEncAdvChat::resultTag},
                                    {u"chatImageAddress"_s, &SMEncAdvChat::chatImageAddress},
                                    {u"chatImage"_s, &SMEncAdvChat::chatImage},
                                    {u"chatUrl"_s, &SMEncAdvChat::chatUrl},
                                    {u"chatIsAd"_s, &SMEncAdvChat::chatIsAd},
                                    {u"isRead"_s, &SMEncAdvChat::isRead},
                                    {u"isText"_s, &SMEncAdvChat::isText}}};
    return entity;
}

// The bodies of object() and record() are visible only here, so other files can link to them only
// through these instantiations. They stand after the specialisations of get(), which must be
// declared before use. A new record type needs a table above and a line here.
template struct ChatEntity<SMEncUser>;
template struct ChatEntity<SMEncChat>;
template struct ChatEntity<SMEncAdv>;
template struct ChatEntity<SMEncAdvChat>;
