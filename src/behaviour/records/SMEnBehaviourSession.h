#pragma once

#include "BehaviourRecords.h"

#include <optional>

// Of which kind a session is, and what went wrong in it. Its text has no braces: it ends that of a session.
struct SMEnException : SMEn
{
    enum Type : qint64 { Ordinary = 0, Crash = 1 };

    explicit SMEnException(qint64 type = Ordinary, const QString &message = {})
        : SessionType(type), ErrorMsg(message)
    {
    }
    static SMEnException InitWithDefaultValue() { return SMEnException(Crash, u""_s); }
    static SMEnException initWithTestValue() { return SMEnException(); }
    QString jsonString() const override;

    qint64 SessionType;
    QString ErrorMsg;
};

// A login or a crash, with the records that tell of it.
struct SMEnBehaviourSession : SMEn
{
    static SMEnBehaviourSession InitWithAppInfo(const std::optional<SMEnAppInfo> &app,
                                                const std::optional<SMEnEquipmentInfo> &equipment,
                                                const std::optional<SMEnUserInfo> &user, qint64 type,
                                                const QString &message = {});
    static SMEnBehaviourSession initWithTestValue();
    // A session of nothing but an app or a device record; "{}" for any other, a derived one too.
    static QString jsonStringWithSMEn(const SMEn &record);
    QString jsonString() const override;

    std::optional<SMEnAppInfo> AppInfo;
    std::optional<SMEnEquipmentInfo> EquipmentInfo;
    std::optional<SMEnUserInfo> UserInfo;
    qint64 SessionType = SMEnException::Ordinary;
    QString ErrorMsg;
    std::optional<SMEnException> Exception; // in place of the two above
};

struct SMEnBehaviourSessionList : SMEnList<SMEnBehaviourSession, WireText::sessions>
{
    static SMEnBehaviourSessionList initWithTestValue();
    // The body that sends one app or device record.
    static QString postJson_gzip_base64_with(const SMEn &record);
    static QByteArray Gzip_base64(const QByteArray &bytes) { return WireText::gzipBase64(bytes); }
    QByteArray gzip_base64(const QByteArray &bytes) const { return Gzip_base64(bytes); }
    // The body without compression.
    QString jsonStringOfBase64() const;
};
