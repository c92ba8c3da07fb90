#pragma once

#include <session/Endpoints.h>
#include <session/ServiceLibrary.h>

// The coin services' configuration.
namespace GMFileUtil {

inline QVariantMap getConfigInfo() { return ServiceLibraries::coins.getConfigInfo(); }
// The value as it stands in the list.
inline QString getURLString(const QString &key) { return ServiceLibraries::coins.getURLString(key); }
inline QString getURLAddressByKey(const QString &key)
{
    return ServiceLibraries::coins.getURLAddressByKey(key);
}
inline QString getNetEnvironment() { return Endpoints::environment(); }

} // namespace GMFileUtil
