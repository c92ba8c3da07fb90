#include "Phone.h"
#include "TestMain.h"

#include <core/InputBoxView.h>
#include <core/NetEngine.h>
#include <kit/Alert.h>
#include <kit/Clock.h>
#include <kit/Files.h>
#include <kit/Hud.h>
#include <kit/Keyboard.h>
#include <kit/NavigationController.h>
#include <kit/PropertyList.h>
#include <kit/TextMeasurer.h>

// A screen with a comment bar at its bottom, that keeps what it is told to send.
class Writer : public NavigationController, public InputTextDelegate
{
public:
    Writer() : NavigationController(new ViewController) { addChild(bar); }

    void sendMessageWithString(const QString &text) override
    {
        sent.append(text);
        editingWhenSent = bar->isFirstResponder();
    }
    void resetCustomKeyBoardStyle() override { ++rests; }

    InputBoxView *bar = new InputBoxView({0, 518, 320, 50});
    QStringList sent;
    bool editingWhenSent = false;
    int rests = 0;
};

class TestInputBar : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(QStringLiteral("qrc:/"))); }
    void look();
};

void TestInputBar::look()
{
    Writer writer;
    Phone phone(&writer);
    QVERIFY(phone.sees("comment bar"));
    phone.picture("bar-rest");
    writer.bar->showConnentBut(true);
    phone.picture("bar-article");
    QVERIFY(phone.type("comment field", "hello"));
    phone.picture("bar-edit");
    QCOMPARE(writer.bar->text(), "hello");
    QVERIFY(phone.tap("emoticons"));
    QVERIFY(phone.tap("\U0001F604"));
    QCOMPARE(writer.bar->text(), "hello[大笑]");
    QVERIFY(phone.holds("comment bar"));
    phone.picture("bar-board");
}

NEWS_TEST(TestInputBar)
#include "tst_inputbar.moc"
