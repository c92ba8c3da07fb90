#pragma once

#include <core/service/NetEngine.h>

// The calls that only the personal page makes, all for the current user.
namespace PersonalServices {

constexpr int rowsOfAPage = 20;

void queryNewestComments(QObject *del, NetEngine::Callback sel);
// The articles that were last commented on before this time.
void queryOlderComments(const QString &dateTime, QObject *del, NetEngine::Callback sel);
void deleteComment(const QString &commentId, QObject *del, NetEngine::Callback sel);
void queryFavoriteCount(QObject *del, NetEngine::Callback sel);

} // namespace PersonalServices
