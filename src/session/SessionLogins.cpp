// The logins that the session makes by itself: at launch, after a refused credential, when the network
// returns.
#include "Endpoints.h"
#include "FileUtil.h"
#include "LoginAndRegister.h"

#include <kit/Device.h>
#include <kit/HttpClient.h>
#include <kit/Reachability.h>
#include <kit/Secrets.h>

namespace {

QString textOf(const QVariantMap &record, const char *key)
{
    return record.value(QLatin1String(key)).toString();
}

bool isOfficial(const QVariantMap &record) { return textOf(record, "LOGINSTATUS") == u"YES"; }

bool hasAnonymousAccount(const QVariantMap &record)
{
    return !textOf(record, "ANONYMOUSUSERACCOUNT").isEmpty() &&
           !textOf(record, "ANONYMOUSPASSWORD").isEmpty();
}

// Nobody has ever logged in with an official account on this device.
bool isAnonymousOnly(const QVariantMap &record) { return textOf(record, "LOGINUSERID").isEmpty(); }

} // namespace

void LoginAndRegister::inTurn(Step step, Done done)
{
    m_steps.append({std::move(step), std::move(done)});
    if (!m_stepRuns) nextStep();
}

void LoginAndRegister::nextStep()
{
    m_stepRuns = !m_steps.isEmpty();
    if (!m_stepRuns) {
        const auto waiting = std::exchange(m_waiting, {});
        for (const auto &[context, action] : waiting)
            if (context) action();
        return;
    }
    const auto [step, done] = m_steps.takeFirst();
    step([this, done](bool succeeded) {
        if (done) done(succeeded);
        nextStep();
    });
}

void LoginAndRegister::send(const Login &login, Answered answered)
{
    const LoginLibraryCall call{login.key, loginBody(login.account, login.password, login.anonymous),
                                login.timeout};
    const bool anyStatus = login.anyStatus;
    call.send(this, [anyStatus, answered = std::move(answered)](const LoginLibraryReply &reply) {
        answered(reply, (anyStatus || reply.status == 200) && reply.isSuccess());
    });
}

void LoginAndRegister::readyOnApplicationRun()
{
    HttpClient::instance().setCredentialSource([this](const QUrl &address, QObject *context,
                                                      HttpClient::Credential give) {
        if (!Endpoints::isPlatform(address)) return give({});
        whenCredentialIsReady(context, [give](const QString &credential) { give(credential.toLatin1()); });
    });
    Reachability::instance().status(Endpoints::host(QStringLiteral("login"))); // watched from now on
    m_launched = false;
    m_startResult = 10;
    const auto ended = [this](bool) {
        m_launched = true;
        sessionChanged();
    };
    inTurn([this](Done done) { Secrets::instance().open(this, [this, done] { launch(done); }); }, ended);
}

void LoginAndRegister::afterLaunchLogin(QObject *context, std::function<void()> action)
{
    if (m_launched) return action();
    m_waiting.append({context, std::move(action)});
}

void LoginAndRegister::launch(Done done)
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    if (isAnonymousOnly(record)) return anonymousRegister(true, std::move(done));
    if (isOfficial(record)) return relaunchOfficial(record, std::move(done));
    if (!hasAnonymousAccount(record)) return anonymousRegister(true, std::move(done));
    startMessageCenter(textOf(record, "ANONYMOUSUSERNAME"));
    if (record.contains(QStringLiteral("AnonApplicationContext"))) return done(true);
    anonymousLogin(record, true, true, std::move(done));
}

