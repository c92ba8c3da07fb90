#pragma once

#include <QList>
#include <chat/store/ChatRecords.h>
#include <functional>

class QObject;

// The people who are online near the phone. Each gets a record, so that a tap can open a conversation.
namespace NearbyPeople {

struct Answer
{
    enum Outcome {
        Found,
        NothingNew, // the service has no list to give
        Failed,
        Overtaken, // another reader has come meanwhile
    };

    Outcome outcome;
    QList<SMEncUser> people = {}; // without the reader; saved
};

// What a person without a name is called when the record is made.
using Naming = std::function<QString(const QString &userId)>;

void ask(Naming nameOfNew, QObject *context, std::function<void(const Answer &)> done);

} // namespace NearbyPeople
