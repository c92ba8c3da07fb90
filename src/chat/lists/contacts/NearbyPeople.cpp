/*
 * Asks the service for people nearby and turns the reply into saved conversation records. The
 * reader is noted when the question is asked and compared when the answer comes, before any record
 * is touched. Each call of `done` carries one outcome, and only Found brings people.
 */
#include "NearbyPeople.h"

#include <QJsonArray>
#include <chat/services/ChatServices.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/text/Values.h>

namespace NearbyPeople {

namespace {

SMEncUser recordOf(const QJsonValue &person, const Naming &nameOfNew)
{
    const auto text = [&](QStringView key) { return Values::text(person[key], {}); };
    return Conversations::peer({text(u"uId"), text(u"appId")}, [&](SMEncUser &user, bool isNew) {
        // A new record without a name gets one from the caller's naming; a known one falls back to
        // the common name for nameless users.
        user.userName =
            Values::text(person[u"uName"], isNew ? nameOfNew(user.userId) : ChatOwner::namelessUser());
        user.userPhoto = text(u"uIcon");
        user.userSex = text(u"uSex");
        user.userPosition = text(u"dis");
    });
}

QList<SMEncUser> recordsOf(const QJsonArray &people, const Naming &nameOfNew)
{
    const QString reader = ChatOwner::userId();
    QList<SMEncUser> records;
    for (const QJsonValue &person : people) {
        if (Values::text(person[u"uId"]) != reader) records << recordOf(person, nameOfNew);
    }
    // One save after the loop covers all the records filled in it.
    chatStore().saveContext();
    return records;
}

} // namespace

void ask(Naming nameOfNew, QObject *context, std::function<void(const Answer &)> done)
{
    ChatServices::nearbyPeople(context, [=, reader = ChatOwner::userId()](const ChatReply &reply) {
        if (reader != ChatOwner::userId()) return done({Answer::Overtaken});
        const auto people = reply.records(u"uId");
        // A reply without usable records is a failure. This is tested first, so a null content
        // counts as nothing new only in a reply that passed.
        if (!people) return done({Answer::Failed});
        if (reply.content().isNull()) return done({Answer::NothingNew});
        done({Answer::Found, recordsOf(*people, nameOfNew)});
    });
}

} // namespace NearbyPeople
