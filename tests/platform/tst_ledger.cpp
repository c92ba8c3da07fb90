/*
 * Books coins between users through the Ledger directly and through the "gold" console command,
 * then checks balances, entries and outcomes. Bank bundles a Platform with the two services and
 * two users that the tests need. The rules under test are that a key is booked once even across a
 * restart, that a refusal leaves no entry, and that a booking which cannot be written to the
 * folder does not count in memory either.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/Platform.h>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>

using platform::Accounts;
using platform::Ledger;
using Outcome = Ledger::Outcome;

namespace {

// The order of members matters: platform has to exist before the references are taken from its
// world, and accounts before the two user ids are looked up.
struct Bank
{
    explicit Bank(const QString &folder = {}) : platform(folder) {}

    platform::Platform platform;
    Accounts &accounts = platform.world().the<Accounts>();
    Ledger &ledger = platform.world().the<Ledger>();
    const QString ye = accounts.userOf("ye@example.com"), ashu = accounts.userOf("ashu");
};

} // namespace

class TestLedger : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void transferBooksBothSidesOnceForGood();
    void refusedTransferBooksNothing();
    void consoleBooksTheDifference();
    void whatCannotBeWrittenHasNotHappened();
};

void TestLedger::transferBooksBothSidesOnceForGood()
{
    const QTemporaryDir folder;
    // The second round opens the same folder anew. It finds "order 1" already booked, so even its
    // first transfer answers BookedBefore, and the balances are those of round one.
    for (const Outcome outcome : {Outcome::Booked, Outcome::BookedBefore}) {
        Bank bank(folder.path());
        // 150'000 is all that ye has, which leaves a balance of exactly 0.
        const Ledger::Transfer all{"order 1", bank.ye, bank.ashu, 150'000, "竹灯"};
        QCOMPARE(bank.ledger.transfer(all), outcome);
        QCOMPARE(bank.ledger.transfer(all), Outcome::BookedBefore);
        QCOMPARE(bank.ledger.balance(bank.ye), 0);
        QCOMPARE(bank.ledger.balance(bank.ashu), 150'000);
        // A user who takes no part keeps his coins.
        QCOMPARE(bank.ledger.balance(bank.accounts.userOf("13800000001")), 320'000);
        // The newest entry comes first. The payer's side is negative and names the payee as the
        // other side.
        const Ledger::Entry paid = bank.ledger.entries(bank.ye).first();
        QCOMPARE(paid.coins, -150'000);
        QCOMPARE(paid.description, "竹灯");
        QCOMPARE(paid.otherSide, bank.ashu);
    }
}

void TestLedger::refusedTransferBooksNothing()
{
    Bank bank;
    const qsizetype before = bank.ledger.entries().size();
    // One coin more than the balance.
    QCOMPARE(bank.ledger.transfer({"key", bank.ye, bank.ashu, 150'001}), Outcome::TooFewCoins);
    // In turn: a negative amount, a transfer to oneself, no payee, no payer, no key, and an amount
    // that would carry the payee's 150'000 coins past the range of qint64.
    for (const Ledger::Transfer &senseless : {Ledger::Transfer{"key", bank.ashu, bank.ye, -1},
                                              {"key", bank.ye, bank.ye, 1},
                                              {"key", bank.ye, "", 1},
                                              {"key", "", bank.ye, 1},
                                              {"", bank.ye, bank.ashu, 1},
                                              {"key", Ledger::house, bank.ye, LLONG_MAX}})
        QCOMPARE(bank.ledger.transfer(senseless), Outcome::Senseless);
    QCOMPARE(bank.ledger.entries().size(), before);
    // The key was refused seven times above and is still free, because a refusal does not use it
    // up.
    QCOMPARE(bank.ledger.transfer({"key", bank.ye, bank.ashu, 1}), Outcome::Booked);
}

void TestLedger::consoleBooksTheDifference()
{
    Bank bank;
    QCOMPARE(bank.platform.console("gold ashu"), "ashu has 0 coins");
    // "gold" sets a balance and books the difference: from 0 to 5000000000 is +5000000000, from
    // there to 2 is -4999999998, and 2 to 2 books nothing. That makes one headline and two
    // entries, newest first. The first amount does not fit into 32 bits.
    for (const char *coins : {"5000000000", "2", "2"}) bank.platform.console(u"gold ashu "_s + coins);
    const QStringList lines = bank.platform.console("gold ashu").split('\n');
    QCOMPARE(lines.size(), 3);
    QCOMPARE(lines[0], "ashu has 2 coins");
    QVERIFY(lines[1].contains("-4999999998") && lines[2].contains("+5000000000"));

    const QString guest = bank.accounts.create({{"Device", "AB@00"}}, "AB");
    bank.platform.console("gold guest-" + guest.left(8) + " 7");
    QCOMPARE(bank.ledger.balance(guest), 7);
    QVERIFY(bank.platform.console("gold nobody 7").startsWith("refused"));
}

void TestLedger::whatCannotBeWrittenHasNotHappened()
{
    const QTemporaryDir folder;
    Bank bank(folder.path());
    QVERIFY(bank.platform.listen());
    Client client(bank.platform);
    QDir data(folder.path());
    // A directory in the file's place makes writing fail. remove() has to succeed, so the file
    // must exist by now.
    QVERIFY(data.remove("platform.json") && data.mkdir("platform.json"));

    const Ledger::Transfer order{"order 1", bank.ye, bank.ashu, 8};
    QCOMPARE(bank.ledger.transfer(order), Outcome::NotWritten);
    QVERIFY(bank.platform.console("gold ashu 5").startsWith("refused"));
    // Neither refused booking may linger in memory.
    QCOMPARE(bank.ledger.balance(bank.ashu), 0);
    const QJsonObject login{{"Account", "ashu"}, {"Password", "lanwan3"}};
    // A login fails while nothing can be written, yet a service that just reads still answers.
    QCOMPARE(client.call("login", login).status, 500);
    QCOMPARE(client.call("QueryFirstPartsAllV1").status, 200);

    QVERIFY(data.rmdir("platform.json"));
    // The same key now books, since the failed attempt has not claimed it.
    QCOMPARE(bank.ledger.transfer(order), Outcome::Booked);
    QCOMPARE(client.call("login", login).status, 200);
    // Reads the folder afresh while the first Bank is still there, so the 8 coins must have come
    // from disk.
    const Bank restarted(folder.path());
    QCOMPARE(restarted.ledger.balance(bank.ashu), 8);
}

NEWS_TEST(TestLedger)
#include "tst_ledger.moc"
