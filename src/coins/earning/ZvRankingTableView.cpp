#include "ZvRankingTableView.h"

ZvRankingTableView::ZvRankingTableView() {}

void ZvRankingTableView::setSummary(const QJsonObject &dicOfUser, const QString &nameString)
{
    m_dicOfUser = dicOfUser;
    m_nameString = nameString;
}
