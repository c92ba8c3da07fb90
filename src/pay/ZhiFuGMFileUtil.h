#pragma once

#include <session/ServiceLibrary.h>

// The pay services' configuration.
namespace ZhiFuGMFileUtil {

inline QVariantMap getConfigInfo() { return ServiceLibraries::payment.getConfigInfo(); }
// The value as it stands in the list.
inline QString getURLString(const QString &key) { return ServiceLibraries::payment.getURLString(key); }
inline QString getURLAddressByKey(const QString &key)
{
    return ServiceLibraries::payment.getURLAddressByKey(key);
}

} // namespace ZhiFuGMFileUtil
