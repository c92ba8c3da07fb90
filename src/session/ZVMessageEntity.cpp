#include "ZVMessageEntity.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

struct Attribute
{
    const char *name;
    QString ZVMessageEntity::*text;
    const char *label;
};

const Attribute attributes[] = {
    {"xns", &ZVMessageEntity::xns, "xns     ="},
    {"cmd", &ZVMessageEntity::cmd, "cmd     ="},
    {"fromuid", &ZVMessageEntity::fromuid, "fromuid ="},
    {"touid", &ZVMessageEntity::touid, "touid   ="},
    {"appid", &ZVMessageEntity::appid, "appid   ="},
    {"fromAppid", &ZVMessageEntity::fromAppid, "fromAppid   ="},
    {"msgid", &ZVMessageEntity::msgid, "msgid   ="},
    {"ret", &ZVMessageEntity::ret, "ret     ="},
    {"squareid", &ZVMessageEntity::squareid, "squareid ="},
    {"msgtype", &ZVMessageEntity::msgtype, "msgtype ="},
    {"msg", &ZVMessageEntity::msg, "msg     ="},
    {"userids", &ZVMessageEntity::useridsStr, "userids ="},
    {"ProductType", &ZVMessageEntity::productType, "ProductType     ="},
    {"ProductSecondType", &ZVMessageEntity::productSecondType, "ProductSecondType     ="},
    {"reback", &ZVMessageEntity::reback, "reback  ="},
    {"recvnotify", &ZVMessageEntity::recvnotify, "recvnotify ="},
};

} // namespace

ZVMessageEntity ZVMessageEntity::InitWithXns(const std::function<QString(const char *)> &textOf)
{
    ZVMessageEntity entity;
    for (const Attribute &attribute : attributes) entity.*attribute.text = textOf(attribute.name);
    entity.userids = PushJson::parsed(entity.useridsStr);
    if (entity.msg.isEmpty() || entity.msg == u"(null)" || entity.msg == u"<null>") return entity;
    entity.msg = PushJson::repaired(entity.msg);
    const QJsonValue body = PushJson::parsed(entity.msg);
    entity.msgBodyArr = body.isArray() ? body.toArray().at(0) : body;
    return entity;
}

QJsonValue ZVMessageEntity::document() const
{
    return PushJson::parsed(msgBodyArr.toArray().at(0).toString());
}

bool ZVMessageEntity::isTalk() const
{
    if (cmd == u"Business_Push_Msg") return xns == u"XNS_CHAT_MSG";
    if (cmd != u"PUSH_MSG") return false;
    if (xns != u"XNS_CLIENT_MSG") return xns == u"XNS_CHAT_MSG" || xns == u"XNS_SQUARE_MSG";
    const QString code = document()[u"Code"].toString();
    return code == u"AdJQYX" || code == u"AdDividend";
}

QString ZVMessageEntity::description() const
{
    QString lines;
    for (const Attribute &attribute : attributes)
        lines += u"\n "_s + QLatin1String(attribute.label) + this->*attribute.text;
    return lines;
}

QString PushJson::repaired(const QString &text)
{
    if (!text.contains(u'\n')) return text;
    QString whole;
    bool inText = false, escaped = false;
    for (const QChar character : text) {
        if (inText && character == u'\n')
            whole += escaped ? u"n"_s : u"\\n"_s;
        else
            whole += character;
        if (character == u'"' && !escaped) inText = !inText;
        escaped = inText && character == u'\\' && !escaped;
    }
    return whole;
}

QJsonValue PushJson::parsed(const QString &text)
{
    if (text.isEmpty()) return QJsonValue::Undefined;
    const QJsonDocument document = QJsonDocument::fromJson(repaired(text).toUtf8());
    if (document.isArray()) return document.array();
    return document.isObject() ? QJsonValue(document.object()) : QJsonValue(QJsonValue::Undefined);
}
