#pragma once

#include "../session/SessionStand.h"
#include "Phone.h"

#include <QJsonObject>
#include <QThreadPool>
#include <behaviour/SMCoreDataUtil.h>
#include <behaviour/SMDCUtil.h>
#include <behaviour/SMDataCollectionApi.h>
#include <kit/device/AppState.h>
#include <platform/behaviour/Unpacking.h>

// The collection on a new phone whose app is not in front, beside a platform of its own.
class BehaviourStand : public SessionStand
{
public:
    BehaviourStand() { AppState::pretend(AppState::State::Background); }
    ~BehaviourStand() override
    {
        SMDataCollectionApi::forgetInstance();
        SMDCUtil::forgetInstance();
        SMCoreDataUtil::forgetInstance();
        Clock::stopAt({});
        Location::setPermission(Location::Permission::Always);
    }

    // Waits until the first mission has been begun.
    bool start(const QString &version = "1.0")
    {
        UserDefaults::standard().synchronize();
        UserDefaults::standard().reload();
        platform.forgetRequests();
        SMDataCollectionApi::InitDataCollectionCenterWithAppID("app", version);
        return isQuiet();
    }
    // Whatever was under way has had its answer: two later requests have had theirs.
    bool isQuiet()
    {
        for (int turn = 0; turn < 2; ++turn) {
            QThreadPool::globalInstance()->waitForDone();
            bool found = false, answered = false;
            QObject waiting;
            Reachability::instance().renew(Endpoints::host("api_host_wtz"), &waiting,
                                           [&](bool) { found = true; });
            if (!Phone::waitFor([&] { return found; })) return false;
            const auto done = [&](const HttpReply &) { answered = true; };
            SMDCUtil::GetBehaviourFrequencyFromServerWith(&waiting, done, done);
            if (!Phone::waitFor([&] { return answered; })) return false;
        }
        return true;
    }

    static void logIn(const QString &account, const QVariant &type = "0")
    {
        NotificationCenter::instance().post(
            Notifications::loginIn, {},
            {{"ContextDTO", QVariantMap{{"LoginUserID", "id of " + account}, {"SessionID", "secret"}}},
             {"UserAccount", account},
             {"AccountType", type},
             {"CurrentNetStatus", "WiFi"}});
    }
    static qsizetype waiting(const QString &entity) { return behaviourStore().fetch({entity}).size(); }

    // The uploads of sessions that have this part, each as its list.
    QList<QJsonArray> sessionsWith(const QByteArray &part) const
    {
        QList<QJsonArray> lists;
        for (const platform::Request &request : platform.requests("RecordUserLogin")) {
            const auto upload =
                platform::Unpacked::from(request.body, "behaviourSessions", "BehaviourSessionDTO");
            if (upload.text.contains(part)) lists += upload.records;
        }
        return lists;
    }
    QList<QJsonArray> crashes() const { return sessionsWith("\"SessionType\" : 1"); }
    // One member of every record in each upload: "a b|c".
    static QString told(const QList<QJsonArray> &uploads, const QString &part, const QString &member)
    {
        QStringList all;
        for (const QJsonArray &upload : uploads) {
            QStringList values;
            for (const QJsonValue record : upload)
                values += (part.isEmpty() ? record : record[part])[member].toString();
            all += values.join(' ');
        }
        return all.join('|');
    }
};
