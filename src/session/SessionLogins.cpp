// The logins that the session makes by itself: at launch, after a refused credential, when the network
// returns.
#include "Endpoints.h"
#include "FileUtil.h"
#include "LoginAndRegister.h"

#include <kit/Clock.h>
#include <kit/Log.h>
#include <kit/device/OutsideApps.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Secrets.h>
#include <kit/text/JsonText.h>

namespace {

using FileUtil::getUserInfo;

// Screens look at these hosts before they act, so the answer has to be there by then.
const QStringList checkedServices{u"login"_s, u"user"_s, u"net"_s, u"wyr"_s};

// Nobody has ever logged in with an official account on this device, or somebody has logged out and there is
// no anonymous account to fall back on.
bool needsRegistration()
{
    const bool official = session()->isUserOfficialLogin();
    return getUserInfo("LOGINUSERID").isEmpty() || (!official && !LoginAndRegister::hasAnonymousAccount());
}

} // namespace

void LoginAndRegister::inTurn(Step step, Done done)
{
    m_steps.append({std::move(step), std::move(done)});
    if (!m_stepRuns) nextStep();
}

void LoginAndRegister::nextStep()
{
    m_stepRuns = !m_steps.isEmpty();
    if (!m_stepRuns) return goOn();
    const auto [step, done] = m_steps.takeFirst();
    step([this, done](bool succeeded) {
        if (done) done(succeeded);
        nextStep();
    });
}

void LoginAndRegister::goOn()
{
    const auto waiting = std::exchange(m_waiting, {});
    for (const auto &[context, action] : waiting)
        if (context) action();
}

void LoginAndRegister::send(const Login &login, Answered answered)
{
    const LoginLibraryCall call{login.key, loginBody(login.account, login.password, login.anonymous),
                                login.timeout};
    const bool anyStatus = login.anyStatus;
    call.send(this, [anyStatus, answered = std::move(answered)](const LoginLibraryReply &reply) {
        const bool succeeded = (anyStatus || reply.status == 200) && reply.isSuccess();
        if (!succeeded) qCInfo(moduleLog, "a login of the session did not succeed (status %d)", reply.status);
        answered(reply, succeeded);
    });
}

void LoginAndRegister::readyOnApplicationRun()
{
    HttpClient::instance().cancel(this);
    m_steps.clear();
    m_refreshes.clear();
    m_stepRuns = m_launched = m_keyIsLate = false;
    m_refused.reset();
    m_startResult = notStartedYet;
    const auto source = [this](const QUrl &address, QObject *context, HttpClient::Credential give) {
        if (!Endpoints::isPlatform(address)) return give({});
        whenCredentialIsReady(context, [give](const QString &credential) { give(credential.toLatin1()); });
    };
    const auto renewal = [this](const QByteArray &refused, HttpClient::Credential give) {
        replaceCredential(refused, std::move(give));
    };
    HttpClient::instance().setCredentialSource(source, renewal, &LoginAndRegister::renewIfExpired);
    HttpClient::instance().setPlatform(&Endpoints::isPlatform);
    OutsideApps::prepareAddressesBy(&Endpoints::withoutSession);
    Reachability &network = Reachability::instance();
    connect(&network, &Reachability::returned, this, &LoginAndRegister::networkReturned,
            Qt::UniqueConnection);
    for (const QString &service : checkedServices) network.watch(Endpoints::host(service));
    const auto ended = [this](bool) {
        m_launched = true;
        sessionChanged();
    };
    connect(&Secrets::instance(), &Secrets::keyIsLate, this, &LoginAndRegister::goOnWithoutKey,
            Qt::UniqueConnection);
    inTurn(std::bind_front(&LoginAndRegister::openRecord, this), ended);
}

void LoginAndRegister::openRecord(Done done)
{
    const auto opened = [this, done = std::move(done)] {
        m_keyIsLate = false;
        launch(done);
    };
    Secrets::instance().open(this, opened, FileUtil::storedSecrets());
}

// The session's own logins wait on, for they would take what is still closed for missing. Calls go out
// without a credential, as after a login that failed: the news can be read.
void LoginAndRegister::goOnWithoutKey()
{
    m_keyIsLate = true;
    goOn();
}

void LoginAndRegister::afterLaunchLogin(QObject *context, std::function<void()> action)
{
    if (m_launched) return action();
    m_waiting.append({context, [=, this] { afterLaunchLogin(context, action); }});
}

