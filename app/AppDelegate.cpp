#include "AppDelegate.h"

#include "MenuEvents.h"
#include "NotifiedScreen.h"
#include "PushEvents.h"
#include "SessionEvents.h"

#include <QGuiApplication>
#include <QJsonArray>
#include <QJsonObject>
#include <core/AppContext.h>
#include <core/FileManagement.h>
#include <core/UserControl.h>
#include <core/database/DatabaseOperation.h>
#include <core/records/SystemConfiguration.h>
#include <core/service/NetEngine.h>
#include <frame/CGlodalManager.h>
#include <frame/HomeLayout.h>
#include <frame/LaunchImageTransition.h>
#include <frame/VersionCheck.h>
#include <kit/Bundle.h>
#include <kit/LocalNotifications.h>
#include <kit/NotificationCenter.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <session/LoginAndRegister.h>

namespace {

const QString noGamesLeft = QStringLiteral("EarnGoldFinishFinal");
constexpr int firstErrorStatus = 400;
constexpr int drawerWidth = 225;
constexpr int startAdvertisementTime = 5'000; // milliseconds from the launch

LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }

void prepareDefaults()
{
    UserDefaults &defaults = UserDefaults::standard();
    for (const char *key : {"ZV_POPMESSAGE", "ZV_PLAYSOUND", "ZV_SHAKE", "ZV_CONTENTFULLSCREEN"})
        if (!defaults.has(QLatin1String(key))) defaults.set(QLatin1String(key), QStringLiteral("1"));
    for (const char *cursor : {"MaxCreatedTime", "MinCreatedTime"})
        defaults.set(QLatin1String(cursor), QStringLiteral(""));
    defaults.synchronize();
}

QVariant sexText(qint64 number)
{
    static const char *texts[] = {"未设置性别", "女", "男"};
    return number >= 0 && number <= 2 ? QVariant(QString::fromUtf8(texts[number])) : QVariant();
}

} // namespace

AppDelegate::AppDelegate(QObject *parent) : QObject(parent) {}

AppDelegate::~AppDelegate()
{
    session()->setDelegate(nullptr);
    delete m_window;
    delete ZVMenuConfiguration::sharedZVMenuConfiguration();
    delete CGlodalManager::SharedObj();
}

void AppDelegate::didFinishLaunching(const QVariantMap &remoteNotification)
{
    const QDateTime launch = Clock::now();
    LocalNotifications::instance().setBadge(0);
    AppContext::shared() = AppContext();
    QGuiApplication::setApplicationDisplayName(Bundle::infoText(QStringLiteral("CFBundleDisplayName")));
    Doors::pass(Doors::open().initDataCollectionCenter);
    registerAppkey();
    installDatabase();
    prepareInterfaceManager();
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
    NotificationCenter::instance().observe(noGamesLeft, this,
                                           [this](const Notification &) { m_dataArray.clear(); });
}

void AppDelegate::registerAppkey()
{
    const QVariantMap type = Bundle::info(QStringLiteral("CFBundleURLTypes")).toList().value(0).toMap();
    const QVariantList schemes = type.value(QStringLiteral("CFBundleURLSchemes")).toList();
    if (schemes.size() < 3) return;
    const QString weibo = schemes[1].toString();
    const bool configured = !weibo.startsWith(QStringLiteral("WB_"));
    Doors::pass(Doors::open().registerShareKeys, schemes[0].toString(), configured ? weibo.mid(2) : weibo);
}

void AppDelegate::installDatabase()
{
    FileManagement::copyResourceFileToCachesDirectory(QStringLiteral("ZenvorNews.db"));
    DatabaseOperation::executeSQLDBUpdate();
    SystemConfiguration::sharedInstance().readConfigurationFromDB();
}

void AppDelegate::initWindowView(const QVariantMap &remoteNotification)
{
    prepareDefaults();
    Doors::pass(Doors::open().makeChatStore);
    m_window = new PhoneWindow;
    makeDrawer();
    m_menuEvents->showMenu();
    ViewController *notified = notifiedScreen(remoteNotification, Origin::WindowRoot);
    m_window->setRoot(new LaunchImageTransition(notified ? notified : m_drawer));
    m_leftDrawer->load();
    Q_EMIT windowIsReady();
}

