/*
 * Holds whether one news item is a favourite of the reader and brings that mark in line with the
 * server. With Memory::Kept the mark starts from the local database and is written back there.
 * fqQueryFavorite() and toggle() both end in keep(), which tells listeners only when the mark
 * really changes.
 */
#include "Favorite.h"

#include "DatabaseOperation.h"
#include "NetEngine.h"
#include "Toasts.h"
#include "UserControl.h"

Favorite::Favorite(const QString &newsId, Memory memory, QObject *parent)
    : QObject(parent), m_newsId(newsId), m_memory(memory)
{
    if (memory == Memory::None) return;
    const QString userId = UserControl::userId();
    DatabaseOperation::initNewsAdditionalInfoPraisedAndFavoritesStatus(false, newsId, userId);
    const auto marks = DatabaseOperation::getPraisedAndFavoritesStatus(newsId, userId);
    m_set = marks && marks->isFavorites;
}

void Favorite::keep(bool set, const QString &userId)
{
    if (m_memory == Memory::Kept)
        DatabaseOperation::updateNewsAdditionalInfoFavoritesStatus(set, m_newsId, userId);
    if (std::exchange(m_set, set) != set) Q_EMIT changed();
}

void Favorite::fqQueryFavorite()
{
    // The reader's id is taken when the question goes out, so an answer that arrives after a
    // change of login is still stored for the one who asked.
    const auto answered = [this, userId = UserControl::userId()](const BSAPIResponse &response) {
        const bool yes = response.dataResponse == "true";
        // What the reader does meanwhile is newer than this answer.
        if (response.resStatusCode != 200 || m_busy) return;
        // An answer that is neither "true" nor "false" leaves the mark as it is.
        if (yes || response.dataResponse == "false") keep(yes, userId);
    };
    NetEngine::sharedInstance()->fqQueryFavorite(m_newsId, this, answered);
}

void Favorite::toggle()
{
    // One request at a time: further taps are ignored until answered() clears m_busy.
    if (std::exchange(m_busy, true)) return;
    const auto done = [this, set = !m_set, userId = UserControl::userId()](const BSAPIResponse &response) {
        answered(response, set, userId);
    };
    NetEngine *engine = NetEngine::sharedInstance();
    m_set ? engine->fqRemoveAppFavorite(m_newsId, this, done)
          : engine->fqAddAppFavorite(m_newsId, this, done);
}

void Favorite::answered(const BSAPIResponse &response, bool set, const QString &userId)
{
    // Cleared before the result is looked at, so that a failed request can be tried again.
    m_busy = false;
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(response.errMsg);
    Toasts::displayHudError(set ? QStringLiteral("收藏成功") : QStringLiteral("取消收藏"));
    keep(set, userId);
}
