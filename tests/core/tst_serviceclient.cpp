/*
 * Checks the service client against a simulated platform: what it sends, how it reads replies and
 * failures, and whom it answers. A test wraps a client function in a Call, and answerTo() runs it
 * and waits in the event loop for the response, while the platform records the requests for
 * comparison. The client is one shared instance, but each test gets a freshly launched stand whose
 * launch traffic is forgotten, so counts and positions in the request list start from nothing.
 * Failures, expired sessions and a closed network are set on the platform before the call is made.
 */
#include "../session/SessionStand.h"

#include <QJsonArray>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <kit/storage/Bundle.h>

using platform::Failure;

namespace {

using Callback = NetEngine::Callback;
using Call = std::function<void(QObject *, Callback)>;

NetEngine *engine() { return NetEngine::sharedInstance(); }

// The plain call used wherever the tests care about transport, session or receiver and not about
// arguments.
void askForGames(QObject *receiver, Callback answer)
{
    engine()->gameGetNoPlayed(receiver, std::move(answer));
}

// Turns an asynchronous call into a synchronous one. The receiver lives on this stack frame, so a
// reply arriving after the return has nobody left to reach. On a timeout the failure is recorded
// and a default response returned, which means the caller's next lines still run.
BSAPIResponse answerTo(const Call &call)
{
    QObject waiting;
    std::optional<BSAPIResponse> answer;
    call(&waiting, [&](const BSAPIResponse &response) { answer = response; });
    if (!QTest::qWaitFor([&] { return answer.has_value(); })) QTest::qFail("no answer", __FILE__, __LINE__);
    return answer.value_or(BSAPIResponse());
}

// A function of the client with its first arguments.
template <typename Function, typename... Arguments>
Call call(Function function, Arguments... arguments)
{
    // Arguments are captured by value, so a Call can be stored in a table and run later or
    // repeatedly. Default arguments do not apply through a member pointer: every argument before
    // the receiver has to be given.
    return [=](QObject *receiver, Callback answer) { (engine()->*function)(arguments..., receiver, answer); };
}

// Address and body, with single quotes, short names for the ids and without the port and common prefixes.
QString written(const platform::Request &request)
{
    const QString query = request.query.isEmpty() ? QString() : '?' + QString::fromUtf8(request.query);
    QString text =
        request.host.section('.', 0, 0) + request.path + query + ' ' + QString::fromUtf8(request.body);
    return text.replace('"', '\'')
        .replace(':' + request.host.section(':', 1), "")
        .replace("/Zenvor.BZQ.News.SV.", ":")
        .replace(NetEngine::appId(), "APP")
        .replace(NetEngine::packageId(), "PACK")
        .replace(session()->getUserAccount(), "ACCOUNT")
        .replace(NetEngine::userId(), "USER")
        .trimmed();
}

} // namespace

class TestServiceClient : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        m_stand = std::make_unique<SessionStand>();
        QVERIFY(m_stand->launch());
        // Drops what the launch itself recorded, so that a test finds its own first request at
        // position 0.
        m_stand->forget();
    }

private Q_SLOTS:
    // Qt Test runs this after each test function and each data row, so a failure set on the
    // platform does not reach the next one.
    void cleanup() { m_stand.reset(); }
    void replyGivesReturnCode_data();
    void replyGivesReturnCode();
    void otherEncodingIsRead();
    void failedTransferTellsWhetherTheNetworkIsThere();
    void requestsFollowTheConvention();
    void nobodyNoticesAnExpiredSession();
    void answersReachOnlyWhoStillWaits();
    void profileCallDisturbsNoOtherCall();
    void catalogue();
    void auditStatusChoosesFunctions();
    void squareGetsTheSharedArticle();

private:
    platform::Platform &platform() { return m_stand->platform; }
    // Returns the first request the call caused, in the short form. Earlier requests are forgotten
    // first, and the answer is awaited so that the request has certainly gone out. Without any
    // request, value(0) yields an empty one and the comparison fails instead of crashing.
    QString sent(const Call &call)
    {
        platform().forgetRequests();
        answerTo(call);
        return written(platform().requests().value(0));
    }

    std::unique_ptr<SessionStand> m_stand;
};

