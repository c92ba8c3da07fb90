#pragma once

#include <QString>

// What the collection keeps in the user defaults.
namespace BehaviourKeys {

inline constexpr QLatin1StringView userId{"SMDCUtil_UserID"};
inline constexpr QLatin1StringView account{"SMDCUtil_KQAcount"};
inline constexpr QLatin1StringView userType{"SMDCUtil_UserType"};
inline constexpr QLatin1StringView frequency{"SMEnBehaviourFrequency"};
// That the device record has arrived, and the version whose app record has.
inline constexpr QLatin1StringView equipmentSent{"SMDC_MESSION_EQUIPMENT_INFO"};
inline constexpr QLatin1StringView versionSent{"SMDC_MESSION_APPVERSION"};
// When these two were first tried, shifted as record times are.
inline constexpr QLatin1StringView equipmentTime{"SMEnEquipmentInfo_RecodeTime"};
inline constexpr QLatin1StringView versionTime{"SMEnApplicationInfo_RecodeTime"};
// When places last arrived; the true time.
inline constexpr QLatin1StringView placesSent{"SM_UPDATA_LOCATIONINFO"};

// The record time under this key. When there is none, that of now is kept there.
QString firstRecordTime(QLatin1StringView key);

} // namespace BehaviourKeys
