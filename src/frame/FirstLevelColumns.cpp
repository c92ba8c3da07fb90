/*
 * Keeps the first-level columns, the row chosen among them, and the cells that the homes draw. The
 * parts come first from the database and then from the platform, by way of ask(), arrived() and
 * show(). The cells are a copy made from the parts and the red points, so redraw() has to follow a
 * change of either. Notifications about news, logins and logouts lead to a redraw or to a new
 * question.
 */
#include "FirstLevelColumns.h"

#include "ReaderRights.h"
#include "RedPoints.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/DatabaseOperation.h>
#include <core/Globle.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <core/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/Values.h>

namespace {

constexpr int headlineCount = 2;

QColor colour(const QString &hexadecimal, const QColor &otherwise)
{
    return hexadecimal.isEmpty() ? otherwise : Globle::colorFromHexRGB(hexadecimal);
}

ColumnCell cellOf(const Part &part)
{
    QStringList headlines;
    // A column with fewer stories gives fewer headlines, because mid() stops at the end of the
    // list.
    for (const News &news : part.arrDefaultNews.mid(0, headlineCount)) headlines.append(news.newsTitle);
    return {.name = part.partName,
            .icon = part.icon,
            .image = part.image,
            .ground = colour(part.bgColor, UserControl::themeColor()),
            .ink = colour(part.wordColor, Qt::white),
            .style = part.partStyle,
            .headlines = headlines,
            .pointed = RedPoints::isPointed(part.partId)};
}

QList<Part> partsIn(const BSAPIResponse &response)
{
    QList<Part> parts;
    const QJsonArray rows = response.jsonResponse.toObject().value(QStringLiteral("Data")).toArray();
    for (const QJsonValue &row : rows) parts.append(Part::from(row));
    return parts;
}

} // namespace

FirstLevelColumns::FirstLevelColumns(QObject *parent) : QObject(parent)
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(QStringLiteral("UpdatePartNews"), this,
                   [this](const Notification &news) { newsCame(news.object.toMap()); });
    center.observe(QStringLiteral("RemoveUpdatePart"), this, [this](const Notification &seen) {
        RedPoints::forget(Values::text(seen.object));
        redraw();
    });
    center.observe(QStringLiteral("QueryFirstPartsAll"), this, [this](const Notification &) {
        Toasts::hideHUD();
        ask();
    });
    // Another reader may see other columns.
    center.observe(QStringLiteral("ZVLoginOut"), this, [this](const Notification &) { ask(); });
    // A login whose AccountType flag is set keeps the present columns and only redraws the cells.
    // Another login may bring other rights, so the platform is asked again.
    center.observe(QStringLiteral("ZVLoginIn"), this, [this](const Notification &login) {
        const bool isAnonymous = Values::flag(login.userInfo.value(QStringLiteral("AccountType")));
        isAnonymous ? redraw() : ask();
    });
}

int FirstLevelColumns::rowOf(const QString &partId) const
{
    for (int row = 0; row < m_parts.size(); ++row)
        if (m_parts[row].partId == partId) return row;
    return -1;
}

// The row is replaced first and compared with the old one. Going from 2 to 2 still clears the
// points and redraws, since news may have come meanwhile, but it does not signal currentChanged.
// With -1 the points stay.
void FirstLevelColumns::setCurrent(int row)
{
    const bool isOther = std::exchange(m_current, row) != row;
    if (row >= 0) {
        RedPoints::forgetAllBelow(part(row).partId);
        redraw();
    }
    if (isOther) Q_EMIT currentChanged();
}

void FirstLevelColumns::load()
{
    // The stored columns are put up before the question, so they remain in place if it fails.
    show(DatabaseOperation::allpartsWithParentId(Part::firstLevel()));
    ask();
}

void FirstLevelColumns::ask()
{
    redraw();
    // Two requests run one after the other, because the query for the columns needs the reader's
    // groups and account type.
    ReaderRights::ask(this, [this](const ReaderRights::Rights &rights) {
        NetEngine::sharedInstance()->newsQueryFirstParts(
            rights.groupIds, rights.accountType, this,
            [this](const BSAPIResponse &response) { arrived(response); });
    });
}

void FirstLevelColumns::arrived(const BSAPIResponse &response)
{
    // Counts as failed only while there is nothing to show. With columns in place, an error is
    // merely a toast and the list stays.
    setFailed(response.retCode != BSAPIResponse::Success && m_parts.isEmpty());
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(response.errMsg);
    const QList<Part> parts = partsIn(response);
    DatabaseOperation::insertRootParts(parts);
    show(parts);
}

void FirstLevelColumns::show(const QList<Part> &parts)
{
    // The id must be read before m_parts is replaced. The choice follows the column and not the
    // row: if the column chosen in row 1 arrives in row 3, m_current becomes 3, and if it is gone,
    // -1.
    const QString chosen = part(m_current).partId;
    m_parts = parts;
    // Without a choice, part(-1) is a default part, whose id must not be looked up among the
    // columns.
    const int row = m_current < 0 ? -1 : rowOf(chosen);
    redraw();
    if (std::exchange(m_current, row) != row) Q_EMIT currentChanged();
    // Comes last, so that listeners find parts, cells and current row already in agreement.
    Q_EMIT changed();
}

void FirstLevelColumns::redraw()
{
    QList<ColumnCell> cells;
    for (const Part &part : m_parts) cells.append(cellOf(part));
    m_cells.replace(cells);
}

void FirstLevelColumns::newsCame(const QVariantMap &message)
{
    const QString partId = Values::text(message.value(QStringLiteral("PartId")));
    // News that names no column cannot be counted for one.
    if (partId.isEmpty()) return;
    RedPoints::count(partId, Values::text(message.value(QStringLiteral("FirstPartId"))));
    redraw();
}

void FirstLevelColumns::setFailed(bool failed)
{
    // hasFailed() shares the signal of the list. A success after a failure therefore signals
    // twice, here with the old list and again from show().
    if (std::exchange(m_failed, failed) != failed) Q_EMIT changed();
}