void LoginAndRegister::relaunchOfficial(const QVariantMap &record, Done done)
{
    m_officialLoginResult = textOf(record, "ApplicationContext");
    startMessageCenter(textOf(record, "LOGINUSERID"));
    if (record.contains(QStringLiteral("ApplicationContext"))) return done(true);
    refreshOfficial(record, 8'000, std::move(done));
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

void LoginAndRegister::refresh(Done done)
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    if (isOfficial(record)) return refreshOfficial(record, 15'000, std::move(done));
    if (hasAnonymousAccount(record)) return anonymousLogin(record, false, false, std::move(done));
    anonymousRegister(false, std::move(done));
}

void LoginAndRegister::refreshOfficial(const QVariantMap &record, int timeout, Done done)
{
    const QString account = textOf(record, "USERNAME");
    Login login{
        .account = account, .password = textOf(record, "PASSWORD"), .anonymous = false, .timeout = timeout};
    send(login, [this, account, done](const LoginLibraryReply &reply, bool succeeded) {
        const QVariantMap now = FileUtil::getUserInfoDic();
        // Whoever logged out or changed the account in the meantime does not get the old session back.
        if (!succeeded || !isOfficial(now) || textOf(now, "USERNAME") != account) return done(false);
        m_officialLoginResult = reply.text;
        const bool kept = FileUtil::changeUserInfo({{QStringLiteral("ApplicationContext"), reply.text}});
        sessionChanged();
        done(kept);
    });
}

void LoginAndRegister::networkReturned()
{
    if (!m_launched) return; // the launch login is still under way
    inTurn([this](Done done) { returnToAccount(std::move(done)); });
}

void LoginAndRegister::returnToAccount(Done done)
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    if (isAnonymousOnly(record)) return anonymousRegister(true, std::move(done));
    if (!isOfficial(record) && !hasAnonymousAccount(record)) return anonymousRegister(true, std::move(done));
    if (!textOf(record, "ApplicationContext").isEmpty()) return done(true);
    const bool official = isOfficial(record);
    const QString userId = textOf(record, official ? "LOGINUSERID" : "ANONYMOUSUSERNAME");
    const auto started = [this, userId, done](bool succeeded) {
        if (succeeded) startMessageCenter(userId);
        done(succeeded);
    };
    if (official)
        refreshOfficial(record, 8'000, started);
    else
        anonymousLogin(record, false, true, started);
}

void LoginAndRegister::anonymousRegister(bool announce, Done done)
{
    const QString account = GeneralUtil::anonymousAccount(), password = account.left(6);
    const Login registration{
        .key = QStringLiteral("ANONYMOUSREGISTERURL"), .account = account, .password = password};
    send(registration, [=, this](const LoginLibraryReply &reply, bool succeeded) {
        if (!succeeded) return done(false);
        FileUtil::changeUserInfo({{QStringLiteral("ANONYMOUSUSERNAME"), reply.loginUserId()},
                                  {QStringLiteral("ANONYMOUSPASSWORD"), password},
                                  {QStringLiteral("ANONYMOUSLOGINSTATUS"), QStringLiteral("YES")},
                                  {QStringLiteral("ANONYMOUSUSERACCOUNT"), account},
                                  {QStringLiteral("AnonApplicationContext"), reply.text}});
        sessionChanged();
        if (announce) announceLogin(this, reply, account, true);
        if (announce) startMessageCenter(reply.loginUserId());
        done(true);
    });
}

void LoginAndRegister::anonymousLogin(const QVariantMap &record, bool announce, bool anyStatus, Done done)
{
    const QString account = textOf(record, "ANONYMOUSUSERACCOUNT");
    Login login{.account = account, .password = textOf(record, "ANONYMOUSPASSWORD"), .anyStatus = anyStatus};
    send(login, [=, this](const LoginLibraryReply &reply, bool succeeded) {
        if (!succeeded) {
            qInfo("the anonymous login did not succeed (status %d)", reply.status);
            return done(false);
        }
        FileUtil::changeUserInfo({{QStringLiteral("AnonApplicationContext"), reply.text}});
        sessionChanged();
        if (announce) announceLogin(this, reply, account, true);
        done(true);
    });
}

void LoginAndRegister::startMessageCenter(const QString &userId)
{
    if (m_startResult != 0) Q_EMIT messageCenterWanted(userId);
}

namespace GeneralUtil {

QString getIdentifierForVendor() { return Device::identifierForVendor(); }

QString getMacAddress() { return Device::values().macAddress; }

QString anonymousAccount() { return getIdentifierForVendor() + u'@' + getMacAddress(); }

} // namespace GeneralUtil
