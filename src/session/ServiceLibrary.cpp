#include "ServiceLibrary.h"

#include "Endpoints.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUrl>
#include <kit/Log.h>
#include <kit/text/Values.h>

QVariantMap ServiceLibrary::getConfigInfo() const { return Endpoints::propertyList(list); }

QString ServiceLibrary::getURLString(const QString &key) const
{
    return getConfigInfo().value(key).toString();
}

QString ServiceLibrary::getURLAddressByKey(const QString &key) const
{
    constexpr auto plainHttp = "http://"_L1;
    QString value = getURLString(key);
    if (value.isEmpty() || value == u"(null)" || value == u"<null>") return {};
    if (!hasWholeAddresses) return Endpoints::address(value);
    if (!value.startsWith(plainHttp, Qt::CaseInsensitive)) return {};
    return value.insert(plainHttp.size(), Endpoints::environment());
}

QJsonValue LibraryReply::json() const
{
    const QJsonDocument document = QJsonDocument::fromJson(bytes);
    if (document.isObject()) return document.object();
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(QJsonValue::Undefined);
}

std::optional<qint64> LibraryReply::code(QStringView name) const
{
    const QJsonValue member = object().value(name);
    bool isNumber = false;
    const qint64 number = Values::text(member).toLongLong(&isNumber);
    return isNumber && !member.isBool() ? std::optional(number) : std::nullopt;
}

QString LibraryReply::message() const { return Values::text(object().value(u"Message")); }

void LibraryCall::send(QObject *receiver, LibraryAnswer answer) const
{
    if (address.isEmpty()) {
        qCWarning(moduleLog, "a call was not sent: its service has no address");
        QMetaObject::invokeMethod(
            receiver, [answer = std::move(answer)] { answer({}); }, Qt::QueuedConnection);
        return;
    }
    HttpRequest request{.address = QUrl(address).toString(QUrl::FullyEncoded),
                        .timeout = timeout,
                        .withCredential = withCredential,
                        .once = once};
    if (withCredential) request.headers = {{"ApplicationContext", {}}};
    request.headers += HttpHeaders{{"Content-Type", "application/json; charset=utf-8"}} + headers;
    if (!body.isEmpty()) request.body = body.toUtf8();
    HttpClient::instance().send(
        request, receiver, [accepts = accepts, answer = std::move(answer)](const HttpReply &reply) {
            const bool isAccepted = accepts == Accepts::AnyStatus || reply.status == 200;
            answer({reply.status, isAccepted ? reply.body : QByteArray()});
        });
}
