#include "ReaderRights.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/NetEngine.h>
#include <core/UserControl.h>
#include <kit/Values.h>

namespace {

using Answer = std::function<void(const ReaderRights::Rights &)>;

// These services' replies count by the status and the body.
QJsonObject bodyOf(const BSAPIResponse &response)
{
    if (response.resStatusCode == 200 && response.jsonResponse.isObject())
        return response.jsonResponse.toObject();
    qWarning("the reader's rights could not be asked for: status %lld", response.resStatusCode);
    return {};
}

void askForGroups(QObject *context, const Answer &answer)
{
    NetEngine::sharedInstance()->appGroupUserQuery(context, [answer](const BSAPIResponse &response) {
        QStringList ids;
        const QJsonArray groups = bodyOf(response).value(QStringLiteral("Content")).toArray();
        for (const QJsonValue &group : groups) ids.append(Values::text(group[QStringLiteral("Id")]));
        answer({QStringLiteral("1"), ids.isEmpty() ? QString() : ids.join(u',')});
    });
}

void compareOwner(const QString &owner, QObject *context, const Answer &answer)
{
    const bool isOwner = !owner.isEmpty() && owner.compare(UserControl::userId(), Qt::CaseInsensitive) == 0;
    isOwner ? answer({QStringLiteral("2"), {}}) : askForGroups(context, answer);
}

// An organisation is stood for by one of its users.
void ownerArrived(const QJsonObject &owner, QObject *context, const Answer &answer)
{
    const QString id = Values::text(owner.value(QStringLiteral("OwnerId")));
    if (Values::integer(owner.value(QStringLiteral("OwnerType"))) != 1)
        return compareOwner(id, context, answer);
    NetEngine::sharedInstance()->appOrgForeignInfo(id, context, [=](const BSAPIResponse &response) {
        compareOwner(Values::text(bodyOf(response).value(QStringLiteral("SubId"))), context, answer);
    });
}

} // namespace

void ReaderRights::ask(QObject *context, Answer answer)
{
    if (!UserControl::hasCerUserLogin()) return answer({});
    NetEngine::sharedInstance()->getAppOwnerType(
        context, [=](const BSAPIResponse &response) { ownerArrived(bodyOf(response), context, answer); });
}
