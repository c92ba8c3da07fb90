/*
 * Registers the WeChat scheme whole, but a configured Weibo one without its "wb": "wb123" gives
 * "123", while a placeholder stays uncut.
 */
#include "ShareKeys.h"

#include <core/doors/SharingDoors.h>

void ShareKeys::registerAll()
{
    const auto schemes = ShareTargets::schemes();
    if (!schemes) return;
    const QString weibo = schemes->weibo;
    const bool configured = ShareTargets::isHaveLegalAppkey(ShareType::Weibo);
    SharingDoors::open().registerShareKeys(schemes->weChat, configured ? weibo.mid(2) : weibo);
}
