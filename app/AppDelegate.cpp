/*
 * Runs the start of the app in a fixed order and then holds the state its parts share.
 * didFinishLaunching prepares storage, settings and observers, builds the window and asks the
 * session for a login; sessionIsThere goes on from there with advertising and either the present
 * user's profile and games or an empty user. Questions about the user carry m_userQuestions as
 * their context, so replacing or resetting that object ends them. Replies land in
 * GetUserInfoCallback and keepGames, and changes to the list of games are told through
 * NotificationCenter.
 */
#include "AppDelegate.h"

#include "MenuEvents.h"
#include "NotifiedScreen.h"
#include "PushEvents.h"
#include "RefusedLogin.h"
#include "SessionEvents.h"

#include <QGuiApplication>
#include <QJsonArray>
#include <QJsonObject>
#include <QQuickWindow>
#include <contribute/HFPhotoUpLoadWithWatermark.h>
#include <core/database/DatabaseOperation.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/BehaviourDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/service/NetEngine.h>
#include <core/sharing/ShareKeys.h>
#include <core/state/AppContext.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/Notifications.h>
#include <core/state/SystemConfiguration.h>
#include <core/state/UserControl.h>
#include <core/widgets/outside/VersionCheck.h>
#include <frame/homes/HomeLayout.h>
#include <frame/launch/CGlodalManager.h>
#include <frame/launch/LaunchImageTransition.h>
#include <kit/NotificationCenter.h>
#include <kit/device/AppState.h>
#include <kit/device/LocalNotifications.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <kit/web/WebProfile.h>
#include <profile/editing/ProfileSaves.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int firstErrorStatus = 400;
constexpr int drawerWidth = 225;
constexpr int startAdvertisementTime = 5'000; // milliseconds from the launch

void prepareDefaults()
{
    UserDefaults &defaults = UserDefaults::standard();
    // Written only where the key is missing, so a switch that the reader has turned off stays off
    // at the next start.
    for (const QLatin1StringView key : {DefaultsKeys::popMessage, DefaultsKeys::playSound,
                                        DefaultsKeys::shake, DefaultsKeys::contentFullScreen})
        if (!defaults.has(key)) defaults.set(key, u"1"_s);
    if (!defaults.has(DefaultsKeys::appOwnerType))
        defaults.set(DefaultsKeys::appOwnerType, QString(DefaultsKeys::unknownOwnerType));
    // Unlike the settings above, both cursors are emptied at every launch.
    for (const QLatin1StringView cursor : {DefaultsKeys::maxCreatedTime, DefaultsKeys::minCreatedTime})
        defaults.set(cursor, u""_s);
    defaults.synchronize();
}

// The web engine loads while the reader looks at the first screen, from the frame on that shows it.
void loadWebEngineAfter(const ViewController &screen)
{
    const QQuickWindow *window = screen.existingItem() ? screen.existingItem()->window() : nullptr;
    if (!window) return;
    // frameSwapped comes with every frame, so the connection ends itself after the first. The
    // window as context brings the call to the window's own thread, since the signal may come from
    // a render thread.
    QObject::connect(window, &QQuickWindow::frameSwapped, window, &WebProfile::preload,
                     Qt::SingleShotConnection);
}

} // namespace

AppDelegate::AppDelegate(QObject *parent) : QObject(parent) {}

AppDelegate::~AppDelegate()
{
    // The session lets go of this object first, so that no callback reaches it while the rest is
    // taken down. The window has no parent and needs its own delete; the drawers are children of
    // this object and go with it afterwards.
    session()->setDelegate(nullptr);
    delete m_window;
    delete ZVMenuConfiguration::sharedZVMenuConfiguration();
    delete CGlodalManager::SharedObj();
}

void AppDelegate::didFinishLaunching(const QVariantMap &remoteNotification)
{
    // Taken before any other step, so the time limit for the start advertisement also covers the
    // setup.
    const QDateTime launch = Clock::now();
    Files::closeHome();
    LocalNotifications::instance().setBadge(0);
    AppContext::shared() = AppContext();
    QGuiApplication::setApplicationDisplayName(Bundle::infoText(Bundle::displayName));
    BehaviourDoors::open().initDataCollectionCenter();
    registerAppkey();
    installDatabase();
    prepareInterfaceManager();
    // Must come before initWindowView, which calls m_menuEvents, and before the session gets its
    // delegate, because the signals that the delegate's methods emit need their listeners
    // connected.
    observeEvents();
    session()->customFaceStyle(UserControl::themeType());
    session()->readyOnApplicationRun();
    session()->setDelegate(this);
    initWindowView(remoteNotification);
    session()->afterLaunchLogin(this, [this, launch] { sessionIsThere(launch); });
}

void AppDelegate::prepareInterfaceManager()
{
    CGlodalManager *manager = CGlodalManager::SharedObj();
    manager->Build();
    manager->InitDlg();
    manager->setAppDelegate(this);
}

