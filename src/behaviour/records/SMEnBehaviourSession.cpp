#include "SMEnBehaviourSession.h"

#include <typeinfo>

QString SMEnException::jsonString() const
{
    return WireText::rawMember("SessionType"_L1, QString::number(SessionType)) + u',' +
           WireText::member("ErrorMsg"_L1, ErrorMsg);
}

SMEnBehaviourSession SMEnBehaviourSession::InitWithAppInfo(const std::optional<SMEnAppInfo> &app,
                                                           const std::optional<SMEnEquipmentInfo> &equipment,
                                                           const std::optional<SMEnUserInfo> &user,
                                                           qint64 type, const QString &message)
{
    SMEnBehaviourSession session;
    session.AppInfo = app;
    session.EquipmentInfo = equipment;
    session.UserInfo = user;
    session.SessionType = type;
    session.ErrorMsg = message;
    return session;
}

SMEnBehaviourSession SMEnBehaviourSession::initWithTestValue()
{
    return InitWithAppInfo(SMEnAppInfo::initWithTestValue(), SMEnEquipmentInfo::initWithTestValue(), {},
                           SMEnException::Ordinary);
}

QString SMEnBehaviourSession::jsonStringWithSMEn(const SMEn &record)
{
    QStringList members;
    if (typeid(record) == typeid(SMEnAppInfo))
        members += WireText::rawMember("AppInfo"_L1, record.jsonString());
    if (typeid(record) == typeid(SMEnEquipmentInfo))
        members += WireText::rawMember("EquipmentInfo"_L1, record.jsonString());
    return WireText::object(members);
}

QString SMEnBehaviourSession::jsonString() const
{
    QStringList members;
    if (AppInfo) members += WireText::rawMember("AppInfo"_L1, AppInfo->jsonString());
    if (EquipmentInfo) members += WireText::rawMember("EquipmentInfo"_L1, EquipmentInfo->jsonString());
    if (UserInfo) members += WireText::rawMember("UserInfo"_L1, UserInfo->jsonString());
    members += Exception.value_or(SMEnException(SessionType, ErrorMsg)).jsonString();
    return WireText::object(members);
}

SMEnBehaviourSessionList SMEnBehaviourSessionList::initWithTestValue()
{
    SMEnBehaviourSessionList list;
    list.records += SMEnBehaviourSession::initWithTestValue();
    return list;
}

QString SMEnBehaviourSessionList::postJson_gzip_base64_with(const SMEn &record)
{
    const QString session = SMEnBehaviourSession::jsonStringWithSMEn(record);
    return WireText::packed(WireText::sessions, WireText::envelope(WireText::sessions, {session}));
}

QString SMEnBehaviourSessionList::jsonStringOfBase64() const
{
    return WireText::body(WireText::sessions, jsonString().toUtf8().toBase64());
}
