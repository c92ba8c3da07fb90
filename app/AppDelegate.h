#pragma once

#include <QObject>
#include <QVariant>
#include <core/doors/ProfileDoors.h>
#include <core/service/BSAPIResponse.h>
#include <frame/homes/LeftRootViewController.h>
#include <kit/Clock.h>
#include <kit/screens/DrawerController.h>
#include <kit/screens/PhoneWindow.h>
#include <memory>
#include <session/LARDelegate.h>

class LaunchImageTransition;
class MenuEvents;
class PushEvents;
class SessionEvents;

// The app as a whole: what happens at its start, in order, until the window is on screen, and the state that
// its parts share.
class AppDelegate : public QObject, public LARDelegate
{
    Q_OBJECT
public:
    explicit AppDelegate(QObject *parent = nullptr);
    ~AppDelegate() override;

    // The remote notification that started the app, if any.
    void didFinishLaunching(const QVariantMap &remoteNotification = {});
    // Makes the home screen the window's root again.
    void backToHome();

    PhoneWindow *window() const { return m_window; }
    LeftRootViewController *leftDrawer() const { return m_leftDrawer; }
    DrawerController *drawerWerController() const { return m_drawer; }
    // Codes of the coin games that the reader has not played yet.
    QStringList dataArray() const { return m_dataArray; }

    void getMessageFromSocketWithMessage(const QVariantMap &message) override
    {
        Q_EMIT businessMessage(message);
    }
    void ZVLoginViewBackToSuperView() override { Q_EMIT loginViewClosed(); }
    void ZVLoginCallBack() override { Q_EMIT loggedIn(); }

    // Replies to what is asked at the start and after a login.
    void askForUser();
    void gameCallback(const BSAPIResponse &response);
    // Stores the present user's profile; anything else changes nothing.
    void GetUserInfoCallback(const BSAPIResponse &response);
    void forgetGames();
    // Nobody in particular reads now.
    void forgetUser();
    // The reader's own page, while it is the window's root or the chosen tab.
    MorePage *morePage() const;

Q_SIGNALS:
    void businessMessage(const QVariantMap &message);
    void loginViewClosed();
    void loggedIn();
    // The window is there and shows the first screen.
    void windowIsReady();

private:
    void registerAppkey();
    void installDatabase();
    void prepareInterfaceManager();
    void observeEvents();
    void initWindowView(const QVariantMap &remoteNotification);
    void makeDrawer();
    void sessionIsThere(const QDateTime &launch);
    void startAdvertising(const QDateTime &launch);
    void askForProfile();
    void askForMissingProfile();
    void askForGames(void (AppDelegate::*take)(const BSAPIResponse &));
    void gameWasLeft(const BSAPIResponse &response);
    bool keepGames(const BSAPIResponse &response);

    PhoneWindow *m_window = nullptr;
    QPointer<LaunchImageTransition> m_launchImage;
    LeftRootViewController *m_leftDrawer = nullptr;
    DrawerController *m_drawer = nullptr;
    SessionEvents *m_sessionEvents = nullptr;
    MenuEvents *m_menuEvents = nullptr;
    PushEvents *m_pushEvents = nullptr;
    QStringList m_dataArray;
    std::unique_ptr<QObject> m_userQuestions; // answers about a former user die with it
    bool m_profileFailed = false;             // and nobody has asked since
};
