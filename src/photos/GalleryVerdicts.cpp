/*
 * Keeps the two counts of a photo set and turns them, with the reader's own verdict, into what the
 * thumbs show. A click goes to m_verdict, and m_underWay stays set until that reports given or
 * failed. Each of these steps ends in changed(), on which QML reads both thumbs anew.
 */
#include "GalleryVerdicts.h"

#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/text/Values.h>

namespace {

constexpr qint64 mostVerdicts = 9999;
constexpr QLatin1StringView officialAccount{"1"}; // whoever the reader is

} // namespace

GalleryVerdicts::GalleryVerdicts(const News &set, QObject *parent)
    : QObject(parent), m_newsId(set.newsId), m_verdict(set.newsId), m_praises(set.praisesCount)
{
    connect(&m_verdict, &ReaderVerdict::given, this, [this](ReaderVerdict::State verdict) {
        // The count goes up before setUnderWay, whose signal makes the thumbs read it.
        ++(verdict == ReaderVerdict::Praised ? m_praises : m_steps);
        setUnderWay(false);
    });
    connect(&m_verdict, &ReaderVerdict::failed, this, [this](ReaderVerdict::State verdict) {
        Toasts::displayHudError(verdict == ReaderVerdict::Praised ? u"点赞失败"_s : u"点踩失败"_s);
        setUnderWay(false);
    });
}

GalleryThumb GalleryVerdicts::thumb(ReaderVerdict::State verdict, qint64 count) const
{
    const bool chosen = m_verdict.state() == verdict;
    // 9999 is written out and 10000 becomes "9999+". While the answer is awaited, the chosen thumb
    // is neither selected nor enabled.
    return {.count = count > mostVerdicts ? u"9999+"_s : QString::number(count),
            .selected = chosen && !m_underWay,
            .enabled = !(chosen && m_underWay)};
}

void GalleryVerdicts::ex_praiseAction()
{
    NetEngine::sharedInstance()->loadNewsPraiseAndStepCount(
        m_newsId, this, [this](const BSAPIResponse &response) {
            const QJsonValue praises = response.jsonResponse[u"PraisesCount"];
            // Without a usable reply the counts stay, the praises as the set's record gave them.
            if (response.resStatusCode != 200 || praises.isUndefined()) return;
            m_praises = Values::int32(praises);
            m_steps = Values::int32(response.jsonResponse[u"StepCount"]);
            Q_EMIT changed();
        });
}

void GalleryVerdicts::praiseBtnAction(ReaderVerdict::State verdict)
{
    if (m_verdict.clickPraisesOrStep(verdict, officialAccount)) setUnderWay(true);
}

void GalleryVerdicts::setUnderWay(bool underWay)
{
    m_underWay = underWay;
    Q_EMIT changed();
}