void TestServiceClient::replyGivesReturnCode_data()
{
    QTest::addColumn<int>("status");
    QTest::addColumn<QString>("body");
    QTest::addColumn<int>("code");
    QTest::addColumn<QString>("message");
    const auto row = [](int status, const char *body, int code, const char *message) {
        QTest::addRow("%d %s", status, body) << status << body << code << message;
    };
    row(200, R"({"IsSuccess":true,"Message":"ok"})", 0, "ok");
    // With no IsSuccess the Result decides, and a text that is not a plain false counts as
    // success.
    row(200, R"({"Result":"2 times"})", 0, "");
    // When Result decides, the message comes from Error even though Message is there.
    row(200, R"({"Result":false,"Error":"x","Message":"y"})", 1, "x");
    // IsSuccess wins over Result as soon as it is present, and then only Message is used: Error is
    // ignored and the message stays empty. A null IsSuccess, as in the next row, counts as present
    // and false.
    row(200, R"({"IsSuccess":0,"Result":true,"Error":"x"})", 1, "");
    row(200, R"({"IsSuccess":null})", 1, "");
    // A success claimed under status 500 is not believed, whereas a refusal under the same status
    // keeps its own code and message.
    row(500, R"({"IsSuccess":true})", -1002, "获取数据失败");
    row(500, R"({"IsSuccess":false,"Message":"x"})", 1, "x");
    // Valid JSON without either key, JSON that is no object, and text that is no JSON all end in
    // the same general failure.
    for (const char *body : {R"({"Data":1})", "[1]", "true", "<html>", ""})
        row(200, body, -1002, "获取数据失败");
}

void TestServiceClient::replyGivesReturnCode()
{
    QFETCH(int, status);
    QFETCH(QString, body);
    platform().fail("*", {Failure::Body, status, body});
    const BSAPIResponse response = answerTo(askForGames);
    QTEST(int(response.retCode), "code");
    QTEST(response.errMsg, "message");
    QCOMPARE(response.resStatusCode, status);
    // The raw bytes and the status are handed on whatever the verdict. The parsed object is given
    // only with status 200, so the two rows with 500 must show none, while the array is parsed
    // although its code is a failure.
    QCOMPARE(response.dataResponse, body.toUtf8());
    QCOMPARE(response.jsonResponse.isObject(), body.startsWith('{') && status == 200);
    QCOMPARE(response.jsonResponse.isArray(), body.startsWith('['));
}

void TestServiceClient::otherEncodingIsRead()
{
    const Call columns = call(&NetEngine::newsQueryFirstParts, QString(), QString());
    const BSAPIResponse plain = answerTo(columns);
    platform().fail("*", {Failure::Gb18030});
    const BSAPIResponse encoded = answerTo(columns);
    // Makes sure the reply contains characters that the two encodings write differently; otherwise
    // the equal JSON below would prove nothing.
    QVERIFY(encoded.dataResponse != plain.dataResponse);
    QCOMPARE(encoded.retCode, 0);
    QCOMPARE(encoded.jsonResponse, plain.jsonResponse);
}

void TestServiceClient::failedTransferTellsWhetherTheNetworkIsThere()
{
    platform().fail("*", {Failure::NoAnswer});
    const BSAPIResponse broken = answerTo(askForGames);
    // A transfer that breaks while the network is there gives -1001, and a missing network gives
    // -1000, each with its own message for the reader. The broken one carries no status, sequence
    // number or data.
    QCOMPARE(broken.retCode, -1001);
    QCOMPARE(broken.errMsg, "数据加载失败啦！请检查您的网络");
    QVERIFY(broken.resStatusCode == 0 && broken.seqNum == 0 && broken.dataResponse.isEmpty());
    QCOMPARE(NetEngine::isExistenceNetwork(), 3);

    platform().close();
    const BSAPIResponse offline = answerTo(askForGames);
    QCOMPARE(offline.retCode, -1000);
    QCOMPARE(offline.errMsg, "网络连接失败啦！请连接网络");
    QCOMPARE(NetEngine::isExistenceNetwork(), 1);
}

