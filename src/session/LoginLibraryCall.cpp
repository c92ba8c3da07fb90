#include "LoginLibraryCall.h"

#include "FileUtil.h"
#include "ServiceLibrary.h"

#include <kit/text/Values.h>

bool LoginLibraryReply::isSuccess() const { return Values::flag(json.value(u"IsSuccess"_s)); }

bool LoginLibraryReply::isRefusal() const
{
    return status == 200 && json.contains(u"IsSuccess"_s) && !isSuccess();
}

QString LoginLibraryReply::message() const { return Values::text(json.value(u"Message"_s), {}); }

QString LoginLibraryReply::loginUserId() const
{
    const QJsonObject context = json.value(u"ContextDTO"_s).toObject();
    return Values::text(context.value(u"LoginUserID"_s));
}

void LoginLibraryCall::send(QObject *receiver, std::function<void(const LoginLibraryReply &)> answer) const
{
    const QString address = key.contains(u"://"_s) ? key : FileUtil::getURLAddressByKey(key);
    const LibraryCall call{address, body, timeout, LibraryCall::Accepts::AnyStatus, withCredential};
    call.send(receiver, [answer = std::move(answer)](const LibraryReply &reply) {
        answer({reply.status, reply.text(), reply.object()});
    });
}
