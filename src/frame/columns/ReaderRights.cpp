#include "ReaderRights.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <kit/Log.h>
#include <kit/text/Values.h>

namespace {

using Answer = std::function<void(const ReaderRights::Rights &)>;

constexpr int statusOk = 200;
constexpr int organisation = 1; // an "OwnerType"
const QString readerWithAccount = u"1"_s, ownerOfTheApp = u"2"_s;

// These services' replies count by the status and the body.
QJsonObject bodyOf(const BSAPIResponse &response)
{
    if (response.resStatusCode == statusOk && response.jsonResponse.isObject())
        return response.jsonResponse.toObject();
    qCInfo(moduleLog, "the reader's rights could not be asked for: status %lld", response.resStatusCode);
    return {};
}

void askForGroups(QObject *context, const Answer &answer)
{
    NetEngine::sharedInstance()->appGroupUserQuery(context, [answer](const BSAPIResponse &response) {
        QStringList ids;
        const QJsonArray groups = bodyOf(response).value(u"Content"_s).toArray();
        for (const QJsonValue &group : groups) ids.append(Values::text(group[u"Id"_s]));
        answer({readerWithAccount, ids.isEmpty() ? QString() : ids.join(u',')});
    });
}

void compareOwner(const QString &owner, QObject *context, const Answer &answer)
{
    const bool isOwner = !owner.isEmpty() && owner == UserControl::userId();
    isOwner ? answer({ownerOfTheApp, {}}) : askForGroups(context, answer);
}

// An organisation is stood for by one of its users; an owner who is a person is named in the app itself.
void ownerArrived(const QJsonObject &owner, QObject *context, const Answer &answer)
{
    if (Values::integer(owner.value(u"OwnerType"_s)) != organisation)
        return compareOwner(NetEngine::subId(), context, answer);
    const QString id = Values::text(owner.value(u"OwnerId"_s));
    NetEngine::sharedInstance()->appOrgForeignInfo(id, context, [=](const BSAPIResponse &response) {
        compareOwner(Values::text(bodyOf(response).value(u"SubId"_s)), context, answer);
    });
}

} // namespace

void ReaderRights::ask(QObject *context, Answer answer)
{
    if (!UserControl::hasCerUserLogin()) return answer({});
    NetEngine::sharedInstance()->getAppOwnerType(
        context, [=](const BSAPIResponse &response) { ownerArrived(bodyOf(response), context, answer); });
}
