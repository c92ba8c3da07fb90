/*
 * Moves a folder into a basket among the caches by renaming it, then empties the basket on a pool
 * thread.
 */
#include "Wastebasket.h"

#include "Files.h"

#include <QDir>
#include <QThreadPool>
#include <QUuid>

void Wastebasket::discard(const QString &folder)
{
    if (!QFile::exists(folder)) return;
    const QString basket = Files::caches() + u"/Wastebasket"_s;
    // A fresh name each time, so that folders of the same name do not collide in the basket.
    const QString place = basket + u'/' + QUuid::createUuid().toString(QUuid::Id128);
    // A full disk may have no room for the basket.
    if (!QDir().mkpath(basket) || !QDir().rename(folder, place)) QDir(folder).removeRecursively();
    QThreadPool::globalInstance()->start([basket] {
        for (const QFileInfo &entry : QDir(basket).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot))
            QDir(entry.filePath()).removeRecursively();
    });
}
