#include "TestMain.h"
#include "Visitor.h"

#include <kit/network/Reachability.h>

using platform::Failure;
using Screens::Reader;
using Screens::Screen;

namespace {

// What goes wrong at the last step to a screen.
struct Trouble
{
    const char *name;
    std::optional<Failure> failure = {};
    bool hasNetwork = true;
    bool expires = false; // the session, and nobody may notice
};

const Trouble troubles[] = {{"none"},
                            {"status 500", Failure{Failure::Status, 500}},
                            {"a page in place of data", Failure{Failure::Html}},
                            {"an empty reply", Failure{Failure::Body, 200, "{}"}},
                            {"no answer", Failure{Failure::NoAnswer}},
                            {"no network", {}, false},
                            {"an expired session", {}, true, true},
                            {"silence", Failure{Failure::Late}}};

// By its name, so that a further screen changes no other one's trouble.
qsizetype troubleOf(const Screen &screen)
{
    return qChecksum(QByteArrayView(screen.name)) % qsizetype(std::size(troubles));
}

// They tell what became of money: it moves at a tap alone, and its answer is waited for.
bool isAboutMoney(const Screen &screen)
{
    return QByteArrayList{"WDResultViewController", "PayRequestViewController"}.contains(screen.name);
}

class Sufferer : public Visitor
{
public:
    using Shown = QHash<QByteArray, QStringList>; // by the names of the screens
    explicit Sufferer(const Trouble &trouble, const Shown &inHealth = {})
        : m_trouble(trouble), m_inHealth(inHealth)
    {
    }

    // What was wrong with the visit, if anything.
    QString visit(const Screen &screen)
    {
        QStringList way = screen.steps();
        const QString last = way.takeLast();
        for (const QString &step : way)
            if (!takes(screen, step)) return "there is no " + step;
        if (!isQuiet() || (last != "door" && !story->holds(last.section('=', 0, 0))))
            return "there is no " + last;

        begin();
        takes(screen, last);
        QTest::qWait(300); // for what it asks
        const QString fault = isSilent() && !isAboutMoney(screen) ? leavesAtOnce() : suffers(screen, last);
        if (!fault.isEmpty()) story->picture(u"%1 in %2"_s.arg(screen.name, m_trouble.name));
        const bool isBack = goesHome();
        if (!isBack) story->picture(u"%1 in %2, locked"_s.arg(screen.name, m_trouble.name));
        end();
        // What was only looked up may still open: nobody has called it off.
        if (!isBack || !isQuiet() || !goesHome()) return "there is no way back";
        return returnsToFirstColumn() ? fault : "the columns have gone";
    }
    Shown shown;

private:
    bool isSilent() const { return m_trouble.failure && m_trouble.failure->kind == Failure::Late; }
    QString suffers(const Screen &screen, const QString &last)
    {
        QString fault;
        if (m_trouble.expires && isAboutMoney(screen)) tapAgain(screen, last);
        const bool comes = m_trouble.hasNetwork && !m_trouble.failure;
        if (comes && !sees(screen)) fault = "it does not come";
        if (!isQuiet()) fault = "somebody waits for ever";
        if (m_trouble.expires && fault.isEmpty()) return lackingOn(screen);
        if (comes) shown[screen.name] = words(screen);
        return fault;
    }
    // What has done nothing says so, and asks for a second tap.
    void tapAgain(const Screen &screen, const QString &last)
    {
        if (story->sees("登录已过期，请再试一次") && Alert::current()) story->tap("确定");
        takes(screen, last);
    }
    // What it shows in health alone.
    QString lackingOn(const Screen &screen)
    {
        QStringList lacking;
        Phone::waitFor([&] {
            lacking = m_inHealth[screen.name];
            for (const QString &line : words(screen)) lacking.removeAll(line);
            return lacking.isEmpty();
        });
        return lacking.isEmpty() ? QString() : u"it does not show "_s + lacking.join(u", "_s).left(200);
    }
    // While nobody answers, and long before the first call is given up.
    QString leavesAtOnce()
    {
        constexpr int atOnce = 5'000;
        QElapsedTimer time;
        time.start();
        const bool isBack = goesHome();
        return isBack && time.elapsed() < atOnce ? QString()
                                                 : u"back is locked for %1 ms"_s.arg(time.elapsed());
    }

    void begin()
    {
        m_port = story.platform.port();
        m_pushPort = story.platform.push().port();
        if (m_trouble.failure) story.platform.fail("*", *m_trouble.failure);
        if (!m_trouble.hasNetwork) story.platform.close();
        if (m_trouble.expires) story.platform.expireSessions();
    }
    void end()
    {
        story.platform.heal();
        story.platform.sendLateAnswers();
        if (m_trouble.hasNetwork) return;
        story.platform.listen(m_port, m_pushPort);
        Reachability::instance().forget();
    }

    const Trouble &m_trouble;
    const Shown m_inHealth;
    quint16 m_port = 0, m_pushPort = 0;
};

} // namespace

// Whatever the services do, every screen of the app stays quiet and has a way back.
class TestEveryScreen : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void screensOutliveTrouble_data();
    void screensOutliveTrouble();
};

// With PARTS set, only every so many troubles, from number PART on.
void TestEveryScreen::screensOutliveTrouble_data()
{
    QTest::addColumn<int>("number");
    const int first = qEnvironmentVariableIntValue("PART");
    const int step = qMax(1, qEnvironmentVariableIntValue("PARTS"));
    for (int number = first; number < int(std::size(troubles)); number += step)
        QTest::newRow(troubles[number].name) << number;
}

// Each trouble meets its share of the screens. With SCREENS set, all whose names hold it: "Chat" for some,
// "e" for every screen in every trouble, which takes half an hour and a long QTEST_FUNCTION_TIMEOUT.
void TestEveryScreen::screensOutliveTrouble()
{
    QFETCH(int, number);
    const QByteArray wanted = qgetenv("SCREENS");
    const auto isMeant = [&](const Screen &screen) {
        return wanted.isEmpty() ? troubleOf(screen) == number : QByteArray(screen.name).contains(wanted);
    };
    QStringList faults;
    for (const Reader reader : {Reader::Guest, Reader::Member}) {
        const auto visitAll = [&](const Trouble &trouble, const Sufferer::Shown &inHealth) {
            Sufferer visitor(trouble, inHealth);
            bool isThere = visitor.starts(reader);
            for (const Screen &screen : Screens::all()) {
                if (screen.reader != reader || !isMeant(screen) || !isThere) continue;
                const QString fault = visitor.visit(screen);
                if (fault.isEmpty()) continue;
                faults << screen.name + u": "_s + fault;
                isThere = visitor.isHome() || visitor.starts(reader);
            }
            if (!isThere) faults << "the app does not start";
            return visitor.shown;
        };
        const Trouble &trouble = troubles[number];
        visitAll(trouble, trouble.expires ? visitAll(troubles[0], {}) : Sufferer::Shown());
    }
    QVERIFY2(faults.isEmpty(), qPrintable(faults.join('\n')));
}

NEWS_TEST(TestEveryScreen)
#include "tst_everyscreen.moc"
