#include "DatabaseOperation.h"

#include <QDir>
#include <core/FileManagement.h>
#include <core/UserControl.h>
#include <kit/UserDefaults.h>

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
            cleared = db().execute(QStringLiteral("delete from ") + table);
        return true;
    });
    return kept && cleared;
}

bool ClearV3SqliteLibrary()
{
    Database atlas(FileManagement::getCachesDirectory() + "/V3News.sqlite");
    if (atlas.isOpen() && atlas.hasTable("atlas")) atlas.execute("delete from atlas");
    QDir(FileManagement::pageCacheDirectory()).removeRecursively();
    UserDefaults &defaults = UserDefaults::standard();
    defaults.remove("MyCommentCount");
    defaults.remove("MyCollectionCount");
    defaults.synchronize();
    return true;
}

} // namespace DatabaseOperation
