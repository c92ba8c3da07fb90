#include "RecommendedReading.h"

#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <session/Endpoints.h>

void RecommendedReading::addRecommendedReading(const QString &newsId)
{
    const auto arrived = [this](const BSAPIResponse &response) {
        QList<NewsRow> rows;
        if (response.retCode == BSAPIResponse::Success)
            for (const News &item : recordList<News>(response.jsonResponse[u"Data"])) rows.emplaceBack(item);
        m_rows.replace(rows);
        Q_EMIT settled();
    };
    NetEngine::sharedInstance()->sendFormRequestWithDictionary(
        JsonText().add("newsId", newsId),
        Endpoints::base("news") + u"/Zenvor.BZQ.News.SV.AppNews3SV.svc/QueryRecommendByNewsId"_s, this,
        arrived);
}
