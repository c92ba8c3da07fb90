#pragma once

#include <QColor>
#include <QUrl>
#include <core/records/AdNews.h>
#include <functional>

class PhoneWindow;
class QObject;
class ViewController;

// What stands behind `AdvertisingDoors`: the facade, asked for the session's reader and in the app's colour.
namespace AppAdvertising {

void layStartCover(PhoneWindow *window, const QUrl &startPicture);
void showRedEnvelopeOrLuckyView();
void showStartAdvertisement();

void advertisements(const QString &place, QObject *context,
                    std::function<void(const QList<AdNews> &)> answer);
void articleAdvertisement(QObject *context, std::function<void(ViewController *)> answer);
void advertisementShown(const QString &place, const QString &id);
void openAdvertisement(const QString &place, const AdNews &offer);

void landingPage(const QString &address, const QString &title, const QColor &color);
void wallet(const QString &messageId, const QColor &color);

} // namespace AppAdvertising