// From here on a login can be announced, before there is any window.
void AppDelegate::observeEvents()
{
    m_sessionEvents = new SessionEvents(*this);
    m_menuEvents = new MenuEvents(*this);
    m_pushEvents = new PushEvents(*this);
    new RefusedLogin(this);
    // Hands out a copy of the list as it is at the moment of the call.
    CoinDoors::open().newTasks = [this] { return m_dataArray; };
    ProfileDoors::open().askForMissingProfile = [this] { askForMissingProfile(); };
    // Each return to the app is another chance to fetch a profile that failed.
    AppState::whenBecameActive(this, [this] { askForMissingProfile(); });
    NotificationCenter &center = NotificationCenter::instance();
    // Two names that differ by their ending only: earnGoldFinished empties the list, while
    // earnGoldFinish asks the service again and lets gameWasLeft decide whether anything remains.
    center.observe(Notifications::earnGoldFinished, this,
                   [this](const Notification &) { m_dataArray.clear(); });
    center.observe(Notifications::earnGoldFinish, this,
                   [this](const Notification &) { askForGames(&AppDelegate::gameWasLeft); });
}

void AppDelegate::registerAppkey() { ShareKeys::registerAll(); }

void AppDelegate::installDatabase()
{
    // The tables are brought up to date before the configuration is read from them.
    DatabaseOperation::executeSQLDBUpdate();
    SystemConfiguration::sharedInstance().readConfigurationFromDB();
}

void AppDelegate::initWindowView(const QVariantMap &remoteNotification)
{
    prepareDefaults();
    ChatDoors::open().makeChatStore();
    m_window = new PhoneWindow;
    // The drawer comes before the menu, because showMenu reaches its place in the home screen
    // through leftDrawer().
    makeDrawer();
    m_menuEvents->showMenu();
    // A notification that opens nothing gives null, and the drawer becomes the first screen
    // instead.
    ViewController *notified = notifiedScreen(remoteNotification, Origin::WindowRoot);
    auto *launchImage = new LaunchImageTransition(notified ? notified : m_drawer);
    connect(launchImage, &LaunchImageTransition::presented, this, [=] { loadWebEngineAfter(*launchImage); });
    m_window->setRoot(launchImage);
    m_launchImage = launchImage;
    AdvertisingDoors::open().advertisementPresenter(m_leftDrawer->rootViewController());
    AdvertisingDoors::open().layStartCover(m_window, LaunchImageTransition::startPicture());
    m_leftDrawer->load();
    // Emitted last: PushEvents now runs the actions it has held back, and these count on the
    // window, the drawer and the menu.
    Q_EMIT windowIsReady();
}

void AppDelegate::makeDrawer()
{
    m_leftDrawer = new LeftRootViewController(this);
    // Without the drawer layout the controller gets no left side, yet m_leftDrawer is made all the
    // same, since the home screen itself comes from it.
    const bool hasDrawer = HomeLayout::present() == HomeLayout::Drawer;
    m_drawer =
        new DrawerController(m_leftDrawer->navRootController(), hasDrawer ? m_leftDrawer : nullptr, this);
    m_drawer->setLeftWidth(drawerWidth);
    FrameDoors::open().toggleDrawer = [this] { m_drawer->toggle(); };
    FrameDoors::open().backToHome = [this] { backToHome(); };
}

void AppDelegate::backToHome() { m_menuEvents->backToHome(); }

// A stored session is there before the window is seen, and the first frame is not to wait for this.
void AppDelegate::startAdvertising(const QDateTime &launch)
{
    // While the launch image exists and is not yet presenting, the whole method is put off until
    // its signal. The launch time travels along unchanged, so the wait counts too. Once the image
    // is gone, the QPointer is null and nothing holds this up.
    if (m_launchImage && !m_launchImage->isPresenting()) {
        connect(m_launchImage, &LaunchImageTransition::presented, this,
                [=, this] { startAdvertising(launch); });
        return;
    }
    AdvertisingDoors::open().showRedEnvelopeOrLuckyView();
    // Reached 4,200 ms after the launch, the advertisement is shown; at 5,001 ms it is left out.
    // The call before it has no such limit.
    if (launch.msecsTo(Clock::now()) <= startAdvertisementTime)
        AdvertisingDoors::open().showStartAdvertisement();
}

void AppDelegate::sessionIsThere(const QDateTime &launch)
{
    startAdvertising(launch);
    VersionCheck::ask(this);
    HFPhotoUpLoadWithWatermark::sharePhotoAddWatermark(); // deletes what an earlier run has left
    if (!UserControl::hasCerUserLogin()) return forgetUser();
    SessionEvents::followMoreMark();
    askForUser();
}

void AppDelegate::forgetUser()
{
    // Without this object askForGames and askForMissingProfile do nothing, so no new question
    // starts until askForUser makes another.
    m_userQuestions.reset();
    UserMessage nobody{QJsonObject()};
    // The id is carried over, so only the other details of the stored user become empty.
    nobody.userId = UserControl::userId();
    UserControl::updateCurrentUserMessage(nobody);
}

