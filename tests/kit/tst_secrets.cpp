/*
 * Checks how the key that seals texts is found, made and kept when the key store answers, stays
 * silent, refuses or cannot be written. Each `Run` stands for one start of the app, and starting
 * another one with the same store and key file shows what survives. The clock is stopped before
 * each test, so waiting happens only through `Clock::advance`, and `FakeKeyStore` answers
 * according to its mood or when told to speak.
 */
#include "FakeKeyStore.h"
#include "FullDisk.h"
#include "TestMain.h"

#include <QFileInfo>
#include <QSignalSpy>
#include <kit/Clock.h>
#include <kit/storage/Files.h>
#include <kit/storage/Secrets.h>

namespace {

// How far the clock must advance before a run gives up on a silent store whose key it does not
// need.
constexpr int patience = 2'000;

QString keyFile() { return Files::preferences() + "/session.key"; }

// One run of the app, in which `sealed` lies on the disk already.
class Run : public Secrets
{
public:
    // `isReady` is initialised before this body runs, so a store that answers during `open` can
    // set it without being overwritten.
    explicit Run(const KeyStore &store, const QStringList &sealed = {})
    {
        useStore(store);
        open(
            this, [this] { isReady = true; }, sealed);
    }

    // True for an empty list too, as in a first start with nothing sealed yet.
    bool opens(const QStringList &sealed) const
    {
        return std::ranges::all_of(sealed, [&](const QString &text) { return unseal(text) == "secret"; });
    }
    QString sealedSecret() const { return seal("secret"); }

    bool isReady = false;
};

} // namespace

// The key that seals, with every kind of key store.
class TestSecrets : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        // Without this a key from the previous test would be found, and no test could begin as a
        // first start.
        QFile::remove(keyFile());
        Clock::stopAt(QDateTime::currentDateTime());
    }

private Q_SLOTS:
    void textsOpenWithTheirOwnKeyOnly();
    void silentStoreHoldsUpNobodyWhoNeedsNoKeyOfIt();
    void neededKeyIsWaitedFor();
    void refusingStoreKeepsItsKey_data();
    void refusingStoreKeepsItsKey();
    void anotherPhoneTakesNoKeyAway();
    void nothingIsSealedWithAKeyThatIsNotKept();
};

void TestSecrets::textsOpenWithTheirOwnKeyOnly()
{
    const Run run({});
    // The text contains the mark of sealed texts, but not at its beginning, so it must still be
    // taken for plain and returned unchanged.
    const QString plain = "密码 sealed:1";
    const QString sealed = run.seal(plain);
    QVERIFY(!sealed.contains("密码") && sealed != run.seal(plain));
    QCOMPARE(run.unseal(sealed), plain);
    QCOMPARE(run.unseal(plain), plain);
    // Changing the last eight characters must make the whole text fail, not yield an altered one.
    QVERIFY(run.unseal(sealed.left(sealed.size() - 8) + "AAAAAAA=").isNull());
    QVERIFY(run.unseal("sealed:").isNull());

    // In Qt's permission flags this mask covers the rights of the group and of others, none of
    // which may be set.
    QCOMPARE(QFileInfo(keyFile()).permissions() & 0x0077, QFile::Permissions());
    QFile::remove(keyFile()); // another installation
    const Run other({});
    QVERIFY(other.unseal(sealed).isNull());
    QCOMPARE(other.unseal(other.seal(plain)), plain);
}

void TestSecrets::silentStoreHoldsUpNobodyWhoNeedsNoKeyOfIt()
{
    FakeKeyStore desktop{.mood = FakeKeyStore::Silent};
    QStringList sealed;
    for (const char *start : {"first", "second"}) { // the second one has a key file
        const Run run(desktop.store(), sealed);
        // Nobody is ready before the patience runs out, and afterwards both starts are: the first
        // makes a key, the second finds its own in the file.
        QVERIFY(!run.isReady);
        Clock::advance(patience);
        QVERIFY2(run.isReady && run.opens(sealed), start);
        sealed += run.sealedSecret();
    }
    const Run run(desktop.store(), sealed);
    Clock::advance(patience);
    desktop.speak(FakeKeyStore::Open); // late, and gets a key for the next start
    sealed += run.sealedSecret();
    QVERIFY(!desktop.kept.isEmpty() && run.opens(sealed));
    const Run next(desktop.store(), sealed);
    // The store now holds a key too, yet the three texts sealed before and after it spoke must all
    // open.
    QVERIFY(next.isReady && next.opens(sealed));
}

