/*
 * Keeps the first-level columns, the chosen row and the state of the question to the platform.
 * load() shows the stored columns and then asks; ask() learns the reader's rights first and the
 * columns after that, and the reply ends in arrived() or failed(). The cells are rebuilt from the
 * columns and the stored red points by redraw(), so whatever changes either has to call it. A
 * returning network, a notification or another login can start the question again.
 */
#include "FirstLevelColumns.h"

#include "ReaderRights.h"
#include "RedPoints.h"

#include <core/database/DatabaseOperation.h>
#include <core/formats/Globle.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Log.h>
#include <kit/NotificationCenter.h>
#include <kit/network/Reachability.h>
#include <kit/text/Values.h>

namespace {

constexpr int headlineCount = 2;

QColor colour(const QString &hexadecimal, const QColor &otherwise)
{
    return hexadecimal.isEmpty() ? otherwise : Globle::colorFromHexRGB(hexadecimal);
}

ColumnCell cellOf(const Part &part, bool pointed)
{
    QStringList headlines;
    for (const News &news : part.arrDefaultNews.mid(0, headlineCount)) headlines.append(news.newsTitle);
    return {.name = part.partName,
            .icon = part.icon,
            .image = part.image,
            .ground = colour(part.bgColor, UserControl::themeColor()),
            .ink = colour(part.wordColor, Qt::white),
            .style = part.partStyle,
            .headlines = headlines,
            .pointed = pointed};
}

} // namespace

bool ColumnCell::isReddish() const
{
    constexpr int nearRed = 25, vivid = 100; // degrees of hue; saturation of 255
    // Hue is a circle with red at 0, so 10 and 350 are both near it while 40 is not. A grey has no
    // hue and reports -1, which would pass as red; the test of saturation keeps it out.
    return ground.hsvSaturation() >= vivid &&
           (ground.hsvHue() <= nearRed || ground.hsvHue() >= 360 - nearRed);
}

FirstLevelColumns::FirstLevelColumns(QObject *parent) : QObject(parent)
{
    observe();
    connect(&Reachability::instance(), &Reachability::returned, this, [this] {
        // A question that is still running or was answered is left alone when the network comes
        // back.
        if (m_state == State::Failed || m_state == State::Offline) ask();
    });
}

void FirstLevelColumns::observe()
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::updatePartNews, this,
                   [this](const Notification &news) { newsCame(news.object.toMap()); });
    center.observe(Notifications::removeUpdatePart, this, [this](const Notification &seen) {
        RedPoints::forget(Values::text(seen.object));
        redraw();
    });
    center.observe(Notifications::queryFirstPartsAll, this, [this](const Notification &) {
        Toasts::hideHUD();
        ask();
    });
    PresentUser::followLogins(this, [this](bool) { followReader(); });
}

int FirstLevelColumns::rowOf(const QString &partId) const
{
    for (int row = 0; row < m_parts.size(); ++row)
        if (m_parts[row].partId == partId) return row;
    return -1;
}

void FirstLevelColumns::setCurrent(int row)
{
    // The new row is stored before the signal goes out, so listeners read it from current().
    // Choosing the same row again tells nobody.
    if (std::exchange(m_current, row) != row) Q_EMIT currentChanged();
}

void FirstLevelColumns::choose(int row)
{
    // Has to come first, because currentPart() below goes by the row set here.
    setCurrent(row);
    RedPoints::forgetAllBelow(currentPart().partId);
    redraw();
}

void FirstLevelColumns::load()
{
    // The stored columns are taken as this reader's, which lets ask() keep them when his rights
    // cannot be learned.
    m_owner = UserControl::officialUserId();
    show(DatabaseOperation::allpartsWithParentId(Part::firstLevel()));
    ask();
}

void FirstLevelColumns::ask()
{
    m_reader = UserControl::officialUserId();
    // Both requests hang on this object. Replacing it drops the replies to an earlier question, so
    // a late one cannot overwrite the columns of the present reader.
    m_question = std::make_unique<QObject>();
    setState(State::Asking);
    ReaderRights::ask(m_question.get(), [this](const ReaderRights::Rights &rights) {
        // Fewer columns than this reader may see would push out the others.
        const bool hasColumns = !m_parts.isEmpty() && m_owner == m_reader;
        // With no columns, or with those of another reader, the question goes on with whatever
        // rights are known: some columns are better than none or than someone else's.
        if (rights.trouble && hasColumns) return failed(*rights.trouble);
        NetEngine::sharedInstance()->newsQueryFirstParts(
            rights.groupIds, rights.accountType, m_question.get(),
            [this](const BSAPIResponse &response) { arrived(response); });
    });
}

void FirstLevelColumns::arrived(BSAPIResponse response)
{
    const QJsonValue rows = response.jsonResponse[u"Data"];
    const auto parts = rows.isArray() ? Part::listFrom(rows) : std::nullopt;
    // A reply that reports success but has no readable array in "Data" is turned into a failure
    // here, so that the columns at hand are not replaced.
    if (response.retCode == BSAPIResponse::Success && !parts) response.fail(BSAPIResponse::Unreadable);
    if (response.retCode != BSAPIResponse::Success) return failed(response);
    m_owner = m_reader;
    DatabaseOperation::insertRootParts(*parts);
    // The columns are in place before the state changes, so that listeners to stateChanged() do
    // not find Answered beside the former list.
    show(*parts);
    setState(State::Answered);
}

void FirstLevelColumns::failed(const BSAPIResponse &response)
{
    qCInfo(moduleLog, "no first-level columns came: code %lld, status %lld", response.retCode,
           response.resStatusCode);
    setState(response.retCode == BSAPIResponse::NoNetwork ? State::Offline : State::Failed);
    // The state is already set when the complaint goes out.
    if (!m_parts.isEmpty()) Q_EMIT complained(response.complaint()); // else the home itself says so
}

// The chosen column stays chosen, wherever it stands now.
void FirstLevelColumns::show(const QList<Part> &parts)
{
    // Has to be read before the list is replaced, because the current row counts in the old one. A
    // column that moves from row 2 to row 0 is followed to 0; one that is gone gives -1, and none
    // is chosen.
    const QString chosen = currentPart().partId;
    m_parts = parts;
    redraw();
    setCurrent(rowOf(chosen));
    Q_EMIT changed();
}

void FirstLevelColumns::redraw()
{
    // Read from the store at each call, so a change to the points must be stored before redraw().
    const QStringList pointed = RedPoints::pointedColumns();
    QList<ColumnCell> cells;
    for (const Part &part : m_parts) cells.append(cellOf(part, pointed.contains(part.partId)));
    m_cells.replace(cells);
}

void FirstLevelColumns::newsCame(const QVariantMap &message)
{
    const QString partId = Values::text(message.value(u"PartId"_s));
    const QString firstPartId = Values::text(message.value(u"FirstPartId"_s));
    if (partId.isEmpty()) return;
    // News without a "FirstPartId" counts as news of a first-level column itself.
    RedPoints::count(partId, firstPartId.isEmpty() ? partId : firstPartId);
    redraw();
}

// The points were the former reader's, and another reader may see other columns. So may the same one, when
// his former login was refused.
void FirstLevelColumns::followReader()
{
    redraw();
    // m_reader is the one for whom the columns were last asked, whether or not an answer came.
    if (UserControl::officialUserId() != m_reader || m_state == State::Failed) ask();
}

void FirstLevelColumns::setState(State state)
{
    if (std::exchange(m_state, state) != state) Q_EMIT stateChanged();
}
