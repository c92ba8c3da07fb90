/*
 * Works out which groups and which account type the columns are asked for with. Without a login
 * the rights are empty; otherwise the owner of the app is looked up and compared with the reader.
 * The owner gets type 2 without groups, another reader type 1 with his groups. The context and the
 * callback are handed from request to request, and the last step calls the callback.
 */
#include "ReaderRights.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/UserControl.h>
#include <core/service/NetEngine.h>
#include <kit/Values.h>

namespace {

using Answer = std::function<void(const ReaderRights::Rights &)>;

constexpr int statusOk = 200;
constexpr int organisation = 1; // an "OwnerType"
const QString readerWithAccount = QStringLiteral("1"), ownerOfTheApp = QStringLiteral("2");

// These services' replies count by the status and the body.
QJsonObject bodyOf(const BSAPIResponse &response)
{
    // Both must hold. Otherwise the body is empty, and the callers go on with missing values
    // instead of breaking off.
    if (response.resStatusCode == statusOk && response.jsonResponse.isObject())
        return response.jsonResponse.toObject();
    qInfo("the reader's rights could not be asked for: status %lld", response.resStatusCode);
    return {};
}

void askForGroups(QObject *context, const Answer &answer)
{
    NetEngine::sharedInstance()->appGroupUserQuery(context, [answer](const BSAPIResponse &response) {
        QStringList ids;
        const QJsonArray groups = bodyOf(response).value(QStringLiteral("Content")).toArray();
        for (const QJsonValue &group : groups) ids.append(Values::text(group[QStringLiteral("Id")]));
        // Groups 3 and 8 become "3,8". Without groups, or after a failed reply, the text is empty
        // and the reader still counts as one with an account.
        answer({readerWithAccount, ids.isEmpty() ? QString() : ids.join(u',')});
    });
}

void compareOwner(const QString &owner, QObject *context, const Answer &answer)
{
    // An empty owner id, as after a failed reply, must match nobody, so such a reader goes on to
    // the question for groups.
    const bool isOwner = !owner.isEmpty() && owner == UserControl::userId();
    isOwner ? answer({ownerOfTheApp, {}}) : askForGroups(context, answer);
}

// An organisation is stood for by one of its users; an owner who is a person is named in the app itself.
void ownerArrived(const QJsonObject &owner, QObject *context, const Answer &answer)
{
    if (Values::integer(owner.value(QStringLiteral("OwnerType"))) != organisation)
        return compareOwner(NetEngine::subId(), context, answer);
    const QString id = Values::text(owner.value(QStringLiteral("OwnerId")));
    // The lambda copies the callback and the context pointer, because the reply may come after
    // this function has returned.
    NetEngine::sharedInstance()->appOrgForeignInfo(id, context, [=](const BSAPIResponse &response) {
        compareOwner(Values::text(bodyOf(response).value(QStringLiteral("SubId"))), context, answer);
    });
}

} // namespace

void ReaderRights::ask(QObject *context, Answer answer)
{
    // Here the callback runs before ask() returns, so a caller must have its own state in order
    // before the call.
    if (!UserControl::hasCerUserLogin()) return answer({});
    NetEngine::sharedInstance()->getAppOwnerType(
        context, [=](const BSAPIResponse &response) { ownerArrived(bodyOf(response), context, answer); });
}
