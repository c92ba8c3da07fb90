// What 500 waiting places cost: the start, and the main thread while they are sent.
#include "Measure.h"

#include <QProcess>
#include <QQuickView>
#include <QTemporaryDir>
#include <QTest>
#include <QThread>
#include <app/AppDelegate.h>
#include <app/Wiring.h>
#include <behaviour/SMCoreDataUtil.h>
#include <behaviour/SMDCUtil.h>
#include <behaviour/SMDataCollectionApi.h>
#include <behaviour/records/BehaviourRecords.h>
#include <core/doors/BehaviourDoors.h>
#include <future>
#include <kit/device/AppState.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>

namespace {

// The odd numbers of starts and uploads give each sorted row a true middle.
constexpr int waitingPlaces = 500, starts = 21, uploads = 5;

// A platform on a thread of its own, so that its work is not taken for the app's.
class PlatformAside
{
public:
    // Returns only when the platform listens, so port can be read at once. A silent platform
    // leaves the three named functions without an answer.
    explicit PlatformAside(bool isSilent)
    {
        // The thread uses this promise by reference, which holds because the constructor waits for
        // its value before it leaves.
        std::promise<quint16> listening;
        m_thread.reset(QThread::create([&listening, isSilent] {
            // Made inside the thread, so that the platform belongs to it and is served by the
            // event loop below.
            platform::Platform platform{QString()};
            for (const char *function :
                 {"GetBehaviourFrequencyNew", "RecordUserLogin", "RecordUserLocationNew"})
                if (isSilent) platform.fail(function, {platform::Failure::Silence});
            // A port of 0 tells that the platform could not listen.
            listening.set_value(platform.listen() ? platform.port() : 0);
            QEventLoop().exec();
        }));
        m_thread->start();
        port = listening.get_future().get();
    }
    // Quitting ends the event loop, and the platform goes with the end of the thread's function.
    // The wait comes before the member deletes the thread, which must not be running then.
    ~PlatformAside()
    {
        m_thread->quit();
        m_thread->wait();
    }

    quint16 port = 0;

private:
    std::unique_ptr<QThread> m_thread;
};

void storePlaces()
{
    SMDCUtil::SetUserID(SMDCUtil::GetTempUniqueID());
    for (int place = 0; place < waitingPlaces; ++place) {
        // No two places are alike: place 90 lies at 30.09 and was taken 90 minutes ago.
        const GeoPosition position{30 + place / 1e3, 120, 1.5, Clock::now().addSecs(-60 * place)};
        behaviourStore().insert({CDEnLocation, SMEnLocation::at(position).attributes()});
    }
    behaviourStore().save();
}

// This program as the app, until its first frame.
int runAsApp(const QStringList &arguments)
{
    // The arguments are those that startIsNotDelayed passes: the port, then the manner.
    Endpoints::setLocalPorts(arguments[1].toUShort(), 9);
    wireModules();
    // Has to come after the wiring and before the launch, so that the app starts with these doors
    // empty.
    if (arguments[2] == u"without") BehaviourDoors::open() = {};
    AppDelegate app;
    AppSetup::whilePreparingScreens([&] { app.didFinishLaunching({}); });
    const std::unique_ptr<QQuickView> view(app.window()->makeView());
    // Ends the process on the spot, without destructors, so that no tidying up counts as part of
    // the start. The code 0 tells the waiting parent that a frame was shown.
    QObject::connect(view.get(), &QQuickWindow::frameSwapped, [] { std::_Exit(0); });
    view->show();
    app.window()->makeKeyAndVisible();
    return QGuiApplication::exec();
}

// Compares whole processes, from their start to their end at the first frame. As the host stays
// silent, a launch that waited for its answer would show in the ratio.
bool startIsNotDelayed()
{
    const PlatformAside platform(true);
    const auto start = [&](const QString &manner) {
        return Measure::median(1, [&] {
            // Blocks this thread until the app has ended, which is why the platform needs its own.
            // Any code but 0, a failed start or a crash included, ends the measure.
            if (QProcess::execute(QCoreApplication::applicationFilePath(),
                                  {QString::number(platform.port), manner}))
                qFatal("the app shows no frame");
        });
    };
    std::vector<double> ratios;
    // Both starts of a turn follow each other closely and meet much the same load. Times of 315
    // and 300 ms give 1.05, and of the 21 sorted ratios the eleventh counts.
    for (int turn = 0; turn < starts; ++turn) ratios.push_back(start(u"with"_s) / start(u"without"_s));
    std::ranges::sort(ratios);
    return Measure::keeps("the first frame with 500 places and a silent host, against no collection",
                          ratios[starts / 2], 1.1);
}

// The longest time between two turns of the event loop, until the places are gone.
double longestStep()
{
    bool areGone = false;
    QObject waiting;
    // The places count as gone only when one report holds all 500 removals; the same number spread
    // over several reports would not do.
    QObject::connect(&behaviourStore(), &ObjectStore::changed, &waiting,
                     [&](const QList<ObjectChange> &changes) {
                         areGone |= std::ranges::count(changes, ObjectChange::Removed, &ObjectChange::kind) ==
                                    waitingPlaces;
                     });
    // The call itself runs on the main thread, so it is the first step to be measured.
    double longest = Measure::median(1, [] { SMDataCollectionApi::shareInstance().uploadLocationInfo(); });
    // The pause between turns lies outside the timed part, so it does not lengthen a step.
    for (const QDeadlineTimer patience(20'000); !areGone; QThread::usleep(200)) {
        if (patience.hasExpired()) qFatal("the places do not arrive");
        longest = std::max(longest, Measure::median(1, [] { QCoreApplication::processEvents(); }));
    }
    return longest;
}

bool uploadHoldsNoFrame()
{
    const PlatformAside platform(false);
    Endpoints::setLocalPorts(platform.port);
    AppState::pretend(AppState::State::Background); // no further place is taken
    std::vector<double> steps;
    for (int turn = 0; turn < uploads; ++turn) {
        // An upload removes the places, so each later turn needs new ones; the first takes those
        // that main stored.
        if (turn > 0) storePlaces();
        SMDataCollectionApi::InitDataCollectionCenter();
        QTest::qWait(300); // the start's own requests
        steps.push_back(longestStep());
    }
    std::ranges::sort(steps);
    // A middle step of 8.35 ms is half a frame, and a whole frame is the limit.
    return Measure::keeps("the longest step while 500 places are sent, in frames", steps[uploads / 2] / 16.7,
                          1);
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    // The started copies turn off here, before a new home is made, and work in the parent's home,
    // which they inherit through the environment.
    if (argc > 2) return runAsApp(application->arguments());
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    qputenv("QML_DISK_CACHE_PATH", home.filePath(u"qml"_s).toUtf8());
    storePlaces();
    SMCoreDataUtil::forgetInstance();
    // The starts come first because they need the 500 waiting places, which the upload takes away.
    const bool start = startIsNotDelayed();
    const bool upload = uploadHoldsNoFrame();
    SMCoreDataUtil::forgetInstance();
    return start && upload ? 0 : 1;
}