void TestServiceClient::requestsFollowTheConvention()
{
    const qint64 first = answerTo(askForGames).seqNum;
    const Call toAddress = call(&NetEngine::sendFormRequestWithDictionary, JsonText().add("a", "\"\\"),
                                Endpoints::base("news") + "/Any");
    // Both ways of sending draw from the same counter, so consecutive calls get consecutive
    // numbers.
    QCOMPARE(answerTo(toAddress).seqNum, first + 1);
    const QList<platform::Request> requests = platform().requests();
    for (const platform::Request &request : requests) {
        QCOMPARE(request.method, "POST");
        QCOMPARE(request.header("User-Agent"), "zenvornews");
        QCOMPARE(request.header("ApplicationContext"), session()->getBase64CodedHttpAuthenticationHeader());
    }
    // Only the content type tells the two apart: the call by function name states a charset, the
    // one to a full address does not.
    QCOMPARE(requests.value(0).header("Content-Type"), "application/json; charset=utf-8");
    QCOMPARE(requests.value(1).header("Content-Type"), "application/json");
    // The quote and the backslash must each arrive escaped, as \" and \\.
    QCOMPARE(requests.value(1).body, R"({"a":"\"\\"})");
}

void TestServiceClient::nobodyNoticesAnExpiredSession()
{
    // Ten calls meet an expired session. All must end with 200, at the cost of a single login and
    // twenty requests: room for one refused attempt and one repeat per call.
    platform().expireSessions();
    QList<qint64> statuses;
    for (int number = 0; number < 10; ++number) // more than go out at once
        askForGames(this, [&](const BSAPIResponse &response) { statuses.append(response.resStatusCode); });
    QTRY_COMPARE(statuses, QList<qint64>(10, 200));
    QCOMPARE(m_stand->logins(), QStringList{"login 1"});
    QCOMPARE(platform().requests("GetNoPlayedGames").size(), 20);

    platform().expireSessions();
    // requestOnce() must not repeat by itself. The caller sees the 401, and the next call succeeds
    // because the session has been renewed meanwhile. That adds one request each, 20 + 2 = 22.
    const Call payment = [](QObject *receiver, Callback answer) {
        engine()->requestOnce(Endpoints::base("game"), "GetNoPlayedGames", {}, receiver, std::move(answer));
    };
    QCOMPARE(answerTo(payment).resStatusCode, 401);
    QCOMPARE(answerTo(payment).resStatusCode, 200);
    QCOMPARE(platform().requests("GetNoPlayedGames").size(), 22);
}

void TestServiceClient::answersReachOnlyWhoStillWaits()
{
    QObject cancelled, waiting;
    auto gone = std::make_unique<QObject>();
    QList<QObject *> reached;
    // The receiver is captured by value and only its address is compared, so recording it would be
    // harmless even for the destroyed object.
    for (QObject *receiver : {&cancelled, gone.get(), &waiting, &cancelled})
        askForGames(receiver, [&, receiver](const BSAPIResponse &) { reached.append(receiver); });
    engine()->fqAddAppFavorite("n", &waiting, {}); // nobody wants to know
    engine()->cancelRequestInDelegate(&cancelled);
    gone.reset();
    // Five calls were made and the two of the cancelled receiver are gone at once. The one whose
    // receiver was destroyed still counts as pending until it finishes, as does the one without a
    // callback. This is checked before the event loop runs, so no reply can have arrived yet.
    QCOMPARE(engine()->pendingRequests(), 3);
    QTRY_COMPARE(engine()->pendingRequests(), 0);
    QCOMPARE(reached, QList<QObject *>{&waiting});
}

// It clears the session's cookies.
void TestServiceClient::profileCallDisturbsNoOtherCall()
{
    // The second call starts while the first is still under way; the first must nevertheless be
    // answered with its session intact.
    const Call both = [](QObject *receiver, Callback answer) {
        askForGames(receiver, std::move(answer));
        engine()->getUserInforMations("u", receiver, {});
    };
    QCOMPARE(answerTo(both).resStatusCode, 200);
}

