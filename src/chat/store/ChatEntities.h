#pragma once

#include "ChatRecords.h"

#include <kit/storage/StoredObject.h>
#include <variant>

// How a record of the chat lies in the object store: the name of its entity, and that of each attribute.
template <typename Record>
struct ChatEntity
{
    using Member = std::variant<QString Record::*, bool Record::*, qint64 Record::*>;

    static const ChatEntity &get();

    StoredObject object(const Record &record) const;
    Record record(const StoredObject &object) const;

    QString name;
    qint64 Record::*conversation; // of a message
    QList<std::pair<QString, Member>> attributes;
};

template <>
const ChatEntity<SMEncUser> &ChatEntity<SMEncUser>::get();
template <>
const ChatEntity<SMEncChat> &ChatEntity<SMEncChat>::get();
template <>
const ChatEntity<SMEncAdv> &ChatEntity<SMEncAdv>::get();
template <>
const ChatEntity<SMEncAdvChat> &ChatEntity<SMEncAdvChat>::get();
