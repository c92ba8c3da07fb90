#include "LoginLibraryCall.h"

#include "FileUtil.h"

#include <QJsonDocument>
#include <QUrl>
#include <kit/HttpClient.h>
#include <kit/Values.h>

bool LoginLibraryReply::isSuccess() const { return Values::flag(json.value(QStringLiteral("IsSuccess"))); }

QString LoginLibraryReply::message() const { return Values::text(json.value(QStringLiteral("Message")), {}); }

QString LoginLibraryReply::loginUserId() const
{
    const QJsonObject context = json.value(QStringLiteral("ContextDTO")).toObject();
    return Values::text(context.value(QStringLiteral("LoginUserID")));
}

void LoginLibraryCall::send(QObject *receiver, std::function<void(const LoginLibraryReply &)> answer) const
{
    const QString place = key.contains(QStringLiteral("://")) ? key : FileUtil::getURLAddressByKey(key);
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
