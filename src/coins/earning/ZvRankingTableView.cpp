/*
 * Builds the ranking's rows from two sources that arrive independently: the summary handed in by
 * setSummary and the list that the constructor requests from the server. Each is stored, and
 * reloadData then joins both anew, so they may come in either order. A change of user clears the
 * summary but leaves the others' rows standing.
 */
#include "ZvRankingTableView.h"

#include <coins/GMFileUtil.h>
#include <core/records/Records.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/text/JsonText.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int placesAskedFor = 30;

} // namespace

ZvRankingTableView::ZvRankingTableView() : ViewController(u"News/Coins/RankingView.qml"_s)
{
    PresentUser::follow(this, [this] { setSummary({}, {}); });
    reloadData();
    requestFromServer();
}

void ZvRankingTableView::setSummary(const QJsonObject &dicOfUser, const QString &nameString)
{
    m_dicOfUser = dicOfUser;
    m_nameString = nameString;
    reloadData();
}

void ZvRankingTableView::requestFromServer()
{
    if (!LibraryHuds::isConnectionAvailable(this)) return;
    setWaiting(true);
    session()->whenCredentialIsReady(this, [this](const QString &credential) {
        // Without a credential nothing is sent, so no reply will come to end the waiting: it has
        // to end here.
        if (credential.isEmpty()) return setWaiting(false);
        const LibraryCall call{.address = GMFileUtil::getURLAddressByKey(u"GetIncomeRankURL"_s),
                               .body = JsonText::filled(u"{\"count\":\"%@\",\"fromIndex\":\"%@\"}"_s,
                                                        {QString::number(placesAskedFor), u"0"_s})};
        call.send(this, [this](const LibraryReply &reply) {
            setWaiting(false);
            m_arrRanking = recordList<RankingRow>(reply.object()[u"Data"], placesAskedFor);
            reloadData();
        });
    });
}

void ZvRankingTableView::setWaiting(bool waiting)
{
    if (std::exchange(m_waiting, waiting) != waiting) Q_EMIT waitingChanged();
}

void ZvRankingTableView::reloadData()
{
    // The head comes first even while the summary is empty; the own row needs a login.
    QList<RankingRow> rows{RankingRow::head(m_dicOfUser)};
    if (UserControl::hasCerUserLogin()) rows << RankingRow::own(m_dicOfUser, m_nameString);
    m_rows.replace(rows + m_arrRanking);
}
