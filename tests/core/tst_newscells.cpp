/*
 * Puts single QML cells into a phone window and checks their layout and signals. place() gives a
 * cell its record and hangs it at a chosen height; the tests then look up its parts by text or
 * object name, compare frames and count what taps set off.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QQmlComponent>
#include <QSignalSpy>
#include <core/lists/NewsRow.h>
#include <core/records/MyFavorite.h>

namespace {

// One of core's cells with its record, this far down the window.
QQuickItem *place(Phone &phone, const QString &cell, const QVariant &record, double y)
{
    // The record goes in as an initial property, so the cell's bindings have it when creation
    // completes.
    QQmlComponent component(phone.view()->engine(), QUrl("qrc:/qml/News/Core/" + cell + ".qml"));
    auto *item = qobject_cast<QQuickItem *>(component.createWithInitialProperties({{"record", record}}));
    // The object parent owns the cell and deletes it with the window's root; the item parent is
    // what makes it appear in the scene.
    item->setParent(phone.view()->rootObject());
    item->setParentItem(phone.view()->rootObject());
    item->setY(y);
    return item;
}

} // namespace

// The rows of an author's items and of the favourites.
class TestNewsCells : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void authorsRowHasRoomForAllItsMarks();
    void favouriteOpensOrGoes();
};

void TestNewsCells::authorsRowHasRoomForAllItsMarks()
{
    Phone phone(new ViewController);
    NewsRow row;
    row.title = "老街的灯光重新亮了起来";
    row.content = "修缮工程今天完成，街坊们在灯下吃了第一顿晚饭。";
    row.news.createdDate = "/Date(1763100000000+0800)/";
    row.picture = "http://file.localhost:1/street.jpg";
    row.comments = "170";
    row.viewCount = 86;
    place(phone, "AuthorNewsCell", QVariant::fromValue(row), 20);
    // The first cell's QVariant holds its own copy, so these changes reach the second cell only;
    // the picture and the comment count carry over.
    row.title = "望潮大桥今晨通车 两岸通勤缩短二十分钟";
    row.viewCount = 61'140;
    row.onTop = row.priced = row.locked = true;
    const QQuickItem *crowded = place(phone, "AuthorNewsCell", QVariant::fromValue(row), 100);
    QVERIFY(phone.sees("86人看过") && phone.holds("61140人看过"));
    phone.picture("author-rows");

    // Frames are compared in scene coordinates, because each item's own rectangle starts at its
    // own origin.
    const auto frameOf = [](const QQuickItem *item) { return item->mapRectToScene(item->boundingRect()); };
    const QRectF views = frameOf(phone.item("61140人看过"));
    QVERIFY(frameOf(crowded).contains(views));
    QVERIFY(!views.intersects(frameOf(crowded->findChild<QQuickItem *>("side picture"))));
}

void TestNewsCells::favouriteOpensOrGoes()
{
    Phone phone(new ViewController);
    MyFavorite favourite;
    favourite.favTitle = "<b>短标题";
    const QQuickItem *first = place(phone, "CollectionCell", QVariant::fromValue(favourite), 20);
    favourite.favTitle = QString("很长的标题要占好几行").repeated(4);
    QQuickItem *cell = place(phone, "CollectionCell", QVariant::fromValue(favourite), 20 + first->height());
    QVERIFY(cell->height() > first->height());
    phone.picture("favourite-rows");

    // The signals are named as strings since QQuickItem has no such C++ members to point to.
    const QSignalSpy opened(cell, SIGNAL(opened())), deleted(cell, SIGNAL(deleted()));
    QVERIFY(phone.tap("delete:" + favourite.favTitle));
    // The counts add up over both taps: deleting must not also open, hence 0 and 1 first, then 1
    // and 1.
    QCOMPARE(QList({opened.size(), deleted.size()}), QList<qsizetype>({0, 1}));
    QVERIFY(phone.tap("favourite:" + favourite.favTitle));
    QCOMPARE(QList({opened.size(), deleted.size()}), QList<qsizetype>({1, 1}));
}

NEWS_TEST(TestNewsCells)
#include "tst_newscells.moc"
