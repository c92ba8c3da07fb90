/*
 * Empties the tables of loaded content and removes page caches and two counters. The functions are
 * nested: clearCacheData calls clearTable, which begins with ClearV3SqliteLibrary, so the
 * outermost call does the work of all three.
 */
#include "DatabaseOperation.h"

#include <QDir>
#include <core/files/FileManagement.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/UserControl.h>
#include <kit/storage/UserDefaults.h>

namespace DatabaseOperation {

bool clearCacheData()
{
    clearTable();
    UserControl::loadNetDataStatusDictionary().clear();
    return true;
}

bool clearTable()
{
    ClearV3SqliteLibrary();
    bool cleared = false;
    const bool kept = db().transaction([&] {
        for (const char *table :
             {"AdNews", "Attachment", "Author", "Comment", "HotSpot", "News", "NewsDetail", "Revelation"})
            cleared = db().execute(u"delete from "_s + table);
        // A delete that fails does not make the lambda return false, so it does not call off the
        // others.
        return true;
    });
    return kept && cleared;
}

bool ClearV3SqliteLibrary()
{
    Database atlas(FileManagement::getCachesDirectory() + "/V3News.sqlite");
    // Looking for the table first spares a V3News.sqlite without atlas a failing delete.
    if (atlas.isOpen() && atlas.hasTable("atlas")) atlas.execute("delete from atlas");
    QDir(FileManagement::pageCacheDirectory()).removeRecursively();
    UserDefaults &defaults = UserDefaults::standard();
    defaults.remove(DefaultsKeys::myCommentCount);
    defaults.remove(DefaultsKeys::myCollectionCount);
    defaults.synchronize();
    return true;
}

} // namespace DatabaseOperation
