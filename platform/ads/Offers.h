#pragma once

#include <QHash>
#include <QList>
#include <QSize>
#include <QStringList>

namespace platform {

class World;

// One advertisement of a local firm or cause.
struct Offer
{
    QString id() const;
    // In pixels, as its place shows it.
    QSize pictureSize() const;
    QString pictureAddress(const World &world) const;
    // Its firm's own page; empty when there is none.
    QString pageAddress(const World &world) const;

    QString key;
    int place = 0;
    QString name, content;
    QString scene;
    bool isPublic = false;
    QString leads;       // "shop" or "envelope", in place of its firm's page
    QString page, offer; // the words of that page
};

// What the advertising service has to offer, and what it was told of it.
class Offers
{
public:
    Offers();

    const Offer *withKey(const QString &key) const;
    const Offer *withId(const QString &id) const;
    // The offers of a place take turns. None while the service is turned off.
    QList<Offer> next(int place, qint64 count);

    bool areOn = false;
    QStringList lastReports; // newest first

private:
    QList<Offer> m_all;
    QHash<int, qsizetype> m_turns;
};

} // namespace platform
