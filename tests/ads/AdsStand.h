#pragma once

#include "../session/SessionStand.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QThreadPool>
#include <ads/landing/ZVAdvertisementDetailsViewController.h>
#include <ads/service/ZVAdvertisement.h>
#include <core/doors/Doors.h>
#include <kit/Clock.h>
#include <kit/screens/PhoneWindow.h>

// Advertising on a new phone whose visitor is logged in, beside a platform that offers advertisements. The
// clock stands still.
class AdsStand : public SessionStand
{
public:
    AdsStand()
    {
        Doors::closeAll();
        platform.console("ads on");
        if (!launch()) qFatal("nobody is logged in");
        forget();
        Clock::stopAt(QDateTime::currentDateTime());
        window.setRoot(root);
        window.makeKeyAndVisible();
    }
    ~AdsStand() override
    {
        QThreadPool::globalInstance()->waitForDone(); // pictures on their way into this home
        UserDefaults::standard().synchronize();
        Clock::stopAt({});
    }

    // From now on every fetch gets these records.
    void offer(const QJsonArray &records)
    {
        platform.fail("GetBiddingAD", {platform::Failure::Body, 200, QJsonDocument(records).toJson()});
    }
    QString picture(const QString &scene = "sea-1") const
    {
        return Endpoints::base("file") + "/picture/" + scene + "/320x240.jpg";
    }
    // "0 22 id": what happened, where, and to which advertisement.
    QStringList reports() const
    {
        QStringList all;
        for (const platform::Request &request : platform.requests("ActivateAD"))
            for (const QJsonValue &dto : QJsonDocument::fromJson(request.body)["dtos"].toArray())
                all << u"%1 %2 %3"_s.arg(dto["ActivateType"].toInt())
                           .arg(dto["ProductType"].toInt())
                           .arg(dto["ADId"].toString());
        return all;
    }
    QStringList toasts()
    {
        QStringList texts;
        for (const Hud *hud : window.huds()->huds()) texts << hud->text();
        return texts;
    }
    // The landing page that lies on top of everything, if any.
    ZVAdvertisementDetailsViewController *landingPage() const
    {
        const auto *navigation =
            qobject_cast<NavigationController *>(window.overlays().value(window.overlays().size() - 1));
        return navigation ? qobject_cast<ZVAdvertisementDetailsViewController *>(navigation->root())
                          : nullptr;
    }

    PhoneWindow window;
    ViewController *root = new ViewController;
    ZVAdvertisement *facade = ZVAdvertisement::sharedZVAdvertisement(root);
};
