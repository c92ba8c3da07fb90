#include "ReadingCalls.h"

#include <core/formats/Money.h>
#include <session/Endpoints.h>

namespace {

constexpr auto pricesService = "/Zenvor.BZQ.News.SV.AppNews4SV.svc"_L1;
constexpr auto groupsService = "/Zenvor.BZQ.SNS.SV.AppGroupUserQuerySV.svc"_L1;

} // namespace

namespace ReadingCalls {

void queryNewsGold(const QString &newsId, QObject *del, NetEngine::Callback sel)
{
    NetEngine::sharedInstance()->request(Endpoints::base("news") + pricesService, "QueryNewsGold",
                                         JsonText().add("newsId", newsId), del, std::move(sel));
}

void queryReadNews(const QString &newsId, const QString &userId, QObject *del, NetEngine::Callback sel)
{
    const JsonText body =
        JsonText().add("appId", NetEngine::appId()).add("newsId", newsId).add("userId", userId);
    NetEngine::sharedInstance()->request(Endpoints::base("news") + pricesService, "QueryReadNews", body, del,
                                         std::move(sel));
}

void getExistTypesOfUser(const QString &userId, const QString &orgId, QObject *del, NetEngine::Callback sel)
{
    const JsonText body =
        JsonText().add("appId", NetEngine::appId()).add("userId", userId).add("orgId", orgId);
    NetEngine::sharedInstance()->request(Endpoints::base("sns") + groupsService, "GetExistTypesOfUser", body,
                                         del, std::move(sel));
}

void multiPayeeTrade(const Trade &trade, QObject *del, NetEngine::Callback sel)
{
    const JsonText body = JsonText()
                              .add("newsId", trade.newsId)
                              .add("payorId", trade.payorId)
                              .add("payees", trade.payeeId)
                              .add("appId", NetEngine::appId())
                              .add("goldPwd", Money::md5HexDigest(trade.password))
                              .addPretty("groupIds", trade.groupIds);
    NetEngine::sharedInstance()->requestOnce(Endpoints::address(Endpoints::bareHost("news") + pricesService),
                                             "MultiPayeeTrade", body, del, std::move(sel));
}

} // namespace ReadingCalls
