/*
 * Tests the choice of interest tags, both through the picker reached from the settings and through
 * direct calls to the shared library object. The platform is told how to answer, the tags are
 * tapped by the words on them, and the requests that were sent are compared as text. An item named
 * "tag:" is unchosen and "chosen:" is chosen, so finding one or the other also proves its state.
 * Signs are timed by a stopped clock that signSays moves on itself.
 */
#include "CornerStand.h"
#include "TestMain.h"

#include <profile/interests/ZVIHViewController.h>

using platform::Failure;

namespace {

const QString loading = "GetUserInterests", saving = "SetUserInterests", firstCheck = "IsFirstChoice";

ZVInterests *interests() { return ZVInterests::sharedZVInterests(); }

// Returns once the row is tapped; the list may still be on its way, so callers wait for a tag or a
// sign.
bool opensPicker(CornerStand &phone) { return phone.logIn() && phone->tap("设置") && phone->tap("兴趣设置"); }

// The waiting sign comes to these words, and goes a second later.
bool signSays(const QString &text)
{
    if (!Phone::waitFor([&] { return Hud::texts() == QStringList{text}; })) return false;
    Clock::advance(1'000);
    return Hud::texts().isEmpty();
}

// Turns a call with a callback into one that returns a value. It gives nullopt if no answer comes
// while it waits, which callers can tell from an answer that is itself empty.
template <typename Answer, typename Ask>
std::optional<Answer> answerTo(const Ask &ask)
{
    QObject asker;
    std::optional<Answer> answer;
    ask(&asker, [&](const Answer &given) { answer = given; });
    Phone::waitFor([&] { return answer.has_value(); });
    return answer;
}

} // namespace

// The interest tags: the picker, and what the library offers its hosts beside it.
class TestInterests : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void threeTagsAreSavedAndTickedNextTime();
    void idsGoEscapedAndInTheListsOrder();
    void withoutAListNothingOpens();
    void pickerLeavesWithItsUser();
    void rewardIsOfferedUntilTheFirstSave();
    void hostsCallDirectly();
};

void TestInterests::threeTagsAreSavedAndTickedNextTime()
{
    CornerStand phone;
    QVERIFY(opensPicker(phone));
    QCOMPARE(phone.answerTo("完成"), "您还没有选择哟！");
    // The second tap takes the tag back, so the next attempt again starts from nothing chosen and
    // is short of three.
    QVERIFY(phone->tap("tag:科技") && phone->tap("chosen:科技"));
    QCOMPARE(phone.answerTo("完成"), "请至少选择三项");
    QVERIFY(phone->tap("tag:科技") && phone->tap("tag:读书"));
    QCOMPARE(phone.answerTo("完成"), "请至少选择三项");
    // The attempts so far were stopped on the phone; none reached the service.
    QCOMPARE(phone.sent(saving), QStringList());

    QVERIFY(phone->tap("tag:自然科学"));
    phone->picture("interests");
    // The choice has to survive each failure: the save that succeeds below is tapped without
    // choosing again.
    for (const Failure::Kind failure : {Failure::Refusal, Failure::Html, Failure::NoAnswer}) {
        phone.platform.fail(saving, {failure}, 1);
        QVERIFY(phone->tap("完成") && Hud::texts() == QStringList{"保存中....."} && signSays("保存失败"));
    }
    QVERIFY(phone->tap("完成") && signSays("保存成功"));
    // Chosen after the save and never saved, so the reopened picker shows it unchosen.
    QVERIFY(phone->tap("tag:美食") && phone->holds("back"));
    QTest::mouseDClick(phone->view(), Qt::LeftButton, {}, {20, 42}); // leaves one screen, not two
    QVERIFY(phone->losesSight("interests") && phone->tap("兴趣设置"));
    QVERIFY(phone->sees("chosen:科技") && phone->sees("chosen:读书") && phone->sees("chosen:自然科学"));
    QVERIFY(phone->sees("tag:美食"));
    QCOMPARE(phone.sent(loading).last(), "{'userId':'USER'}");
    QCOMPARE(phone.platform.requests(loading).last().header("ApplicationContext"),
             UserControl::applicationContext());
}

void TestInterests::idsGoEscapedAndInTheListsOrder()
{
    CornerStand phone;
    // The ids come as numbers and as text, the ticks as true and as "1", and one entry is null and
    // is skipped. The second id contains quotes and a comma, which would split it into two ids if
    // it were sent unescaped.
    phone.answer(loading, R"([{"InterestId":9,"InterestName":"a","SortNum":5},
        {"InterestId":"x\",\"y","InterestName":"<b>一个很长\n很长的名字","IsCheck":true},
        {"InterestId":1,"InterestName":"c","IsCheck":"1"}, null, {"InterestId":4,"InterestName":"e"}])");
    QVERIFY(opensPicker(phone) && phone->tap("tag:a") && phone->tap("完成") && signSays("保存成功"));
    // a is tapped last but sent first, because the ids follow the order of the list and not that
    // of the taps.
    QCOMPARE(phone.sent(saving),
             QStringList{R"({'userId':'USER','interestIds':['9','x\',\'y','1'],'AppId':'APP'})"});
    const auto placeOf = [&](const QString &tag) {
        return phone->item(tag)->mapRectToScene(phone->item(tag)->boundingRect());
    };
    // With the null left out, c is the third tag and e the fourth. c sits at 164, which is 8 plus
    // two steps of 78, so the long name before it takes no extra room; e starts the next row, 56
    // lower.
    QCOMPARE(placeOf("chosen:c"), QRectF(164, 64 + 75, 70, 30));
    QCOMPARE(placeOf("tag:e"), QRectF(8, 64 + 131, 70, 30));
}

