/*
 * Keeps the mark that says whether the reader has collected a news item, in step with the service
 * and, if asked to, with the local database. The mark starts from the database, a query corrects
 * it, and toggle() changes it once the service has agreed. After a login it is recalled and
 * queried again. Query and toggle share m_busy, which holds back queries while a change is under
 * way.
 */
#include "Favorite.h"

#include <core/database/DatabaseOperation.h>
#include <core/service/NetEngine.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>

namespace {

void remember(bool set, const QString &newsId, const QString &userId)
{
    DatabaseOperation::initNewsAdditionalInfoPraisedAndFavoritesStatus(false, newsId, userId);
    DatabaseOperation::updateNewsAdditionalInfoFavoritesStatus(set, newsId, userId);
}

} // namespace

Favorite::Favorite(const QString &newsId, Memory memory, QObject *parent)
    : QObject(parent), m_newsId(newsId), m_memory(memory)
{
    recall();
    // Whoever logs in to collect it may have done so before.
    PresentUser::followLogins(this, [this](bool) {
        recall();
        fqQueryFavorite();
    });
}

void Favorite::recall()
{
    // Without a memory the item counts as not collected until a query says otherwise.
    if (m_memory == Memory::None) return show(false);
    const auto marks = DatabaseOperation::getPraisedAndFavoritesStatus(m_newsId, UserControl::userId());
    show(marks && marks->isFavorites);
}

void Favorite::show(bool set)
{
    if (std::exchange(m_set, set) != set) Q_EMIT changed();
}

void Favorite::fqQueryFavorite()
{
    if (m_busy) return;
    // The user is noted when the query is sent, so the answer is stored for the reader it was
    // asked for.
    const auto answered = [this, userId = UserControl::userId()](const BSAPIResponse &response) {
        Q_EMIT queried();
        const bool set = response.dataResponse == "true";
        // Only status 200 with exactly "true" or "false" counts; anything else leaves the mark as
        // it was.
        if (response.resStatusCode != 200 || (!set && response.dataResponse != "false")) return;
        if (m_memory == Memory::Kept && set != m_set) remember(set, m_newsId, userId);
        show(set);
    };
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    NetEngine::sharedInstance()->fqQueryFavorite(m_newsId, this, answered);
}

// The request is the service client's own: it goes through also when the reader leaves at once.
void Favorite::toggle()
{
    // A second press is ignored until the answer to the first has come.
    if (std::exchange(m_busy, true)) return;
    NetEngine *engine = NetEngine::sharedInstance();
    engine->cancelRequestInDelegate(this); // the answer to an earlier query would be out of date
    // All that the answer needs is copied, for this object may be gone by then; self tells whether
    // it is.
    const auto answered = [self = QPointer(this), set = !m_set, kept = m_memory == Memory::Kept,
                           newsId = m_newsId, userId = UserControl::userId()](const BSAPIResponse &response) {
        const bool isDone = response.retCode == BSAPIResponse::Success;
        // Released on failure too, and before the query below, which would otherwise return at
        // once.
        if (self) self->m_busy = false;
        // Stored before the check of the user, for the change is valid for the reader who asked,
        // even if another has logged in since.
        if (isDone && kept) remember(set, newsId, userId);
        if (userId != UserControl::userId()) { // nobody has asked for the next reader's own mark yet
            if (self) self->fqQueryFavorite();
            return;
        }
        if (!isDone) return Toasts::displayHudError(response.complaint());
        Toasts::displayHudError(set ? u"收藏成功"_s : u"取消收藏"_s);
        if (self) self->show(set);
    };
    m_set ? engine->fqRemoveAppFavorite(m_newsId, engine, answered)
          : engine->fqAddAppFavorite(m_newsId, engine, answered);
}
