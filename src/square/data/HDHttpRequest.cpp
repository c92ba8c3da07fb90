/*
 * Runs one JSON call and sorts what comes back into an answer or a failure. requestWithURL builds
 * the call, starts its clock and hands it to the HttpClient; the reply passes through read, which
 * parses it on the spot or in the background, to end, which measures it against what the caller
 * was due. A timeout goes to end as well, so one place picks the callback. The functions at the
 * bottom only put service addresses together.
 */
#include "HDHttpRequest.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUrl>
#include <kit/Background.h>
#include <kit/Log.h>
#include <kit/network/HttpClient.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>

namespace {

constexpr double usualTimeOutSeconds = 10;

// An empty body stands for null, and anything that is no JSON is undefined.
QJsonValue parsedReply(const QByteArray &body)
{
    // A bare value such as 5 is neither an array nor an object here, so it ends as undefined.
    const QJsonDocument document = QJsonDocument::fromJson(body);
    const QByteArray text = body.trimmed();
    if (document.isArray()) return document.array();
    if (document.isObject()) return document.object();
    return text.isEmpty() || text == "null" ? QJsonValue::Null : QJsonValue::Undefined;
}

// toObject makes an empty object of an array or null, so any reply can be asked; without the field
// IsSuccess it is no refusal.
bool isRefusal(const QJsonValue &reply)
{
    return reply.toObject().contains(u"IsSuccess") && !Values::flag(reply[u"IsSuccess"]);
}

// An error can be an object like any other, but holds at most a message.
bool holdsSomething(const QJsonValue &answer)
{
    QJsonObject fields = answer.toObject();
    fields.remove(u"Message");
    return !fields.isEmpty();
}

// With an error's status, only a refusal has words for the reader.
QJsonValue answerIn(const HttpReply &reply)
{
    const QJsonValue answer = parsedReply(reply.body);
    // With status 500, {"IsSuccess":false} is kept, while {"Message":"x"} becomes undefined.
    return reply.succeeded() || isRefusal(answer) ? answer : QJsonValue::Undefined;
}

bool isDue(const QJsonValue &answer, HDHttpRequest::Due due)
{
    // Undefined has to go first: it is no object either, and would pass as a list below.
    if (answer.isUndefined() || isRefusal(answer)) return false;
    if (due == HDHttpRequest::List) return !answer.isObject();
    return due == HDHttpRequest::Anything || holdsSomething(answer);
}

QString serviceAddress(const QString &host, QStringView service, const QString &method)
{
    return u"%1/Zenvor.BZQ.%2.svc/%3"_s.arg(Endpoints::base(host), service, method);
}

} // namespace

HDHttpRequest::HDHttpRequest(QObject *context, Complete complete, Failed failed, Due due)
    : QObject(context), m_successedBlock(std::move(complete)), m_failedBlock(std::move(failed)), m_due(due)
{
    connect(&m_timeOut, &QTimer::timeout, this, [this] {
        qCWarning(moduleLog, "%s failed: no answer in time", qUtf8Printable(objectName()));
        end(QJsonValue::Undefined, false);
    });
}

HDHttpRequest *HDHttpRequest::requestWithURL(const QString &address, const std::optional<QJsonObject> &param,
                                             QObject *context, Complete complete, Failed failed, Due due)
{
    auto *call = new HDHttpRequest(context, std::move(complete), std::move(failed), due);
    // The last part of the path, such as GetHotTopic, names the call in the log.
    call->setObjectName(QUrl(address).fileName());
    call->setTimeOutSeconds(usualTimeOutSeconds);
    HttpRequest request{.address = address,
                        .headers = {{"content-type", "application/json; charset=utf-8"}},
                        .timeout = 0, // the call counts the time itself, for that can change on the way
                        .withCredential = true};
    if (param) request.body = QJsonDocument(*param).toJson(QJsonDocument::Indented);
    HttpClient::instance().send(request, call, [call](const HttpReply &reply) { call->read(reply); });
    return call;
}

void HDHttpRequest::setTimeOutSeconds(double seconds) { m_timeOut.start(int(seconds * 1000)); }

// Deletion waits for the event loop, since end calls this while the timer's signal or the client's
// callback is still running in this object.
void HDHttpRequest::cancel()
{
    m_successedBlock = {};
    m_failedBlock = {};
    m_timeOut.stop();
    HttpClient::instance().cancel(this);
    deleteLater();
}

// People may have written any length of text, and a long answer takes long to read.
void HDHttpRequest::read(const HttpReply &reply)
{
    constexpr qsizetype longAnswer = 200'000; // bytes
    // Parsing does not count against the time.
    m_timeOut.stop();
    if (reply.body.size() < longAnswer) return end(answerIn(reply), reply.arrived());
    // The job takes its own copy of the reply, for the reference may not outlive this function.
    inBackground([reply] { return answerIn(reply); }, this,
                 [this](const QJsonValue &answer) { end(answer, true); });
}

// A callback may delete the context, and this call with it.
void HDHttpRequest::end(const QJsonValue &answer, bool hasArrived)
{
    // The callbacks and the verdict are taken out before cancel clears the members; after it, no
    // member is touched.
    const Complete complete = std::move(m_successedBlock);
    const Failed failed = std::move(m_failedBlock);
    const bool isAnswered = m_due == Outcome ? hasArrived : isDue(answer, m_due);
    cancel();
    if (isAnswered && complete) complete(answer);
    if (!isAnswered && failed) failed();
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
