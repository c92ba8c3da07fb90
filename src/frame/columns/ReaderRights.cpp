/*
 * Finds out the reader's account type and groups by a chain of requests: what kind of owner the
 * app has, for an organisation which user stands for it, and for a reader who is not the owner
 * which groups he is in. Each reply passes through then(), which runs the next step even after a
 * failure, so the chain still reaches its answer. The requests share one context.
 */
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

using Step = std::function<void(const QJsonObject &reply, const Answer &answer)>;

// These services' replies count by the status and the body. Without one the next step has nothing to read,
// and the answer will say so.
NetEngine::Callback then(const Answer &answer, const Step &step)
{
    return [=](const BSAPIResponse &response) {
        const bool refused = response.retCode == BSAPIResponse::Refused;
        if (response.resStatusCode == statusOk && !refused && response.jsonResponse.isObject())
            return step(response.jsonResponse.toObject(), answer);
        qCInfo(moduleLog, "the reader's rights could not be asked for: status %lld", response.resStatusCode);
        // The answer is wrapped so that the trouble is added at the end of the chain. If two
        // requests fail, the wrapper of the first runs last, and its response is the one that
        // stays.
        step({}, [=](ReaderRights::Rights rights) {
            rights.trouble = response;
            answer(rights);
        });
    };
}

void askForGroups(QObject *context, const Answer &answer)
{
    const Step named = [](const QJsonObject &reply, const Answer &answer) {
        QStringList ids;
        const QJsonArray groups = reply.value(u"Content"_s).toArray();
        for (const QJsonValue &group : groups) ids.append(Values::text(group[u"Id"_s]));
        // Groups 3 and 7 give "3,7".
        answer({readerWithAccount, ids.isEmpty() ? QString() : ids.join(u',')});
    };
    NetEngine::sharedInstance()->appGroupUserQuery(context, then(answer, named));
}

void compareOwner(const QString &owner, QObject *context, const Answer &answer)
{
    // Without the first test, an unknown owner would match a reader whose own id is empty.
    const bool isOwner = !owner.isEmpty() && owner == UserControl::userId();
    isOwner ? answer({ownerOfTheApp, {}}) : askForGroups(context, answer);
}

// An organisation is stood for by one of its users; an owner who is a person is named in the app itself.
void ownerArrived(const QJsonObject &owner, QObject *context, const Answer &answer)
{
    // After a failed request the reply is empty, and the owner is then looked for in the app
    // itself.
    if (Values::integer(owner.value(u"OwnerType"_s)) != organisation)
        return compareOwner(NetEngine::subId(), context, answer);
    const QString id = Values::text(owner.value(u"OwnerId"_s));
    const Step named = [=](const QJsonObject &reply, const Answer &answer) {
        compareOwner(Values::text(reply.value(u"SubId"_s)), context, answer);
    };
    NetEngine::sharedInstance()->appOrgForeignInfo(id, context, then(answer, named));
}

} // namespace

void ReaderRights::ask(QObject *context, Answer answer)
{
    // Answers before ask() returns, so the caller must have everything ready that its answer uses.
    if (!UserControl::hasCerUserLogin()) return answer({});
    const Step known = [=](const QJsonObject &owner, const Answer &answer) {
        ownerArrived(owner, context, answer);
    };
    NetEngine::sharedInstance()->getAppOwnerType(context, then(answer, known));
}
