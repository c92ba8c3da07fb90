#include "platform/accounts/People.h"

#include <QJsonArray>

namespace platform {

const QList<Person> &writers()
{
    static const QList<Person> all = [] {
        QList<Person> people;
        for (const QJsonValue person : contentFile("content/people")["writers"].toArray())
            people << Person{idOf("person " + person["name"].toString()), person.toObject()};
        return people;
    }();
    return all;
}

const Person &writerOf(const Item &item) { return writers()[item.number % writers().size()]; }

Person personOf(const World &world, const QString &userId)
{
    for (const Person &writer : writers())
        if (writer.id == userId) return writer;
    return {userId, world.store.object("profiles", userId)};
}

QString photoOf(const World &world, const Person &person)
{
    if (person.facts.contains("photo")) return world.address("file", person.facts["photo"].toString());
    return person.name().isEmpty() ? QString() : world.picture("face-" + person.id.left(8), 160, 160);
}

QString publisherId() { return contentFile("content/people")["publisher"].toString(); }

void settleAccounts(World &world)
{
    for (const QJsonValue ready : contentFile("content/people")["accounts"].toArray()) {
        const QString userId = ready["id"].toString(idOf("person " + ready["name"].toString()));
        if (!world.accounts.account(userId).isEmpty()) continue;
        world.accounts.create({{"UserId", userId},
                               {"Name", ready["login"]},
                               {"Phone", ready["phone"]},
                               {"Email", ready["email"]},
                               {"Questions", ready["questions"]},
                               {"Groups", ready["groups"]}},
                              ready["password"].toString());
        if (ready["tradePassword"].isString())
            world.accounts.setPassword(userId, ready["tradePassword"].toString(), "TradePassword");
        world.store.put("profiles", userId, ready["profile"]);
    }
}

} // namespace platform
