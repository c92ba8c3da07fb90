#include "HDHttpRequest.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUrl>
#include <kit/Log.h>
#include <kit/network/HttpClient.h>
#include <session/Endpoints.h>

namespace {

constexpr double usualTimeOutSeconds = 10;

QJsonValue parsedReply(const QByteArray &body)
{
    const QJsonDocument document = QJsonDocument::fromJson(body);
    if (document.isArray()) return document.array();
    return document.isObject() ? QJsonValue(document.object()) : QJsonValue(QJsonValue::Undefined);
}

QString serviceAddress(const QString &host, QStringView service, const QString &method)
{
    return u"%1/Zenvor.BZQ.%2.svc/%3"_s.arg(Endpoints::base(host), service, method);
}

} // namespace

HDHttpRequest::HDHttpRequest(QObject *context, Complete complete, Failed failed)
    : QObject(context), m_successedBlock(std::move(complete)), m_failedBlock(std::move(failed))
{
    connect(&m_timeOut, &QTimer::timeout, this, [this] {
        qCWarning(moduleLog, "%s failed: no answer in time", qUtf8Printable(objectName()));
        end({});
    });
}

HDHttpRequest *HDHttpRequest::requestWithURL(const QString &address, const std::optional<QJsonObject> &param,
                                             QObject *context, Complete complete, Failed failed,
                                             const QByteArray &method)
{
    auto *call = new HDHttpRequest(context, std::move(complete), std::move(failed));
    call->setObjectName(QUrl(address).fileName());
    call->setTimeOutSeconds(usualTimeOutSeconds);
    HttpRequest request{.method = method,
                        .address = address,
                        .headers = {{"content-type", "application/json; charset=utf-8"}},
                        .timeout = 0, // the call counts the time itself, for that can change on the way
                        .withCredential = true};
    if (param) request.body = QJsonDocument(*param).toJson(QJsonDocument::Indented);
    HttpClient::instance().send(request, call, [call](const HttpReply &reply) { call->end(reply); });
    return call;
}

void HDHttpRequest::setTimeOutSeconds(double seconds) { m_timeOut.start(int(seconds * 1000)); }

void HDHttpRequest::cancel()
{
    m_timeOut.stop();
    HttpClient::instance().cancel(this);
    deleteLater();
}

// A callback may delete the context, and this call with it.
void HDHttpRequest::end(const HttpReply &reply)
{
    const Complete complete = std::move(m_successedBlock);
    const Failed failed = std::move(m_failedBlock);
    cancel();
    if (reply.arrived() && complete) complete(parsedReply(reply.body));
    if (!reply.arrived() && failed) failed();
}

namespace SquareAddress {

QString query(const QString &method) { return serviceAddress(u"square"_s, u"KQS.SV.KQSQueryDataSV", method); }

QString addData(const QString &method) { return serviceAddress(u"square"_s, u"KQS.SV.KQSAddDataSV", method); }

QString onlineUsers(const QString &method)
{
    return serviceAddress(u"sns"_s, u"SNS.SV.AppOnlineUserQuerySV", method);
}

QString user(const QString &method) { return serviceAddress(u"wux"_s, u"WUX.SV.UserSV", method); }

QString growth(const QString &method) { return serviceAddress(u"wdg"_s, u"WDG.SV.UserGrowValueSV", method); }

} // namespace SquareAddress