void TestInterests::withoutAListNothingOpens()
{
    CornerStand phone;
    interests()->showZVIHManageViewOnParentView(phone.more, "user", "app", "");
    QCOMPARE(phone.told(), "参数不正确，无法显示兴趣爱好界面");

    phone.platform.fail(loading, {Failure::Silence}, 1);
    QVERIFY(opensPicker(phone) && phone->sees("请稍候，正在加载....."));
    // Leaving the settings while the list is unanswered has to take the sign along.
    QVERIFY(phone.leave("兴趣设置"));
    QTRY_VERIFY(Hud::texts().isEmpty());
    QVERIFY(phone->tap("设置"));
    for (const char *reply : {"{}", "<html>"}) {
        phone.answer(loading, reply);
        QVERIFY(phone->tap("兴趣设置") && signSays("网络不好,请稍后重试"));
    }
    // An empty list is a valid answer: the sign goes without a message, and still no picker opens.
    phone.answer(loading, "[]");
    QVERIFY(phone->tap("兴趣设置") && Hud::texts() == QStringList{"请稍候，正在加载....."});
    QTRY_VERIFY(Hud::texts().isEmpty());
    QVERIFY(!phone->item("interests"));
    Endpoints::replaceList(ServiceLibraries::interests.list, {});
    QVERIFY(phone->tap("兴趣设置") && signSays("网络不好,请稍后重试"));
    // The four are the silent call, the two unreadable replies and the empty list. The call with
    // bad arguments and the one without a service address sent nothing.
    QCOMPARE(phone.sent(loading).size(), 4);
}

// The picker belongs to the user who opened it. Logging in again as the same user keeps the taps
// made so far, while another user or a logout closes it.
void TestInterests::pickerLeavesWithItsUser()
{
    CornerStand phone;
    QVERIFY(opensPicker(phone) && phone->tap("tag:科技"));
    QVERIFY(phone.logInOnly() && phone->holds("chosen:科技")); // the same user again
    QVERIFY(phone.logInOnly("ashu", "lanwan3") && phone->losesSight("interests"));
    QVERIFY(phone->tap("兴趣设置") && phone->holds("tag:科技"));
    phone.logOut();
    QVERIFY(phone->losesSight("interests") && phone->sees("账号管理"));
}

void TestInterests::rewardIsOfferedUntilTheFirstSave()
{
    CornerStand phone;
    const QString reward = "设置奖励500金币";
    QVERIFY(phone.logIn());
    ZVIHTipCell *row = interests()->getTipCellView(UserControl::userId(), UserControl::applicationContext());
    // Declared after the phone, so it runs first and deletes the row while the screen that holds
    // it still exists.
    const auto remove = qScopeGuard([&] { delete row; });
    row->setFrame({0, 450, 320, 44});
    phone.more->addChild(row);
    connect(row, &ZVIHTipCell::tapped, this, [&] {
        interests()->showZVIHManageViewOnParentView(phone.more, UserControl::userId(), NetEngine::appId(),
                                                    UserControl::applicationContext());
    });
    QVERIFY(phone->sees(reward));
    QCOMPARE(phone.sent(firstCheck), QStringList{"{'UserId':'USER'}"});
    phone->picture("interests-reward");

    QVERIFY(phone->tap("兴趣设置") && phone->tap("时政") && phone->tap("本地") && phone->tap("财经"));
    QVERIFY(phone->tap("完成") && signSays("保存成功"));
    auto *picker = qobject_cast<ZVIHViewController *>(phone.more->childControllers().last());
    // Two calls in a row, but the coins may show only once.
    picker->isFirstSetInterestsWithGoldNum(500);
    picker->isFirstSetInterestsWithGoldNum(500);
    QCOMPARE(Hud::texts(), QStringList{"+ 500"});
    QVERIFY(phone.leave("interests") && phone->sees("兴趣设置") && !phone->item(reward));
}

void TestInterests::hostsCallDirectly()
{
    CornerStand phone;
    QVERIFY(phone.logIn());
    const QString user = UserControl::userId(), credential = UserControl::applicationContext();
    // bind_front fixes the leading arguments and leaves the asker and the callback for answerTo to
    // supply.
    const auto isFirst = [&] {
        return answerTo<bool>(
            std::bind_front(&ZVInterests::checkIsFirstSetInterests, interests(), user, credential));
    };
    const auto save = [&](const QStringList &ids) {
        const ZVInterests::Choice choice{user, NetEngine::appId(), ids, credential};
        // A save that is not answered becomes a text, which keeps it apart from the undefined
        // value checked below.
        return answerTo<QJsonValue>(std::bind_front(ZVInterests::setUserInterests, choice))
            .value_or("no answer");
    };
    QCOMPARE(answerTo<QJsonArray>(std::bind_front(ZVInterests::getUserInterestInfo, user))->size(), 30);
    QCOMPARE(phone.platform.requests(loading).last().header("ApplicationContext"), "");

    // An empty choice is answered with an undefined value and does not count as the first save.
    QVERIFY(save({}).isUndefined() && isFirst() == true);
    // Just before, the same question was answered with true; a failed check reads as false, so no
    // reward is promised on a guess.
    phone.platform.fail(firstCheck, {Failure::Status}, 1);
    QVERIFY(isFirst() == false);
    QVERIFY(save({"2", "1"})["IsSuccess"].toBool() && isFirst() == false);
    // Only the save with ids was sent. They keep the caller's order, 2 before 1, and the key is
    // "appId" here where the picker writes "AppId".
    QCOMPARE(phone.sent(saving), QStringList{"{'userId':'USER','interestIds':['2','1'],'appId':'APP'}"});
}

NEWS_TEST(TestInterests)
#include "tst_interests.moc"
