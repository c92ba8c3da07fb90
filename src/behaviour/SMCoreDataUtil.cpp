/*
 * Opens the store of waiting records in the documents folder at the first request and hands out
 * the same one afterwards.
 */
#include "SMCoreDataUtil.h"

#include <kit/storage/Files.h>

ObjectStore &SMCoreDataUtil::managedObjectContext()
{
    if (!m_store)
        m_store =
            std::make_unique<ObjectStore>(applicationDocumentsDirectory() + u"/SMDataCollection.sqlite"_s);
    return *m_store;
}

QString SMCoreDataUtil::applicationDocumentsDirectory() { return Files::documents(); }
