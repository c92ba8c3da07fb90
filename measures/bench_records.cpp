// How smoothly a month of many trades scrolls when nothing but the processor draws it.
#include "Measure.h"
#include "Scrolling.h"

#include <QEventLoop>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <coins/records/EarnAndExpensesViewController.h>
#include <kit/screens/PhoneWindow.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>

namespace {

constexpr int tradeCount = 500;

// Serves both the list of months and the trades of one month, which differ only in what Data
// holds.
QString reply(const QJsonArray &records)
{
    return QJsonDocument(QJsonObject{{"Code", 0}, {"Data", records}}).toJson();
}

QJsonArray trades()
{
    const QStringList words{"每日签到", "一座桥的七次修补，以及桥下卖豆浆的人", "红包广告奖励", "大转盘"};
    const QStringList people{"平台", "江予安", "东堤路上的骑行者老吴"};
    QJsonArray all;
    // Four texts and three people repeat together only after 12 trades. Every fifth amount is zero
    // or below: trade 0 has 0, trade 5 has -5, trade 6 has 222. The times go back an hour with
    // each trade, so the newest comes first.
    for (int number = 0; number < tradeCount; ++number)
        all << QJsonObject{{"Description", words[number % words.size()]},
                           {"Gold", number % 5 ? number * 37 : -number},
                           {"OtherSide", people[number % people.size()]},
                           {"Time", u"/Date(%1+0800)/"_s.arg(1'700'000'000'000 - number * 3'600'000LL)}};
    return all;
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);

    platform::Platform platform{QString()};
    if (!platform.listen()) return 1;
    Endpoints::setLocalPorts(platform.port());
    bool isOpen = false;
    // The opening reports back through the event loop, so events must run until the flag is set.
    // Only then is the user's information written, and the screen made after that.
    Secrets::instance().open(application.get(), [&] { isOpen = true; });
    while (!isOpen) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    FileUtil::changeUserInfo({{"LOGINSTATUS", "YES"},
                              {"LOGINUSERID", "reader"},
                              {"ApplicationContext", R"({"ContextDTO":{"LoginUserID":"reader"}})"}});
    const QJsonObject month{{"m_Item1", "2023-11"}, {"m_Item2", 100}, {"m_Item3", 100}};
    // Both answers are laid ready before the screen exists, so that its requests can't come too
    // early for them.
    platform.fail("GetMonthTrades", {platform::Failure::Body, 200, reply({month})});
    platform.fail("GetTradeDetail", {platform::Failure::Body, 200, reply(trades())});

    PhoneWindow phone;
    auto *screen = new EarnAndExpensesViewController({});
    phone.setRoot(screen);
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    // Sleeps between events instead of spinning. The loop ends by the count alone, so it may be
    // asked only for rows that are sure to come.
    const auto awaitRows = [&](int count) {
        while (screen->rows()->count() < count)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    };
    // The month has to stand as row 0 before it can be expanded.
    awaitRows(1);
    screen->expandButtonClicked(0);
    while (screen->rows()->count() < tradeCount) { // an answer brings no more than one page
        // Each pass waits for at least one row more than before and only then asks for the next
        // page, so a request doesn't overtake the answer before it.
        const int before = screen->rows()->count();
        awaitRows(before + 1);
        screen->LoadedMore();
    }
    // One step for each trade: 500 steps stay within 500 rows, so no frame is timed at a list that
    // has reached its end. A missing list ends the program with 1, unmeasured.
    auto *list = screen->existingItem()->findChild<QQuickItem *>("records");
    // A row is higher than a step.
    return list && Measure::scrollsSmoothly(
                       "a month of 500 trades scrolled: 95 of 100 frames, against 16.7 ms", *window, *list,
                       tradeCount)
               ? 0
               : 1;
}
