/*
 * Checks that typed emoticon codes such as [大笑] and stored ones such as [express_2] stand for the
 * same sixty pictures. The tests start with the two tables, go on to replacing codes by pictures
 * and translating one table's codes into the other's and back, and end with a search through two
 * million brackets.
 */
#include "TestMain.h"

#include <QSet>
#include <core/writing/text/Emoticons.h>

class TestEmoticons : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void sixtyFacesStandInTheOrderOfTheirNumbers()
    {
        const EmoticonTable &typed = EmoticonTable::faces(), &stored = EmoticonTable::storedFaces();
        QCOMPARE(typed.count(), 60);
        QSet<QString> pictures;
        for (int number = 1; number <= 60; ++number) {
            const QString name = u"express_%1"_s.arg(number), picture = typed.picture(typed.code(name));
            QCOMPARE(typed.name(number), name);
            QCOMPARE(stored.picture('[' + name + ']'), picture);
            pictures << picture;
        }
        QCOMPARE(pictures.size(), 60);
        // A single missing picture would enter the set as an empty string and still count as one
        // of the sixty, so the size alone would not show it.
        QVERIFY(!pictures.contains(QString()));
    }

    void eachTableKnowsOnlyItsOwnCodes()
    {
        const QString text = "[大笑][express_2][express_61][a[赞]]][大 笑][";
        QCOMPARE(Emoticons::withPictures(text, {EmoticonTable::faces()}),
                 "😄[express_2][express_61][a👍]][大 笑][");
        QCOMPARE(Emoticons::withPictures(text, {EmoticonTable::storedFaces()}),
                 "[大笑]😄[express_61][a[赞]]][大 笑][");
    }

    void typedCodesTravelAsStoredOnes_data()
    {
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("stored");
        const auto row = [](const char *name, const QString &typed, const QString &stored) {
            QTest::newRow(name) << typed << stored;
        };
        row("codes", "[微笑]好[红包][微笑]", "[express_1]好[express_60][express_1]");
        row("stray brackets", "][大笑][大笑", "][express_2][大笑");
        // Here [a[大笑] is expected to stay as a whole, while withPictures above does replace the
        // inner code of [a[赞].
        row("unknown", "[][没有][a[大笑]", "[][没有][a[大笑]");
    }

    void typedCodesTravelAsStoredOnes()
    {
        QFETCH(QString, typed);
        QFETCH(QString, stored);
        QCOMPARE(Emoticons::translated(typed, EmoticonTable::faces(), EmoticonTable::storedFaces()), stored);
        QCOMPARE(Emoticons::translated(stored, EmoticonTable::storedFaces(), EmoticonTable::faces()), typed);
    }

    // A search that looks back from every "]" would not end within the test's time.
    void aFloodOfBracketsIsReadOnce()
    {
        const QString text = u'[' + QString(2'000'000, u']') + u"[赞]"_s;
        const QList<Emoticons::Found> found = Emoticons::find(text, {EmoticonTable::faces()});
        QCOMPARE(found.size(), 1);
        // end() is the place after the code's last unit, so a code that closes the text ends at
        // the text's size.
        QCOMPARE(found[0].end(), text.size());
    }
};

NEWS_TEST(TestEmoticons)
#include "tst_emoticons.moc"
