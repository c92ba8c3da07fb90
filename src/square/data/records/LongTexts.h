#pragma once

#include <kit/storage/StoredObject.h>

class ObjectStore;

// People's texts have any length, and the store reads an object as a whole. So a stored object has only the
// beginning of a very long text: more than any list shows. The whole text lies in an object that belongs to
// it.
namespace LongTexts {

// Answers the object's id.
qint64 insert(ObjectStore &store, StoredObject object);
// The object's attributes with the whole texts.
QVariantMap whole(ObjectStore &store, const StoredObject &object);

} // namespace LongTexts
