/*
 * Reads the hosts of a group from the service's answer; an answer without readable records reaches
 * the callback as nullopt, which differs from an empty list.
 */
#include "GroupHost.h"

#include <chat/services/ChatServices.h>
#include <core/records/Records.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

GroupHost GroupHost::from(const QJsonValue &host)
{
    constexpr qsizetype longestName = 100; // it goes into the field when he is mentioned
    // The name alone is cut; the id stays whole, since mentions and private conversations go by
    // it.
    return {Values::text(host[u"UserId"]), TextCut::left(Values::text(host[u"UserName"]), longestName),
            Values::text(host[u"Icon"], {})};
}

void GroupHost::load(const QString &groupId, QObject *context,
                     std::function<void(const std::optional<QList<GroupHost>> &)> done)
{
    ChatServices::groupHosts(groupId, context, [done = std::move(done)](const ChatReply &reply) {
        const auto records = reply.records(u"UserId");
        done(records ? std::optional(recordList<GroupHost>(*records)) : std::nullopt);
    });
}
