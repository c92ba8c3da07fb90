/*
 * Drives a rich text view inside a scrolling, tappable cell on a simulated phone and checks who
 * gets each gesture, how sharp the text is and how much of it is kept painted. Bubble builds the
 * scene and turns words of the text into window positions, so the tests press, slide and drag on
 * words, then compare the addresses reported by the view with the counters kept by the cell. The
 * clock stands still, so a long press happens only when a test advances it.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QPainter>
#include <QQmlComponent>
#include <core/writing/text/CommentText.h>
#include <core/writing/text/MarkupReader.h>
#include <core/writing/text/RichTextView.h>

namespace {

// At this scale every other point lies between two pixels.
constexpr double windowScale = 1.5;
// Runs during static initialization, because Qt reads QT_SCALE_FACTOR when the application object
// is created. Set any later, the windows would keep their normal scale.
const bool scaled = qputenv("QT_SCALE_FACTOR", QByteArray::number(windowScale));

// A text in a cell that knows taps and long presses, in a list that scrolls.
class Bubble
{
public:
    // The text must already be measured, since its layout decides where on() finds words. Links
    // are only reported through linkTapped here, because opensPages is turned off.
    explicit Bubble(const RichText &text)
    {
        QQmlComponent component(phone.view()->engine());
        component.setData(R"(import QtQuick; import News.Kit
            Flickable {
                property int taps
                property int longPresses
                id: list; width: 320; height: 568; contentHeight: 20000
                Rectangle { width: 320; height: 20000 }
                Tappable {
                    objectName: "cell"; width: 320; height: 20000; pressedOpacity: 1
                    onTapped: ++list.taps
                    onPressAndHold: ++list.longPresses
                }
            })",
                          {});
        list.reset(qobject_cast<QQuickItem *>(component.create()));
        list->setParentItem(phone.view()->contentItem());
        view = new RichTextView(list->findChild<QQuickItem *>("cell"));
        view->setPosition({20, 200});
        view->setProperty("opensPages", false);
        view->setContent(text);
        QObject::connect(view, &RichTextView::linkTapped,
                         [this](const RichLink &link) { tapped << link.address; });
    }

    // Lays the text out again, takes the first box of the first occurrence and maps its centre to
    // the scene. The words must occur in the text, otherwise there is no box to take. Call it
    // again after scrolling, since an earlier result does not move with the view.
    QPoint on(const QString &words) const
    {
        const RichText text = view->content();
        const auto boxes = RichTextLayout(text).boxesOf({text.plain().indexOf(words), words.size()});
        return view->mapToScene(boxes.first().center()).toPoint();
    }
    // Leaves the button down, so the caller has to end the gesture with phone.release().
    void press(const QPoint &at) { QTest::mousePress(phone.view(), Qt::LeftButton, {}, at); }
    void slide(const QPoint &from, const QPoint &to)
    {
        press(from);
        phone.release(to);
    }
    int count(const char *what) const { return list->property(what).toInt(); }

    // Declared before the list so that it is destroyed after it: the list's items sit in this
    // phone's window.
    Phone phone{new ViewController};
    std::unique_ptr<QQuickItem> list;
    RichTextView *view;
    QStringList tapped;
};

// Only the name is added as a link by hand, over the first three characters of the plain text. The
// number and the mail address are left to be recognised, which the tel: and mailto: addresses in
// the tests depend on.
RichText withLinks()
{
    RichText text = MarkupReader().read("<font color='black' strokeColor='gray' face='Palatino-Roman'>小满:好"
                                        "<img src='express_2.png' width='22' height='22'>请打 13800000001\n"
                                        "或写信到 ye@example.com\n再见");
    return text.addLink({RichLink::Name, 0, 3, "user", QColor(87, 107, 149), false}).setFont(16).measure(250);
}

} // namespace

class TestRichTextView : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(QDateTime::currentDateTime()); }

private Q_SLOTS:
    void tapOnALinkGoesToTheOwner();
    void doubleClickFollowsALinkOnce();
    void longPressAndDragGoThrough();
    void isAsSharpBetweenPixelsAsOnThem();
    void holdsOnlyWhatIsInSight();
};

void TestRichTextView::tapOnALinkGoesToTheOwner()
{
    Bubble bubble(withLinks());
    const QPoint name = bubble.on("小满"), number = bubble.on("138"), mail = bubble.on("com");
    const QImage resting = bubble.phone.picture();
    // A pressed link must look different until it is released, and afterwards the picture must
    // equal the resting one exactly.
    bubble.press(number);
    QVERIFY(bubble.phone.picture("rich text") != resting);
    bubble.phone.release(number);
    QCOMPARE(bubble.phone.picture(), resting);
    // Releasing 9 points above the name still counts as a tap on it, so a slightly slipping finger
    // loses nothing.
    bubble.slide(name, name + QPoint(0, -9));
    bubble.slide(bubble.on("ye"), mail);                      // far, but along the link
    bubble.slide(mail + QPoint(0, 12), mail + QPoint(0, 12)); // just below its line
    QCOMPARE(bubble.tapped,
             QStringList({"tel:13800000001", "user", "mailto:ye@example.com", "mailto:ye@example.com"}));
    QCOMPARE(bubble.count("taps"), 0);

    bubble.tapped.clear();
    // Plain text belongs to the cell, so this tap raises its counter and reports no address.
    bubble.slide(bubble.on("再见"), bubble.on("再见"));
    QCOMPARE(bubble.count("taps"), 1);
    // Starting on one link and ending on another follows neither.
    bubble.slide(name, number);
    QCOMPARE(bubble.tapped, QStringList());
}

void TestRichTextView::doubleClickFollowsALinkOnce()
{
    Bubble bubble(withLinks());
    QTest::mouseDClick(bubble.phone.view(), Qt::LeftButton, {}, bubble.on("com"));
    QCOMPARE(bubble.tapped.size(), 1);
    QCOMPARE(bubble.count("taps"), 0);
    // A later single tap must count again, so whatever swallows the second click may not outlast
    // the double click.
    bubble.slide(bubble.on("com"), bubble.on("com"));
    QCOMPARE(bubble.tapped.size(), 2);
}

void TestRichTextView::longPressAndDragGoThrough()
{
    Bubble bubble(withLinks());
    const QPoint number = bubble.on("138");
    bubble.press(number);
    // The stopped clock has to be moved by hand for the hold to be noticed. The cell then gets the
    // long press and the link stops being active, so the release below follows nothing.
    Clock::advance(500);
    QTRY_COMPARE(bubble.count("longPresses"), 1);
    QVERIFY(!bubble.view->activeLink());
    bubble.phone.release(number);

    // The finger is still down after the drag. Scrolling must have taken the gesture from the
    // link, even though the release lands on the same words again.
    bubble.phone.drag(number, number - QPoint(0, 120));
    QVERIFY(bubble.count("contentY") > 0 && !bubble.view->activeLink());
    bubble.phone.release(bubble.on("138")); // the link has moved with the finger
    QVERIFY(bubble.tapped.isEmpty() && bubble.count("taps") == 0);
}

void TestRichTextView::isAsSharpBetweenPixelsAsOnThem()
{
    const RichText text = CommentText::comment("小满", u"清清楚楚 Illinois "_s.repeated(30));
    // The reference is drawn straight into device pixels on white, the default colour of the
    // Rectangle behind the view, so both pictures share a background.
    QImage direct((text.size() * windowScale).toSize(), QImage::Format_RGB32);
    direct.fill(Qt::white);
    QPainter painter(&direct);
    painter.scale(windowScale, windowScale);
    RichTextLayout(text).draw(painter, 0, text.height());

    Bubble bubble(text);
    QCOMPARE(bubble.phone.view()->effectiveDevicePixelRatio(), windowScale);
    // At scale 1.5 the corner (20, 20) falls on pixel (30, 30), while (57, 21) falls on (85.5,
    // 31.5), between pixels. toPoint() rounds the latter to (86, 32), so the view has to paint
    // from that whole pixel too, or the comparison drifts by half a pixel.
    for (const QPointF corner : {QPointF(20, 20), QPointF(57, 21)}) {
        bubble.view->setPosition(corner);
        const QImage shown = bubble.phone.picture().copy({(corner * windowScale).toPoint(), direct.size()});
        int farthest = 0;
        for (int y = 0; y < direct.height(); ++y)
            for (int x = 0; x < direct.width(); ++x)
                farthest = qMax(farthest, qAbs(qGreen(shown.pixel(x, y)) - qGreen(direct.pixel(x, y))));
        // The worst single pixel decides, not an average: blurred glyph edges would differ by far
        // more than 32 of 255 in a few places only.
        QVERIFY2(farthest < 32, qPrintable(QString::number(farthest)));
    }
}

void TestRichTextView::holdsOnlyWhatIsInSight()
{
    Bubble bubble(CommentText::comment("小满", u"a"_s + QString(498, u'\n') + u"结束"_s));
    const qsizetype screenful = bubble.phone.picture().sizeInBytes();
    QVERIFY(bubble.view->height() > 498 * 15);
    // The view starts at y 200, so scrolling by its full height still leaves its last 200 points
    // in sight. The loop ends in that position, and the check of the final words below relies on
    // it.
    for (const double y : {0., 3'000., bubble.view->height()}) {
        bubble.list->setProperty("contentY", y);
        // Taking a picture makes the view paint for the new position; paintedBytes() is read only
        // after that.
        bubble.phone.picture();
        QVERIFY(bubble.view->paintedBytes() > 0 && bubble.view->paintedBytes() < 2 * screenful);
    }
    // Scene points become device pixels here. The square around the last words must differ from
    // the one 100 pixels higher, among empty lines, which shows that the end is really painted and
    // not just accounted for.
    const QRect end(bubble.on("结束") * windowScale - QPoint(10, 10), QSize(20, 20));
    const QImage shown = bubble.phone.picture();
    QVERIFY(shown.copy(end) != shown.copy(end.translated(0, -100)));

    bubble.list->setProperty("contentY", 15'000);
    bubble.phone.picture();
    QCOMPARE(bubble.view->paintedBytes(), 0);
}

NEWS_TEST(TestRichTextView)
#include "tst_richtextview.moc"
