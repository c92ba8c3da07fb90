#pragma once

#include "Doors.h"

#include <core/records/AdNews.h>

// Advertisements and their pages.
struct AdvertisingDoors : DoorsOf<AdvertisingDoors>
{
    // Advertisements for a place ("1" headline, "22" stream, "23" whole column); one view for the end of an
    // article.
    std::function<void(const QString &place, QObject *context, std::function<void(const QList<AdNews> &)>)>
        advertisements;
    std::function<void(QObject *context, std::function<void(ViewController *)>)> articleAdvertisement;

    std::function<void()> showRedEnvelopeOrLuckyView;
    std::function<void()> showStartAdvertisement; // not when the launch login has used up its time
};
