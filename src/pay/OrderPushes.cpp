// What the order service pushes becomes a notification.
#include "GoldPay.h"

#include <QJsonDocument>
#include <kit/device/LocalNotifications.h>
#include <kit/text/Values.h>
#include <session/ZVMessageEntity.h>

namespace {

const QString returnMark = u"#RRRR"_s, feedMark = u"#NNNN"_s;

QString marked(QString text) { return text.replace(u'\r', returnMark).replace(u'\n', feedMark); }

// Of a body that is no text within two lists: its quotes were escaped, and its line ends were not.
QVariantMap orderInPlainBody(const QString &body)
{
    QString text = marked(body);
    for (const QString &piece : {u"[[\""_s, u"\"]]"_s, u"\\"_s}) text.remove(piece);
    return QJsonDocument::fromJson(text.toUtf8()).object().toVariantMap();
}

QVariantMap orderIn(const ZVMessageEntity &message)
{
    const QJsonValue body = message.msgBodyArr.isObject() ? message.msgBodyArr : message.document();
    QVariantMap order = body.toObject().toVariantMap();
    if (order.isEmpty()) return orderInPlainBody(message.msg);
    for (QVariant &value : order)
        if (value.typeId() == QMetaType::QString) value = marked(value.toString());
    return order;
}

} // namespace

void GoldPay::goldReceiveMessage(const ZVMessageEntity &message)
{
    if (message.cmd != u"PUSH_MSG" || message.xns != u"XNS_CLIENT_MSG" || message.msgtype != u"BUSI_MSG")
        return;
    const QVariantMap order = orderIn(message);
    if (Values::text(order.value(u"Code"_s)) == u"WRC003") sendLocalNotification(order);
}

void GoldPay::sendLocalNotification(const QVariantMap &order)
{
    QString content = Values::text(order.value(u"Content"_s));
    if (content == u"(null)" || content == u"<null>" || content == u"null") content.clear();
    content.replace(returnMark, u"\r"_s).replace(feedMark, u"\n"_s);
    LocalNotifications::instance().schedule(content.trimmed(), order, u"去订单详情中查看"_s);
    LocalNotifications::instance().setBadge(1);
}
