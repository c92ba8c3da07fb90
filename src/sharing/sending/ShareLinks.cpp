/*
 * Obtains the link under which something is shared. forTarget asks the share service and, if that
 * gives nothing, the shortener; if both fail the answer is empty, and the caller can use
 * sayNoLink. forSquare falls back on the redirection address, so its answer is never empty. Links
 * are kept in m_known under keys that depend on m_memory, and a kept one is answered before the
 * call returns.
 */
#include "ShareLinks.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <core/service/NetEngine.h>
#include <kit/device/Device.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/WebAddress.h>
#include <kit/text/Base64.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>

namespace {

constexpr int statusOk = 200;

QString shareHost() { return Endpoints::base(u"api_host_share"_s); }

QString redirection(const QString &longUrl)
{
    return shareHost() + u"/s?link="_s + BASE64::base64Encode(longUrl.toUtf8());
}

QString webAddressIn(const QJsonValue &value)
{
    const QUrl address(value.toString(), QUrl::StrictMode);
    // Strict parsing rejects malformed text, and a value that is not a string counts as empty and
    // fails too. The text is returned as it came, not as QUrl would write it.
    return WebAddress::isWeb(address) && !address.host().isEmpty() ? value.toString() : QString();
}

QString shareLinkIn(const BSAPIResponse &response)
{
    const QJsonValue &reply = response.jsonResponse;
    const bool isGiven = response.resStatusCode == statusOk && Values::integer(reply[u"Code"]) == 0;
    return isGiven ? webAddressIn(reply[u"Content"]) : QString();
}

JsonText shareUrlBody(const QString &targetKey, const ShareLinks::Subject &subject)
{
    return JsonText().add("param", JsonText()
                                       .add("ClientType", "2")
                                       .add("ShareTo", targetKey)
                                       .add("UserId", subject.userId)
                                       .add("AppId", NetEngine::appId())
                                       .add("LocationId", Device::installationId())
                                       .add("Url", subject.longUrl)
                                       .add("Content", subject.content));
}

} // namespace

void ShareLinks::forTarget(const QString &targetKey, const Subject &subject, QObject *context,
                           Answer answer) const
{
    // Captures a copy, not this, so the fallback does not need the original object; the copy's
    // m_known points to the same store.
    shareLink(targetKey, subject, context, [*this, targetKey, subject, context, answer](const QString &link) {
        link.isEmpty() ? shortLink(targetKey, subject.longUrl, context, answer) : answer(link);
    });
}

void ShareLinks::forSquare(const Subject &subject, QObject *context, Answer answer) const
{
    shareLink(u"square"_s, subject, context, [longUrl = subject.longUrl, answer](const QString &link) {
        answer(link.isEmpty() ? redirection(longUrl) : link);
    });
}

void ShareLinks::shareLink(const QString &targetKey, const Subject &subject, QObject *context,
                           Answer answer) const
{
    if (m_known->shareLinks.contains(targetKey)) return answer(m_known->shareLinks.value(targetKey));
    const auto answered = [*this, targetKey, answer](const BSAPIResponse &response) {
        const QString link = shareLinkIn(response);
        // Kept by target alone, though the request also carries address, text and user: with
        // ByTarget a later subject for the same target gets the first link. With ByAddress nothing
        // is kept here, and each call asks anew.
        if (!link.isEmpty() && m_memory == Memory::ByTarget) m_known->shareLinks.insert(targetKey, link);
        answer(link);
    };
    NetEngine::sharedInstance()->request(shareHost() + u"/zenvor.BZQ.SNS.SV.ShareSV.svc"_s, u"ShareURL"_s,
                                         shareUrlBody(targetKey, subject), context, answered);
}

void ShareLinks::shortLink(const QString &targetKey, const QString &longUrl, QObject *context,
                           Answer answer) const
{
    // With ByAddress two articles sent to one target get separate keys: the target key, a space
    // and the address.
    const QString key = m_memory == Memory::ByTarget ? targetKey : targetKey + u' ' + longUrl;
    if (m_known->shortLinks.contains(key)) return answer(m_known->shortLinks.value(key));
    const auto answered = [known = m_known, key, answer](const BSAPIResponse &response) {
        const QString link = shortLinkIn(response);
        if (!link.isEmpty()) known->shortLinks.insert(key, link);
        answer(link);
    };
    NetEngine::sharedInstance()->shortUrlGenForAddress(redirection(longUrl), context, answered);
}

// The reply is a bare JSON text, which Qt reads only within a list.
QString ShareLinks::shortLinkIn(const BSAPIResponse &response)
{
    // An empty or malformed reply gives a list without values, and two values with a comma between
    // them a list of two; both end as no link.
    const QJsonArray values = QJsonDocument::fromJson('[' + response.dataResponse + ']').array();
    return response.resStatusCode == statusOk && values.size() == 1 ? webAddressIn(values.first())
                                                                    : QString();
}

void ShareLinks::sayNoLink() { Alert::show(u"提示"_s, u"非常抱歉，分享失败，谢谢！"_s, {u"确定"_s}); }
