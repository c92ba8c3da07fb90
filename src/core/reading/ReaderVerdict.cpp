/*
 * Holds the reader's verdict on one item, starting from the database and changing through one
 * request at a time. A click sets m_ps before the platform answers, and the callback either stores
 * that verdict or takes it back.
 */
#include "ReaderVerdict.h"

#include <core/database/DatabaseOperation.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>

ReaderVerdict::ReaderVerdict(const QString &newsId, QObject *parent) : QObject(parent), m_newsId(newsId)
{
    const QString userId = UserControl::userId();
    const auto marks = DatabaseOperation::getPraisedAndFavoritesStatus(newsId, userId);
    // A stored text that is not a number gives 0, which is None.
    if (marks)
        m_ps = State(marks->praisesOrStep.toInt());
    else
        DatabaseOperation::initNewsAdditionalInfoPraisedAndFavoritesStatus(false, newsId, userId);
}

bool ReaderVerdict::clickPraisesOrStep(State verdict, const QString &accountType)
{
    if (m_ps == Praised) Toasts::displayHudError(u"您已赞过"_s);
    if (m_ps == SteppedOn) Toasts::displayHudError(u"您已踩过"_s);
    // Covers a request still under way too, because m_ps is set before sending. After Praised, a
    // tap for SteppedOn only shows the first toast and returns false.
    if (m_ps != None) return false;
    m_ps = verdict;
    // Fixed at the tap and captured below, so the answer is stored for the reader who gave the
    // verdict.
    const QString userId = UserControl::userId();
    const auto profile = UserControl::currentUserMessage();
    NetEngine::sharedInstance()->newsPraisesAndStep(
        userId, m_newsId, QString::number(verdict), profile ? profile->userName : QString(), accountType,
        this,
        [this, userId](const BSAPIResponse &response) { clickPraisesOrStepCallBack(response, userId); });
    return true;
}

void ReaderVerdict::clickPraisesOrStepCallBack(const BSAPIResponse &response, const QString &userId)
{
    // Both must hold: status 200 with a body of "false" is still a refusal.
    if (response.resStatusCode != 200 || response.dataResponse != "true") {
        // Back to None before the signal, so a listener sees an open state and the reader can try
        // again; the signal carries the refused verdict.
        const State refused = std::exchange(m_ps, None);
        return Q_EMIT failed(refused);
    }
    // The reader may have logged in since the item was opened.
    DatabaseOperation::initNewsAdditionalInfoPraisedAndFavoritesStatus(false, m_newsId, userId);
    DatabaseOperation::updateNewsAdditionalInfoPraisesOrStep(m_newsId, userId, QString::number(m_ps));
    Q_EMIT given(m_ps);
}
