#include "OrderUpdate.h"

#include <kit/text/JsonText.h>

QString OrderUpdate::body() const
{
    return JsonText::filled(uR"({"appId":"%@","state":"%@","orderId":"%@","userId":"%@","payment":"%@"})"_s,
                            {appId, u"1"_s, orderId, userId, QString::number(int(payment))});
}

QString OrderUpdate::failureIn(const LibraryReply &reply)
{
    const std::optional<qint64> code = reply.code(u"ResultCode");
    const QString message = reply.message();
    if (code == 0 || (code && message == u"订单状态无法支付")) return {};
    const bool isSilent = message.isEmpty() || message == u"(null)" || message == u"<null>";
    return code && !isSilent ? message : requestFailed();
}
