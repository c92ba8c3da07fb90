#pragma once

#include <QTemporaryDir>

// From now on all temporary folders of this program lie in one, which goes with the program. The web engine
// writes into its first home up to the end, though that may be long gone.
inline void gatherTemporaryFolders()
{
    static const QTemporaryDir place;
    qputenv("TMPDIR", place.path().toUtf8());
}
