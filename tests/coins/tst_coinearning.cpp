#include "TestMain.h"

#include <coins/earning/MaskedName.h>

// How coins are earned, and who has earned most.
class TestCoinEarning : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(u"qrc:/"_s)); }
    void namesAreMasked_data();
    void namesAreMasked();
};

void TestCoinEarning::namesAreMasked_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QString>("shown");
    const auto row = [](const char *about, const char *name, const char *shown) {
        QTest::newRow(about) << name << shown;
    };
    row("none", "", "匿名");
    row("one letter", "林", "林");
    row("ordinary", "林晓雨", "林晓**");
    row("two letters", "ab", "ab**");
    row("an emoji is not split", "林😀", "林**");
    row("mobile", "13800000001", "1380000**");
    row("154 is no mobile", "15400000001", "15**");
    row("nor is 147 here", "14700000001", "14**");
    row("e-mail", "ye@example.com", "ye@exam**");
    row("short e-mail", "a@b.cn", "a@b.cn**");
}

void TestCoinEarning::namesAreMasked()
{
    QFETCH(QString, name);
    QTEST(MaskedName::cleck(name), "shown");
}

NEWS_TEST(TestCoinEarning)
#include "tst_coinearning.moc"
