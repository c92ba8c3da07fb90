/*
 * Checks, screen by screen, that nothing of a reader who has logged out reaches the next one on
 * the same phone. start() prepares both accounts and must come first; meetOn() then plays the
 * whole change on one screen. The former reader opens it while answers are held back and logs out,
 * and the next one logs in; the data row decides whether the answers are let go before that login
 * or after it. Then the window is searched for the former one's marks, and the requests for his
 * session and user id.
 */
#include "TestMain.h"
#include "Visitor.h"

#include <kit/NotificationCenter.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>
#include <session/SilentLogin.h>

using platform::Failure;
using Screens::Screen;

namespace {

const QString formerName = u"前人甲"_s;

// What only the former reader may see: his coins, his telephone and his bank card.
const QStringList ofTheFormer{formerName, u"765万"_s, u"13800000001"_s, u"8862"_s};

// Stands above the table that copies it, for objects at this level are initialised from top to
// bottom.
const QStringList ownPage{"QueryAppMyComments", "QueryFavoriteCount"};

// Each with what it asks for, or the page that leads to it. "My account" is missing, for nobody can log out
// under it but by its own button, which closes it.
const QHash<QByteArray, QStringList> personalScreens{
    {"MyCommentViewController", ownPage},
    {"MyCollectionViewController", ownPage},
    {"UserInfomationViewController", ownPage},
    {"HPPersonalInfoViewController", ownPage},
    {"MyOrderViewController", {"accounts"}},
    {"ZVFeedbackViewController", {"GetFeedbackWithReplyInfo"}},
    {"MainCoinController", {"GetEarners", "GetSummary"}},
    {"CashViewController", {"GetEarners", "GetSummary", "accounts"}},
    {"EarnAndExpensesViewController", {"GetSummary", "GetMonthTrades"}},
    {"WDResultViewController", {"ApplyWithdraw"}},
    {"GoldDeskViewController", {"IsBindPhone"}},
    {"NobChatHostViewController", {"GetOnlineUserCrossApp"}}};

// What a login leads to, on any screen.
const QStringList askedAtLogin{"RecordUserLogin", "GetSceneUserInfo", "GetAppUserInfos", "GetAllFromTopic",
                               "GetAllFromContact"};

void logOut()
{
    // The login is ended before the notification goes out, so listeners hear of it afterwards.
    session()->endOfficialLogin(false);
    NotificationCenter::instance().post(Notifications::loginOut);
}

// Unlike words() of Visitor, this keeps digits as they are, for marks such as 8862 would be lost
// as "#". It also starts wherever it is told to, so the whole window can be read and not one
// screen alone.
QString wordsOf(const QQuickItem *item)
{
    if (!item->isVisible() || item->opacity() == 0) return {};
    // The line break keeps neighbours apart: "88" beside "62" must not read as the mark 8862.
    QString words = item->property("text").toString() + u'\n';
    for (const QQuickItem *child : item->childItems()) words += wordsOf(child);
    return words;
}

// Two readers share the phone: one leaves while his screen still waits for its answers, and the other comes.
class Readers : public Visitor
{
public:
    bool start()
    {
        if (!starts(Screens::Reader::Guest)) return false;
        platform::World &world = story.platform.world();
        auto &accounts = world.the<platform::Accounts>();
        m_former = accounts.userOf(u"13800000001"_s);
        m_next = accounts.userOf(u"ye@example.com"_s);
        accounts.change(m_next, "Phone", "13900000009"); // whom the payment desk lets in
        accounts.setPassword(m_former, Money::md5HexDigest("123456"), "TradePassword");
        // The profile is changed as a local object and must be put back to reach the store.
        QJsonObject profile = world.store.object("profiles", m_former);
        profile["name"] = formerName;
        world.store.put("profiles", m_former, profile);
        return true;
    }

    // The first lets the answers go between logout and login, the second only once the next reader
    // is in.
    enum class Answers { WhileNobodyIsThere, ToTheNextReader };

