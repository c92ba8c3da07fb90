/*
 * Plays random input against the whole app, as a guest and as a member, and then checks that home
 * can still be reached. The test starts a Visitor, lends it to a Monkey and calls act() over and
 * over; act() draws a number and hands over to a tap, a drag, typing, a server message, a visit or
 * a trouble. All draws come from one seeded generator, so their order is part of what a seed
 * means. What they hit also depends on what the app shows at that moment, which is why the diary
 * matters.
 */
#include "TestMain.h"
#include "Visitor.h"

#include <QRandomGenerator>

using Screens::Reader;

namespace {

// Does what comes to its mind, and writes it down before it does it: what a seed has done can be read in
// monkey-<seed>.txt beside the test, also after a crash.
class Monkey
{
public:
    Monkey(Visitor &visitor, quint32 seed)
        : m_visitor(visitor), m_random(seed),
          m_diary(u"%1/monkey-%2.txt"_s.arg(QCoreApplication::applicationDirPath()).arg(seed))
    {
        // Opening for writing empties the file, so a second run with the same seed replaces the
        // diary of the first. Without a diary the run still goes on.
        if (!m_diary.open(QFile::WriteOnly)) qWarning("the monkey cannot write");
    }

    void act()
    {
        // The bounds add up, so the share of an action is the distance to the bound before it. A
        // wish of 70 is past 65 and below 77 and drags, as 12 in a hundred do; hurt() gets only 98
        // and 99. Moving a bound changes what old seeds do.
        const int wish = below(100);
        if (wish < 45) return touchAThing();
        if (wish < 65) return touch(somewhere());
        if (wish < 77) return drag(somewhere(), somewhere());
        if (wish < 85) return type();
        if (wish < 92) return leave();
        if (wish < 95) return receive();
        if (wish < 98) return visit();
        return hurt();
    }

private:
    int below(int end) { return int(m_random.bounded(end)); }
    template <typename List>
    auto oneOf(const List &list)
    {
        // An empty list has nothing to index, so callers must pass at least one entry.
        return list[below(int(std::size(list)))];
    }
    // Braces are evaluated from left to right: x is drawn before y, and a seed keeps its points.
    QPoint somewhere() { return {below(320), below(568)}; }
    void note(const QString &text)
    {
        m_diary.write(text.toUtf8() + '\n');
        // A line still in the buffer would be lost if the app crashed in the very action it tells
        // of.
        m_diary.flush();
    }
    static void collect(QQuickItem *item, QList<QQuickItem *> &things)
    {
        // A hidden or fully transparent item takes everything beneath it out of the list too.
        if (!item->isVisible() || item->opacity() == 0) return;
        if (item->inherits("QQuickMouseArea")) things << item;
        for (QQuickItem *child : item->childItems()) collect(child, things);
    }

