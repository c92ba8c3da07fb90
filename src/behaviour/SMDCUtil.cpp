/*
 * Holds together the identity, the service calls and the upload limit of the behaviour collection.
 * The user's values live in the defaults, the application's id in the shared object, and a change
 * to either renews the identity that the exception handler uses. The posting methods differ only
 * in the service method they name and go through callService(). Visits wait in the record store
 * until BehaviourOperateCountPLUS1() finds enough of them and starts their upload.
 */
#include "SMDCUtil.h"

#include "BehaviourKeys.h"
#include "SMCoreDataUtil.h"

#include <behaviour/crash/UncaughtExceptionHandler.h>
#include <behaviour/records/BehaviourRecords.h>
#include <kit/device/Device.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>

namespace {

constexpr int secondsOfPatience = 10;
constexpr SMEnBehaviourFrequency usualFrequency{200, 1, 5};

void keepIdentityValue(QLatin1StringView key, const QString &value)
{
    UserDefaults &defaults = UserDefaults::standard();
    // A null value removes the key, while an empty but non-null one is stored like any other.
    value.isNull() ? defaults.remove(key) : defaults.set(key, value);
    defaults.synchronize();
    // Comes after the write, so that the new value is in place when the identity is renewed.
    UncaughtExceptionHandler::renewIdentity();
}

void callService(const QString &method, const QString &body, QObject *context, SMDCUtil::Answer success,
                 SMDCUtil::Answer failure)
{
    HttpClient::instance().send(
        initWithZVWebserviceURL(SMDCUtil::GetUrlFromIpFileByKey(method), body, secondsOfPatience), context,
        [success = std::move(success), failure = std::move(failure)](const HttpReply &reply) {
            // Integer division lets every status from 200 to 299 count as success; 404 gives 4 and
            // goes to the failure answer. The body is not looked at, so a refusal sent with status
            // 200 reaches the success answer.
            if (const SMDCUtil::Answer &answer = reply.status / 100 == 2 ? success : failure) answer(reply);
        });
}

} // namespace

// The timeout is given in seconds and goes into the request in milliseconds: 10 becomes 10'000.
HttpRequest initWithZVWebserviceURL(const QString &address, const QString &body, int timeoutInSeconds)
{
    return {.address = address,
            .headers = {{"Content-Type", "application/json"}},
            .body = body.toUtf8(),
            .timeout = timeoutInSeconds * 1'000};
}

// Tells the upload flow how to treat waiting visits: which entity to take, by which attribute to
// sort, how to pack them and which method posts the result. The entity must be the one that
// GetBehaviourOperateCount() counts, or the limit would watch other records than those sent.
SMDCUtil::SMDCUtil()
    : m_visits({.entity = CDEnBehaviourOperate,
                .sortedBy = u"interfaceOutTime"_s,
                .packing = UploadFlow::packingAs<SMEnBehaviourOperateList>,
                .post = PostToServerBehaviourOperInfoWithBody,
                .sendsEmptyList = true})
{
}

QString SMDCUtil::GetAppUniqueID() { return Device::installationId(); }

QString SMDCUtil::GetTempUniqueID() { return Device::freshIdentifier(); }

void SMDCUtil::SetApplicationID(const QString &id)
{
    // Unlike the user's values this one is not written to the defaults here, so it has to be set
    // again after each start.
    shareInstance().m_appid = id;
    UncaughtExceptionHandler::renewIdentity();
}

void SMDCUtil::SetUserID(const QString &id) { keepIdentityValue(BehaviourKeys::userId, id); }

QString SMDCUtil::GetUserID() { return UserDefaults::standard().text(BehaviourKeys::userId); }

void SMDCUtil::SetKQAcount(const QString &account) { keepIdentityValue(BehaviourKeys::account, account); }

QString SMDCUtil::GetKQAcount() { return UserDefaults::standard().text(BehaviourKeys::account); }

void SMDCUtil::SetUserType(const QString &type) { keepIdentityValue(BehaviourKeys::userType, type); }

QString SMDCUtil::GetUserType()
{
    const QString type = UserDefaults::standard().text(BehaviourKeys::userType);
    // Only a null text becomes "0"; an empty one is returned as it is.
    return type.isNull() ? u"0"_s : type;
}

QString SMDCUtil::GetUrlFromIpFileByKey(const QString &method)
{
    // The host is looked up for each call, and the method's name becomes the last part of the
    // path.
    const QString host = Endpoints::propertyList(u"ipFile.plist"_s).value(u"api_host_wtz"_s).toString();
    return Endpoints::address(host + u"/Zenvor.BZQ.WTZ.SV.BehaviourManagerSV.svc/"_s + method);
}

void SMDCUtil::GetBehaviourFrequencyFromServerWith(QObject *context, Answer success, Answer failure)
{
    // This request has no parameters, so its body is an empty JSON object.
    callService(u"GetBehaviourFrequencyNew"_s, u"{}"_s, context, std::move(success), std::move(failure));
}

void SMDCUtil::PostToServerWithInfoBody(const QString &body, QObject *context, Answer success, Answer failure)
{
    // The method's name is general, but what it posts is recorded as a user's login.
    callService(u"RecordUserLogin"_s, body, context, std::move(success), std::move(failure));
}

void SMDCUtil::PostToServerLocationInfoWithBody(const QString &body, QObject *context, Answer success,
                                                Answer failure)
{
    callService(u"RecordUserLocationNew"_s, body, context, std::move(success), std::move(failure));
}

void SMDCUtil::PostToServerBehaviourOperInfoWithBody(const QString &body, QObject *context, Answer success,
                                                     Answer failure)
{
    callService(u"RecordUserBehaviour"_s, body, context, std::move(success), std::move(failure));
}

SMEnBehaviourFrequency SMDCUtil::GetSMEnBehaviourFrequency()
{
    const QVariantMap archive = UserDefaults::standard().value(BehaviourKeys::frequency).toMap();
    // Until a complete frequency has been stored, the usual one applies.
    return SMEnBehaviourFrequency::isIn(archive) ? SMEnBehaviourFrequency::initWithCoder(archive)
                                                 : usualFrequency;
}

void SMDCUtil::SetSMEnBehaviourFrequency(const SMEnBehaviourFrequency &frequency)
{
    UserDefaults::standard().set(BehaviourKeys::frequency, frequency.encodeWithCoder());
}

qsizetype SMDCUtil::GetBehaviourOperateCount()
{
    return behaviourStore().fetch({CDEnBehaviourOperate}).size();
}

// Adds nothing to the count, whatever the name suggests: it returns the number of visits waiting
// before any upload it starts.
qsizetype SMDCUtil::BehaviourOperateCountPLUS1()
{
    const qsizetype count = GetBehaviourOperateCount();
    const qint32 enough = GetSMEnBehaviourFrequency().interfaceFrequency;
    // With a limit of 200, 199 waiting visits stay and the 200th starts the upload. A limit of 0
    // uploads at every call, even with none waiting, and a negative one switches this trigger off.
    if (enough >= 0 && count >= enough) shareInstance().m_visits.upload();
    return count;
}
