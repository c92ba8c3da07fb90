/*
 * Sorts returning addresses by their first letters and hands the sharing ones to ShareClients with
 * the app they belong to. openURL also looks for a payment result, which alipayResult reads,
 * saysSuccess checks and noteAlipayReturn stores. Nothing is kept here between calls.
 */
#include "UrlReturns.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>
#include <core/state/Notifications.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <sharing/sending/ShareSDK.h>

namespace {

using ShareClients::App;

struct AlipayResult
{
    qint64 statusCode;
    QString text;
};

bool handleShareReturn(App app, const QString &address)
{
    return ShareClients::handleOpenURL(app, address, ShareSDK::shareInstance());
}

// The query is a percent-encoded object: {"statusCode": 9000, "result": "…&success=\"true\"&…"}.
std::optional<AlipayResult> alipayResult(const QString &address)
{
    static const QRegularExpression form(uR"(^[^:/?#]+://safepay(?:/[^?#]*)?\?([^#]*))"_s);
    // An address of another form captures nothing, which parses to an empty object and so ends as
    // no result.
    const QByteArray query = QByteArray::fromPercentEncoding(form.match(address).captured(1).toUtf8());
    const QJsonObject result = QJsonDocument::fromJson(query).object();
    if (!result.contains(u"statusCode")) return {};
    return AlipayResult{Values::integer(result.value(u"statusCode")), Values::text(result.value(u"result"))};
}

bool saysSuccess(const QString &resultText)
{
    QString success;
    // For a="1"&success="true" the second piece gives true once its quotes are gone. A piece with
    // a further equals sign is skipped, and the last success counts.
    for (const QString &piece : resultText.split(u'&'))
        if (QStringList pair = piece.split(u'='); pair.size() == 2 && pair[0] == u"success")
            success = pair[1].remove(u'"');
    return success == u"true";
}

// Any program can open such an address. What is noted here must never be taken as proof of a payment.
void noteAlipayReturn(const QString &address)
{
    constexpr int paid = 9000;
    const auto result = alipayResult(address);
    if (!result) return;
    const bool isPaid = result->statusCode == paid;
    // Code 9000 without success="true" leaves the stored value untouched; any other code stores 0
    // and posts nothing.
    if (isPaid && !saysSuccess(result->text)) return;
    UserDefaults::standard().set(u"alipayDef"_s, isPaid ? u"1"_s : u"0"_s);
    UserDefaults::standard().synchronize();
    if (isPaid) NotificationCenter::instance().post(Notifications::alipayCenter, u"true"_s);
}

} // namespace

bool UrlReturns::handleOpenURL(const QString &address)
{
    if (address.startsWith(u"wx")) return handleShareReturn(App::WeChat, address);
    if (address.startsWith(u"te")) handleShareReturn(App::QQ, address);
    return true;
}

bool UrlReturns::openURL(const QString &address)
{
    if (address.startsWith(u"wb")) return handleShareReturn(App::Weibo, address);
    if (address.startsWith(u"wx")) return handleShareReturn(App::WeChat, address);
    if (address.startsWith(u"te")) handleShareReturn(App::QQ, address);
    // Addresses starting with te come here too, since the answer of the QQ handler is not used.
    noteAlipayReturn(address);
    return true;
}