    void touch(const QPoint &place)
    {
        note(u"tap %1 %2"_s.arg(place.x()).arg(place.y()));
        QTest::mouseClick(m_visitor->view(), Qt::LeftButton, {}, place);
    }
    void touchAThing()
    {
        QList<QQuickItem *> things;
        collect(m_visitor->view()->contentItem(), things);
        if (things.isEmpty()) return;
        const QQuickItem *thing = oneOf(things);
        const QPoint place = thing->mapToScene({thing->width() / 2, thing->height() / 2}).toPoint();
        // A visible item may still lie outside the window, such as a row of a long list at y 700.
        // Then the action passes without a tap or a note.
        if (QRect(0, 0, 320, 568).contains(place)) touch(place);
    }
    void drag(const QPoint &from, const QPoint &to)
    {
        note(u"drag %1 %2 to %3 %4"_s.arg(from.x()).arg(from.y()).arg(to.x()).arg(to.y()));
        m_visitor->swipe(from, to);
    }
    void type()
    {
        static const QString words[] = {"1", "a", " ", "江", "😀", "<", "'", "%@", "9"};
        static const Qt::Key keys[] = {Qt::Key_Return, Qt::Key_Backspace, Qt::Key_Tab, Qt::Key_Escape,
                                       Qt::Key_Back,   Qt::Key_Left,      Qt::Key_Down};
        if (below(3) == 0) {
            const Qt::Key key = oneOf(keys);
            note(u"key %1"_s.arg(QKeySequence(key).toString()));
            return m_visitor->press(key);
        }
        const QString text = oneOf(words);
        note("type " + text);
        // No key stands for an emoji or a Chinese character, so the key stays unknown and the
        // event carries the text itself.
        QTest::sendKeyEvent(QTest::Click, m_visitor->view(), Qt::Key_unknown, text, {});
    }
    void leave()
    {
        note("leave");
        m_visitor.leave();
    }
    void receive()
    {
        static const char *const messages[] = {"push chat 在吗",
                                               "push group 大家好",
                                               "push advertisement 新茶",
                                               "push packet",
                                               "push picture",
                                               "push voice",
                                               "push card",
                                               "push goods",
                                               "push customer 你好",
                                               "push system 通知",
                                               "push news",
                                               "push reply 说得好",
                                               "push mine 有人回复了你",
                                               "push comments 3",
                                               "push column",
                                               "push order 已付款",
                                               "push feedback 谢谢",
                                               "push square comment 好看",
                                               "push square praise",
                                               "push upgrade 9.9",
                                               "gold 13800000001 50",
                                               "expire"};
        const char *message = oneOf(messages);
        note(message);
        m_visitor.story.platform.console(message);
    }
    // Goes on elsewhere, at the end of some screen's way.
    void visit()
    {
        const Screens::Screen &screen = Screens::all()[below(int(Screens::all().size()))];
        note("visit " + QLatin1String(screen.name));
        // The steps of a screen start from home. A failing QVERIFY leaves only visit(); the loop
        // in the test learns of it through currentTestFailed() and stops.
        QVERIFY(m_visitor.goesHome());
        for (const QString &step : screen.steps()) {
            // takes() would refuse a step until the app is quiet. Here it is tried after a fixed
            // pause, whatever is still under way.
            QTest::qWait(350);
            if (m_visitor.happens(screen, step)) continue;
            // Of a step like "name=text" only "name" is looked for, so the field is clicked and
            // nothing is typed. A step whose item is not there ends the visit without a failure.
            const QQuickItem *thing = m_visitor->item(step.section('=', 0, 0));
            if (!thing) return;
            m_visitor.click(*thing);
        }
    }
    void hurt()
    {
        static const char *const troubles[] = {"fail * 500", "fail * html", "fail * none", "fail * refuse",
                                               "fail * lost"};
        const char *trouble = oneOf(troubles);
        note(trouble);
        // Healing first keeps one trouble from adding to the last. below(2) gives 0 about half the
        // time, and then the server stays well.
        m_visitor.story.platform.console("heal");
        if (below(2)) m_visitor.story.platform.console(trouble);
    }

    // Borrowed, so it must outlive the monkey. A dot reaches the Visitor itself, an arrow goes on
    // to its Phone.
    Visitor &m_visitor;
    QRandomGenerator m_random;
    QFile m_diary;
};

} // namespace

// Whatever anybody does to the app, it lives on and leads home.
class TestMonkey : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void homeIsReachedAfterAnything_data();
    void homeIsReachedAfterAnything();
};

void TestMonkey::homeIsReachedAfterAnything_data()
{
    QTest::addColumn<Reader>("reader");
    QTest::newRow("guest") << Reader::Guest;
    QTest::newRow("member") << Reader::Member;
}

// MONKEY_SEED and MONKEY_ACTIONS have it do something else, or more.
void TestMonkey::homeIsReachedAfterAnything()
{
    QFETCH(Reader, reader);
    // MONKEY_SEED 3 gives 6 plus the reader's number; unset, it counts as 0.
    const int seed = 2 * qEnvironmentVariableIntValue("MONKEY_SEED") + int(reader);
    // Unset, unreadable, zero and negative values all mean 300 actions.
    const int wanted = qEnvironmentVariableIntValue("MONKEY_ACTIONS"), actions = wanted > 0 ? wanted : 300;
    Visitor visitor;
    QVERIFY(visitor.starts(reader));
    Monkey monkey(visitor, seed);
    for (int action = 0; action < actions && !QTest::currentTestFailed(); ++action) {
        monkey.act();
        // Runs the event loop, so that timers and answers get their turn between two actions.
        QTest::qWait(10);
    }
    // Taken before healing and going home, to show the app as the monkey left it.
    visitor->picture(u"monkey-%1"_s.arg(seed));
    visitor.story.platform.console("heal");
    QVERIFY(visitor.goesHome());
}

NEWS_TEST(TestMonkey)
#include "tst_monkey.moc"
