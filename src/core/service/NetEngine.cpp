/*
 * Sends service calls through the shared HTTP client and hands each outcome to the caller's
 * callback. request() and requestOnce() build an address and go through call(), which sets the
 * headers; sendFormRequestWithDictionary() sets its own, and all meet in send(). There a call gets
 * a number and an entry in m_requests, which finished() removes once transferEnded() has filled
 * the response. cancelRequestInDelegate() removes entries early, without a callback.
 */
#include "NetEngine.h"

#include <core/state/UserControl.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>

namespace {

QString testHost() { return Endpoints::host(u"net"_s); }

} // namespace

bool APIRequest::isReachable() { return Reachability::instance().isReachable(testHost()); }

NetEngine *NetEngine::sharedInstance()
{
    static NetEngine engine;
    return &engine;
}

int NetEngine::isExistenceNetwork()
{
    switch (Reachability::instance().status(testHost())) {
    case Reachability::Status::NotReachable:
        return 1;
    case Reachability::Status::Cellular:
        return 2;
    // Whatever is neither unreachable nor cellular counts as 3.
    default:
        return 3;
    }
}

int NetEngine::request(const QString &baseUrl, const QString &function, const Body &params, QObject *del,
                       Callback sel)
{
    return call({.address = baseUrl + u'/' + function}, params, del, std::move(sel));
}

int NetEngine::requestOnce(const QString &baseUrl, const QString &function, const Body &params, QObject *del,
                           Callback sel)
{
    // The once flag is the sole difference from request().
    return call({.address = baseUrl + u'/' + function, .once = true}, params, del, std::move(sel));
}

int NetEngine::call(HttpRequest request, const Body &params, QObject *del, Callback sel)
{
    HttpClient::instance().setUserAgent("zenvornews");
    request.headers = {{"Content-Type", "application/json; charset=utf-8"}, {"ApplicationContext", {}}};
    return send(std::move(request), params, del, std::move(sel));
}

int NetEngine::sendFormRequestWithDictionary(const Body &params, const QString &url, QObject *del,
                                             Callback sel)
{
    HttpRequest request;
    request.address = url;
    request.headers = {{"Content-Type", "application/json"}, {"ApplicationContext", {}}};
    return send(std::move(request), params, del, std::move(sel));
}

int NetEngine::send(HttpRequest request, const Body &params, QObject *del, Callback sel)
{
    auto *pending = new APIRequest;
    pending->setParent(this);
    pending->tagNum = ++m_lastNumber;
    pending->controllerdDel = del;
    pending->controllerSel = std::move(sel);
    // Entered before the send, so that finished() finds the entry however soon the transfer ends.
    m_requests.insert(pending->tagNum, pending);
    request.withCredential = true;
    // Without params no body is set; a JsonText with no members still sets one.
    if (params) request.body = params->utf8();
    HttpClient::instance().send(request, pending,
                                [this, pending](const HttpReply &reply) { transferEnded(pending, reply); });
    return pending->tagNum;
}

void NetEngine::transferEnded(APIRequest *request, const HttpReply &reply)
{
    BSAPIResponse &response = request->response;
    if (reply.arrived()) {
        response.resStatusCode = reply.status;
        response.seqNum = request->tagNum;
        response.read(reply.body);
        // Must follow read(), because refuse() goes by the return code that read() has set.
        if (!reply.succeeded()) response.refuse();
        return finished(request);
    }
    // No reply came, so the host is tested anew before the failure gets its name. The status and
    // sequence number stay 0 on this path.
    Reachability::instance().renew(testHost(), request, [this, request](bool) {
        request->response.fail(APIRequest::isReachable() ? BSAPIResponse::LoadFailed
                                                         : BSAPIResponse::NoNetwork);
        finished(request);
    });
}

void NetEngine::finished(APIRequest *request)
{
    // Leaves the table before the callback runs, so a callback that calls
    // cancelRequestInDelegate() cannot delete the request whose response it is reading.
    // deleteLater() keeps that response alive meanwhile.
    m_requests.remove(request->tagNum);
    request->deleteLater();
    // The QPointer turns null when the asker is destroyed; then, as with a null del, the callback
    // is skipped.
    if (request->controllerdDel && request->controllerSel) request->controllerSel(request->response);
}

void NetEngine::cancelRequestInDelegate(QObject *del)
{
    // A copy of the values, since take() changes the table during the loop.
    const auto requests = m_requests.values();
    for (APIRequest *request : requests)
        if (request->controllerdDel == del) delete m_requests.take(request->tagNum);
}

QString NetEngine::appId() { return Bundle::infoText(Bundle::appId); }
QString NetEngine::packageId() { return Bundle::infoText(u"PACKID"_s); }
QString NetEngine::subId() { return Bundle::infoText(Bundle::subId); }
bool NetEngine::auditStatus() { return Values::flag(Bundle::info(u"AuditStatus"_s)); }
QString NetEngine::userId() { return UserControl::userId(); }
