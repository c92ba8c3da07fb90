#pragma once

#include <core/widgets/Pictures.h>
#include <session/ServiceLibrary.h>

// The addresses of the publisher's services, and the library's pictures.
namespace ZVPIFileUtil {

inline QVariantMap getConfigInfo() { return ServiceLibraries::publisher.getConfigInfo(); }
// Empty when the configuration has none.
QString getURLAddressByKey(const QString &key);
// They are among the app's own, which are drawn and so have no file type to choose.
inline QByteArray getImageByName(const QString &name) { return Pictures::png(name); }
// Of the page that tells more about a publisher of the type "user" or "org".
QString detailAddress(const QString &type, const QString &id);

} // namespace ZVPIFileUtil

// The calls of the publisher's services. Only a reply with status 200 arrives.
namespace ZVPINetEngine {

// With the session's credential, unless the given one is empty.
inline void getContentFromURL(const QString &address, const QString &param, const QString &authContent,
                              QObject *context, const std::function<void(const LibraryReply &)> &answer)
{
    const LibraryCall call{.address = address, .body = param, .withCredential = !authContent.isEmpty()};
    call.send(context, answer);
}

} // namespace ZVPINetEngine
