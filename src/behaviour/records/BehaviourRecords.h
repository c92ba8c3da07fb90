#pragma once

#include "SMEn.h"

struct GeoPosition;

// The records of the behaviour data. A new one is empty; `InitWithDefaultValue` gives one with the values of
// this moment, and so does `initWithTestValue` where it fills anything.

struct SMEnAppInfo : SMEnTable<SMEnAppInfo>
{
    static Fields fields();
    static SMEnAppInfo InitWithDefaultValue();
    static SMEnAppInfo initWithTestValue() { return InitWithDefaultValue(); }

    QString AppId, AppVersion, AppSource, RecodeTime, SessionId, UserId;
};

// The phone. Its time is that at which the first such record was made.
struct SMEnEquipmentInfo : SMEnTable<SMEnEquipmentInfo>
{
    static Fields fields();
    static SMEnEquipmentInfo InitWithDefaultValue();
    static SMEnEquipmentInfo initWithTestValue() { return InitWithDefaultValue(); }

    QString EquipmentOS, EquipmentScreenResolution, EquipmentOSVersion, EquipmentModels, EquipmentSer;
    QString RecodeTime, SessionId, AppId;
};

struct SMEnUserInfo : SMEnTable<SMEnUserInfo>
{
    static Fields fields();
    // With the user and the installation alone.
    static SMEnUserInfo init();
    static SMEnUserInfo InitWithDefaultValue();
    static SMEnUserInfo initWithTestValue() { return init(); }

    QString RecodeTime, NetType, AppId, UserId, UserType, KQAccount, KMAccount, KMUAccount, SessionId;
};

// One place at which the phone was.
struct SMEnLocation : SMEnTable<SMEnLocation>
{
    static Fields fields();
    static SMEnLocation at(const GeoPosition &position);
    static SMEnLocation initWithTestValue() { return {}; }

    QString UserId, SessionId, Longitude, Latitude, LocalTime, Provider, Range, Velocity, AccountId, AppId;
    QString AppVersion, InstallSource, LocationInfoDescription;
};

// One visit of a screen.
struct SMEnBehaviourOperate : SMEnTable<SMEnBehaviourOperate>
{
    static Fields fields();
    static SMEnBehaviourOperate InitWithDefaultValue();
    static SMEnBehaviourOperate initWithTestValue() { return {}; }

    QString SessionID, AppId, UserId, InterfaceName, InterfaceInTime, InterfaceOutTime, InterfaceId,
        AccountId;
};

using SMEnLocationList = SMEnList<SMEnLocation, WireText::locations>;
using SMEnBehaviourOperateList = SMEnList<SMEnBehaviourOperate, WireText::operates>;
