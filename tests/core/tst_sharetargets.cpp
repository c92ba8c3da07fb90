/*
 * Sets the bundle's URL schemes and checks which share targets they allow, then checks the way
 * back from a tag to its target and the reading of an address's parameters. The tests share no
 * objects; only the first writes to Bundle, anew for each row.
 */
#include "TestMain.h"

#include <core/sharing/ParamDic.h>
#include <core/sharing/ShareTargets.h>
#include <kit/storage/Bundle.h>

// Which targets a brand's keys allow, and what the address of a page hands over.
class TestShareTargets : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void placeholdersRuleOutTheirTargets_data()
    {
        QTest::addColumn<QStringList>("schemes");
        QTest::addColumn<QString>("allowed");
        QTest::newRow("all keys") << QStringList{"wx1", "wb2", "tencent3"}
                                  << "weixin mess friend sinaweibo qqzone qq";
        QTest::newRow("no WeChat") << QStringList{"WX_", "wb2", "tencent3"} << "mess sinaweibo qqzone qq";
        QTest::newRow("no Weibo") << QStringList{"wx1", "WB_a", "tencent3"} << "weixin mess friend qqzone qq";
        QTest::newRow("no QQ") << QStringList{"wx1", "wb2", "QQ_"} << "weixin mess friend sinaweibo";
        // Two schemes instead of three rule nothing out, though WX_ in a full list costs weixin
        // and friend their place.
        QTest::newRow("too few") << QStringList{"WX_", "WB_"} << "weixin mess friend sinaweibo qqzone qq";
    }
    void placeholdersRuleOutTheirTargets()
    {
        QFETCH(QStringList, schemes);
        Bundle::setInfo("CFBundleURLTypes", QVariantList{QVariantMap{{"CFBundleURLSchemes", schemes}}});
        QStringList keys;
        for (const ShareTarget &target : ShareTargets::all())
            if (ShareTargets::isHaveLegalAppkey(target.type)) keys << target.key;
        QTEST(keys.join(u' '), "allowed");
    }
    void unknownTagStandsForQQ()
    {
        for (const ShareTarget &target : ShareTargets::all())
            QCOMPARE(ShareTargets::withTag(target.tag).key, target.key);
        for (const int tag : {-1, 999, 1006}) QCOMPARE(ShareTargets::withTag(tag).type, ShareType::QQ);
    }
    void queryIsReadAsItStands()
    {
        using Items = QHash<QString, QString>;
        // One more = stays in the value, so b is x=y; with two more only the part before them is
        // left, so c is p.
        QCOMPARE(paramDic("http://a/?a=1&b=x=y&c=p=q=r"), (Items{{"a", "1"}, {"b", "x=y"}, {"c", "p"}}));
        // The later a wins, nothing is decoded, and the # ends the query.
        QCOMPARE(paramDic("go://a?a=1&a=%41+b?&bare#c=2"), (Items{{"a", "%41+b?"}, {"bare", ""}}));
        QVERIFY(paramDic("http://a/b#c?d=1").isEmpty());
    }
};

NEWS_TEST(TestShareTargets)
#include "tst_sharetargets.moc"
