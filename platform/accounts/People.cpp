#include "platform/accounts/People.h"

#include <QJsonArray>

namespace platform {

const QList<Person> &writers()
{
    static const QList<Person> all = [] {
        QList<Person> people;
        for (const QJsonValue person : contentFile("accounts/people")["writers"].toArray())
            people << Person{personIdOf(person["name"].toString()), person.toObject()};
        return people;
    }();
    return all;
}

QString personIdOf(const QString &name)
{
    static const QJsonArray ready = contentFile("accounts/people")["accounts"].toArray();
    for (const QJsonValue account : ready)
        if (account["name"].toString() == name && account["id"].isString()) return account["id"].toString();
    return idOf("person " + name);
}

Person personOf(const World &world, const QString &userId)
{
    for (const Person &writer : writers())
        if (writer.id == userId) return writer;
    return {userId, world.store.object("profiles", userId)};
}

QString photoOf(const World &world, const Person &person)
{
    if (person.facts.contains("photo")) return world.address("file", person.facts["photo"].toString());
    return person.name().isEmpty() ? QString() : world.picture(portraitOf(person), 160, 160);
}

QString portraitOf(const Person &person)
{
    constexpr int woman = 1;
    return (person.facts["sex"].toInt() == woman ? "woman-" : "man-") + person.id.left(8);
}

QString publisherId() { return contentFile("accounts/people")["publisher"].toString(); }

} // namespace platform