MorePage *AppDelegate::morePage() const
{
    if (!m_window) return nullptr;
    // The chosen tab goes first; otherwise the page counts only as the bottom screen of a
    // navigation that is the window's root. In other cases the result is null, which callers must
    // test.
    if (MorePage *tab = m_leftDrawer->rootViewController()->shownMorePage()) return tab;
    const auto *navigation = qobject_cast<NavigationController *>(m_window->root());
    return navigation ? qobject_cast<MorePage *>(navigation->root()) : nullptr;
}

void AppDelegate::askForUser()
{
    // A fresh object ends the questions about an earlier user, and it has to be there before the
    // two requests below pass it on.
    m_userQuestions = std::make_unique<QObject>();
    askForProfile();
    askForGames(&AppDelegate::gameCallback);
}

// An answer from before a save would bring the old name back, and the next save would send it out.
void AppDelegate::askForProfile()
{
    // Cleared when asking, not when answered, so another occasion during an open request does not
    // send a second one.
    m_profileFailed = false;
    // The state of the saves is remembered with the question. If stored() gave 3 then and gives 4
    // when the answer arrives, the answer is dropped and the profile is asked for again.
    const auto answered = [this, saves = ProfileSaves::instance().stored()](const BSAPIResponse &response) {
        saves == ProfileSaves::instance().stored() ? GetUserInfoCallback(response) : askForProfile();
    };
    NetEngine::sharedInstance()->getUserInforMations(UserControl::userId(), m_userQuestions.get(), answered);
}

// Quietly, and once for each occasion, however long the service is ill.
void AppDelegate::askForMissingProfile()
{
    if (m_userQuestions && m_profileFailed) askForProfile();
}

// A guest has no games.
void AppDelegate::askForGames(void (AppDelegate::*take)(const BSAPIResponse &))
{
    // The handler is a parameter because one request serves two occasions: gameCallback after a
    // login, gameWasLeft after a game.
    if (m_userQuestions)
        NetEngine::sharedInstance()->gameGetNoPlayed(m_userQuestions.get(), std::bind_front(take, this));
}

void AppDelegate::gameCallback(const BSAPIResponse &response)
{
    // A failure ends here in the same way as an empty list: the games are forgotten and
    // earnGoldFinished goes out.
    if (!keepGames(response) || m_dataArray.isEmpty()) return forgetGames();
    NotificationCenter::instance().post(Notifications::updateGold, m_dataArray);
}

// What was played is nothing new at the next opening. Screens that are open have seen to their marks
// themselves: a task that was only looked at does not get its mark back there.
void AppDelegate::gameWasLeft(const BSAPIResponse &response)
{
    // A failed reply leaves the former list in place, and only a list that is really empty is
    // announced.
    if (keepGames(response) && m_dataArray.isEmpty()) forgetGames();
}

// False when the reply is a failure.
bool AppDelegate::keepGames(const BSAPIResponse &response)
{
    const QJsonObject reply = response.jsonResponse.toObject();
    const QJsonValue games = reply.value(u"Data"_s);
    // A reply that is no object turns into an empty one above, so its shape is tested as well,
    // lest a missing Code pass for 0.
    const bool succeeded = response.jsonResponse.isObject() && Values::integer(reply.value(u"Code"_s)) == 0;
    // A successful reply whose Data is no array leaves the former list as it was.
    if (succeeded && games.isArray()) {
        m_dataArray = games.toVariant().toStringList();
        // This code is not counted as a game: a reply with it alone leaves an empty list, which
        // callers treat as nothing left to play.
        const qsizetype envelope = m_dataArray.indexOf(u"AdRedPaper"_s);
        if (envelope >= 0) m_dataArray.removeAt(envelope);
    }
    return succeeded;
}

void AppDelegate::forgetGames()
{
    m_dataArray.clear();
    // The observer set up in observeEvents hears this too and clears the list once more; it posts
    // nothing itself, so there is no loop.
    NotificationCenter::instance().post(Notifications::earnGoldFinished);
}

void AppDelegate::GetUserInfoCallback(const BSAPIResponse &response)
{
    const bool saysFailed =
        response.retCode == BSAPIResponse::Refused || response.resStatusCode >= firstErrorStatus;
    const UserMessage user = UserMessage::from(response.jsonResponse);
    // Ids match whatever their case, so "ab12" is the same user as "AB12". An answer about
    // somebody else counts as failed and is not stored.
    const bool isPresentUser = user.userId.compare(UserControl::userId(), Qt::CaseInsensitive) == 0;
    m_profileFailed = !isPresentUser || saysFailed;
    if (!m_profileFailed) {
        UserControl::updateCurrentUserMessage(user);
        UserControl::announceProfile(user);
    }
    // The page is refreshed after a failure as well.
    if (MorePage *more = morePage()) more->CombinedData(0);
}
