#pragma once

#include "platform/accounts/Accounts.h"
#include "platform/server/Theme.h"

namespace platform {

// What a reader may know of a person: a writer of the content files or somebody with an account.
struct Person
{
    QString id;
    QJsonObject facts; // name, sex (0 unset, 1 woman, 2 man), signature, phone, email, birthday, qq, tag

    QString name() const { return facts["name"].toString(); }
};

const QList<Person> &writers();
// The id of a writer or a ready account, by the name that the content files use.
QString personIdOf(const QString &name);
// The person with this id, with what an account changed; nameless when unknown.
Person personOf(const World &world, const QString &userId);
QString photoOf(const World &world, const Person &person);
// The picture of whoever has chosen none. The app shows everybody but women as a man.
QString portraitOf(const Person &person);
// The user who stands for the organisation behind the app.
QString publisherId();

} // namespace platform
