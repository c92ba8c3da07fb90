#pragma once

#include <QObject>
#include <QVariant>

// One value hung on any object, for as long as that lives.
namespace AditionalInfo {

inline constexpr char propertyName[] = "aditional";

inline void setAditional(QObject &owner, const QVariant &value) { owner.setProperty(propertyName, value); }
inline QVariant aditional(const QObject &owner) { return owner.property(propertyName); }

} // namespace AditionalInfo
