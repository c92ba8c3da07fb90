/*
 * Tests how advertisements reach a column's page and how their showings are reported, with answers
 * held back until the test releases them. The page asks through the doors, Advertiser keeps the
 * question with its callback, and answer() later feeds one advertisement back; what the page
 * reports is noted as text. The stand comes first in each test, since its constructor closes the
 * doors, and the advertiser second, which also makes it leave before the pages that might still
 * call it.
 */
#include "NewsStand.h"
#include "TestMain.h"

#include <core/doors/AdvertisingDoors.h>
#include <kit/Clock.h>

namespace {

// Stands behind the doors for advertisements: answers when the test says so, and notes what it is told.
struct Advertiser
{
    Advertiser()
    {
        AdvertisingDoors &doors = AdvertisingDoors::open();
        doors.advertisements = [this](const QString &place, QObject *asker, const auto &answer) {
            questions.append({place, asker, answer});
        };
        doors.advertisementShown = [this](const QString &place, const QString &id) { told << place + id; };
        doors.openAdvertisement = [this](const QString &, const AdNews &) { told << "opened"; };
    }
    ~Advertiser() { AdvertisingDoors::open() = {}; }

    void answer(const QString &address = "http://partner.localhost/")
    {
        // The list is emptied before the first callback runs, so each question is answered once
        // and one asked meanwhile waits for the next call. A page that is gone leaves a null asker
        // and is passed over. The place doubles as the text, which makes place 22 a row titled
        // "22" and its report "22x".
        for (const auto &[place, asker, give] : std::exchange(questions, {}))
            if (asker) give({AdNews(QJsonObject{{"ADId", "x"}, {"Content", place}, {"URL", address}})});
    }

    QList<std::tuple<QString, QPointer<QObject>, std::function<void(const QList<AdNews> &)>>> questions;
    QStringList told;
};

// Climbs from a row to its list, or to null if there is none. It goes by the class name, as
// QQuickListView has no public Qt header.
QQuickItem *listOf(QQuickItem *row)
{
    while (row && !row->inherits("QQuickListView")) row = row->parentItem();
    return row;
}

// Moves the list, and lets it tell what is seen there.
void scrollTo(QQuickItem *list, double contentY)
{
    list->setProperty("contentY", contentY);
    // Builds the rows for the new position now and not at the next frame, so that the report which
    // follows finds them.
    QMetaObject::invokeMethod(list, "forceLayout");
    QMetaObject::invokeMethod(list, "tellWhatIsInSight");
}

QQuickItem *rowOf(QQuickItem *list, int index)
{
    QQuickItem *row = nullptr;
    QMetaObject::invokeMethod(list, "itemAtIndex", Q_RETURN_ARG(QQuickItem *, row), Q_ARG(int, index));
    return row;
}

} // namespace

