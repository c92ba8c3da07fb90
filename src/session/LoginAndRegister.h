#pragma once

#include "LoginLibraryCall.h"

#include <QObject>
#include <QPointer>
#include <QVariant>
#include <functional>
#include <optional>

class LARDelegate;
class PushChannel;

// The one session of the app: an anonymous account that belongs to the device, or an official account.
// The truth is the stored login record; logins run one after the other, and calls that need the session's
// credential wait for the login under way.
class LoginAndRegister : public QObject
{
    Q_OBJECT
public:
    using Done = std::function<void(bool succeeded)>;

    static LoginAndRegister *sharedLoginAndRegister();

    // Logs in silently, as the record asks for, and goes on whenever the network returns. Called at
    // launch: logins of an earlier run of the app in this process are given up.
    void readyOnApplicationRun();
    // Runs the action when the launch login has ended, whatever its outcome.
    void afterLaunchLogin(QObject *context, std::function<void()> action);

    // Whether a login of the session's own is under way.
    bool isLoggingIn() const { return m_stepRuns; }

    // The value of the header "ApplicationContext"; empty when there is none, or its key is still missing.
    QString getBase64CodedHttpAuthenticationHeader() const;
    // The same, once the login under way has ended; logs the anonymous account in when its reply is missing.
    void whenCredentialIsReady(QObject *context, std::function<void(const QString &)> ready);
    QString getSessionId() const;
    // Null when the record holds none.
    QString getUserID() const;
    QString getUserAccount() const;
    bool isUserLogin() const;
    bool isUserOfficialLogin() const;
    static bool hasAnonymousAccount();
    // The session of an official account cannot be renewed: its password was changed elsewhere, say, or the
    // stored one does not open any more. Only a login by hand helps.
    bool isRefused() const;
    // For what guests cannot do: nobody is logged in, or the login is refused.
    bool needsLogin() const { return !isUserOfficialLogin() || isRefused(); }
    // What somebody is told whose tap has met an expired session, and has done nothing.
    QString expiredWords() const;
    QVariantMap loginGetUserInformation() const;

    // Gets a new credential for the present account; whoever asks meanwhile waits for the same login. Nothing
    // is announced.
    void refreshAuthenticationInfo(QObject *context = nullptr, Done done = {});
    // For whoever is handed the session and cannot renew it, such as a web page: a call goes ahead of it.
    static void renewIfExpired(QObject *context, std::function<void()> then);

    // Stores a successful official login and renews what others keep of the session. When it takes the place
    // of another reader's, that one's logout is announced.
    bool keepOfficialLogin(const QString &account, const QString &password, const LoginLibraryReply &reply);
    // Falls back on the anonymous account, and registers one when the device has none. The phone gets no more
    // notifications for the official one.
    bool endOfficialLogin(bool forgetAccount);
    // Posts "ZVLoginIn" with the reply and how the login was made.
    static void announceLogin(QObject *sender, const LoginLibraryReply &reply, const QString &account,
                              bool anonymous);
    // The login request's text: official accounts have the type "0", anonymous ones "1".
    static QString loginBody(const QString &account, const QString &password, bool anonymous);

    // The number of the colour theme, and the ending of the library's picture names that follows from it.
    void customFaceStyle(int style);
    // Chooses the app's own colour in place of a numbered one.
    void isUseCustomFaceStyle(bool custom) { m_customFace = custom; }
    QString faceStyleSuffix() const;

    void setPushChannel(PushChannel *channel) { m_push = channel; }
    PushChannel *pushChannel() const { return m_push; }
    void setDelegate(LARDelegate *delegate) { m_delegate = delegate; }
    LARDelegate *delegate() const { return m_delegate; }
    // The status of the channel's last start: 10 before the first, 0 while it runs.
    int messageCenterStartResult() const { return m_startResult; }
    void setMessageCenterStartResult(int result) { m_startResult = result; }
    // The user id under which the push channel knows this phone; set by each successful start and switch.
    QString socketUID() const { return m_socketUID; }
    void setSocketUID(const QString &userId) { m_socketUID = userId; }

    // The latest official login reply of this process; none after a logout.
    QString officialLoginResult() const { return m_officialLoginResult; }

Q_SIGNALS:
    // The session's account changed or was confirmed, and the push channel has to be started for it. When the
    // login screen asks, account pushes are followed without an alert from then on, and "User_Reg" whatever
    // its "IsRegistered" says.
    void messageCenterWanted(const QString &userId, bool fromLoginScreen = false);
    // From now on isRefused() holds. A renewal that finds the login service silent or broken says nothing.
    void loginRefused();

private:
    static constexpr int notStartedYet = 10;
    static constexpr int shortTimeout = 8'000, longTimeout = 15'000; // milliseconds
    struct Login
    {
        QString key = u"LOGINURL"_s;
        QString account, password;
        bool anonymous = true;
        int timeout = shortTimeout;
        bool anyStatus = false;
    };
    using Step = std::function<void(Done)>;
    using Answered = std::function<void(const LoginLibraryReply &, bool succeeded)>;

    LoginAndRegister();
    void inTurn(Step step, Done done = {});
    void nextStep();
    void send(const Login &login, Answered answered);
    void goOn();
    void openRecord(Done done);
    void goOnWithoutKey();
    void launch(Done done);
    void relaunchOfficial(Done done);
    void refresh(Done done);
    void refreshOfficial(int timeout, Done done);
    QString presentLogin() const;
    void refuse();
    void replaceCredential(const QByteArray &refused, std::function<void(const QByteArray &)> give);
    void networkReturned(const QString &host);
    void returnToAccount(Done done);
    void registerWhenAlone();
    void followInPushChannel();
    bool mayRegister() const;
    void anonymousRegister(bool announce, Done done);
    void anonymousLogin(bool announce, bool anyStatus, Done done);
    void startMessageCenter(const QString &userId);
    void endNotificationsOf(const QString &userId);
    bool keep(const QVariantMap &changes);
    bool changeUser(const QVariantMap &changes);
    void sessionChanged();

    PushChannel *m_push = nullptr;
    LARDelegate *m_delegate = nullptr;
    int m_startResult = notStartedYet;
    QString m_socketUID;
    QString m_officialLoginResult;
    std::optional<QString> m_refused; // the presentLogin() that the platform did not renew
    int m_faceStyle = 0;
    bool m_customFace = false;

    QList<Done> m_refreshes; // who waits for the refresh under way
    QList<std::pair<Step, Done>> m_steps;
    bool m_stepRuns = false;
    bool m_launched = false;
    bool m_keyIsLate = false;
    qint64 m_registeredAt = 0; // when the platform last answered a new phone, or did not
    QList<std::pair<QPointer<QObject>, std::function<void()>>> m_waiting;
};

// The device's own account.
namespace GeneralUtil {

QString getIdentifierForVendor();
QString getMacAddress();
QString anonymousAccount();

} // namespace GeneralUtil

// The app's one session.
inline LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }
