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
};

const Trouble troubles[] = {{"none"},
                            {"status 500", Failure{Failure::Status, 500}},
                            {"a page in place of data", Failure{Failure::Html}},
                            {"an empty reply", Failure{Failure::Body, 200, "{}"}},
                            {"no answer", Failure{Failure::NoAnswer}},
                            {"no network", {}, false}};

class Sufferer : public Visitor
{
public:
    explicit Sufferer(const Trouble &trouble) : m_trouble(trouble) {}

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
        QString fault;
        if (m_trouble.hasNetwork && !m_trouble.failure && !sees(screen)) fault = "it does not come";
        if (!isQuiet()) fault = "somebody waits for ever";
        const bool isBack = goesHome();
        end();
        if (!isBack) return "there is no way back";
        return returnsToFirstColumn() ? fault : "the columns have gone";
    }

private:
    void begin()
    {
        m_port = story.platform.port();
        m_pushPort = story.platform.push().port();
        if (m_trouble.failure) story.platform.fail("*", *m_trouble.failure);
        if (!m_trouble.hasNetwork) story.platform.close();
    }
    void end()
    {
        story.platform.heal();
        if (m_trouble.hasNetwork) return;
        story.platform.listen(m_port, m_pushPort);
        Reachability::instance().forget();
    }

    const Trouble &m_trouble;
    quint16 m_port = 0, m_pushPort = 0;
};

} // namespace

// Whatever the services do, every screen of the app stays quiet and has a way back.
class TestEveryScreen : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(u"qrc:/"_s)); }
    void screensOutliveTrouble_data();
    void screensOutliveTrouble();
};

void TestEveryScreen::screensOutliveTrouble_data()
{
    QTest::addColumn<int>("number");
    for (int number = 0; number < int(std::size(troubles)); ++number)
        QTest::newRow(troubles[number].name) << number;
}

// Each trouble meets its share of the screens. With SCREENS set, all whose names hold it: "Chat" for some,
// "e" for every screen in every trouble, which takes half an hour.
void TestEveryScreen::screensOutliveTrouble()
{
    QFETCH(int, number);
    const QByteArray wanted = qgetenv("SCREENS");
    const auto isMeant = [&](qsizetype place) {
        return wanted.isEmpty() ? place % qsizetype(std::size(troubles)) == number
                                : QByteArray(Screens::all()[place].name).contains(wanted);
    };
    QStringList faults;
    for (const Reader reader : {Reader::Guest, Reader::Member}) {
        Sufferer visitor(troubles[number]);
        QVERIFY(visitor.starts(reader));
        for (qsizetype place = 0; place < Screens::all().size(); ++place) {
            const Screen &screen = Screens::all()[place];
            if (screen.reader != reader || !isMeant(place)) continue;
            const QString fault = visitor.visit(screen);
            if (fault.isEmpty()) continue;
            faults << screen.name + u": "_s + fault;
            visitor->picture(u"%1 in %2"_s.arg(screen.name, troubles[number].name));
            if (!visitor.isHome()) QVERIFY(visitor.starts(reader));
        }
    }
    QVERIFY2(faults.isEmpty(), qPrintable(faults.join('\n')));
}

NEWS_TEST(TestEveryScreen)
#include "tst_everyscreen.moc"