class TestColumnAdvertisements : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup() { Clock::stopAt({}); }

    void headlineCountsOnceAndOnlyWhileItIsSeen()
    {
        NewsStand stand;
        Advertiser advertiser;
        ColumnPage *page = stand.show("today");
        QVERIFY(page);
        advertiser.answer();
        auto *cover = new ViewController, *menu = new ViewController;
        menu->setFrame({0, 0, 320, 519}); // all but the bar
        for (ViewController *above : {menu, cover}) stand.window.lay(above);
        page->banner()->setCurrent(3);
        stand.window.remove(cover);
        QVERIFY(advertiser.told.isEmpty());
        stand.window.remove(menu);
        QCOMPARE(advertiser.told, QStringList{"1x"});
        page->banner()->setCurrent(0);
        page->banner()->setCurrent(3);
        QCOMPARE(advertiser.told, QStringList{"1x"});
    }

    void headlineIsTheKeptOneUntilThePageHasItsOwn()
    {
        NewsStand stand;
        Advertiser advertiser;
        const auto keep = [](const char *id) {
            DatabaseOperation::insertAdNews({AdNews(QJsonObject{{"ADId", id}})}, 1);
        };
        keep("kept");
        ColumnPage *page = stand.show("today");
        QVERIFY(page);
        page->banner()->setCurrent(3);
        QCOMPARE(page->banner()->currentHeadline().newsId, "kept");
        advertiser.answer();
        keep("another column's");
        // Whatever the page asks now stays unanswered, and the store holds another column's
        // advertisement. The page must go on with the x it was given instead of taking what is
        // stored.
        page->tableView()->startReloading();
        QVERIFY(stand.isQuiet());
        QCOMPARE(page->banner()->currentHeadline().newsId, "x");
    }

    void rowCountsOnceWhenHalfOfItIsInView()
    {
        NewsStand stand;
        Advertiser advertiser;
        ColumnPage *page = stand.show("today");
        QVERIFY(page);
        advertiser.answer();
        Phone phone(&stand.window);
        QVERIFY(phone.sees("news:" + titles(page).first()));
        QQuickItem *list = listOf(phone.item("news:" + titles(page).first()));
        QVERIFY(Phone::waitFor([&] { return rowOf(list, 4); }));
        // The offset at which the list's lower edge lies 42 below the end of row 4, thus 42 into
        // row 5. Two less shows 40 and counts nothing, two more shows 44 and counts; 100 less puts
        // the edge 58 above the row, fully out of sight.
        const double halfSeen = rowOf(list, 4)->y() + rowOf(list, 4)->height() + 42 - list->height();
        scrollTo(list, halfSeen - 2);
        QVERIFY(rowOf(list, 5) && advertiser.told.isEmpty());
        for (const int beyond : {2, -100, 2}) scrollTo(list, halfSeen + beyond);
        QCOMPARE(advertiser.told, QStringList{"22x"});
        QVERIFY(Phone::waitFor([&] {
            phone.turnWheel(1);
            return advertiser.told.size() > 1;
        }));
        QCOMPARE(advertiser.told, QStringList({"22x", "23x"}));
    }

    void lateOnesMoveNothingThatIsSeen_data()
    {
        QTest::addColumn<double>("contentY");
        QTest::newRow("its row is in view") << 300.0;
        QTest::newRow("both rows have passed") << 1'000.0;
    }
    void lateOnesMoveNothingThatIsSeen()
    {
        QFETCH(double, contentY);
        NewsStand stand;
        Advertiser advertiser;
        ColumnPage *page = stand.show("today");
        QVERIFY(page);
        Phone phone(&stand.window);
        QVERIFY(phone.sees("news:" + titles(page).first()));
        QQuickItem *list = listOf(phone.item("news:" + titles(page).first()));
        scrollTo(list, contentY);
        // Title and position on the screen of each row that has an item, so an inserted row as
        // well as a shift changes the result.
        const auto seen = [&] {
            QStringList rows;
            for (const QString &title : titles(page))
                if (const QQuickItem *row = phone.item("news:" + title))
                    rows << title + QString::number(row->mapToScene({0, 0}).y());
            return rows;
        };
        const QStringList before = seen();
        QVERIFY(before.size() > 3);
        advertiser.answer();
        QMetaObject::invokeMethod(list, "forceLayout");
        QCOMPARE(seen(), before);
        // Proves that the advertisement did arrive, else an ignored answer would pass too.
        QVERIFY(titles(page).contains("22"));
    }

    void lateHeadlineOfTheNextColumnStaysOutOfSight()
    {
        NewsStand stand;
        Advertiser advertiser;
        QVERIFY(stand.show("today"));
        Clock::stopAt(Clock::now()); // the banner does not turn by itself
        Phone phone(&stand.window);
        QVERIFY(phone.holds("headline banner") && stand.isQuiet());
        phone.picture();
        // Replies to whichever pages have asked so far, not just to the one in view.
        advertiser.answer();
        QVERIFY(phone.holds("headline banner"));
        const QPoint currentDot = phone.item("headline banner")->mapToScene({269, 133}).toPoint();
        QCOMPARE(phone.picture("late-headlines").pixelColor(currentDot), Qt::white);
    }

    void oneWithoutAnAddressTakesNoTap()
    {
        NewsStand stand;
        Advertiser advertiser;
        ColumnPage *page = stand.show("today");
        QVERIFY(page);
        advertiser.answer("");
        Phone phone(&stand.window);
        phone.turnWheel(5);
        QVERIFY(phone.holds("news:22"));
        QVERIFY(!phone.item("news:22")->property("enabled").toBool());
        page->banner()->setCurrent(3);
        page->openHeadline(page->banner()->currentHeadline());
        // Showings may have been noted as well, so only the opening is looked for.
        QVERIFY(!advertiser.told.contains("opened"));
    }
};

NEWS_TEST(TestColumnAdvertisements)
#include "tst_columnadvertisements.moc"
