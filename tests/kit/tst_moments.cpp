#include "TestMain.h"

#include <QThread>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>

namespace {

const QDateTime noon = QDateTime::fromString(u"2014-05-06T12:00:00"_s, Qt::ISODate);
constexpr NotificationName name{"ZVSomething"}, otherName{"ZVSomething2"};

} // namespace

class TestMoments : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(noon); }

private Q_SLOTS:
    void cleanup() { Clock::stopAt({}); }
    void stoppedClockRunsItsTimersInOrder();
    void timersRepeatStopAndStartAnew();
    void runningClockRunsThemToo();
    void everybodyIsToldAtOnceAndInOrder();
    void receiversMayVanishDuringADelivery();
    void postsFromAnotherThreadArriveOnTheMainThread();
};

void TestMoments::stoppedClockRunsItsTimersInOrder()
{
    QStringList order;
    const auto note = [&](const char *what) {
        return [&order, what] {
            order += QString::fromLatin1(what) + u' ' + QString::number(noon.secsTo(Clock::now()));
        };
    };
    auto *gone = new QObject;
    Clock::after(3000, this, note("c"));
    Clock::after(1000, this, note("a"));
    Clock::after(1000, this, note("b"));
    Clock::after(1500, gone, note("never"));
    Clock::after(2000, this, [&] { Clock::after(500, this, note("inner")); });
    delete gone;
    Clock::advance(999);
    QVERIFY(order.isEmpty());
    Clock::advance(2001);
    QCOMPARE(order, QStringList({"a 1", "b 1", "inner 2", "c 3"}));
    QCOMPARE(Clock::now(), noon.addSecs(3));
}

void TestMoments::timersRepeatStopAndStartAnew()
{
    ClockTimer repeating, once;
    int beats = 0, shots = 0;
    connect(&repeating, &ClockTimer::fired, this, [&] {
        if (++beats == 3) repeating.stop();
    });
    connect(&once, &ClockTimer::fired, this, [&] { ++shots; });
    repeating.start(250, true);
    once.start(1000);
    Clock::advance(900);
    once.start(1000); // the first start counts no more
    Clock::advance(999);
    QCOMPARE(beats, 3);
    QVERIFY(!repeating.isActive());
    QCOMPARE(shots, 0);
    Clock::advance(10'000);
    QCOMPARE(shots, 1);
    QVERIFY(!once.isActive());
    once.start(10);
    once.stop();
    Clock::advance(10'000);
    QCOMPARE(shots, 1);
}

void TestMoments::runningClockRunsThemToo()
{
    Clock::stopAt({});
    QVERIFY(qAbs(Clock::now().msecsTo(QDateTime::currentDateTime())) < 5000);
    ClockTimer timer;
    int beats = 0;
    connect(&timer, &ClockTimer::fired, this, [&] { ++beats; });
    timer.start(1, true);
    QTRY_VERIFY(beats >= 3);
}

void TestMoments::everybodyIsToldAtOnceAndInOrder()
{
    NotificationCenter &center = NotificationCenter::instance();
    QObject first, second;
    QStringList told;
    const auto note = [&](const char *who) {
        return [&told, who](const Notification &n) {
            told += QString::fromLatin1(who) + n.object.toString() + n.userInfo.value("k").toString();
        };
    };
    center.observe(name, &first, note("a"));
    center.observe(name, &second, note("b"));
    center.observe(otherName, &second, note("c"));
    center.post(name, 1, {{"k", "v"}});
    QCOMPARE(told, QStringList({"a1v", "b1v"}));
    center.forget(&second, name);
    center.post(name, 2);
    center.post(otherName, 3);
    QCOMPARE(told.mid(2), QStringList({"a2", "c3"}));
    center.forget(&second);
    center.post(otherName, 4);
    QCOMPARE(told.size(), 4);
}

void TestMoments::receiversMayVanishDuringADelivery()
{
    NotificationCenter &center = NotificationCenter::instance();
    QObject first, late;
    auto *dying = new QObject;
    auto *leaving = new QObject(&first);
    int told = 0, newcomers = 0;
    center.observe(name, &first, [&](const Notification &) {
        ++told;
        delete std::exchange(dying, nullptr);
        center.forget(leaving);
        center.observe(name, &late, [&](const Notification &) { ++newcomers; });
    });
    center.observe(name, dying, [&](const Notification &) { QFAIL("told after its end"); });
    center.observe(name, leaving, [&](const Notification &) { QFAIL("told after it had left"); });
    auto *suicidal = new QObject;
    center.observe(name, suicidal, [&, suicidal](const Notification &) {
        delete suicidal;
        ++told; // what the handler holds outlives its receiver until it returns
    });
    center.post(name);
    QCOMPARE(told, 2);
    QCOMPARE(newcomers, 0);
}

void TestMoments::postsFromAnotherThreadArriveOnTheMainThread()
{
    QList<int> order;
    QThread *thread = nullptr;
    NotificationCenter::instance().observe(name, this, [&](const Notification &notification) {
        order += notification.object.toInt();
        thread = QThread::currentThread();
    });
    const std::unique_ptr<QThread> other(QThread::create([] {
        for (int i = 1; i <= 3; ++i) NotificationCenter::instance().post(name, i);
    }));
    other->start();
    QVERIFY(other->wait(5000));
    QVERIFY(order.isEmpty());
    QTRY_COMPARE(order, QList<int>({1, 2, 3}));
    QCOMPARE(thread, QCoreApplication::instance()->thread());
    NotificationCenter::instance().forget(this);
}

NEWS_TEST(TestMoments)
#include "tst_moments.moc"