void TestSecrets::neededKeyIsWaitedFor()
{
    FakeKeyStore desktop;
    const QString sealed = Run(desktop.store()).sealedSecret();
    QVERIFY(!QFile::exists(keyFile()));
    desktop.mood = FakeKeyStore::Silent;
    const Run run(desktop.store(), {sealed});
    const QSignalSpy late(&run, &Secrets::keyIsLate);
    // Thirty times the patience changes nothing, since `sealed` needs the store's key. The delay
    // is reported once.
    Clock::advance(60'000);
    QCOMPARE(late.size(), 1);
    QVERIFY(!run.isReady);
    QTest::ignoreMessage(QtWarningMsg, "a text was to be sealed before the key was there");
    QVERIFY(run.sealedSecret().isEmpty());
    desktop.speak(FakeKeyStore::Open);
    QVERIFY(run.isReady && run.opens({sealed, run.sealedSecret()}));
}

void TestSecrets::refusingStoreKeepsItsKey_data()
{
    QTest::addColumn<int>("mood");
    QTest::addColumn<bool>("isLate");
    for (const bool isLate : {false, true}) {
        QTest::addRow("refuses %d", isLate) << int(FakeKeyStore::Refuses) << isLate;
        QTest::addRow("waved away %d", isLate) << int(FakeKeyStore::WavedAway) << isLate;
    }
}

void TestSecrets::refusingStoreKeepsItsKey()
{
    QFETCH(int, mood);
    QFETCH(bool, isLate);
    FakeKeyStore desktop;
    QStringList sealed{Run(desktop.store()).sealedSecret()};
    desktop.mood = isLate ? FakeKeyStore::Silent : FakeKeyStore::Mood(mood);
    const Run run(desktop.store(), sealed);
    Clock::advance(patience);
    // A refusal is an answer and ends the wait at once, while silence about a needed key does not
    // end with the patience.
    QCOMPARE(run.isReady, !isLate);
    desktop.speak(FakeKeyStore::Mood(mood));
    QVERIFY(run.isReady && !run.opens(sealed));
    sealed += run.sealedSecret();
    desktop.mood = FakeKeyStore::Open;
    // The old text opens again, so the refusal did not replace the key in the store. The text
    // sealed meanwhile opens too, so its key was kept as well.
    QVERIFY(Run(desktop.store(), sealed).opens(sealed));
}

void TestSecrets::anotherPhoneTakesNoKeyAway()
{
    const QByteArray home = qgetenv("ZENVORNEWS_HOME");
    QVERIFY(!KeyStore::ofSystem().write);
    qunsetenv("ZENVORNEWS_HOME");
    const bool firstPhoneMakesKeys = bool(KeyStore::ofSystem().write);
    // Restored before the check, because a failing `QVERIFY` returns and would leave the variable
    // unset for the tests that follow.
    qputenv("ZENVORNEWS_HOME", home);
    QVERIFY(firstPhoneMakesKeys);

    FakeKeyStore desktop;
    const QStringList earlier{Run(desktop.store()).sealedSecret()}; // when the phones still shared the key
    // This store can be read but has no way to write.
    const KeyStore store{desktop.store().read, {}};
    QVERIFY(Run(store, earlier).opens(earlier));
    const Run second(store);
    const QStringList sealed{second.sealedSecret()};
    // Text sealed by the second phone must still open after the shared key has changed, so it
    // cannot depend on it.
    desktop.kept = "the first phone has another key by now";
    QVERIFY(Run(store, sealed).opens(sealed));
}

void TestSecrets::nothingIsSealedWithAKeyThatIsNotKept()
{
    std::optional<FullDisk> disk(std::in_place);
    const Run run({});
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("could not write"));
    // The run is ready, yet sealing gives nothing, as a text under an unsaved key would be
    // unreadable after the next start.
    QVERIFY(run.isReady && run.sealedSecret().isEmpty());
    disk.reset();
    const QStringList sealed{run.sealedSecret()};
    // Once the disk has room the same run seals without a restart, and a fresh run can open the
    // result.
    QVERIFY(run.opens(sealed) && Run({}, sealed).opens(sealed));
}

NEWS_TEST(TestSecrets)
#include "tst_secrets.moc"
