#pragma once

#include <core/service/NetEngine.h>

// The news services' calls about who may read an item.
namespace ReadingCalls {

struct Trade
{
    QString newsId, payorId, payeeId;
    QString password; // as it was typed
    QStringList groupIds;
};

void queryNewsGold(const QString &newsId, QObject *del, NetEngine::Callback sel);
void queryReadNews(const QString &newsId, const QString &userId, QObject *del, NetEngine::Callback sel);
void getExistTypesOfUser(const QString &userId, const QString &orgId, QObject *del, NetEngine::Callback sel);
void multiPayeeTrade(const Trade &trade, QObject *del, NetEngine::Callback sel);

} // namespace ReadingCalls
