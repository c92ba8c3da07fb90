#pragma once

#include <session/ServiceLibrary.h>

// The addresses of the interests' services.
namespace ZVIHFileUtil {

inline QVariantMap getConfigInfo() { return ServiceLibraries::interests.getConfigInfo(); }
// Empty when the configuration has none.
QString getURLAddressByKey(const QString &key);

} // namespace ZVIHFileUtil

// The calls of the interests' services. Only a reply with status 200 arrives.
namespace ZVIHNetEngine {

using Answer = std::function<void(const LibraryReply &)>;

// The session's credential goes along, unless the host has given an empty one.
void getContentFromURL(const QString &address, const QString &param, const QString &authContent,
                       QObject *context, const Answer &answer);

} // namespace ZVIHNetEngine
