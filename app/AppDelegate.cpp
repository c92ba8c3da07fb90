#include "AppDelegate.h"

#include "MenuEvents.h"
#include "PushEvents.h"
#include "SessionEvents.h"

#include <QGuiApplication>
#include <QJsonArray>
#include <QJsonObject>
#include <core/AppContext.h>
#include <core/DatabaseOperation.h>
#include <core/FileManagement.h>
#include <core/NetEngine.h>
#include <core/UserControl.h>
#include <frame/CGlodalManager.h>
#include <frame/HomeLayout.h>
#include <frame/LaunchImageTransition.h>
#include <frame/VersionCheck.h>
#include <kit/Bundle.h>
#include <kit/NotificationCenter.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <session/LoginAndRegister.h>

namespace {

LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }

QString textIn(const QVariantMap &map, const char *key)
{
    return Values::text(map.value(QLatin1String(key)));
}

qint64 numberIn(const QVariantMap &map, const char *key)
{
    return Values::integer(map.value(QLatin1String(key)));
}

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
    AppContext::shared() = AppContext();
    QGuiApplication::setApplicationDisplayName(Bundle::infoText(QStringLiteral("CFBundleDisplayName")));
    Doors::pass(Doors::open().initDataCollectionCenter);
    registerAppkey();
    installDatabase();
    CGlodalManager::SharedObj()->Build();
    CGlodalManager::SharedObj()->setAppDelegate(this);
    m_sessionEvents = new SessionEvents(*this);
    m_menuEvents = new MenuEvents(*this);
    m_pushEvents = new PushEvents(*this);
    session()->customFaceStyle(UserControl::themeType());
    session()->readyOnApplicationRun();
    session()->setDelegate(this);
    initWindowView(remoteNotification);
    session()->afterLaunchLogin(this, [this] { sessionIsThere(); });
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
}

void AppDelegate::initWindowView(const QVariantMap &remoteNotification)
{
    prepareDefaults();
    Doors::pass(Doors::open().makeChatStore);
    m_window = new PhoneWindow;
    makeDrawer();
    m_menuEvents->showMenu();
    m_window->setRoot(new LaunchImageTransition(firstScreen(remoteNotification)));
    m_leftDrawer->load();
    Q_EMIT windowIsReady();
}

void AppDelegate::makeDrawer()
{
    m_leftDrawer = new LeftRootViewController(this);
    const bool hasDrawer = HomeLayout::present() == HomeLayout::Drawer;
    m_drawer =
        new DrawerController(m_leftDrawer->navRootController(), hasDrawer ? m_leftDrawer : nullptr, this);
    m_drawer->setLeftWidth(225);
    Doors::open().toggleDrawer = hasDrawer ? [this] { m_drawer->toggle(); } : std::function<void()>();
    Doors::open().backToHome = [this] { backToHome(); };
}

ViewController *AppDelegate::firstScreen(const QVariantMap &remoteNotification)
{
    const QString type = textIn(remoteNotification, "type");
    const QVariantMap aps = remoteNotification.value(QStringLiteral("aps")).toMap();
    ViewController *screen = nullptr;
    if (type == u"Reply_Comments" && UserControl::hasCerUserLogin())
        screen = Doors::screen(Doors::open().myComments, QStringLiteral("我的评论"), Origin::WindowRoot);
    if (type == u"New" && numberIn(aps, "Free") == 0) screen = articleOf(aps);
    return screen ? new NavigationController(screen) : static_cast<ViewController *>(m_drawer);
}

ViewController *AppDelegate::articleOf(const QVariantMap &aps)
{
    Reading reading{.navTitle = textIn(aps, "PartName"), .origin = Origin::WindowRoot};
    reading.news.newsId = textIn(aps, "BizId");
    reading.news.newsTitle = textIn(aps, "Title");
    const qint64 kind = numberIn(aps, "NewsType");
    if (kind != 0 && kind != 1) return nullptr;
    UserDefaults &defaults = UserDefaults::standard();
    if (kind == 0)
        defaults.set(QStringLiteral("KeyDetail") + reading.news.newsId, QStringLiteral("1"));
    else
        defaults.set(QStringLiteral("KeyGallDetail") + reading.news.newsId, true);
    defaults.synchronize();
    const auto &door = kind == 0 ? Doors::open().article : Doors::open().photoSet;
    return Doors::screen(door, reading.news.newsTitle, reading);
}

void AppDelegate::backToHome() { m_menuEvents->backToHome(); }

void AppDelegate::sessionIsThere()
{
    Doors::pass(Doors::open().showLaunchAdvertisements);
    VersionCheck::ask(this);
    if (!UserControl::hasCerUserLogin()) return forgetUser();
    SessionEvents::followMoreMark();
    askForUser();
}

void AppDelegate::forgetUser()
{
    UserMessage nobody{QJsonObject()};
    nobody.userId = UserControl::userId();
    UserControl::updateCurrentUserMessage(nobody);
}

MorePage *AppDelegate::morePage() const
{
    const auto *navigation = qobject_cast<NavigationController *>(m_window->root());
    return navigation ? qobject_cast<MorePage *>(navigation->root()) : nullptr;
}

void AppDelegate::askForUser()
{
    NetEngine *engine = NetEngine::sharedInstance();
    engine->getUserInforMations(UserControl::userId(), this,
                                [this](const BSAPIResponse &response) { GetUserInfoCallback(response); });
    engine->gameGetNoPlayed(this, [this](const BSAPIResponse &response) { gameCallback(response); });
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
    NotificationCenter::instance().post(QStringLiteral("EarnGoldFinishFinal"));
}

void AppDelegate::GetUserInfoCallback(const BSAPIResponse &response)
{
    const QJsonObject reply = response.jsonResponse.toObject();
    const bool saysFailed = response.retCode == BSAPIResponse::Refused || response.resStatusCode >= 400;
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