    // What was wrong when they met on this screen.
    QStringList meetOn(const Screen &screen, Answers answers)
    {
        // 万 is ten thousand, so 7654000 is 765.4 of them, which the mark 765万 in ofTheFormer goes
        // with. Change both together.
        story.platform.console("gold 13800000001 7654000");
        story.platform.forgetRequests();
        if (!logsIn("13800000001", "lanwan1", m_former)) return {"the former reader does not come"};
        // Has to be read while the former reader is logged in. The colons are needed because the
        // variable hides the function of the same name.
        const QByteArray session = ::session()->getSessionId().toUtf8();
        QStringList faults;
        // The failure is set only before the last step, so that the way there is answered as usual
        // and just what the screen itself asks for is left waiting.
        if (!opens(screen, [&] { story.platform.fail("*", {Failure::Late}); })) faults << "is not there";
        // Proves that there are open questions at all; without them, late answers could do no harm
        // and the meeting would show nothing. A screen outside the table adds no names of its own.
        faults += notAsked(askedAtLogin + personalScreens.value(screen.name));
        story.platform.heal();
        // From here on every request counts for whatIsAskedFor(), also one that the logout sets
        // off.
        story.platform.forgetRequests();

        logOut();
        if (answers == Answers::WhileNobodyIsThere) {
            story.platform.sendLateAnswers();
            if (!isQuiet()) faults << "a guest waits for ever";
        }
        if (!logsIn("ye@example.com", "lanwan2", m_next)) return {"the next reader does not come"};
        story.platform.sendLateAnswers();
        if (!isQuiet()) faults << "somebody waits for ever";
        faults += whatIsSeen(u"after late answers"_s);
        if (!goesHome() || !returnsToFirstColumn()) return faults << "there is no way back";
        // Opened afresh, with nothing held back this time, to find what the app may have kept from
        // the former reader.
        opens(screen, [] {});
        if (!isQuiet()) faults << "the next reader waits for ever";
        faults += whatIsSeen(u"by the next reader"_s);
        if (!goesHome() || !returnsToFirstColumn())
            return faults << "there is no way back for the next reader";
        // The next screen begins with a login of the former reader, so this one must leave a guest
        // behind.
        logOut();
        return faults + whatIsAskedFor(session);
    }

private:
    static bool logsIn(const QString &account, const QString &password, const QString &userId)
    {
        SilentLogin::autoLogin(SilentLogin::Cause::AccountPush, account, password);
        // Waits for the expected user and not just for any login, as the other reader's id would
        // not do.
        return Phone::waitFor([&] { return UserControl::userId() == userId; });
    }
    QStringList notAsked(QStringList functions) const
    {
        const auto isAsked = [this](const QString &function) {
            return !story.platform.requests(function).isEmpty();
        };
        // Each try strikes out the functions asked for by then, so the list shrinks until it is
        // empty or the wait ends. What is left becomes the faults.
        Phone::waitFor([&] {
            functions.removeIf(isAsked);
            return functions.isEmpty();
        });
        for (QString &function : functions) function.prepend("does not ask ");
        return functions;
    }
    bool opens(const Screen &screen, const std::function<void()> &beforeLastStep)
    {
        QStringList way = screen.steps();
        const QString last = way.takeLast();
        for (const QString &step : way)
            if (!takes(screen, step)) return false;
        // Earlier questions must be settled before beforeLastStep() runs, or they would be caught
        // by the failure it sets.
        if (!isQuiet()) return false;
        beforeLastStep();
        // True means that the step was taken, not that the screen has come.
        return takes(screen, last);
    }
    QStringList whatIsSeen(const QString &when) const
    {
        // Looks once and does not wait, so callers let the app become quiet first.
        const QString words = wordsOf(story->view()->contentItem());
        QStringList faults;
        for (const QString &mark : ofTheFormer)
            if (words.contains(mark)) faults << mark + u" is seen "_s + when;
        return faults;
    }
    QStringList whatIsAskedFor(const QByteArray &formerSession) const
    {
        QStringList faults;
        for (const platform::Request &request : story.platform.requests()) {
            // A trace may sit in the query, the body or the session id, so all three are searched
            // as one. The former session must not be empty, for an empty text is found in every
            // request.
            const QByteArray words = request.query + request.body + request.sessionId().toUtf8();
            if (words.contains(formerSession) || words.contains(m_former.toUtf8()))
                faults << request.function + u" is asked for the former reader"_s;
        }
        return faults;
    }

    // User ids, known once start() has run.
    QString m_former, m_next;
};

} // namespace

class TestNextReader : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void nothingIsLeftOfTheFormerOne_data();
    void nothingIsLeftOfTheFormerOne();
};

void TestNextReader::nothingIsLeftOfTheFormerOne_data()
{
    QTest::addColumn<Readers::Answers>("answers");
    QTest::newRow("answers to a guest") << Readers::Answers::WhileNobodyIsThere;
    QTest::newRow("answers to the next reader") << Readers::Answers::ToTheNextReader;
}

// With SCREENS set, on all whose names hold it. In the square everybody may read the former one's name.
void TestNextReader::nothingIsLeftOfTheFormerOne()
{
    QFETCH(Readers::Answers, answers);
    const QByteArray wanted = qgetenv("SCREENS");
    QStringList faults;
    Readers readers;
    QVERIFY(readers.start());
    for (const Screen &screen : Screens::all()) {
        // Unset, SCREENS leaves the choice to the table; "Coin", for example, picks
        // MainCoinController by a part of its name.
        if (wanted.isEmpty() ? !personalScreens.contains(screen.name)
                             : !QByteArray(screen.name).contains(wanted))
            continue;
        for (const QString &fault : readers.meetOn(screen, answers)) faults << screen.name + u": "_s + fault;
        // Every way starts from home, so further screens would only fail for the same reason. The
        // faults found so far are still reported.
        if (!readers.isHome()) break;
    }
    QVERIFY2(faults.isEmpty(), qPrintable(faults.join('\n')));
}

NEWS_TEST(TestNextReader)
#include "tst_nextreader.moc"
