/*
 * Loads the offers from the content file once and serves them by key, by id or in turn for a
 * place. The list does not change after construction, so the pointers from withKey and withId stay
 * good as long as the Offers object lives.
 */
#include "platform/ads/Offers.h"

#include "platform/server/Resources.h"
#include "platform/server/Values.h"
#include "platform/server/World.h"

#include <QJsonArray>
#include <QJsonObject>

namespace platform {

QString Offer::id() const { return idOf("advertisement " + key); }

QSize Offer::pictureSize() const
{
    static const QHash<int, QSize> sizes{
        {0, {640, 868}}, {1, {640, 300}}, {2, {120, 120}}, {22, {480, 360}}, {23, {888, 198}}};
    // A place missing from the table gives a default QSize, which is invalid with -1 for both
    // sides.
    return sizes.value(place);
}

QString Offer::pictureAddress(const World &world) const
{
    const bool isSmall = place == 2 || place == 22; // too small for words
    return isSmall ? world.picture(scene, pictureSize().width(), pictureSize().height())
                   : world.address("wqv", "/poster/" + key + ".jpg");
}

QString Offer::pageAddress(const World &world) const
{
    return page.isEmpty() ? QString() : world.address("partner", "/offer/" + key);
}

Offers::Offers()
{
    // The values follow the order of the fields in Offer, so a new field there needs its value at
    // the same position here.
    for (const QJsonValue &it : contentFile("ads/offers").toArray())
        m_all.append({it["key"].toString(), it["place"].toInt(), it["name"].toString(),
                      it["content"].toString(), it["scene"].toString(), it["public"].toBool(),
                      it["leads"].toString(), it["page"].toString(), it["offer"].toString()});
}

const Offer *Offers::withKey(const QString &key) const
{
    const auto found = std::ranges::find(m_all, key, &Offer::key);
    return found == m_all.end() ? nullptr : &*found;
}

const Offer *Offers::withId(const QString &id) const
{
    const auto found = std::ranges::find(m_all, id, &Offer::id);
    return found == m_all.end() ? nullptr : &*found;
}

// The counter of a place runs on between calls: of three offers, two calls for two give the first
// and second, then the third and first. At most as many as the place has are chosen, so no offer
// comes twice in one answer, and an empty place never reaches the division.
QList<Offer> Offers::next(int place, qint64 count)
{
    QList<Offer> ofPlace = areOn ? m_all : QList<Offer>(), chosen;
    ofPlace.removeIf([place](const Offer &offer) { return offer.place != place; });
    while (chosen.size() < qMin<qint64>(count, ofPlace.size()))
        chosen.append(ofPlace[m_turns[place]++ % ofPlace.size()]);
    return chosen;
}

} // namespace platform
