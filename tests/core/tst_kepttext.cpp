/*
 * Follows typed texts through KeptText objects that share one store: keep puts a text in under a
 * key, take hands it to a single object, release gives it back and drop discards it for good.
 */
#include "TestMain.h"

#include <core/writing/KeptText.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/TextCut.h>

class TestKeptText : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void textsWaitUnderTheirKeys()
    {
        // The blank text and the repeated 一 add nothing, so four keeps leave the two lines 一 and
        // 二.
        for (const char *text : {"一", " \n", "二", "一"}) KeptText().keep("square/7", text);
        KeptText().keep("square/8", "别的");
        UserDefaults::standard().reload();
        QCOMPARE(KeptText().take("square/7"), "一\n二");

        KeptText field;
        // The temporary that took this text before has been destroyed, which put it back.
        QCOMPARE(field.take("square/7"), "一\n二");
        QCOMPARE(KeptText().take("square/7"), ""); // not in two fields at once
        field.keep("square/9", "改过");
        field.release();
        QCOMPARE(KeptText().take("square/7"), "");
        QCOMPARE(field.take("square/9"), "改过");
        field.drop();
        QCOMPARE(KeptText().take("square/9"), "");
        QCOMPARE(KeptText().take("square/8"), "别的");
    }

    void sameWordsOnTheirWayTwiceStayForTheOneThatFails()
    {
        KeptText arrives, fails;
        arrives.keep("twice", "同感");
        fails.keep("twice", "同感");
        arrives.drop();
        fails.release();
        QCOMPARE(KeptText().take("twice"), "同感");
    }

    void longTextStaysWholeUntilItIsChanged()
    {
        const QString book = QString(5'000, u'书');
        KeptText().keep("book", book);
        KeptText field;
        const QString shown = TextCut::forField(field.take("book"));
        // Keeping the shortened form unedited leaves the 5000 characters in place; an edit
        // replaces them with what the field showed.
        field.keep("book", shown);
        field.release();
        QCOMPARE(field.take("book"), book);
        field.keep("book", shown + "改");
        field.release();
        QCOMPARE(field.take("book"), shown + "改");
    }
};

NEWS_TEST(TestKeptText)
#include "tst_kepttext.moc"
