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

// These services' replies count by the status and the body. Without one there is nothing more to ask.
NetEngine::Callback then(const Answer &answer, std::function<void(const QJsonObject &)> step)
{
    return [answer, step = std::move(step)](const BSAPIResponse &response) {
        const bool refused = response.retCode == BSAPIResponse::Refused;
        if (response.resStatusCode == statusOk && !refused && response.jsonResponse.isObject())
            return step(response.jsonResponse.toObject());
        qCInfo(moduleLog, "the reader's rights could not be asked for: status %lld", response.resStatusCode);
        answer({readerWithAccount, {}, response});
    };
}

void askForGroups(QObject *context, const Answer &answer)
{
    const auto named = [answer](const QJsonObject &reply) {
        QStringList ids;
        const QJsonArray groups = reply.value(u"Content"_s).toArray();
        for (const QJsonValue &group : groups) ids.append(Values::text(group[u"Id"_s]));
        answer({readerWithAccount, ids.isEmpty() ? QString() : ids.join(u',')});
    };
    NetEngine::sharedInstance()->appGroupUserQuery(context, then(answer, named));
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
    const auto named = [=](const QJsonObject &reply) {
        compareOwner(Values::text(reply.value(u"SubId"_s)), context, answer);
    };
    NetEngine::sharedInstance()->appOrgForeignInfo(Values::text(owner.value(u"OwnerId"_s)), context,
                                                   then(answer, named));
}

} // namespace

void ReaderRights::ask(QObject *context, Answer answer)
{
    if (!UserControl::hasCerUserLogin()) return answer({});
    const auto known = [=](const QJsonObject &owner) { ownerArrived(owner, context, answer); };
    NetEngine::sharedInstance()->getAppOwnerType(context, then(answer, known));
}
