/*
 * Wraps each request of the chat in a function that builds a JSON body, picks the address and
 * passes both to one common sender. That sender turns the library's reply into a ChatReply, whose
 * methods tell a refusal, an empty result and an unusable one apart. Most bodies take the reader's
 * app or user id from ChatOwner at the moment of the call, so a caller whose reader may change
 * meanwhile has to check that when the answer comes.
 */
#include "ChatServices.h"

#include "ZVContactsUtil.h"

#include <chat/store/Conversations.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>
#include <session/ServiceLibrary.h>

// A reply without the key is no refusal, so services that never send "IsSuccess" still have their
// content read.
bool ChatReply::isRefusal() const
{
    const QJsonValue isSuccess = json[u"IsSuccess"];
    return !isSuccess.isUndefined() && !Values::flag(isSuccess);
}

std::optional<QJsonArray> ChatReply::records(QStringView idName, qsizetype most) const
{
    const QJsonValue list = content();
    // The content of a refusal is undefined, neither list nor null, so it ends here as no answer.
    if (!list.isArray() && !list.isNull()) return std::nullopt;
    const QJsonArray all = list.toArray();
    QJsonArray found;
    // The limit counts the records kept, not those looked at. With a limit of 2 and four records
    // of which the second lacks its id, the first and the third are returned.
    for (const QJsonValue &record : all)
        if (found.size() < most && !Values::text(record[idName]).isEmpty()) found.append(record);
    // An empty list from the service stays an empty list, which a caller may take as "there are
    // none". A list whose records all lack the id gives nullopt instead.
    return found.isEmpty() && !all.isEmpty() ? std::nullopt : std::optional(found);
}

