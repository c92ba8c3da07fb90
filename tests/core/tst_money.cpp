/*
 * Checks the reading of coin amounts from digits, their rounding to yuan with a given number of
 * decimals, and the digest of a password.
 */
#include "TestMain.h"

#include <core/formats/Money.h>

// Amounts are exact, however large, and nothing that only looks like a number is one.
class TestMoney : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void onlyDigitsAreAnAmount()
    {
        QCOMPARE(Money::fromDigits(u"0"), 0);
        QCOMPARE(Money::fromDigits(u"007"), 7);
        QCOMPARE(Money::fromDigits(u"9223372036854775807"), std::numeric_limits<Coins>::max());
        // Full-width digits are refused, and so is the first value past the 64-bit limit, which
        // must not wrap round.
        for (const QString text :
             {"", "1e6", "-5", "+5", " 7", "7 ", "1.5", "1,000", "１２", "9223372036854775808"})
            QVERIFY2(!Money::fromDigits(text), qPrintable(text));
    }
    void yuanAreExact()
    {
        // A thousand coins are one yuan and halves round away from zero: 1005 coins at two
        // decimals give 1.01. Minus four coins round to zero and lose their sign. 9007199254740993
        // is more than a double can hold exactly.
        const std::tuple<Coins, int, QString> cases[]{
            {0, 3, "0.000"},
            {120, 3, "0.120"},
            {2'600, 2, "2.60"},
            {1'004, 2, "1.00"},
            {1'005, 2, "1.01"},
            {999'995, 2, "1000.00"},
            {1'500, 0, "2"},
            {-1'050, 2, "-1.05"},
            {-4, 2, "0.00"},
            {9'007'199'254'740'993, 3, "9007199254740.993"},
            {std::numeric_limits<Coins>::min(), 2, "-9223372036854775.81"}};
        for (const auto &[coins, decimals, text] : cases) QCOMPARE(Money::yuanText(coins, decimals), text);
    }
    void passwordIsDigestedUpToItsFirstZero()
    {
        QCOMPARE(Money::md5HexDigest("123456"), "e10adc3949ba59abbe56e057f20f883e");
        QCOMPARE(Money::md5HexDigest(u"123456\0"
                                     "789"_s),
                 Money::md5HexDigest("123456"));
        QCOMPARE(Money::md5HexDigest("密码"), "a8105204604a0b11e916f3879aae3b0b");
    }
};

NEWS_TEST(TestMoney)
#include "tst_money.moc"
