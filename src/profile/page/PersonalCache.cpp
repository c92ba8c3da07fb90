/*
 * Keeps one user's lists and counts. Reading and writing both start with claim(), which compares
 * the owner held here with the present user and with the mark file in the folder. When the user
 * changes, the owner is renewed before userChanged goes out, so a listener that reads at once is
 * served as the new user.
 */
#include "PersonalCache.h"

#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <kit/Log.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>

namespace {

// A guest who registers keeps the id.
QString presentUser()
{
    // The prefix keeps two states of one id apart: 42 is "guest 42" before the login and "42"
    // after it, so registering counts as a change of user.
    return (UserControl::hasCerUserLogin() ? u""_s : u"guest "_s) + UserControl::userId();
}

QString cachePath(const QString &file) { return FileManagement::pageCacheDirectory() + u'/' + file; }

} // namespace

PersonalCache::PersonalCache() : m_user(presentUser())
{
    PresentUser::follow(this, [this] {
        m_user = presentUser();
        Q_EMIT userChanged();
    });
}

// One login can follow another without the logout that clears the folder, so the folder says whose it is.
bool PersonalCache::claim() const
{
    // Until the change of user has reached m_user, a late answer for the old user is refused here.
    if (m_user != presentUser()) return false;
    const QString mark = u"owner"_s;
    const QByteArray owner = Files::read(cachePath(mark));
    if (owner == m_user.toUtf8()) return true;
    if (!owner.isEmpty()) DatabaseOperation::ClearV3SqliteLibrary();
    // The claim fails if the mark can't be written, so nothing is stored in a folder that doesn't
    // name its owner.
    return Files::replace(cachePath(mark), m_user.toUtf8());
}

QVariant PersonalCache::read(const QString &file) const
{
    return claim() ? Files::unarchive(cachePath(file)) : QVariant();
}

void PersonalCache::write(const QString &file, const QVariant &value) const
{
    if (claim() && !Files::archive(cachePath(file), value))
        qCWarning(moduleLog, "%s could not be written", qPrintable(file));
}

std::optional<int> PersonalCache::count(const QString &key) const
{
    // A count that was never stored stays apart from a stored 0.
    if (!claim() || !UserDefaults::standard().has(key)) return {};
    return int(UserDefaults::standard().integer(key));
}

void PersonalCache::keepCount(const QString &key, const QVariant &count) const
{
    if (!claim()) return;
    UserDefaults::standard().set(key, count);
    UserDefaults::standard().synchronize();
}