namespace ChatServices {
namespace {

// Success depends on status 200 alone. The JSON is passed on with any status, and a refusal sent
// with status 200 still counts as succeeded, so callers have to look at the content too.
void ask(const LibraryCall &call, QObject *context, Answer answer)
{
    call.send(context, [answer = std::move(answer)](const LibraryReply &reply) {
        answer({reply.status == 200, reply.json()});
    });
}

// Fixed notation with six decimals: 31.5 becomes "31.500000", and a tiny angle never turns into an
// exponent.
QString degrees(double angle) { return QString::number(angle, 'f', 6); }

} // namespace

// The one request here that is sent without the credential.
void scenes(const QString &appId, const QString &subId, QObject *context, Answer answer)
{
    const QString body = JsonText().add(u"appId"_s, appId).add(u"subId"_s, subId).text();
    ask({.address = ZVContactsUtil::getScenesUrl(), .body = body, .withCredential = false}, context,
        std::move(answer));
}

void sceneUsers(const QString &appId, const QString &sceneId, QObject *context, Answer answer)
{
    const QString body = JsonText().add(u"appId"_s, appId).add(u"sceneId"_s, sceneId).text();
    ask({ZVContactsUtil::getSCenesUserData(), body}, context, std::move(answer));
}

// The index is fixed at 0, which stands for the app's first scene.
void sceneUsersByIndex(const QString &appId, QObject *context, Answer answer)
{
    const QString body = JsonText().add(u"appId"_s, appId).add(u"index"_s, 0).text();
    ask({ZVContactsUtil::getRapidEntranceData(), body}, context, std::move(answer));
}

void ownAgentState(QObject *context, Answer answer)
{
    const QString body =
        JsonText::filled(uR"({"appId" : "%@","userId" : "%@"})"_s, {ChatOwner::appId(), ChatOwner::userId()});
    ask({ZVContactsUtil::userIsCustom(), body}, context, std::move(answer));
}

// The former agent may be empty, as it is when a desk is opened with no stored conversation.
void assignServiceUser(const QString &appId, const QString &sceneId, const QString &formerAgent,
                       QObject *context, Answer answer)
{
    const QString body = JsonText::filled(uR"({"dto": {"AppId":"%@","SceneId":"%@","EmployeeId":"%@"}})"_s,
                                          {appId, sceneId, formerAgent});
    ask({ZVContactsUtil::getSCenesCustomer(), body}, context, std::move(answer));
}

// Unlike the request for a desk's agent, this one names the reader, as "CustomerId".
void assignAdvertisementAgent(const QString &advertisementId, const QString &formerAgent, QObject *context,
                              Answer answer)
{
    const QString body = JsonText::filled(
        uR"({"dto":{"BusinessId":"%@","ProductType":"4","ProductSecondType" : "2","EmployeeId":"%@","CustomerId":"%@"}})"_s,
        {advertisementId, formerAgent, ChatOwner::userId()});
    ask({ZVContactsUtil::getAdCustomInfo(), body}, context, std::move(answer));
}

void topicGroups(QObject *context, Answer answer)
{
    const QString body = JsonText().add(u"appId"_s, ChatOwner::appId()).text();
    ask({ZVContactsUtil::getTopicDataUrl(), body}, context, std::move(answer));
}

void contactGroups(QObject *context, Answer answer)
{
    const QString body =
        JsonText().add(u"appId"_s, ChatOwner::appId()).add(u"uId"_s, ChatOwner::userId()).text();
    ask({ZVContactsUtil::getUserGroupListData(), body}, context, std::move(answer));
}

// "appId" is the reader's app and "cAppId" the group's. The values are matched to the places by
// order alone, so a swap of the two would go unnoticed here.
void addGroupToContacts(const QString &groupId, const QString &name, const QString &groupAppId,
                        QObject *context, Answer answer)
{
    const QString body =
        JsonText::filled(uR"({"appId":"%@","cAppId":"%@","cId":"%@","cName":"%@","uId":"%@"})"_s,
                         {ChatOwner::appId(), groupAppId, groupId, name, ChatOwner::userId()});
    ask({ZVContactsUtil::addUserGroupList(), body}, context, std::move(answer));
}

void removeGroupFromContacts(const QString &groupId, QObject *context, Answer answer)
{
    const QString body = JsonText::filled(uR"({"appId":"%@","cId":"%@","uId":"%@"})"_s,
                                          {ChatOwner::appId(), groupId, ChatOwner::userId()});
    ask({ZVContactsUtil::deleteUserGroupList(), body}, context, std::move(answer));
}

// The count stands without quotes and goes out as a number: 20 gives "pageCount" : 20. The message
// id comes before the group id in the body, the reverse of the parameters.
void groupHistory(const QString &groupId, const QString &before, int count, QObject *context, Answer answer)
{
    const QString body = JsonText::filled(uR"({"msgId" : "%@","squareId" : "%@","pageCount" : %$})"_s,
                                          {before, groupId, QString::number(count)});
    ask({ZVContactsUtil::getGroupChatData(), body}, context, std::move(answer));
}

void groupHosts(const QString &groupId, QObject *context, Answer answer)
{
    ask({ZVContactsUtil::getPresenterInfo(), JsonText().add(u"id"_s, groupId).text()}, context,
        std::move(answer));
}

void nearbyPeople(QObject *context, Answer answer)
{
    ZVContactsUtil::shareInstance().getLoaction();
    // Whatever position is known at this moment goes into the body; the request above is not
    // waited for.
    const GeoPosition here = Location::lastPosition();
    const QString body = JsonText::filled(
        uR"({"appId" : "%@","uId" : "%@","lon" : "%@","lat" : "%@"})"_s,
        {ChatOwner::appId(), ChatOwner::userId(), degrees(here.longitude), degrees(here.latitude)});
    ask({ZVContactsUtil::getNearUesrNumber(), body}, context, std::move(answer));
}

void ownProfile(QObject *context, Answer answer)
{
    // The service takes a list of ids, so the reader's own goes in as a list of one.
    const QString body = JsonText::filled(uR"({"userIds" : ["%@"]})"_s, {ChatOwner::userId()});
    ask({ZVContactsUtil::getCreatAppUerUrl(), body}, context, std::move(answer));
}

// The service reads "Anonymous" as "there is a user", of whichever kind.
void coinsForAdvertisement(const QString &messageId, QObject *context, Answer answer)
{
    // Written as a word because its place in the pattern has no quotes: the body gets a JSON true
    // or false, not a string.
    const QString hasUser = session()->isUserLogin() ? u"true"_s : u"false"_s;
    const QString body =
        JsonText::filled(uR"({"dto": {"AppId" : "%@","MsgId" : "%@","UserId" : "%@","Anonymous" : %$}})"_s,
                         {ChatOwner::appId(), messageId, ChatOwner::userId(), hasUser});
    ask({ZVContactsUtil::getAdCoinUrl(), body}, context, std::move(answer));
}

} // namespace ChatServices
