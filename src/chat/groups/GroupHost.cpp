#include "GroupHost.h"

#include <chat/services/ChatServices.h>
#include <core/records/Records.h>
#include <kit/text/Values.h>

GroupHost GroupHost::from(const QJsonValue &host)
{
    return {Values::text(host[u"UserId"]), Values::text(host[u"UserName"]), Values::text(host[u"Icon"], {})};
}

void GroupHost::load(const QString &groupId, QObject *context,
                     std::function<void(const std::optional<QList<GroupHost>> &)> done)
{
    ChatServices::groupHosts(groupId, context, [done = std::move(done)](const ChatReply &reply) {
        const auto records = reply.records(u"UserId");
        done(records ? std::optional(recordList<GroupHost>(*records)) : std::nullopt);
    });
}
