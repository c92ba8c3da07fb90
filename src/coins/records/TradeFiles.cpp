/*
 * Keeps one property list for each place in the list of months, and the id of their owner in the
 * user defaults. Both read() and write() call settleOwner() first, so files of another user are
 * gone before one is opened or replaced.
 */
#include "TradeFiles.h"

#include "CoinMonths.h"

#include <QFile>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <kit/Log.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/storage/UserDefaults.h>

namespace {

constexpr QLatin1StringView ownerKey{"DataRecordOwner"};

QString tradesPath(int section) { return Files::documents() + u"/DataRecord%1.plist"_s.arg(section); }

// What belongs to somebody else goes.
void settleOwner()
{
    UserDefaults &defaults = UserDefaults::standard();
    const bool isTheirs = UserControl::hasCerUserLogin() && defaults.text(ownerKey) == UserControl::userId();
    // Without an owner's mark nothing has been kept and there is nothing to delete.
    if (!defaults.has(ownerKey) || isTheirs) return;
    for (int section = 0; section < CoinMonths::most; ++section) QFile::remove(tradesPath(section));
    // The mark goes last: if the program ends halfway through the deletion, the next call finds it
    // and starts again.
    defaults.remove(ownerKey);
}

} // namespace

namespace TradeFiles {

QJsonArray read(int section)
{
    settleOwner();
    return QJsonArray::fromVariantList(PropertyList::read(tradesPath(section)).toList());
}

void write(int section, const QJsonArray &trades)
{
    settleOwner();
    UserDefaults::standard().set(ownerKey, UserControl::userId());
    UserDefaults::standard().synchronize(); // before there is something to own
    if (!PropertyList::write(tradesPath(section), trades.toVariantList(), true))
        qCWarning(moduleLog, "the trades could not be kept");
}

void followUser()
{
    // Static, so that it lasts as long as the program and does not go with some screen.
    static QObject follower;
    PresentUser::follow(&follower, settleOwner);
}

} // namespace TradeFiles
