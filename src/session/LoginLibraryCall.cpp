#include "LoginLibraryCall.h"

#include "FileUtil.h"

#include <QJsonDocument>
#include <QUrl>
#include <kit/network/HttpClient.h>
#include <kit/text/Values.h>

bool LoginLibraryReply::isSuccess() const { return Values::flag(json.value(u"IsSuccess"_s)); }

QString LoginLibraryReply::message() const { return Values::text(json.value(u"Message"_s), {}); }

QString LoginLibraryReply::loginUserId() const
{
    const QJsonObject context = json.value(u"ContextDTO"_s).toObject();
    return Values::text(context.value(u"LoginUserID"_s));
}

void LoginLibraryCall::send(QObject *receiver, std::function<void(const LoginLibraryReply &)> answer) const
{
    const QString place = key.contains(u"://"_s) ? key : FileUtil::getURLAddressByKey(key);
    HttpRequest request;
    request.address = QUrl(place).toString(QUrl::FullyEncoded);
    request.headers = {{"ApplicationContext", {}}, {"Content-Type", "application/json; charset=utf-8"}};
    if (!withCredential) request.headers.removeFirst();
    request.body = body.toUtf8();
    request.timeout = timeout;
    request.withCredential = withCredential;
    HttpClient::instance().send(request, receiver, [answer = std::move(answer)](const HttpReply &reply) {
        answer({reply.status, QString::fromUtf8(reply.body), QJsonDocument::fromJson(reply.body).object()});
    });
}
