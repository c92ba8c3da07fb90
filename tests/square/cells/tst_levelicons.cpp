/*
 * Checks that a level is written in base four, with a star for one, a moon for four, a sun for
 * sixteen and a crown for sixty-four, the largest first.
 */
#include "TestMain.h"

#include <square/cells/level/LevelIcons.h>

class TestLevelIcons : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void aLevelIsWrittenInFours_data()
    {
        QTest::addColumn<QString>("level");
        QTest::addColumn<QString>("icons");
        QTest::addColumn<int>("kinds");
        // Text that gives no positive number shows no icon but still counts as one kind.
        QTest::newRow("none") << ""
                              << "" << 1;
        QTest::newRow("no number") << "high"
                                   << "" << 1;
        QTest::newRow("negative") << "-5"
                                  << "" << 1;
        QTest::newRow("3") << "3"
                           << "⭐⭐⭐" << 1;
        QTest::newRow("4") << "4"
                           << "🌙" << 2;
        // Reading stops at the point: 22 is 16 + 4 + 2, so one sun, one moon and two stars.
        QTest::newRow("22 and more text") << " 22.5"
                                          << "🌞🌙⭐⭐" << 3;
        QTest::newRow("64") << "64"
                            << "👑" << 4;
        QTest::newRow("255") << "255"
                             << "👑👑👑🌞🌞🌞🌙🌙🌙⭐⭐⭐" << 4;
        // 255 uses three of each icon, so 256 no longer fits and gives no kinds at all.
        QTest::newRow("256") << "256"
                             << "" << 0;
    }
    void aLevelIsWrittenInFours()
    {
        QFETCH(QString, level);
        QString shown;
        for (const QString &picture : LevelIcons::pictures(level)) shown += LevelIcons::sign(picture);
        QTEST(shown, "icons");
        QTEST(int(LevelIcons::getLevelIconsFromLevel(level).size()), "kinds");
    }
};

NEWS_TEST(TestLevelIcons)
#include "tst_levelicons.moc"
