// An object store that holds years of talk, against one that holds a hundred messages.
#include "Measure.h"

#include <QTemporaryDir>
#include <QUuid>
#include <kit/storage/ObjectStore.h>

namespace {

// One timing is the median of 200 look-ups, and 15 ratios of such timings are compared. window is
// the number of newest messages that readNewest asks for.
constexpr int runs = 15, lookUps = 200, window = 20;
constexpr double frame = 16.7; // milliseconds

// Saved messages, every fifth of them in one conversation and the others a hundred to a conversation.
class Talks
{
public:
    // The two indexes serve the two searches: guid for findOne, time within an owner for
    // readNewest. m_longest is inserted through m_store, so m_store has to be declared before it.
    Talks(const QString &path, int messages)
        : m_store(path, {{u"Message"_s, u"guid"_s}, {u"Message"_s, u"time"_s, ObjectIndex::WithinOwner}}),
          m_longest(m_store.insert({u"Talk"_s}).id)
    {
        qint64 other = 0;
        for (int number = 0; number < messages; ++number) {
            // Of 125 messages in a row, 25 go to the longest conversation and 100 to this one. So
            // 100,000 messages give the longest 20,000, and 100 give it 20, just enough for
            // readNewest; a smaller store would stop the bench.
            if (number % 125 == 0) other = m_store.insert({u"Talk"_s}).id;
            m_guids += QUuid::createUuid().toString();
            const QVariantMap attributes{{u"guid"_s, m_guids.last()},
                                         {u"time"_s, QString::number(1'700'000'000 + number)},
                                         {u"sender"_s, m_guids.first()},
                                         {u"content"_s, QString(30, u'话')},
                                         {u"delivered"_s, true}};
            m_store.insert({u"Message"_s, attributes, number % 5 == 0 ? m_longest : other});
        }
        if (!m_store.save()) qFatal("the store does not save");
        QCoreApplication::processEvents();
    }

    // Another one each time, from all over the store.
    void findOne()
    {
        // 7,919 is prime and divides neither size, so the steps reach every message before one
        // comes again. Among 100 messages they go to 19, 38, 57 and so on.
        m_turn = (m_turn + 7'919) % m_guids.size();
        if (!m_store.first({.entity = u"Message"_s, .equal = {{u"guid"_s, m_guids[m_turn]}}}))
            qFatal("a message is missing");
    }

    // The times are stored as text, and sort like numbers because all of them have ten digits.
    void readNewest()
    {
        const ObjectQuery newest{.entity = u"Message"_s,
                                 .owner = m_longest,
                                 .sortedBy = u"time"_s,
                                 .limit = window,
                                 .fromEnd = true};
        if (m_store.fetch(newest).size() != window) qFatal("the newest messages are missing");
    }

    // Empties the conversation for good, so readNewest would fail afterwards. The check that
    // nothing is left is part of the measured time.
    void clearLongest()
    {
        m_store.removeAll({u"Message"_s, m_longest});
        if (!m_store.save() || m_store.first({u"Message"_s, m_longest})) qFatal("the messages stay");
        QCoreApplication::processEvents();
    }

private:
    ObjectStore m_store;
    qint64 m_longest;
    QStringList m_guids;
    qsizetype m_turn = 0;
};

// The middle of the ratios of neighbouring runs, which share the machine's load.
double ratio(Talks &large, Talks &small, void (Talks::*work)())
{
    // Takes a pointer to a member function, so that the same work is timed on both stores.
    const auto time = [work](Talks &talks) { return Measure::median(lookUps, [&] { (talks.*work)(); }); };
    std::vector<double> ratios;
    // Both stores are timed in each run, one right after the other, so a slow moment weighs on
    // both sides of the ratio.
    for (int run = 0; run < runs; ++run) ratios.push_back(time(large) / time(small));
    std::sort(ratios.begin(), ratios.end());
    return ratios[runs / 2];
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    Talks large(home.filePath(u"large.sqlite"_s), 100'000), small(home.filePath(u"small.sqlite"_s), 100);
    const bool finds = Measure::keeps("store: finding one of 100,000 by an index, against one of 100",
                                      ratio(large, small, &Talks::findOne), 2);
    // A limit of 2 lets the large store take twice as long, though its conversation is a thousand
    // times longer.
    const bool reads = Measure::keeps("store: the newest 20 of an owner's 20,000, against a store of 100",
                                      ratio(large, small, &Talks::readNewest), 2);
    // Comes last, because it removes the messages that readNewest reads, and runs once, because
    // they can be removed only once. The figure is told but does not decide the exit code.
    Measure::tells("store: removing those 20,000 and saving, against a frame",
                   Measure::median(1, [&] { large.clearLongest(); }) / frame);
    return finds && reads ? 0 : 1;
}