void LoginAndRegister::whenCredentialIsReady(QObject *context, std::function<void(const QString &)> ready)
{
    const auto give = [this, ready = std::move(ready)] { ready(getBase64CodedHttpAuthenticationHeader()); };
    const bool replyIsMissing =
        !isUserOfficialLogin() && getUserInfo("AnonApplicationContext").isEmpty() && hasAnonymousAccount();
    const bool registersAgain =
        m_launched && !isUserOfficialLogin() && !hasAnonymousAccount() && mayRegister();
    if (m_keyIsLate || (!m_stepRuns && !replyIsMissing && !registersAgain)) return give();
    m_waiting.append({context, give});
    if (m_stepRuns) return;
    inTurn([this, registersAgain](Done done) {
        registersAgain ? anonymousRegister(true, std::move(done))
                       : anonymousLogin(true, true, std::move(done));
    });
}

void LoginAndRegister::launch(Done done)
{
    FileUtil::changeUserInfo({}); // seals the secrets of an old record
    if (needsRegistration()) return anonymousRegister(true, std::move(done));
    if (isUserOfficialLogin()) return relaunchOfficial(std::move(done));
    startMessageCenter(getUserInfo("ANONYMOUSUSERNAME"));
    if (!getUserInfo("AnonApplicationContext").isNull()) return done(true);
    anonymousLogin(true, true, std::move(done));
}

void LoginAndRegister::relaunchOfficial(Done done)
{
    m_officialLoginResult = getUserInfo("ApplicationContext");
    startMessageCenter(getUserInfo("LOGINUSERID"));
    if (!m_officialLoginResult.isNull()) return done(true);
    refreshOfficial(shortTimeout, std::move(done));
}

void LoginAndRegister::refreshAuthenticationInfo(QObject *context, Done done)
{
    const bool underWay = !m_refreshes.isEmpty();
    m_refreshes.append(
        [context = QPointer(context), always = !context, done = std::move(done)](bool succeeded) {
            if (done && (always || context)) done(succeeded);
        });
    if (underWay) return;
    inTurn([this](Done ended) { refresh(std::move(ended)); },
           [this](bool succeeded) {
               const auto refreshes = std::exchange(m_refreshes, {});
               for (const Done &told : refreshes) told(succeeded);
           });
}

void LoginAndRegister::renewIfExpired(QObject *context, std::function<void()> then)
{
    const JsonText user = JsonText().add(u"userId"_s, session()->getUserID());
    const LoginLibraryCall call{u"GetUserAccountNewURL"_s, user.text(), shortTimeout, true};
    call.send(context, [then = std::move(then)](const LoginLibraryReply &) { then(); });
}

void LoginAndRegister::refresh(Done done)
{
    if (isUserOfficialLogin()) return refreshOfficial(longTimeout, std::move(done));
    if (hasAnonymousAccount()) return anonymousLogin(false, false, std::move(done));
    anonymousRegister(false, std::move(done));
}

void LoginAndRegister::refreshOfficial(int timeout, Done done)
{
    const QString account = getUserInfo("USERNAME"), password = getUserInfo("PASSWORD");
    if (password.isNull()) { // it does not open, and none is worse than no login
        refuse();
        return done(false);
    }
    const Login login{.account = account, .password = password, .anonymous = false, .timeout = timeout};
    const QString former = presentLogin();
    send(login, [this, account, former, done](const LoginLibraryReply &reply, bool succeeded) {
        // Whoever logged out or changed the account in the meantime does not get the old session back.
        const bool isSameLogin = isUserOfficialLogin() && getUserInfo("USERNAME") == account;
        if (isSameLogin && reply.isRefusal() && former == presentLogin()) refuse();
        if (!succeeded || !isSameLogin) return done(false);
        m_officialLoginResult = reply.text;
        done(keep({{u"ApplicationContext"_s, reply.text}}));
    });
}

void LoginAndRegister::refuse()
{
    m_refused = presentLogin();
    Q_EMIT loginRefused();
}

// Calls that were under way with the old credential do not ask for yet another one.
void LoginAndRegister::replaceCredential(const QByteArray &refused,
                                         std::function<void(const QByteArray &)> give)
{
    const auto present = [this] { return getBase64CodedHttpAuthenticationHeader().toLatin1(); };
    if (present() != refused)
        return whenCredentialIsReady(this, [give](const QString &own) { give(own.toLatin1()); });
    refreshAuthenticationInfo(this, [=](bool succeeded) { give(succeeded ? present() : QByteArray()); });
}

void LoginAndRegister::networkReturned(const QString &host)
{
    if (host == Endpoints::host(u"login"_s)) inTurn([this](Done done) { returnToAccount(std::move(done)); });
}

void LoginAndRegister::returnToAccount(Done done)
{
    if (needsRegistration()) return anonymousRegister(true, std::move(done));
    if (!getUserInfo("ApplicationContext").isEmpty()) return done(true);
    const auto started = [this, done](bool succeeded) {
        if (succeeded) startMessageCenter(getUserID());
        done(succeeded);
    };
    if (isUserOfficialLogin())
        refreshOfficial(shortTimeout, started);
    else
        anonymousLogin(false, true, started);
}
