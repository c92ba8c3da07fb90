/*
 * Fetches what to read next to one article and shows it as rows. A successful reply replaces the
 * rows as a whole, a failed one leaves them alone, and settled() follows in both cases, after the
 * rows are in place.
 */
#include "RecommendedReading.h"

#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <session/Endpoints.h>

void RecommendedReading::show(const QJsonValue &items)
{
    QList<NewsRow> rows;
    for (const News &item : recordList<News>(items, News::pageSize)) rows.emplaceBack(item);
    m_rows.replace(rows);
}

void RecommendedReading::addRecommendedReading(const QString &newsId)
{
    const auto arrived = [this](const BSAPIResponse &response) {
        if (response.retCode == BSAPIResponse::Success) show(response.jsonResponse[u"Data"]);
        Q_EMIT settled();
    };
    NetEngine::sharedInstance()->sendFormRequestWithDictionary(
        JsonText().add("newsId", newsId),
        Endpoints::base("news") + u"/Zenvor.BZQ.News.SV.AppNews3SV.svc/QueryRecommendByNewsId"_s, this,
        arrived);
}
