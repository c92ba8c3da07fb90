/*
 * Opening a first-level column shows the kept columns from the database, then sends a request
 * whose answer is stored and replaces them. Each request carries a copy of the column it was sent
 * for, and its answer is shown if that column is still the open one. The list goes out through
 * take(), and a complaint goes out when there is nothing to show.
 */
#include "ColumnSource.h"

#include <core/database/DatabaseOperation.h>
#include <core/records/ColumnLayout.h>
#include <core/service/NetEngine.h>

namespace {

// The reply's own page is that of its first column.
std::optional<QList<Part>> columnsIn(const QJsonObject &reply, const Part &firstLevel)
{
    // An unreadable list makes the whole reply unreadable, while an empty one is valid and makes
    // the first-level column its own only column. The list is therefore never empty when first()
    // is used below.
    auto columns = Part::listFrom(reply[u"Data"]);
    if (!columns || News::areBlank(reply[u"NewsInfoDTOs"])) return {};
    if (columns->isEmpty()) columns->append(firstLevel);
    if (reply[u"NewsInfoDTOs"].isArray()) columns->first().updatePartNewsWithDictionay(reply, true);
    return columns;
}

} // namespace

ColumnSource::ColumnSource() : m_loading({[this] { send(); }, {}}) { m_loading.setEmptyText({}); }

void ColumnSource::open(const Part &firstLevel)
{
    const Part former = std::exchange(m_firstLevel, firstLevel);
    const bool isLink = ColumnLayout::isLink(firstLevel);
    // Opening the same column again sends no new request unless the last one failed. Links are
    // left out, because they have no request to repeat.
    if (firstLevel.partId == former.partId && !isLink && !ColumnLayout::isLink(former)) {
        take(m_columns); // its name may be new
        return askAgainIfFailed();
    }
    m_loading.finishReloadingData(); // nobody waits for the former column any more
    if (isLink) return take({firstLevel});
    take(DatabaseOperation::allpartsWithParentId(firstLevel.partId));
    ask();
}

void ColumnSource::askAgainIfFailed()
{
    if (m_loading.hasFailed()) ask();
}

void ColumnSource::send()
{
    // The column is captured by value, since m_firstLevel may be another one when the answer
    // comes.
    const auto answered = [this, firstLevel = m_firstLevel](const BSAPIResponse &response) {
        arrived(firstLevel, response);
    };
    auto *client = NetEngine::sharedInstance();
    if (ColumnLayout::isPictorial(m_firstLevel))
        client->v3getQueryFirstCarPage(m_firstLevel.partId, m_firstLevel.orderStatus, this, answered);
    else
        client->v2newsQueryFirstPage(m_firstLevel.partId, this, answered);
}

// Takes the response by value, because an unreadable reply is turned into a failure here and then
// goes the same way as a failed request.
void ColumnSource::arrived(const Part &firstLevel, BSAPIResponse response)
{
    const bool isOpen = firstLevel.partId == m_firstLevel.partId;
    const auto columns = columnsIn(response.jsonResponse.toObject(), firstLevel);
    if (response.retCode == BSAPIResponse::Success && !columns) response.fail(BSAPIResponse::Unreadable);
    if (response.retCode != BSAPIResponse::Success) {
        if (isOpen) failed(response);
        return;
    }
    // Stored before the check: if the reader goes from A to B before A's answer comes, A's columns
    // are kept for next time but B stays on show.
    DatabaseOperation::insertParts(*columns, firstLevel.partId);
    if (!isOpen) return;
    take(*columns);
    m_loading.finishReloadingData();
}

void ColumnSource::failed(const BSAPIResponse &response)
{
    // The failure is recorded even when kept columns hide it from the reader; askAgainIfFailed()
    // relies on that.
    m_loading.finishReloadingData(false);
    if (m_columns.isEmpty()) Q_EMIT complained(response.complaint());
}

void ColumnSource::take(const QList<Part> &columns)
{
    // Signals even when the list is the same, which open() needs to pass on a new name.
    m_columns = columns;
    Q_EMIT changed();
}
