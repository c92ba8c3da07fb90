/*
 * Asks the HTTP functions behind the customer service of the chat: which scenes an app has, who
 * serves in them, and whom a customer is given. The expected ids come straight from the directory
 * in the platform, so the tests compare the answers with the platform's own lists. No agent's
 * phone is connected here, which the second test relies on.
 */
#include "Client.h"
#include "TestMain.h"

#include <platform/Platform.h>
#include <platform/accounts/People.h>
#include <platform/chat/Directory.h>

class TestChatServices : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void onlyOurAppHasTwoScenesAndOnlyOneAccountServes();
    void customerKeepsHisWriterWhileTheAgentIsAway();
};

void TestChatServices::onlyOurAppHasTwoScenesAndOnlyOneAccountServes()
{
    platform::Platform platform({});
    QVERIFY(platform.listen());
    Client client(platform);
    // A Content that is missing or no array becomes an empty array, so a refusal and an empty list
    // look alike here.
    const auto content = [&](const QString &function, const QJsonObject &body) {
        return client.call(function, body).json()["Content"].toArray();
    };
    QCOMPARE(content("GetScenes", {{"appId", platform::ownAppId()}}).size(), 2);
    const QJsonArray other = content("GetScenes", {{"appId", "shop"}});
    QCOMPARE(other.size(), 1);
    // The first scene found by index must be the first of the list, since a phone may use either
    // way.
    QCOMPARE(content("GetSceneUsersByIndex", {{"appId", "shop"}, {"index", 0}})[0].toObject()["SceneId"],
             other[0].toObject()["Id"]);

    // Else the phone of another brand would file its people and groups elsewhere.
    for (const char *function : {"GetAllFromTopic", "GetOnlineUserCrossApp"})
        QCOMPARE(content(function, {{"appId", "brand"}})[0].toObject()["appId"].toString(), "brand");

    const QString agent = platform::serviceAgentId(platform.world());
    QCOMPARE(content("GetSceneUserInfo", {{"userId", agent}})[0].toObject()["Position"].toString(), "客服");
    QVERIFY(content("GetSceneUserInfo", {{"userId", platform::writers()[1].id}}).isEmpty());

    // Answers keep the order of the ids. The unknown one still has an entry with an explicit null,
    // as isNull is false for a missing value.
    const QByteArray names = client.call("GetAppUserInfos", {{"userIds", QJsonArray{agent, "nobody"}}}).body;
    QCOMPARE(QJsonDocument::fromJson(names)[0]["userName"].toString(), "江予安");
    QVERIFY(QJsonDocument::fromJson(names)[1]["userIconPath"].isNull());
}

void TestChatServices::customerKeepsHisWriterWhileTheAgentIsAway()
{
    platform::Platform platform({});
    QVERIFY(platform.listen());
    Client client(platform);
    const platform::ServiceScene scene = platform::serviceScenes().last();
    const auto assigned = [&](const QString &former) {
        // EmployeeId carries whoever served the customer before, and is empty for a new customer.
        const QJsonObject wish{
            {"AppId", platform::ownAppId()}, {"SceneId", scene.id}, {"EmployeeId", former}};
        return client.call("AssignAppServiceUser", {{"dto", wish}}).json()["Content"].toObject();
    };
    QCOMPARE(assigned("")["SceneName"].toString(), "订单售后");
    // A former writer is kept. The agent is not, while he is away: the customer goes to the second
    // writer instead.
    QCOMPARE(assigned(platform::writers()[2].id)["UserId"].toString(), platform::writers()[2].id);
    QCOMPARE(assigned(platform::serviceAgentId(platform.world()))["UserId"].toString(),
             platform::writers()[1].id);
}

NEWS_TEST(TestChatServices)
#include "tst_chatservices.moc"
