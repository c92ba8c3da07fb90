/*
 * Looks up the addresses of the interests' services in ServiceLibraries and sends calls to them as
 * LibraryCall.
 */
#include "ZVIHNetEngine.h"

#include <kit/Log.h>

QString ZVIHFileUtil::getURLAddressByKey(const QString &key)
{
    const QString address = ServiceLibraries::interests.getURLAddressByKey(key);
    if (!address.isEmpty()) qCInfo(moduleLog, "兴趣组件统一配置的网络环境为:%s", qPrintable(address));
    return address;
}

void ZVIHNetEngine::getContentFromURL(const QString &address, const QString &param,
                                      const QString &authContent, QObject *context, const Answer &answer)
{
    // The text of authContent is not passed on; only whether it is empty counts.
    const LibraryCall call{.address = address, .body = param, .withCredential = !authContent.isEmpty()};
    call.send(context, answer);
}