void TestServiceClient::catalogue()
{
    QVERIFY(FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    using E = NetEngine;
    // A null string usually leaves its key out, while an empty one is sent: the draft's "" appears
    // as 'location':''. Some functions drop more than the null argument: without an account type,
    // newsQueryFirstParts omits the group ids as well, and v2newsQueryFirstPage without a parent
    // omits 'top' too. reportNews is different and sends a null user as ''.
    const QString none;
    // Each field has its own letter, so a swapped pair shows in the expected text: 'partId':'p',
    // 'parentId':'f', 'datetime':'d', 'modifytime':'m'.
    const E::PageQuery page{"p", "f", "d", "m", 20, 1};
    const E::CommentDraft draft{"n", "c", "text", none, "", "p", "t"};
    // The expected texts fix the order of the keys and the type of the values too, for instance
    // 'commentCount':'0' as text beside 'newold':0 as a number. An identifier placed in an address
    // must be percent-encoded, as n%26x%3D1 shows.
    const std::pair<Call, const char *> calls[] = {
        {call(&E::newsQueryFirstParts, "g", "1"),
         "news:AppNews4SV.svc/QueryFirstPartsAllV1 {'paperId':'APP','accountType':'1','groupIds':'g'}"},
        {call(&E::newsQueryFirstParts, "g", none),
         "news:AppNews4SV.svc/QueryFirstPartsAllV1 {'paperId':'APP'}"},
        {call(&E::v2newsQueryFirstPage, "f"), "news:AppNews3SV.svc/QueryFirstPage {'parentId':'f','top':3}"},
        {call(&E::v2newsQueryFirstPage, none), "news:AppNews3SV.svc/QueryFirstPage {}"},
        {call(&E::v2newsQueryParts, page),
         "news:AppNews3SV.svc/QueryParts "
         "{'partId':'p','count':20,'datetime':'d','newold':1,'modifytime':'m','parentId':'f','top':3}"},
        {call(&E::v3newsQueryParts, E::PageQuery{}, 3),
         "news:AppNews3SV.svc/QueryPartsCar {'count':20,'newold':0,'type':3,'top':3}"},
        {call(&E::v3getQueryFirstCarPage, "f", 2),
         "news:AppNews3SV.svc/QueryFirstCarPage {'parentId':'f','type':2,'top':3}"},
        {call(&E::getSyncData, "p", none, "m", 20),
         "news:AppNews2SV.svc/GetSyncData {'partId':'p','modifyTime':'m','fetchCount':20}"},
        {call(&E::v3newsStatus, "n"), "news:AppNews3SV.svc/QueryPartStatus {'newsid':'n'}"},
        {call(&E::getNewsDetail, "n&x=1", false),
         "news/NewsBrowse/GetNews?Id=n%26x%3D1&addCount=1&needImage=0&appId=APP"},
        {call(&E::readCount, "n"), "news:NewsQuerySV.svc//INewsQuery/QueryViewCount {'newsId':'n'}"},
        {call(&E::newsQueryNewsByAuthorId, "a", 20, none, 0),
         "news:AppNews2SV.svc/QueryNewsByAuthorId {'count':20,'newold':0,'appId':'APP','authorId':'a'}"},
        {call(&E::newsPraisesAndStep, "u", "n", "1", none, "0"),
         "news:AppNews4SV.svc/NewsPraisesAndStep {'appId':'APP','userId':'u','newsId':'n','type':'1'}"},
        {call(&E::newsAddPraises, "n"),
         "news:AppNews2SV.svc/AddPraises {'appId':'APP','newsId':'n','userId':'USER'}"},
        {call(&E::v4newsSendCommentInfo, draft, "a", "s", none),
         "news:CommentManagerSV.svc/ICommentManager/SendCommentNew {'newId':'n','commentId':'c','content':'text',"
         "'location':'','parentId':'p','toUserId':'t','appId':'a','sendName':'s'}"},
        {call(&E::v3newsComment, "n", 0), "news:CommentQuerySV.svc/ICommentQuery/QueryAppNewsCommentsNew "
                                          "{'newsId':'n','commentCount':'0','replyCount':'20','newold':0}"},
        {call(&E::fqGetAppFavorites, 20, "d", 1),
         "news:FavoritesQuerySV.svc/IFavoritesQuery/GetAppFavorites "
         "{'appId':'APP','datetime':'d','userId':'USER','newold':1,'fetchCount':20}"},
        {call(&E::updateUserInfo, E::ProfileChange{.nickName = "name", .userId = "u"}),
         "news:UserManagerSV.svc/IUserManager/UpDateUserInfo {'userInfoDTO':{'UserName':'name','UserId':'u'}}"},
        {call(&E::adActivateAD, 1, "ad", 2, none),
         "wqv/Zenvor.BZQ.WQV.SV.AdComponentSV.svc/ActivateAD {'dtos':[{'AppId':'APP','UserId':'USER','ADId':'ad',"
         "'ActivateType':2,'IsAnon':true,'ProductType':1}]}"},
        {call(&E::reportNews, none, "n", "t"),
         "wlt/Zenvor.BZQ.WLT.SV.AppFeedbackSV.svc/SubmitAppFeekback {'feedbackDto':{'AppId':'APP','AppPackageId':"
         "'PACK','NewsTitle':'t','NewsId':'n','ClientVersion':'3.2','OpinionInfoType':1,'UserId':'','UserName':'ACCOUNT'}}"},
        {call(&E::shortUrlGen, "n 1"),
         "short/Zenvor.VDQ.ShortUrl.SV.ShortUrlManageSV.svc/GenShortUrl {'longUrl':'http://news.localhost/view/Index?id=n%201'}"},
        {askForGames, "game/Zenvor.BZQ.Game.BP.GameBP.svc/GetNoPlayedGames"},
    };
    // QCOMPARE leaves the test at the first mismatch, so entries after a failing one are not
    // tried.
    for (const auto &[made, expected] : calls) QCOMPARE(sent(made), expected);
}

void TestServiceClient::auditStatusChoosesFunctions()
{
    // Runs four calls under one audit status and keeps only the function names:
    // "news:AppNews3SV.svc/QueryFirstPage {}" would give "QueryFirstPage". The status is reset
    // before returning so that it does not leak into other tests.
    const auto functions = [&](const QVariant &status) {
        Bundle::setInfo("AuditStatus", status);
        QStringList names;
        for (const Call &made :
             {call(&NetEngine::checkVersionUpdate, "1"), call(&NetEngine::launchGetFaceAndStartImg),
              call(&NetEngine::getAppBackgroundImage), call(&NetEngine::bpGetAppShareContentInfos)})
            names.append(sent(made).section(' ', 0, 0).section('/', -1));
        Bundle::setInfo("AuditStatus", {});
        return names.join(' ');
    };
    // The status may come as a boolean or as text, so one of each is tried, and each must switch
    // all four functions together.
    QCOMPARE(functions(true),
             "AppCheckUpdate GetNewAppFaceAndStartImg GetNewAppBackgroundImage GetAppShareContent");
    QCOMPARE(functions("NO"),
             "CheckIsUpdate GetOldAppFaceAndStartImg GetAppBackgroundImage GetAppShareContentInfos");
}

void TestServiceClient::squareGetsTheSharedArticle()
{
    engine()->shareToZVSquare({{"title", "说\"好\""}, {"shareUrl", "http://s/1"}});
    // Sharing takes no receiver or callback, so the test can only wait for the request to show up
    // at the platform.
    QTRY_COMPARE(platform().requests("AddPicFromUrl").size(), 1);
    const platform::Request request = platform().requests("AddPicFromUrl").first();
    // Parsing the body shows that the quotes in the title were escaped properly, since unescaped
    // ones would break the JSON and leave an empty object.
    const QJsonObject post = QJsonDocument::fromJson(request.body)["dto"].toObject();
    QCOMPARE(post.size(), 13);
    QCOMPARE(post["Title"], "说\"好\"");
    // The id is generated for each post, so only its form is checked: QUuid is null for text it
    // cannot parse.
    QVERIFY(!QUuid(post["KQSInfoId"].toString()).isNull());
    QVERIFY(!request.header("ApplicationContext").isEmpty());
}

NEWS_TEST(TestServiceClient)
#include "tst_serviceclient.moc"