void AppDelegate::makeDrawer()
{
    m_leftDrawer = new LeftRootViewController(this);
    const bool hasDrawer = HomeLayout::present() == HomeLayout::Drawer;
    m_drawer =
        new DrawerController(m_leftDrawer->navRootController(), hasDrawer ? m_leftDrawer : nullptr, this);
    m_drawer->setLeftWidth(drawerWidth);
    Doors::open().toggleDrawer = hasDrawer ? [this] { m_drawer->toggle(); } : std::function<void()>();
    Doors::open().backToHome = [this] { backToHome(); };
}

void AppDelegate::backToHome() { m_menuEvents->backToHome(); }

void AppDelegate::sessionIsThere(const QDateTime &launch)
{
    Doors::pass(Doors::open().showRedEnvelopeOrLuckyView);
    if (launch.msecsTo(Clock::now()) <= startAdvertisementTime)
        Doors::pass(Doors::open().showStartAdvertisement);
    VersionCheck::ask(this);
    if (!UserControl::hasCerUserLogin()) return forgetUser();
    SessionEvents::followMoreMark();
    askForUser();
}

void AppDelegate::forgetUser()
{
    m_userQuestions.reset();
    UserMessage nobody{QJsonObject()};
    nobody.userId = UserControl::userId();
    UserControl::updateCurrentUserMessage(nobody);
}

MorePage *AppDelegate::morePage() const
{
    const auto *navigation = m_window ? qobject_cast<NavigationController *>(m_window->root()) : nullptr;
    return navigation ? qobject_cast<MorePage *>(navigation->root()) : nullptr;
}

void AppDelegate::askForUser()
{
    NetEngine *engine = NetEngine::sharedInstance();
    m_userQuestions = std::make_unique<QObject>();
    engine->getUserInforMations(UserControl::userId(), m_userQuestions.get(),
                                [this](const BSAPIResponse &response) { GetUserInfoCallback(response); });
    engine->gameGetNoPlayed(m_userQuestions.get(),
                            [this](const BSAPIResponse &response) { gameCallback(response); });
}

void AppDelegate::gameCallback(const BSAPIResponse &response)
{
    const QJsonObject reply = response.jsonResponse.toObject();
    const QJsonValue games = reply.value(QStringLiteral("Data"));
    const bool succeeded =
        response.jsonResponse.isObject() && Values::integer(reply.value(QStringLiteral("Code"))) == 0;
    if (succeeded && games.isArray()) {
        m_dataArray = games.toVariant().toStringList();
        const qsizetype envelope = m_dataArray.indexOf(QStringLiteral("AdRedPaper"));
        if (envelope >= 0) m_dataArray.removeAt(envelope);
    }
    if (succeeded && !m_dataArray.isEmpty())
        return NotificationCenter::instance().post(QStringLiteral("UpdateGoldNoti"), m_dataArray);
    forgetGames();
}

void AppDelegate::forgetGames()
{
    m_dataArray.clear();
    NotificationCenter::instance().post(noGamesLeft);
}

void AppDelegate::GetUserInfoCallback(const BSAPIResponse &response)
{
    const QJsonObject reply = response.jsonResponse.toObject();
    const bool saysFailed =
        response.retCode == BSAPIResponse::Refused || response.resStatusCode >= firstErrorStatus;
    if (response.jsonResponse.isObject() && !saysFailed) {
        const UserMessage user(reply);
        UserControl::updateCurrentUserMessage(user);
        QVariantMap info{{QStringLiteral("Name"), user.userName},
                         {QStringLiteral("HeadIcon"), user.userHeadUrl},
                         {QStringLiteral("Description"), user.persionalized}};
        if (sexText(user.sexNum).isValid()) info.insert(QStringLiteral("UserSex"), sexText(user.sexNum));
        NotificationCenter::instance().post(QStringLiteral("ZVRefreshUserInfomation"), {}, info);
    }
    if (MorePage *more = morePage()) more->CombinedData(0);
}
